using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.App;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Has the player do one thing on the board, with a hand on it and a word about it.</summary>
public abstract class GuidedTutorialStage : BoardTutorialStage
{
    internal bool m_showFinger = true;
    [Wired] internal TutorialHandController m_tutorialHandWidget = null!;
    internal TutorialPopupWidget? m_popupWidget;
    internal UiRect? m_popupPoint;
    /// <summary>A term. Without one the popup, if there is one, says what its template has written.</summary>
    internal string m_popupMessage = "";
    internal List<string> m_messageParametres = [];

    internal override void Wire(TutorialWidgets widgets)
    {
        m_tutorialHandWidget ??= widgets.Hand;
        m_popupPoint ??= widgets.PopupPoint;
        if (m_popupMessage != "") m_popupWidget ??= widgets.Popup;
    }

    protected void ShowPopup()
    {
        if (m_popupMessage == "") m_popupWidget?.ShowAnimation();
        else m_popupWidget?.ShowAt(m_popupPoint, Terms.Translate(m_popupMessage, [.. m_messageParametres]), waitsForTap: false);
    }

    protected void Finish()
    {
        if (m_showFinger) m_tutorialHandWidget.Withdraw();
        m_popupWidget?.HideWidget();
        Complete();
    }
}
