/*
 * Places blots on cells, moves them after each finished move and removes those whose cell gets a
 * right letter. Initialize reads how many are wanted, then GenerateMechanics picks the cells and
 * gives each a controller, which raises an event when its blot dies. The list of living
 * controllers drives the moves; once the last one dies, this class stops listening for them.
 * DeInitialize clears the blots without those events.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Tags;

namespace Zarnock.Game.Board;

/// <summary>Lets blots wander over the numbers of unsolved cells.</summary>
public sealed class DynamicCipherBlockerGenerator(NodePool<DynamicCipherBlockerView> pool, DynamicCipherBlockersConfig config) : BaseFieldMechanicGenerator
{
    readonly List<DynamicCipherBlockerController> m_currentDynamicCipherBlockers = [];
    /// <summary>
    /// Held apart from the base's subscriptions so that it can end alone; assigning null disposes
    /// the listener.
    /// </summary>
    readonly SerialDisposable m_moves = new();
    int m_spawnPercentage, m_spawnCount;

    public override string GetName() => "[ПАУКИ]";
    public override int Priority => 4;

    public override void Initialize(BaseFieldController fieldController, List<TagParseData> tagParseData)
    {
        base.Initialize(fieldController, tagParseData);
        (m_spawnPercentage, m_spawnCount) = config.UseCheatParams
            ? (config.SpawnPercentage, config.SpawnCount)
            : (tagParseData[0].ReadNumber(0, 100, "p") ?? 0, tagParseData[0].ReadNumber(0, 100, "n") ?? 0);
        m_moves.Disposable = m_signalBus.Listen<LevelEndMoveSignal>(OnMoveFinished);
    }

    public override async Task GenerateMechanics()
    {
        var cells = m_baseFieldController.GetCellControllers();
        // A saved level gets its blots back where they were, and a saved index beyond the board
        // yields null, which OfType drops. Otherwise 45 unsolved cells at 10 percent with a count
        // of 2 ask for 2 + ceil(4.5) = 7 blots.
        if (m_saveLevelsController.GetSaveLevelData(m_baseFieldController.LevelId) is { HasData: true } save)
            cells = [.. save.OriginalText.Where(static saved => saved.HasDynamicCipherBlocker).Select(saved => cells.ElementAtOrDefault(saved.Index)).OfType<CellController>()];
        else
            cells = TakeRandom(cells.FindAll(IsFree), GetAmount(cells.Count(static cell => !cell.Data.SymbolData.IsCompleted), m_spawnPercentage, m_spawnCount));
        foreach (var cell in cells)
        {
            var blocker = new DynamicCipherBlockerController(pool, config);
            m_currentDynamicCipherBlockers.Add(blocker);
            blocker.EventDynamicCipherBlockerDied += OnDynamicCipherBlockerDied;
            blocker.ActivateDynamicCipherBlocker(cell);
        }
        await Wait.EndOfFrame();
    }

    public override void DeInitialize()
    {
        base.DeInitialize();
        m_moves.Disposable = null;
        // This raises no died event, so the list does not change while it is walked.
        foreach (var blocker in m_currentDynamicCipherBlockers) blocker.DeactivateInstantly();
        m_currentDynamicCipherBlockers.Clear();
    }

    /// <summary>A number of blots, and one more for so many of each hundred cells.</summary>
    internal static int GetAmount(int unsolvedCells, int percentage, int count) => count + (int)Math.Ceiling(unsolvedCells * percentage / 100.0);

    protected override void MechanicProcess(EndMoveData endMoveData)
    {
        if (endMoveData.IsMistake) return;
        foreach (var cell in endMoveData.CellsInvolvedInThisMove) cell.DynamicCipherBlockerController?.KillDynamicCipherBlocker();
    }

    void OnDynamicCipherBlockerDied(DynamicCipherBlockerController blocker)
    {
        blocker.EventDynamicCipherBlockerDied -= OnDynamicCipherBlockerDied;
        m_currentDynamicCipherBlockers.Remove(blocker);
        if (m_currentDynamicCipherBlockers.Count == 0) m_moves.Disposable = null;
    }

    void OnMoveFinished()
    {
        // Cells are gathered before any blot moves, so none lands on a cell that another is just
        // leaving.
        var free = m_baseFieldController.GetCellControllers().FindAll(cell => IsFree(cell) && cell != m_baseFieldController.PrimarySelectedCell);
        var next = TakeRandom(free, m_currentDynamicCipherBlockers.Count);
        // With three blots and two free cells, two move and the third plays its disappearance and
        // return in place.
        for (var i = 0; i < m_currentDynamicCipherBlockers.Count; i++)
        {
            if (i < next.Count) m_currentDynamicCipherBlockers[i].MigrateDynamicCipherBlocker(next[i]);
            else m_currentDynamicCipherBlockers[i].AnimateRespawn();
        }
        // The record of this move was written before they moved.
        m_signalBus.TryFire<LevelForceSaveSignal>();
    }

    static bool IsFree(CellController cell) =>
        !cell.Data.IsPunctuation && !cell.IsCompleted() && !cell.HasDynamicCipherBlocker && !cell.HasLockerOnCell();

    static List<CellController> TakeRandom(List<CellController> cells, int count)
    {
        // Shuffles the list it is given, so callers must pass a copy; FindAll makes one.
        RandomSource.Shared.Shuffle(cells);
        return cells.GetRange(0, Math.Clamp(count, 0, cells.Count));
    }
}
