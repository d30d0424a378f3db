/*
 * Holds the common steps that end a move. BaseFieldController calls ProcessCompletedCells first
 * and ProcessEndMove later, which here only fires a signal and can be extended by derived types.
 * PlayEndMoveAnimation is there for those types to show the outcome on the cells.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Play.Counters;

namespace Zarnock.Game.Play;

/// <summary>Ends a move once its letter is written and judged.</summary>
public abstract class BaseEndMoveProcessor(BaseEndgameController endgameController, FieldCounterController fieldCounterController, SignalBus signalBus)
{
    protected BaseEndgameController EndgameController => endgameController;
    protected FieldCounterController FieldCounterController => fieldCounterController;
    protected SignalBus SignalBus => signalBus;

    public void ProcessCompletedCells(BaseFieldController fieldController)
    {
        foreach (var cell in fieldController.GetCellControllers()) cell.ProcessEndMove();
    }

    public virtual void ProcessEndMove(BaseFieldController fieldController, EndMoveData endMoveData) =>
        signalBus.TryFire(new LevelEndMoveSignal(fieldController.LevelId, endMoveData.IsMistake, endMoveData.IsHintUsed));

    public virtual void DebugCompleteLevel(BaseFieldController fieldController, bool skipStages) =>
        endgameController.DebugWinGame(fieldController, skipStages);

    /// <summary>Shows on the cells of the move what became of their letters.</summary>
    protected static void PlayEndMoveAnimation(BaseFieldController fieldController, EndMoveData endMoveData)
    {
        foreach (var cell in fieldController.GetCellControllers())
        {
            var symbol = cell.Data.SymbolData;
            if (cell.Data.IsEncrypted && symbol.IsNeedToPlayAnimation)
            {
                cell.PlayEndMoveAnimation(symbol.IsCompleted, endMoveData);
                if (symbol.IsCompleted) cell.CompleteLetter();
            }
            // Both flags last for one move and are cleared on skipped cells too, or the next move
            // would animate them again. CellsInvolvedInThisMove is picked by the first flag, so it
            // must be filled before this runs.
            symbol.IsNeedToPlayAnimation = symbol.IsHint = false;
        }
    }
}
