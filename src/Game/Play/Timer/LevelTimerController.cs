/*
 * Counts playing time for one level at a time, driven by signals and a tick each second. Entering
 * a level picks up its stored seconds, and each tick adds one unless the level is failed, an
 * advertisement shows or the host is paused. Leaving keeps the stored time, while completing or
 * clearing the level removes it. The storage model holds the real numbers; m_currentLevelId and
 * m_levelTimerData only say which level is counted, and Forget resets both together.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;

namespace Zarnock.Game.Play.Timer;

/// <summary>Counts the seconds in which a level can really be played. They are kept until the level is over.</summary>
public sealed class LevelTimerController(LevelTimerStorageModel storageModel, ITutorialProvider tutorialProvider, SignalBus signalBus, GameHost host)
    : ILevelTimerController, IInitializable, ILateDisposable, IEverySecondTickable, IAnalyticsEventParametersProvider, IAnalyticsEventClearParametersProvider
{
    /// <summary>Seconds. A game that is killed loses no more of a level's time, and nobody gets a record by it.</summary>
    const int MostToLose = 5;

    readonly CompositeDisposable m_signals = [];
    readonly ReactiveProperty<int> m_currentLevelTimer = new(0);
    /// <summary>
    /// Empty while no level is being played, which GetTimer takes as a reason to answer 0.
    /// </summary>
    string m_currentLevelId = "";
    LevelTimerData? m_levelTimerData;
    /// <summary>
    /// Two separate reasons to stand still, so the end of an advertisement does not start the clock
    /// of a failed level.
    /// </summary>
    bool m_paused, m_isAdsShowing;
    /// <summary>
    /// The value of CurrentSeconds at level entry or at the last save made by OnMoved, against
    /// which the next one is measured.
    /// </summary>
    int m_savedSeconds;

    public ReadOnlyReactiveProperty<int> CurrentLevelTimer => m_currentLevelTimer;

    /// <summary>
    /// Storage answers −1 for a level without a time, which is raised to 0 here.
    /// </summary>
    public int GetTimer(string levelId) => m_currentLevelId == "" ? 0 : Math.Max(storageModel.Data.GetSeconds(levelId), 0);

    public bool CanSaveTimer() => tutorialProvider.IsTutorialCompleted();

    public void Initialize()
    {
        signalBus.Listen<LevelEnterSignal>(m_signals, OnLevelEnter);
        signalBus.Listen<LevelEndMoveCompletedSignal>(m_signals, _ => OnMoved());
        signalBus.Listen<LevelFailedSignal>(m_signals, OnLevelFailed);
        signalBus.Listen<LevelReviveSignal>(m_signals, OnLevelRevive);
        signalBus.Listen<LevelExitSignal>(m_signals, OnLevelExit);
        signalBus.Listen<LevelCompletedSignal>(m_signals, OnLevelCompleted);
        signalBus.Listen<LevelSaveClearSignal>(m_signals, OnLevelSaveClear);
        signalBus.Listen<AdsShowStatusChangedSignal>(m_signals, OnAdsShowStatusChanged);
    }

    public void LateDispose()
    {
        m_signals.Clear();
        m_currentLevelTimer.Dispose();
    }

    public void EverySecondTick()
    {
        if (m_levelTimerData is null || m_paused || m_isAdsShowing || host.IsPaused) return;
        // The entry is fetched anew because ClearParameters may have removed it since the last
        // tick. Adding to the old object would then count seconds that are no longer in the
        // storage.
        m_levelTimerData = storageModel.GetTimerData(m_currentLevelId);
        m_levelTimerData.UpdateTimer(1);
        storageModel.SaveLater();
        m_currentLevelTimer.Value = m_levelTimerData.CurrentSeconds;
    }

    /// <summary>
    /// The playtime has to be asked for while the level is still current: after Forget, GetTimer
    /// gives 0 even when seconds are stored.
    /// </summary>
    public Dictionary<string, object>? GetEventParameters(EAnalyticsEvent analyticsEvent, BaseLevelData levelData) => analyticsEvent switch
    {
        EAnalyticsEvent.CompleteLevel or EAnalyticsEvent.FailLevel or EAnalyticsEvent.CompleteSubLevel or EAnalyticsEvent.FailSubLevel =>
            new() { ["playtime"] = GetTimer(levelData.GetLevelId()) },
        _ => null,
    };

    public void ClearParameters(string levelId)
    {
        storageModel.RemoveTimerData(levelId);
        storageModel.Save();
    }

    void OnLevelEnter(LevelEnterSignal signal)
    {
        m_currentLevelId = signal.LevelId;
        m_levelTimerData = storageModel.GetTimerData(signal.LevelId);
        // The level was lost and not revived, so its time starts again. The seconds are cleared
        // first because SetFailed saves, and one save then holds both changes.
        if (m_levelTimerData.LevelFailed)
        {
            m_levelTimerData.Clear();
            SetFailed(false);
        }
        m_paused = false;
        m_currentLevelTimer.Value = m_savedSeconds = m_levelTimerData.CurrentSeconds;
    }

    /// <summary>The letters are saved at once, too.</summary>
    void OnMoved()
    {
        // With 12 seconds at the last save, moves at 13 to 16 save nothing and the first move at
        // 17 or later does.
        if (m_levelTimerData is not { CurrentSeconds: var seconds } || seconds < m_savedSeconds + MostToLose) return;
        m_savedSeconds = seconds;
        storageModel.Save();
    }

    /// <summary>
    /// The mark is saved at once, so it still counts if the game is closed before a revive. Until
    /// then the clock stands still.
    /// </summary>
    void OnLevelFailed(LevelFailedSignal signal)
    {
        m_paused = true;
        SetFailed(true);
    }

    void OnLevelRevive(LevelReviveSignal signal)
    {
        m_paused = false;
        SetFailed(false);
    }

    /// <summary>
    /// The stored seconds stay, and OnLevelEnter goes on from them.
    /// </summary>
    void OnLevelExit(LevelExitSignal signal) => Forget(isPaused: true);

    void OnLevelCompleted(LevelCompletedSignal signal)
    {
        ClearParameters(signal.LevelId);
        Forget(isPaused: true);
    }

    /// <summary>
    /// Nothing is counted after this although the pause is lifted: m_levelTimerData is null until
    /// the next level is entered.
    /// </summary>
    void OnLevelSaveClear(LevelSaveClearSignal signal)
    {
        ClearParameters(signal.LevelId);
        Forget(isPaused: false);
    }

    void OnAdsShowStatusChanged(AdsShowStatusChangedSignal signal) => m_isAdsShowing = signal.IsAdsShowing;

    void SetFailed(bool isFailed)
    {
        if (m_levelTimerData is null) return;
        m_levelTimerData.LevelFailed = isFailed;
        storageModel.Save();
    }

    /// <summary>
    /// CurrentLevelTimer is left alone and keeps its last number until OnLevelEnter sets it.
    /// </summary>
    void Forget(bool isPaused) => (m_currentLevelId, m_levelTimerData, m_paused) = ("", null, isPaused);
}
