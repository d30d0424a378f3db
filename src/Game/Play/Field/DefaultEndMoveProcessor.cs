/*
 * Runs the steps that follow a move in a fixed order: count it, animate it, end the stage or
 * select the next cell, then announce it. The signal goes last, so its listeners, such as the
 * highlighting, already see the new selection.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Board;
using Zarnock.Game.Play.Counters;

namespace Zarnock.Game.Play;

/// <summary>Counts the move, and wins or loses the level by it, or goes on to the next cell.</summary>
public sealed class DefaultEndMoveProcessor(BaseEndgameController endgameController, FieldCounterController fieldCounterController, SignalBus signalBus)
    : BaseEndMoveProcessor(endgameController, fieldCounterController, signalBus)
{
    public override void ProcessEndMove(BaseFieldController fieldController, EndMoveData endMoveData)
    {
        base.ProcessEndMove(fieldController, endMoveData);
        if (endMoveData.UseMove) FieldCounterController.ProcessUserStep(endMoveData.IsMistake);
        PlayEndMoveAnimation(fieldController, endMoveData);
        TryEndDefaultLevel(fieldController, endMoveData);
        SignalBus.TryFire(new LevelEndMoveCompletedSignal(fieldController.LevelId));
    }

    void TryEndDefaultLevel(BaseFieldController fieldController, EndMoveData endMoveData)
    {
        // Moves on only if the selected cell is solved or none is selected: null != false is true,
        // so a missing selection counts as solved. An unsolved cell stays selected for another
        // try.
        if (EndgameController.TryToEndGame(fieldController)) EndCurrentStage(fieldController);
        else if (endMoveData.SelectNextCell && fieldController.PrimarySelectedCell?.IsCompleted() != false) fieldController.SelectNextCell(endMoveData.OpenedCell);
    }

    static void EndCurrentStage(BaseFieldController fieldController)
    {
        foreach (var cell in fieldController.GetCellControllers())
        {
            cell.SetValue(ChangeType.SetToViewFromData);
            cell.Data.SymbolData.IsNeedToPlayAnimation = false;
        }
    }
}
