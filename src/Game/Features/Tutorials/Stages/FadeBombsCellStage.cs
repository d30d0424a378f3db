using Zarnock.Game.Board;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Lights the bombs that are in some states, and scrolls to the one whose turn comes first.</summary>
public sealed class FadeBombsCellStage : FadeTutorialStage
{
    internal List<BombState> m_filter = [BombState.Active];

    protected override bool AddFades()
    {
        if (Cells.Bombs is not [_, ..] bombs) return false;
        foreach (var bomb in bombs)
            if (m_filter.Contains(bomb.BombData.BombState)) AddFade(bomb.CellController!.Transform, isClipped: true);
        FieldController!.FocusOnCell(bombs.MinBy(static bomb => bomb.BombData.OrdinalIndex)!.CellController!);
        return true;
    }
}
