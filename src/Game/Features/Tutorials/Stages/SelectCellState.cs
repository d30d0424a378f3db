/*
 * Has the player select the cell with a given index. It waits even if that cell is selected
 * already.
 */
using Zarnock.Engine;
using Zarnock.Game.Board;

namespace Zarnock.Game.Features.Tutorials;

public sealed class SelectCellState : GuidedCellTutorialStage
{
    internal int m_targetSelectedCellIndex;

    protected override bool AcceptsSelectedCell => false;

    protected override CellController? FindTarget()
    {
        // Only logged: FindCell is still asked, and if it returns null the base completes the
        // step.
        if (FieldController is null) Log.Error("[SelectCellState] m_fieldController not inited");
        else if (Cells.Count == 0) Log.Error("[SelectCellState] cellsControllers not inited");
        return FindCell(m_targetSelectedCellIndex);
    }
}
