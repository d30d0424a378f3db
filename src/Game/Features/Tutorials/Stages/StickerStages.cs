/*
 * Picks out cells whose sticker is still on and builds lesson steps around them: checking that one
 * exists, lighting it, taking the light away, and guiding the player to it. Every search starts
 * anew with StickerCells.IsOpen, so the steps agree on a cell only while the board stays as it is
 * between them.
 */
using Zarnock.Game.Board;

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

/// <summary>Lights the first sticker on an empty cell.</summary>
public sealed class FadeStickerCellStage : FadeTutorialStage
{
    protected override string FadeId => StickerCells.FadeId;

    /// <summary>
    /// Find gives null when no sticker is left, and that null goes into the list as it is.
    /// </summary>
    protected override bool AddFades() => AddFades([Cells.Find(StickerCells.IsOpen)]);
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
        // Brings the cell into focus before the base step begins on it; without a target only the
        // focusing is left out.
        if (FindTarget() is { } target) FieldController!.FocusOnCell(target);
        base.Begin();
    }
}
