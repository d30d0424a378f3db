using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events;

/// <param name="EventName">To which event the currency belongs.</param>
public sealed class EventCurrencyResultPanelData(string eventName, Action? eventPreparedAction = null) : UIPanelData
{
    public string EventName => eventName;
    public Action? EventPreparedAction => eventPreparedAction;
}

/// <summary>Asks for the currency to fly to its event.</summary>
/// <param name="Tag">Where it starts.</param>
/// <param name="PreparedCount">What the event has already, and shows.</param>
/// <param name="CollectedCount">What flies now.</param>
/// <param name="Callback">Called when all is done.</param>
public sealed record EventCurrencyResultAwaiter(Node Tag, int PreparedCount, int CollectedCount, Action? Callback, Action? EventCounterShownAction = null);

/// <summary>Shows over a result how far an event has come.</summary>
[Unfinished("all of it; there are no events yet")]
public sealed class EventCurrencyResultPanel : UiPanelAnimated<EventCurrencyResultPanelData>;
