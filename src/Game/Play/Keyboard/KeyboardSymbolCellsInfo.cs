/*
 * Gathers what is known of a letter's cells: Add turns flags on but not off, so the order of the
 * cells does not matter.
 */
namespace Zarnock.Game.Play.Keyboard;

/// <summary>What the board holds of one letter.</summary>
public record struct KeyboardSymbolCellsInfo(bool HasAnyCell, bool HasCompletedCell, bool HasNotCompletedCell, bool HasHideCellIndex)
{
    public void Add(bool isCompleted, bool isHideCellIndex)
    {
        HasAnyCell = true;
        HasCompletedCell |= isCompleted;
        HasNotCompletedCell |= !isCompleted;
        HasHideCellIndex |= isHideCellIndex;
    }
}
