/*
 * Reacts to a move in two passes. The first goes through the completed cells of the move, opens a
 * lock on the cell itself and tries the locks on both neighbours; the second lets the remaining
 * locks on the board process the move and opens those whose neighbours are all completed.
 * Successful openings of the first pass are also sent to analytics.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Board;

/// <summary>Opens locks as the letters beside them are found.</summary>
public abstract class BaseCellLockerGenerator : BaseFieldMechanicGenerator
{
    [Inject] readonly AnalyticsProvider m_analyticsProvider = null!;

    protected override void MechanicProcess(EndMoveData endMoveData)
    {
        foreach (var cell in endMoveData.CellsInvolvedInThisMove)
        {
            if (!cell.IsCompleted()) continue;
            if (cell.CellLockerController.HasLocker) ReportOpened(cell, endMoveData.IsHintUsed);
            var index = cell.Word.Cells.IndexOf(cell);
            // The previous cell has the found letter on its right, hence false; the next cell has
            // it on its left.
            TryOpen(cell.Word.Cells.ElementAtOrDefault(index - 1), isLeft: false, endMoveData);
            TryOpen(cell.Word.Cells.ElementAtOrDefault(index + 1), isLeft: true, endMoveData);
        }
        // Runs after the neighbours were tried, so it sees only locks that this move has not
        // already opened.
        foreach (var cell in m_baseFieldController.GetCellControllers())
        {
            if (!cell.CellLockerController.HasLocker) continue;
            cell.CellLockerController.ProcessEndMove(endMoveData.UseMove);
            if (cell.CellLockerController.Blocker is not null && AreNeighboursCompleted(cell)) cell.LockerDestroyed(isHint: true);
        }
    }

    /// <summary>Nothing is left that could open a lock here. What stands at an end of its word has one neighbour only.</summary>
    protected static bool AreNeighboursCompleted(CellController cell)
    {
        var (previous, next) = NeighboursOf(cell);
        // A missing neighbour gives null, which is not false, and so counts as completed. In a
        // word of one letter the result is therefore true.
        return previous?.IsCompleted() != false && next?.IsCompleted() != false;
    }

    protected static (CellController? Previous, CellController? Next) NeighboursOf(CellController cell)
    {
        var cells = cell.Word.Cells;
        var index = cells.IndexOf(cell);
        return (cells.ElementAtOrDefault(index - 1), cells.ElementAtOrDefault(index + 1));
    }

    /// <param name="isLeft">The letter that was found stands on its left.</param>
    void TryOpen(CellController? cell, bool isLeft, EndMoveData endMoveData)
    {
        // TryUnlock returns false while a lock still waits for its other neighbour; then nothing
        // is reported.
        if (cell is not { CellLockerController: { HasLocker: true } locker } || !locker.TryUnlock(isLeft)) return;
        ReportOpened(cell, isHint: false);
        // Only a cell before the found letter is noted. If a move opens several such cells, the
        // last one stays.
        if (!isLeft) endMoveData.OpenedCell = cell;
    }

    void ReportOpened(CellController cell, bool isHint)
    {
        cell.LockerDestroyed(isHint);
        m_analyticsProvider.CustomEvent("game_unlock_letter");
    }
}
