using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Play;

namespace Zarnock.Game.Meta;

/// <summary>Follows each level and counts what the player finds in it. A level that is lost and left counts from the beginning again.</summary>
public sealed class StatisticsDataCollector(StatisticsStorageModel storageModel, SignalBus signalBus) : IInitializable, ILateDisposable, IPreLoadInit
{
    Dictionary<string, StatisticsLevelData> Levels => storageModel.Data.StatisticsLevelDataDictionary;

    public int Order => 0;

    public void Initialize()
    {
        signalBus.Subscribe<LevelEnterSignal>(OnLevelEnter);
        signalBus.Subscribe<LetterDecryptSignal>(OnLetterDecrypt);
        signalBus.Subscribe<WordOpenSignal>(OnWordOpen);
        signalBus.Subscribe<LevelFailedSignal>(OnLevelFailed);
        signalBus.Subscribe<LevelReviveSignal>(OnLevelRevive);
        signalBus.Subscribe<LevelFailedStatusChangedSignal>(OnLevelFailedStatusChanged);
        signalBus.Subscribe<LevelEndSignal>(OnLevelEnd);
        signalBus.Subscribe<LevelSaveClearSignal>(OnLevelSaveClear);
    }

    public void LateDispose()
    {
        signalBus.Unsubscribe<LevelEnterSignal>(OnLevelEnter);
        signalBus.Unsubscribe<LetterDecryptSignal>(OnLetterDecrypt);
        signalBus.Unsubscribe<WordOpenSignal>(OnWordOpen);
        signalBus.Unsubscribe<LevelFailedSignal>(OnLevelFailed);
        signalBus.Unsubscribe<LevelReviveSignal>(OnLevelRevive);
        signalBus.Unsubscribe<LevelFailedStatusChangedSignal>(OnLevelFailedStatusChanged);
        signalBus.Unsubscribe<LevelEndSignal>(OnLevelEnd);
        signalBus.Unsubscribe<LevelSaveClearSignal>(OnLevelSaveClear);
    }

    public void PostLoadInit()
    {
        var failed = Levels.Where(level => level.Value.IsLevelFailed).Select(level => level.Key).ToArray();
        foreach (var id in failed) Levels.Remove(id);
        if (failed.Length > 0) storageModel.Save();
    }

    /// <summary>What was found in a level that is over now. Null when nobody counted.</summary>
    public StatisticsLevelData? TakeLevel(string levelId)
    {
        if (Levels.Remove(levelId, out var level)) storageModel.Save();
        return level;
    }

    void OnLevelEnter(LevelEnterSignal signal)
    {
        if (Levels.TryAdd(signal.LevelId, new())) storageModel.Save();
    }

    void OnLetterDecrypt(LetterDecryptSignal signal) => Change(signal.LevelId, level => level.OpenCharactersCount++);
    void OnWordOpen(WordOpenSignal signal) => Change(signal.LevelId, level => level.OpenWordsCount++);
    void OnLevelFailed(LevelFailedSignal signal) => Change(signal.LevelId, level => level.IsLevelFailed = true);
    void OnLevelRevive(LevelReviveSignal signal) => Change(signal.LevelId, level => level.IsLevelFailed = false);
    void OnLevelFailedStatusChanged(LevelFailedStatusChangedSignal signal) => Change(signal.LevelId, level => level.IsLevelFailed = signal.IsLevelFailed);

    void OnLevelEnd(LevelEndSignal signal)
    {
        if (!signal.IsWin) TakeLevel(signal.LevelId);
    }

    void OnLevelSaveClear(LevelSaveClearSignal signal) => TakeLevel(signal.LevelId);

    void Change(string levelId, Action<StatisticsLevelData> change)
    {
        if (!Levels.TryGetValue(levelId, out var level)) return;
        change(level);
        storageModel.Save();
    }
}
