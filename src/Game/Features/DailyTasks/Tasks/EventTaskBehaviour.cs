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

    protected bool LastsUntilTomorrow(DateTime utcEnd) => Time.LocalNow + (utcEnd - Time.UtcNow) >= Time.LocalNow.Date.AddDays(1);

    protected override object[] GetDescriptionFormatElements() => [EventName is { } name ? Terms.Translate(Events.GetTitleKey(name)) : " "];
}
