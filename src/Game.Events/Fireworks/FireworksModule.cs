using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.Fireworks;

/// <summary>Counts won levels until they light the booster. Only then can anything be lost: with a level, or when its time is up.</summary>
public sealed class FireworksModule(
    FireworksDataModel model, FireworksProvider provider, IEventModule eventModule, EventsModuleDataProvider events, SignalBus signals, GameTime time)
    : IFireworksModule, IDefeatMemory, IPreLoadInit, IEverySecondTickable, IDisposable
{
    readonly ReactiveProperty<bool> m_isActive = new(), m_isBoosterActive = new();
    readonly CompositeDisposable m_lifeTime = [], m_following = [];

    public int Order => 0;

    public ReadOnlyReactiveProperty<bool> IsEventActiveReactiveProperty => m_isActive;
    public ReadOnlyReactiveProperty<bool> IsBoosterActive => m_isBoosterActive;

    public int? ProgressBeforeLevel { get; private set; }

    FireworksStorageData Stored => model.Data;

    public void PostLoadInit()
    {
        signals.Listen<EventStartedSignal>(m_lifeTime, OnEventStarted);
        signals.Listen<EventFinishedSignal>(m_lifeTime, OnEventFinished);
        TryInitializeEvent();
    }

    public void Dispose()
    {
        m_lifeTime.Dispose();
        m_following.Dispose();
    }

    public void EverySecondTick()
    {
        if (m_isBoosterActive.Value && time.UtcNow >= provider.GetBoosterEnd()) ResetBooster();
    }

    public void IncreaseProgress()
    {
        if (m_isBoosterActive.Value) return;

        if (++Stored.CurrentProgress >= provider.GetLevelsToActivateBooster()) ActivateBooster();
        else model.Save();
    }

    public void ActivateBooster()
    {
        if (m_isBoosterActive.Value) return;

        (Stored.CurrentProgress, Stored.IsBoosterActive) = (provider.GetLevelsToActivateBooster(), true);
        Stored.BoosterActivationDateTimestamp = TimeExtensions.GetTimestampFromDate(time.UtcNow);
        model.Save();
        FollowBooster();
    }

    public void ResetBooster()
    {
        (Stored.CurrentProgress, Stored.LastShownProgress, Stored.IsBoosterActive, Stored.IsFailed) = (0, 0, false, false);
        Stored.ActivatedLevels.Clear();
        model.Save();
        FollowBooster();
    }

    void IDefeatMemory.Forget() => SetFailed(false);

    void FollowBooster() => m_isBoosterActive.Value = Stored.IsBoosterActive;

    void TryInitializeEvent()
    {
        if (m_isActive.Value || !events.IsEventStartedById(Stored.EventId) || !provider.IsEventAvailable()) return;

        signals.Listen<LevelCompletedSignal>(m_following, _ => OnLevelCompleted());
        signals.Listen<LevelFailedStatusChangedSignal>(m_following, signal => model.SetLevelActivated(signal.LevelId, !signal.IsLevelFailed));
        ListenWhileBoosted<LevelFailedSignal>(_ => SetFailed(true));
        ListenWhileBoosted<LevelReviveSignal>(_ => SetFailed(false));
        ListenWhileBoosted<LevelSaveClearSignal>(signal => model.SetLevelActivated(signal.LevelId, false));
        ListenWhileBoosted<LevelRestartedSignal>(_ => ResetBooster());
        ListenWhileBoosted<LevelEndSignal>(_ => ResetBooster(), signal => signal is { IsWin: false, NeedResetProgress: true });
        ListenWhileBoosted<LevelExitSignal>(_ => ResetBooster(), signal => signal.IsLevelLose);
        m_isActive.Value = true;
        FollowBooster();
    }

    void ListenWhileBoosted<T>(Action<T> action, Func<T, bool>? when = null) => signals.Listen<T>(m_following, signal =>
    {
        if (m_isBoosterActive.Value && provider.IsLevelModeAvailable() && when?.Invoke(signal) != false) action(signal);
    });

    void SetFailed(bool isFailed)
    {
        Stored.IsFailed = isFailed;
        model.Save();
    }

    /// <summary>A run whose time is up goes without a word.</summary>
    void OnLevelCompleted()
    {
        ProgressBeforeLevel = null;
        if (Stored is { IsEventStarted: true, IsEventExpired: true })
        {
            eventModule.FinishEvent(Stored.EventId, sendCompletedEvent: true);
            return;
        }
        if (m_isBoosterActive.Value || provider.IsExpired || !provider.IsLevelModeAvailable()) return;
        // Also for one who never opens its panel, but goes from the invitation into the levels.
        (ProgressBeforeLevel, Stored.IsEventStarted) = (Stored.CurrentProgress, true);
        IncreaseProgress();
    }

    void OnEventStarted(EventStartedSignal signal)
    {
        if (events.GetEventCategory(signal.EventName) != EEventCategory.Fireworks) return;

        StopFollowing();
        Stored.EventId = signal.EventId;
        model.Save();
        TryInitializeEvent();
    }

    void OnEventFinished(EventFinishedSignal signal)
    {
        if (events.GetEventCategory(signal.EventName) == EEventCategory.Fireworks) StopFollowing();
    }

    void StopFollowing()
    {
        m_following.Clear();
        model.ResetData();
        ProgressBeforeLevel = null;
        m_isActive.Value = m_isBoosterActive.Value = false;
    }
}
