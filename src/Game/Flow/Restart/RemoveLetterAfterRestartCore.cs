/*
 * Keeps a stored record for each level, driven by the level signals. Entering creates it, found
 * letters are counted in it, a loss marks stages, a revive unmarks the current one and completing
 * the level removes it. The provider and the activation element read these marks when the level is
 * begun again.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Play;
using static Zarnock.Game.Flow.RemoveLetterAfterRestartDataProvider;

namespace Zarnock.Game.Flow;

/// <summary>Marks the stages of a lost level whose letters are to be hidden. It does so even while nothing is made of the marks.</summary>
public sealed class RemoveLetterAfterRestartCore(RemoveLetterAfterRestartStorageModel storageModel, RemoveLetterAfterRestartDataProvider provider, SignalBus signalBus)
    : IInitializable, ILateDisposable
{
    readonly CompositeDisposable m_signals = [];

    Dictionary<string, RemoveLetterAfterRestartStorageItem> Levels => storageModel.Data.LevelDataList;

    public void Initialize()
    {
        signalBus.Listen<LevelEnterSignal>(m_signals, OnLevelEnter);
        signalBus.Listen<LetterDecryptSignal>(m_signals, OnLetter);
        signalBus.Listen<LevelFailedSignal>(m_signals, OnLevelFailed);
        signalBus.Listen<LevelReviveSignal>(m_signals, OnLevelRevive);
        signalBus.Listen<LevelCompletedSignal>(m_signals, OnLevelCompleted);
        signalBus.Listen<LevelEndSignal>(m_signals, OnLevelEnd);
    }

    public void LateDispose()
    {
        m_signals.Clear();
    }

    /// <summary>
    /// Does nothing for a level without a record, and otherwise saves even if the change left
    /// everything as it was.
    /// </summary>
    void Change(string levelId, Action<RemoveLetterAfterRestartStorageItem> change)
    {
        if (!Levels.TryGetValue(levelId, out var level)) return;
        change(level);
        storageModel.Save();
    }

    void OnLevelEnter(LevelEnterSignal signal)
    {
        // A record that exists is kept, so marks outlast leaving the level and coming back.
        if (Levels.TryAdd(signal.LevelId, new())) storageModel.Save();
    }

    void OnLetter(LetterDecryptSignal signal)
    {
        if (!signal.ByFirework) Change(signal.LevelId, static level => level.OpenCharactersCount++);
    }

    void OnLevelFailed(LevelFailedSignal signal) => Change(signal.LevelId, level =>
    {
        var stage = StageOf(signal.LevelData);
        // With a minimum of 3, a loss after 2 letters marks nothing, unless letters were already
        // hidden at this stage before.
        if (level.OpenCharactersCount < provider.GetMinCharactersToTrigger() && level.SubLevelDatas.GetValueOrDefault(stage) is not { IsFeatureActivated: true }) return;
        // Earlier stages are marked too: a loss at index 2 marks 0, 1 and 2.
        for (var i = 0; i <= stage; i++)
        {
            level.SubLevelDatas.TryAdd(i, new());
            level.SubLevelDatas[i].IsLetterNeedRemove = true;
        }
    });

    /// <summary>
    /// Unmarks only the stage being played; marks on earlier stages remain.
    /// </summary>
    void OnLevelRevive(LevelReviveSignal signal) =>
        Change(signal.LevelId, level => level.SubLevelDatas.GetValueOrDefault(StageOf(signal.LevelData))?.IsLetterNeedRemove = false);

    void OnLevelCompleted(LevelCompletedSignal signal)
    {
        if (Levels.Remove(signal.LevelId)) storageModel.Save();
    }

    void OnLevelEnd(LevelEndSignal signal)
    {
        // Each attempt counts its own letters. OnLevelFailed reads the count, so its signal has to
        // come before this one.
        if (!signal.IsWin) Change(signal.LevelId, static level => level.OpenCharactersCount = 0);
    }
}
