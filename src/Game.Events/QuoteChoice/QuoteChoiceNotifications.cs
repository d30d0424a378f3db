/*
 * Registers two reminders with the notification manager and defines the conditions and the fire
 * time that they use. Both go through one helper, which puts the checks on the running event, its
 * end and the module's availability before the condition that is particular to each. The ink
 * reminder takes its time from the refill start in storage, the other from the end of the event.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>Reminds a player who has run dry that there is ink again, and one who is not through that the event is about to end.</summary>
sealed class QuoteChoiceNotifications(CustomNotificationManager manager) : IPreLoadInit
{
    const int HoursBeforeEnd = 8;

    public int Order => 0;

    public void PostLoadInit()
    {
        Add("ink", 45, new QuoteChoiceRefillFireTime(), new QuoteChoiceNeedRefillCondition());
        Add("ending", 50, new SpecialEventEndedFireTime(QuoteChoiceConstants.EventName, HoursBeforeEnd), new FireTimeAvailableCondition());
    }

    /// <summary>
    /// The name goes into the id and the text key alike: "ink" gives notification_quote_choice_ink
    /// and choice.reminder_ink, so a new name needs a text of its own.
    /// </summary>
    void Add(string name, int priority, FireTimeData time, NotificationCondition condition) => manager.AddNotificationConfig(
        new($"notification_quote_choice_{name}", "choice.title", $"choice.reminder_{name}", time,
            new EventStartedCondition(QuoteChoiceConstants.EventName), new FireTimeBeforeEventEndCondition(QuoteChoiceConstants.EventName),
            new QuoteChoiceAvailableCondition(), condition) { Priority = priority });
}

public sealed class QuoteChoiceAvailableCondition : NotificationCondition
{
    [Inject] QuoteChoiceDataProvider Provider { get; set; } = null!;

    public override bool IsCanSendNotification(PriorityNotificationData notification) => Provider.IsModuleAvailable;
}

public sealed class QuoteChoiceNeedRefillCondition : NotificationCondition
{
    [Inject] QuoteChoiceDataProvider Provider { get; set; } = null!;

    /// <summary>
    /// Zero and any negative count pass; a single ink is enough to hold the reminder back.
    /// </summary>
    public override bool IsCanSendNotification(PriorityNotificationData notification) => Provider.GetCurrentInkCount() < 1;
}

/// <summary>When the running period has brought its ink.</summary>
public sealed class QuoteChoiceRefillFireTime : ShiftFireTimeData
{
    [Inject] IEventModule Events { get; set; } = null!;
    [Inject] QuoteChoiceStorageModel Storage { get; set; } = null!;
    [Inject] QuoteChoiceDataProvider Provider { get; set; } = null!;

    /// <summary>
    /// Null when no event of this name is found.
    /// </summary>
    public override DateTime? End => Events.GetEventByName(QuoteChoiceConstants.EventName) is { } running ? ToLocal(running.EndDateTime) : null;
    protected override bool MayComeEarlier => false;
    /// <summary>
    /// Without a stored refill start there is no target. Otherwise the duration is added as
    /// minutes: a start at 10:00 local time and a duration of 90 give 11:30.
    /// </summary>
    protected override DateTime? Target => Storage.Data.InkRefillStartTimestamp is var start && start != QuoteChoiceStorage.Never
        ? ToLocal(TimeExtensions.GetDateTimeFromTimestamp(start)).AddMinutes(Provider.GetInkRefillDuration())
        : null;
}
