/*
 * Lights a solved cell and shows a popup with it, in one of two ways. Without m_waitForClick the
 * base Begin shows both and completes at once, and a later stage with m_isShow false can take them
 * back. With it, the stage stays open until the popup's close click, and Close removes both before
 * completing.
 */
using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.App;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Lights the first cell that was solved below its sticker, and says something about it.</summary>
public sealed class FadeCompletedCellStage : FadeTutorialStage
{
    [Wired] internal TutorialPopupWidget m_popupWidget = null!;
    internal UiRect? m_popupPositionPoint;
    /// <summary>A term.</summary>
    internal string m_message = "";
    internal bool m_waitForClick;

    protected override string FadeId => StickerCells.FadeId;

    internal override void Wire(TutorialWidgets widgets)
    {
        base.Wire(widgets);
        m_popupWidget ??= widgets.Popup;
        m_popupPositionPoint ??= widgets.PopupPoint;
    }

    protected override bool AddFades()
    {
        // Leaves before the popup is shown, so no message appears without a cell to point at.
        if (!AddFades([Cells.Find(StickerCells.IsSolved)], isClipped: false)) return false;
        m_popupWidget.ShowAt(m_popupPositionPoint, Terms.Translate(m_message), m_waitForClick);
        return true;
    }

    protected override void RemoveFades()
    {
        m_popupWidget.HideWidget();
        base.RemoveFades();
    }

    protected override void Begin()
    {
        // AddFades comes last so that it runs here only when waiting. If it finds nothing, the
        // base tries again, finds nothing either and completes, so the lesson doesn't hang.
        if (!m_isShow || !m_waitForClick || !AddFades())
        {
            base.Begin();
            return;
        }
        m_fadeWidget.Show();
        m_popupWidget.OnCloseClick += Close;
        OnLeave(() => m_popupWidget.OnCloseClick -= Close);
    }

    void Close()
    {
        RemoveFades();
        Complete();
    }
}
