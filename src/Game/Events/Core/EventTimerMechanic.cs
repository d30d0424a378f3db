using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Events;

/// <summary>A countdown inside an event, such as that of an offer. It goes by the game's own clock, and only while the event runs.</summary>
public abstract class EventTimerMechanic(BaseEventLifetimeController lifetime, TimeController timeController) : IInitializable, IDisposable
{
    readonly ReactiveProperty<bool> m_timerExpired = new(true);
    readonly ReactiveProperty<TimeSpan> m_cooldown = new();

    public ReadOnlyReactiveProperty<bool> TimerExpiredReactive => m_timerExpired;
    public ReadOnlyReactiveProperty<TimeSpan> CooldownReactive => m_cooldown;

    protected CompositeDisposable LifetimeDisposables { get; } = [];

    /// <summary>What ends with the event.</summary>
    protected CompositeDisposable TimerDisposables { get; } = [];

    public virtual void Initialize() => LifetimeDisposables.Add(lifetime.IsEventActiveReactive.Subscribe(isActive =>
    {
        if (isActive) StartTimer();
        else StopTimer();
    }));

    public void Dispose()
    {
        LifetimeDisposables.Dispose();
        TimerDisposables.Dispose();
    }

    /// <summary>How much time is left at a moment.</summary>
    protected abstract TimeSpan GetTimerValue(DateTime now);

    protected virtual void StartTimer() => TimerDisposables.Add(timeController.CurrentTimestamp.Subscribe(OnTimeTick));

    /// <summary>Without the event there is no time left, whatever the timer would say.</summary>
    protected virtual void OnTimeTick(long timestamp) =>
        SetTimeLeft(lifetime.IsEventActiveReactive.CurrentValue ? GetTimerValue(TimeExtensions.GetDateTimeFromTimestamp(timestamp)) : TimeSpan.Zero);

    protected virtual void StopTimer()
    {
        TimerDisposables.Clear();
        SetTimeLeft(TimeSpan.Zero);
    }

    void SetTimeLeft(TimeSpan left) => (m_timerExpired.Value, m_cooldown.Value) = left > TimeSpan.Zero ? (false, left) : (true, TimeSpan.Zero);
}
