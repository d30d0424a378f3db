/*
 * Solves a cell, a stage or the whole level on request. The field is looked up in the scene at
 * each action, so no board is held between levels. Completing fires the signal first and then
 * calls the field, with the same skipStages.
 */
using System.ComponentModel;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Play;

namespace Zarnock.Game.DebugTools;

/// <summary>Plays for the tester. Without a board it does nothing.</summary>
public sealed class LevelDebugGame(SignalBus signalBus)
{
    const string Group = "CURRENT LEVEL";

    static BaseFieldController? Field => Scene.FindFirst<BaseFieldController>();

    [Category(Group), Sort(0)] public void CompleteCurrentLevel() => Complete(skipStages: true);
    [Category(Group), Sort(1)] public void CompleteCurrentStage() => Complete(skipStages: false);

    /// <summary>
    /// Enters the cell's own answer as a player's letter; without a selected cell nothing happens.
    /// </summary>
    [Category(Group), Sort(2)]
    public void SolveSelectedCell()
    {
        if (Field is { PrimarySelectedCell: { } cell } field)
            field.TryToSetValueToSelectedCell(cell.Data.SymbolData.ResultValue, LetterSource.Player, selectNextCell: true);
    }

    void Complete(bool skipStages)
    {
        if (Field is not { } field) return;
        signalBus.TryFire(new DebudCompleteLevelSignal(skipStages));
        field.DebugCompleteLevel(skipStages);
    }
}
