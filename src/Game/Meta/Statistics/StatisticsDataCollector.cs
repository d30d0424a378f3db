/*
 * Counts the letters and words opened in each level in progress, in a dictionary within the
 * statistics save. Signals drive it: entering a level creates its entry, play changes it, and a
 * lost end or a cleared save removes it. After a win the entry waits for StatisticsController,
 * which fetches it through TakeLevel. Changes are saved at once, so the counts outlast a restart.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Play;

namespace Zarnock.Game.Meta;

/// <summary>Follows each level and counts what the player finds in it. A level that is lost and left counts from the beginning again.</summary>
public sealed class StatisticsDataCollector(StatisticsStorageModel storageModel, SignalBus signalBus)
    : IAnalyticsEventClearParametersProvider, IInitializable, ILateDisposable, IPreLoadInit
{
    /// <summary>
    /// Gathers the subscriptions made in Initialize, so that LateDispose can end them together.
    /// </summary>
    readonly CompositeDisposable m_signals = [];

    Dictionary<string, StatisticsLevelData> Levels => storageModel.Data.StatisticsLevelDataDictionary;

    public int Order => 0;

    public void Initialize()
    {
        signalBus.Listen<LevelEnterSignal>(m_signals, OnLevelEnter);
        signalBus.Listen<LetterDecryptSignal>(m_signals, OnLetterDecrypt);
        signalBus.Listen<WordOpenSignal>(m_signals, OnWordOpen);
        signalBus.Listen<LevelFailedSignal>(m_signals, OnLevelFailed);
        signalBus.Listen<LevelReviveSignal>(m_signals, OnLevelRevive);
        signalBus.Listen<LevelFailedStatusChangedSignal>(m_signals, OnLevelFailedStatusChanged);
        signalBus.Listen<LevelEndSignal>(m_signals, OnLevelEnd);
        signalBus.Listen<LevelSaveClearSignal>(m_signals, signal => ClearParameters(signal.LevelId));
    }

    public void LateDispose()
    {
        m_signals.Clear();
    }

    /// <summary>
    /// A level that was still failed when the game stopped counts as lost, and its next entry
    /// begins at zero. The ids are copied into an array first, so that nothing is removed from the
    /// dictionary while it is being read.
    /// </summary>
    public void PostLoadInit()
    {
        var failed = Levels.Where(level => level.Value.IsLevelFailed).Select(level => level.Key).ToArray();
        foreach (var id in failed) Levels.Remove(id);
        if (failed.Length > 0) storageModel.Save();
    }

    /// <summary>What was found in a level that is over now. Null when nobody counted.</summary>
    public StatisticsLevelData? TakeLevel(string levelId)
    {
        // Reading removes the entry, so a second call for the same level gives null and saves
        // nothing.
        if (Levels.Remove(levelId, out var level)) storageModel.Save();
        return level;
    }

    public void ClearParameters(string levelId) => TakeLevel(levelId);

    void OnLevelEnter(LevelEnterSignal signal)
    {
        // An existing entry is left as it is: who comes back to a level with 7 letters found goes
        // on from 7.
        if (Levels.TryAdd(signal.LevelId, new())) storageModel.Save();
    }

    void OnLetterDecrypt(LetterDecryptSignal signal) => Change(signal.LevelId, level => level.OpenCharactersCount++);
    void OnWordOpen(WordOpenSignal signal) => Change(signal.LevelId, level => level.OpenWordsCount++);
    void OnLevelFailed(LevelFailedSignal signal) => Change(signal.LevelId, level => level.IsLevelFailed = true);
    void OnLevelRevive(LevelReviveSignal signal) => Change(signal.LevelId, level => level.IsLevelFailed = false);
    void OnLevelFailedStatusChanged(LevelFailedStatusChangedSignal signal) => Change(signal.LevelId, level => level.IsLevelFailed = signal.IsLevelFailed);

    void OnLevelEnd(LevelEndSignal signal)
    {
        // A win must leave the entry alone. Were it removed before LevelCompleted asks for it, the
        // totals of the whole level would be added in place of what was counted.
        if (!signal.IsWin) TakeLevel(signal.LevelId);
    }

    /// <summary>
    /// Without an entry the signal is dropped and nothing is saved; only entering a level creates
    /// one.
    /// </summary>
    void Change(string levelId, Action<StatisticsLevelData> change)
    {
        if (!Levels.TryGetValue(levelId, out var level)) return;
        change(level);
        storageModel.Save();
    }
}
