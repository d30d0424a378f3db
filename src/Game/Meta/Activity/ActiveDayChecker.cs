/*
 * Marks today as active once a level was entered today and enough seconds were counted, whichever
 * comes first. PostLoadInit starts the watch; the signal and the tick both lead to CheckActiveDay,
 * and Stop ends listening and counting together.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Play;

namespace Zarnock.Game.Meta;

/// <summary>A day counts as active when a level was begun and the game was there for more than half a minute.</summary>
public sealed class ActiveDayChecker(UserActivityStorageModel activityStorageModel, SignalBus signalBus) : IPreLoadInit, IEverySecondTickable, ILateDisposable
{
    const int NeededSeconds = 31;

    readonly CompositeDisposable m_subscriptions = [];
    bool m_canTick;
    /// <summary>
    /// Kept in memory only: a new start counts from 0, while the entered day is stored and still
    /// holds.
    /// </summary>
    int m_secondsSpendOnline;

    public int Order => 1;

    UserActivityStorage Storage => activityStorageModel.Data;

    public bool IsTodayActiveDay => Storage.ActiveDaysList.Contains(UserActivityStorageModel.Today);

    public void PostLoadInit()
    {
        // The check of m_canTick keeps a repeated call from subscribing twice.
        if (IsTodayActiveDay || m_canTick) return;
        signalBus.Listen<LevelEnterSignal>(m_subscriptions, OnLevelStarted);
        m_canTick = true;
    }

    public void EverySecondTick()
    {
        if (!m_canTick) return;
        m_secondsSpendOnline++;
        if (IsTodayActiveDay) Stop();
        else CheckActiveDay();
    }

    public void LateDispose() => Stop();

    void OnLevelStarted()
    {
        if (IsTodayActiveDay)
        {
            Stop();
            return;
        }
        var today = UserActivityStorageModel.Today;
        // Later levels of the day need no check, as the tick makes it each second.
        if (Storage.LevelEnterDaysList.Contains(today)) return;
        Storage.LevelEnterDaysList.Add(today);
        activityStorageModel.Save();
        CheckActiveDay();
    }

    void CheckActiveDay()
    {
        var today = UserActivityStorageModel.Today;
        if (!Storage.LevelEnterDaysList.Contains(today) || m_secondsSpendOnline < NeededSeconds) return;
        Storage.ActiveDaysList.Add(today);
        activityStorageModel.Save();
        Stop();
    }

    void Stop()
    {
        // Clear, unlike Dispose, leaves the collection usable, so PostLoadInit can subscribe
        // again.
        m_subscriptions.Clear();
        m_canTick = false;
    }
}
