/*
 * Adds up the currency that each signal brings, and can be drawn only while the running events
 * have enough left to collect and the latest of them lasts past local midnight.
 */
using Zarnock.Game.Events;

namespace Zarnock.Game.Features.DailyTasks;

public sealed class EventCurrencyTaskBehaviour : EventTaskBehaviour<EventCurrencyCollectedSignal>
{
    /// <summary>It keeps its name when the event is over.</summary>
    protected override string? EventName => field ??= Events.GetFirstCurrencyEvent()?.EventName;

    public override string GetAnalyticsId() => $"{MaxCount}_event_currency";

    /// <summary>
    /// The list pattern also turns away an empty list, on which Max would throw.
    /// </summary>
    public override bool CanRunTask() => Events.GetAllActiveCurrencyEvents() is [_, ..] running
        && running.Sum(data => data.MaxCurrency - data.GetCurrentCurrencyCount()) >= MaxCount && LastsUntilTomorrow(running.Max(data => data.EndDateTime));

    protected override int GetAmount(EventCurrencyCollectedSignal signal) => signal.Count;
}
