using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;

namespace Zarnock.Game.Events;

/// <summary>Knows whether an event of one category runs, and for how long yet. For events that are modules of their own.</summary>
public abstract class BaseEventLifetimeController(SignalBus signals, EventsModuleDataProvider events, GameTime time)
    : IPreLoadInit, ITickable, ILateDisposable
{
    readonly ReactiveProperty<bool> m_isEventActive = new();
    readonly ReactiveProperty<TimeSpan> m_eventTimer = new();

    public ReadOnlyReactiveProperty<bool> IsEventActiveReactive => m_isEventActive;

    /// <summary>Below zero while an event whose time is up has not been finished.</summary>
    public ReadOnlyReactiveProperty<TimeSpan> EventTimerReactive => m_eventTimer;

    public EventStorageData? ActiveEventStorageData { get; private set; }
    public bool IsInitialized { get; private set; }
    public string EventName => ActiveEventStorageData?.EventName ?? "";
    public string EventId => ActiveEventStorageData?.EventId ?? "";
    public virtual int Order => 0;

    protected abstract bool IsAvailable { get; }
    protected abstract EEventCategory EventCategory { get; }

    public virtual void PostLoadInit()
    {
        if (!IsAvailable) return;
        signals.Subscribe<EventStartedSignal>(OnEventStarted);
        signals.Subscribe<EventFinishedSignal>(OnEventFinished);
        IsInitialized = true;
        InitializeActiveEvent(events.GetEventByCategory(EventCategory));
    }

    public virtual void Tick()
    {
        if (IsInitialized && ActiveEventStorageData is { } data) m_eventTimer.Value = data.EndDateTime - time.UtcNow;
    }

    public virtual void LateDispose() => IsInitialized = false;

    protected virtual void InitializeActiveEvent(EventStorageData? data)
    {
        if (data is null) return;
        ActiveEventStorageData = data;
        m_isEventActive.Value = true;
        Tick();
    }

    protected virtual void DisposeActiveEvent(string eventId)
    {
        (m_eventTimer.Value, m_isEventActive.Value) = (TimeSpan.Zero, false);
        ActiveEventStorageData = null;
    }

    void OnEventStarted(EventStartedSignal signal)
    {
        if (events.GetEventByCategory(EventCategory)?.EventName == signal.EventName) InitializeActiveEvent(events.GetEventById(signal.EventId));
    }

    void OnEventFinished(EventFinishedSignal signal)
    {
        if (signal.EventName == EventName) DisposeActiveEvent(signal.EventId);
    }
}
