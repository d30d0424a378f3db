/*
 * Ties daily tasks to running events: the base supplies the event's title and the check of its
 * end, and the currency task adds what is left to collect.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Events;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>A task of an event. It is given only when the event lasts the day out.</summary>
public abstract class EventTaskBehaviour<TSignal> : BaseDailyTaskBehavior<BaseDailyTaskData, TSignal> where TSignal : class
{
    [Inject] protected EventsModuleDataProvider Events { get; private set; } = null!;
    [Inject] GameTime Time { get; set; } = null!;

    protected abstract string? EventName { get; }

    /// <summary>
    /// The time left is measured in UTC and added to the local clock: at 20:00 local, an event with
    /// 3 hours left fails, one with 4 passes.
    /// </summary>
    protected bool LastsUntilTomorrow(DateTime utcEnd) => Time.LocalNow + (utcEnd - Time.UtcNow) >= Time.LocalNow.Date.AddDays(1);

    protected override object[] GetDescriptionFormatElements() => [EventName is { } name ? Terms.Translate(Events.GetTitleKey(name)) : " "];
}

public sealed class EventCurrencyTaskBehaviour : EventTaskBehaviour<EventCurrencyCollectedSignal>
{
    /// <summary>It keeps its name when the event is over.</summary>
    protected override string? EventName => field ??= Events.GetFirstCurrencyEvent()?.EventName;

    public override string GetAnalyticsId() => $"{MaxCount}_event_currency";

    /// <summary>
    /// Events at 30 of 100 and 50 of 60 leave 70 + 10 = 80, enough for a MaxCount up to 80.
    /// </summary>
    public override bool CanRunTask() => Events.GetAllActiveCurrencyEvents() is [_, ..] running
        && running.Sum(data => data.MaxCurrency - data.GetCurrentCurrencyCount()) >= MaxCount && LastsUntilTomorrow(running.Max(data => data.EndDateTime));

    protected override int GetAmount(EventCurrencyCollectedSignal signal) => signal.Count;
}
