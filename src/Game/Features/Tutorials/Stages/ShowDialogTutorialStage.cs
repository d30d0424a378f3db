using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.App;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Says something in the speech bubble of the lesson.</summary>
public class ShowDialogTutorialStage : BoardTutorialStage
{
    /// <summary>False takes away what an earlier step has left standing.</summary>
    internal bool m_isShow = true;
    [Wired] internal TutorialPopupWidget m_popupWidget = null!;
    internal UiRect? m_popupPositionPoint;
    /// <summary>A term.</summary>
    internal string m_message = "";
    internal bool m_waitForClick;

    internal override void Wire(TutorialWidgets widgets)
    {
        m_popupWidget ??= widgets.Popup;
        m_popupPositionPoint ??= widgets.PopupPoint;
    }

    /// <summary>Null when there is nothing to speak of.</summary>
    protected virtual string? GetMessageText() => Terms.Translate(m_message);

    protected override void Begin()
    {
        if (!m_isShow || GetMessageText() is not { } message)
        {
            Close();
            return;
        }
        m_popupWidget.ShowAt(m_popupPositionPoint, message, m_waitForClick);
        if (!m_waitForClick)
        {
            Complete();
            return;
        }
        m_popupWidget.OnCloseClick += Close;
        OnLeave(() => m_popupWidget.OnCloseClick -= Close);
    }

    void Close()
    {
        m_popupWidget.HideWidget();
        Complete();
    }
}
