/*
 * Opens up to three cells when one is chosen: that cell first, then those free beside it in its
 * word.
 */
using Zarnock.Game.Board;

namespace Zarnock.Game.Play.Hints;

/// <summary>Opens the chosen cell and its neighbours in the word.</summary>
public sealed class TripleHintBehaviour : BoosterHintBehaviour
{
    public override EHintType HintType => EHintType.TripleHint;

    protected override void SolveSelect(CellController cell)
    {
        var word = cell.Word.Cells;
        var place = word.IndexOf(cell);
        // Neighbours are picked before anything is opened. With place 0, index -1 is out of range
        // and gives null, and the loop skips it.
        CellController?[] cells = [cell, Neighbour(place - 1), Neighbour(place + 1)];
        foreach (var opened in cells)
        {
            if (opened is null) continue;
            opened.SetResolveType(CellAnimationType.SuperHint, ignoreIndexAnimation: false, playVfx: true);
            FieldController.SelectCell(opened, withFireEvent: false, focusOnCell: false);
            Open(opened, selectNextCell: true);
        }
        // The loop moved the selection silently, so it returns to the chosen cell, now with the
        // event and the focus.
        FieldController.SelectCell(cell, withFireEvent: true, focusOnCell: true);

        CellController? Neighbour(int index) =>
            index >= 0 && index < word.Count && word[index] is var other && !other.IsCompleted() && !other.IsLongWordCell && !other.HasLockerOnCell() ? other : null;
    }
}
