using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Board;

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

/// <summary>Marks a cell, and tells its number and its letter.</summary>
public sealed class ShowCellInfoTutorialStage : ShowDialogTutorialStage
{
    /// <summary>A term with places for the number and the letter.</summary>
    internal string m_messageTextFormat = "";
    internal int m_cellIndex;

    public ShowCellInfoTutorialStage() => m_waitForClick = true;

    protected override string? GetMessageText() => FindCell(m_cellIndex) is { } cell ? Describe(m_messageTextFormat, cell) : null;

    protected override void Begin()
    {
        if (m_isShow && FindCell(m_cellIndex) is { } cell)
        {
            cell.SetActiveTutorialBar(true);
            OnLeave(() => cell.SetActiveTutorialBar(false));
        }
        base.Begin();
    }

    internal static string Describe(string format, CellController cell) =>
        Terms.Translate(format, cell.Data.EncryptedSymbolData?.Index, cell.Data.SymbolData.CurrentValue.ToUpperInvariant());
}

/// <summary>Shows a message that has its own button, and waits for that.</summary>
public sealed class ShowTutorialPopupWidgetStage : TutorialStage
{
    [Wired] internal TutorialMessagePopupWidget m_popupWidget = null!;

    public override void Handle(Container container, TutorialManager tutorialManager)
    {
        m_popupWidget.OnCloseEvent += Complete;
        OnLeave(() => m_popupWidget.OnCloseEvent -= Complete);
        m_popupWidget.ShowWidget();
    }
}
