using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Keyboard;

namespace Zarnock.Game.DebugTools;

/// <summary>
/// Plays a level to its end, stage by stage, without a mistake or a hint. Bombs come first, then words that open curtains, then all others in
/// an order that the reported seed repeats.
/// </summary>
public class SolveFieldAutoTest(SignalBus signalBus) : BaseAutoTest
{
    const float StageWaitTimeoutSeconds = 60;

    /// <summary>What the last letter has unlocked opens within this time.</summary>
    const float UnlockSeconds = 3;

    readonly CompositeDisposable m_subscriptions = [];
    readonly int m_randomSeed = Random.Shared.Next();

    Random m_random = null!;
    BaseFieldController m_fieldController = null!;
    SubLevelCompletedSignal? m_completedStage;
    bool m_isNextStageShown;

    List<CellController> UnsolvedCells => m_fieldController.GetCellControllers().FindAll(static cell => !cell.IsCompleted());

    public override async Task<bool> RunTest(CancellationToken token)
    {
        if (Scene.FindFirst<BaseKeyboardController>() is null || Scene.FindFirst<BaseFieldController>() is not { } field)
            return Report(false, "Can't find game panel elements!");
        (m_fieldController, m_random) = (field, new(m_randomSeed));
        SendLog($"Solve field random seed: {m_randomSeed}");
        signalBus.Listen<SubLevelCompletedSignal>(m_subscriptions, OnSubLevelCompleted);
        signalBus.Listen<SubLevelStartedSignal>(m_subscriptions, OnSubLevelStarted);
        try
        {
            return await SolveStages(token);
        }
        finally
        {
            m_subscriptions.Clear();
        }
    }

    protected virtual async Task<bool> SolveField(CancellationToken token)
    {
        // Each in its turn: the one that counts can't wait for the others.
        foreach (var cell in UnsolvedCells.Where(static cell => cell.BombView is not null).OrderBy(static cell => cell.BombView!.BombData.OrdinalIndex))
            await SolveCells([cell], token);

        if (UnsolvedCells.FindAll(static cell => cell.Word.CurtainWidget is { IsLocker: false }) is [_, ..] keyCells)
        {
            // Twice: the first letters may open locks on the others.
            await SolveCells([.. keyCells], token);
            await SolveCells(keyCells, token);
            await Wait.Seconds(0.5, token);
        }
        return await SolveRemainingCells(token) || Fail("Field has cells that stay locked or can't be solved. Result: false");
    }

    /// <returns>False when a whole pass has solved nothing.</returns>
    protected virtual async Task<bool> SolveRemainingCells(CancellationToken token)
    {
        for (var left = int.MaxValue; m_completedStage is null && UnsolvedCells is [_, ..] cells;)
        {
            if (cells.Count >= left) return false;
            left = cells.Count;
            await WaitWithTimeout(() => m_completedStage is not null || UnsolvedCells.Exists(IsCellSolvable), UnlockSeconds, token);
            await SolveCells(UnsolvedCells.FindAll(IsCellSolvable), token);
            if (UnsolvedCells.Count > 0) await Wait.Seconds(0.5, token);
        }
        return true;
    }

    /// <param name="cells">Used up.</param>
    protected virtual async Task SolveCells(List<CellController> cells, CancellationToken token)
    {
        // The cells of a stage that is over may be those of the next one by now.
        while (cells.Count > 0 && m_completedStage is null)
        {
            var cell = cells[m_random.Next(cells.Count)];
            cells.Remove(cell);
            if (!IsCellSolvable(cell)) continue;
            await SolveCell(cell, token);
            await CheckTutorialPanelOpen(token);
        }
    }

    protected virtual async Task SolveCell(CellController cell, CancellationToken token)
    {
        Select();
        await Wait.Seconds(0.1, token);
        if (!IsCellSolvable(cell)) return;
        if (m_fieldController.PrimarySelectedCell != cell)
        {
            SendLog($"Selection moved away from cell {cell.Data.Index}, reselecting it.");
            Select();
        }
        if (m_fieldController.PrimarySelectedCell != cell)
        {
            SendLog($"Can't select cell {cell.Data.Index}, input skipped.");
            return;
        }
        m_fieldController.TryToSetValueToSelectedCell(cell.Data.SymbolData.ResultValue, LetterSource.Player, selectNextCell: true);
        await Wait.Seconds(0.25, token);

        void Select() => m_fieldController.SelectCell(cell, withFireEvent: true, focusOnCell: true);
    }

    static bool IsCellSolvable(CellController cell) => !cell.IsCompleted() && !cell.HasLockerOnCell();

    async Task<bool> SolveStages(CancellationToken token)
    {
        var hasStages = m_fieldController.LevelData?.GetCurrentLevelVariant()?.IsComplexLevel() == true;
        while (await SolveField(token))
        {
            await Wait.Seconds(1, token);
            if (hasStages && !await WaitWithTimeout(() => m_completedStage is not null, StageWaitTimeoutSeconds, token))
                return Fail("Stage wasn't completed in time. Result: false");
            if (m_completedStage is null or { IsLastStage: true }) return Report(true, "Solve field test ended.");
            if (!await WaitWithTimeout(() => m_isNextStageShown, StageWaitTimeoutSeconds, token)) return Fail("Next stage preview wasn't shown in time. Result: false");
            (m_completedStage, m_isNextStageShown) = (null, false);
        }
        return false;
    }

    /// <summary>A lesson that has come in the middle of the level gets one tap after each cell.</summary>
    async Task CheckTutorialPanelOpen(CancellationToken token)
    {
        if (UIManager.TryGetPanel<TutorialPanel>() is not { } lesson) return;
        InputWithSimulateModule.ClickAt(UiScreen.ToScreen(lesson.Rect.Middle()));
        await Wait.Seconds(0.1, token);
    }

    void OnSubLevelCompleted(SubLevelCompletedSignal signal) => m_completedStage = signal;

    void OnSubLevelStarted() => m_isNextStageShown = true;
}
