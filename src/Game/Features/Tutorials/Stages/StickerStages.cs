using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Play;

namespace Zarnock.Game.Features.Tutorials;

static class StickerCells
{
    public const string FadeId = "select_cell_sticker";

    public static bool HasSticker(CellController cell) => cell.StickerController is not null;
    public static bool IsOpen(CellController cell) => HasSticker(cell) && !cell.IsCompleted();
    /// <summary>Its sticker has come off with the letter.</summary>
    public static bool IsSolved(CellController cell) => cell.HadSticker && cell.IsCompleted();
}

public sealed class CheckStickersExistTutorialStage : BaseCheckMechanicsExistTutorialStage
{
    protected override bool IsMechanicsExist() => Cells.Exists(StickerCells.IsOpen);
}

/// <summary>Lights all stickers. A word that is covered with them has one hole.</summary>
public sealed class FadeAllStickerCellStage : FadeTutorialStage
{
    protected override string FadeId => "select_cell_stickers";

    protected override bool AddFades()
    {
        var cells = Cells.FindAll(StickerCells.HasSticker);
        if (cells.Count == 0) return false;
        FieldController!.FocusOnCell(cells[0]);
        foreach (var word in cells.GroupBy(static cell => cell.Word))
        {
            if (word.Key.Cells.TrueForAll(static cell => StickerCells.HasSticker(cell) || cell.Data.IsPunctuation))
                AddFade(word.Key.RectTransform, isClipped: true, height: word.First().TutorialBarTransform.Height);
            else
                foreach (var cell in word) AddFade(cell.TutorialBarTransform, isClipped: true);
        }
        return true;
    }
}

/// <summary>Lights the first sticker on an empty cell.</summary>
public sealed class FadeStickerCellStage : FadeTutorialStage
{
    protected override string FadeId => StickerCells.FadeId;

    protected override bool AddFades() => AddFades([Cells.Find(StickerCells.IsOpen)]);
}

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

public sealed class HideStickerCellFadeStage : OverlayTutorialStage
{
    protected override void Begin()
    {
        m_fadeWidget.Close(StickerCells.FadeId);
        Complete();
    }
}

public sealed class SelectStickerCellStage : GuidedCellTutorialStage
{
    protected override CellController? FindTarget() => Cells.Find(StickerCells.IsOpen);

    protected override void Begin()
    {
        if (FindTarget() is { } target) FieldController!.FocusOnCell(target);
        base.Begin();
    }
}
