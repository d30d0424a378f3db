using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events;

/// <summary>Dresses everything below it in the style of an event, also when that style arrives only later.</summary>
public sealed class EventsPaletteBindersContainer : Component
{
    /// <summary>Dressed as well, wherever they are.</summary>
    internal PellorPaletteBinder[] m_forceBinders = [];

    internal bool m_applyInGameReskin = true;

    readonly CompositeDisposable m_subscriptions = [];
    string m_eventId = "";

    [Inject] EventsReskinProvider Styles { get; set; } = null!;
    [Inject] IPellorPaletteModule PaletteModule { get; set; } = null!;
    [Inject] SignalBus Signals { get; set; } = null!;

    public string EventName { get; private set; } = "";

    public void SetEventName(string eventName) => EventName = eventName;

    /// <summary>In the style of the run that goes on now.</summary>
    public void InitializeFor(string eventName)
    {
        SetEventName(eventName);
        InitializeById("");
    }

    /// <summary>In the style of one run, which may be over.</summary>
    public void InitializeById(string eventId)
    {
        m_eventId = eventId;
        Initialize();
    }

    /// <summary>What the style doesn't say is as the current palette has it.</summary>
    public void Initialize()
    {
        DeInitialize();
        if (m_applyInGameReskin) Signals.Listen<EventStyleHasBeenLoadedSignal>(m_subscriptions, OnStyleLoaded);
        var style = m_eventId == "" ? Styles.GetVisualConfig(EventName) : Styles.GetVisualConfigById(EventName, m_eventId);
        foreach (var binder in Node.FindAllBelow<PellorPaletteBinder>(inactive: true))
        {
            binder.Initialize(PaletteModule.GetCurrentVisualConfig());
            if (style is not null) binder.Initialize(style);
        }
        foreach (var binder in m_forceBinders) binder.Initialize(style);
    }

    public void DeInitialize() => m_subscriptions.Clear();

    protected override void OnDestroyed()
    {
        if (EventName != "") DeInitialize();
    }

    void OnStyleLoaded(EventStyleHasBeenLoadedSignal signal)
    {
        if (signal.EventName == EventName) Initialize();
    }
}
