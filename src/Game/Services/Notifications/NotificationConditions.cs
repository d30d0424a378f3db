using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Features.DailyTasks;
using Zarnock.Game.Flow;

namespace Zarnock.Game.Services;

/// <summary>Something that must hold when the player leaves, for a reminder to be set. The manager gives it its services.</summary>
public abstract class NotificationCondition
{
    protected static GameTime Time => GameHost.Current.Time;

    public abstract bool IsCanSendNotification(PriorityNotificationData notification);
}

public sealed class FirstSessionCondition : NotificationCondition
{
    public override bool IsCanSendNotification(PriorityNotificationData notification) => NotificationStatistics.SessionsCount < 2;
}

/// <summary>It is the day's first session, or the reminder of that one has not come yet.</summary>
public sealed class FirstDailySessionCondition : NotificationCondition
{
    public override bool IsCanSendNotification(PriorityNotificationData notification) =>
        NotificationStatistics.DailySessionsCount < 2 || NotificationStatistics.EnterSessionDateTime <= notification.ReceivedDate;
}

/// <summary>It would not come between two times of day.</summary>
public sealed class NightModeCondition(TimeSpan from, TimeSpan to) : NotificationCondition
{
    public override bool IsCanSendNotification(PriorityNotificationData notification) => !NotificationsRemoteConfig.IsWithin(notification.FireTimeData.GetFireTime(), from, to);
}

/// <summary>It would not come in the night of the settings.</summary>
public sealed class CustomNightModeCondition : NotificationCondition
{
    [Inject] NotificationsRemoteConfig Config { get; set; } = null!;

    public override bool IsCanSendNotification(PriorityNotificationData notification) => !Config.IsNight(notification.FireTimeData.GetFireTime());
}

/// <summary>Its time is still ahead.</summary>
public sealed class FireTimeAvailableCondition : NotificationCondition
{
    public override bool IsCanSendNotification(PriorityNotificationData notification) => notification.FireTimeData.GetFireTime() > Time.LocalNow;
}

public sealed class NotFullEnergyCondition : NotificationCondition
{
    [Inject] EnergyController Energy { get; set; } = null!;

    public override bool IsCanSendNotification(PriorityNotificationData notification) => !Energy.IsEnergyFull;
}

/// <summary>The shop's free gift was taken, and is not back yet.</summary>
public sealed class HasFreeIapRewardCondition : NotificationCondition
{
    [Inject] InAppShopController Shop { get; set; } = null!;

    public override bool IsCanSendNotification(PriorityNotificationData notification) => !Shop.HasAdProductAvailableNotify();
}

/// <param name="isWanted">False for a player who has not come to the calendar yet.</param>
public sealed class HasMonthlyEventCondition(bool isWanted = true) : NotificationCondition
{
    [Inject] MonthlyEventLevelsConfig Config { get; set; } = null!;
    [Inject] ICompletedLevelsCountProvider CompletedLevels { get; set; } = null!;

    public override bool IsCanSendNotification(PriorityNotificationData notification) => CompletedLevels.GetCompletedLevelsCount() >= Config.MonthlyAvailableLevel == isWanted;
}

public sealed class DailyTaskEnabledNotificationCondition : NotificationCondition
{
    [Inject] DailyTaskProvider Tasks { get; set; } = null!;

    public override bool IsCanSendNotification(PriorityNotificationData notification) => Tasks.IsDailyTaskEnabledAndUnlocked;
}

/// <summary>The day's tasks stay for so many hours yet, or more.</summary>
public sealed class DailyTaskEndHoursCondition(int hoursLeft) : NotificationCondition
{
    [Inject] DailyTaskProvider Tasks { get; set; } = null!;

    public override bool IsCanSendNotification(PriorityNotificationData notification) => Time.UntilLocal(Tasks.GetResetTasksTime()).TotalHours >= hoursLeft;
}

/// <summary>One of the day's tasks is begun and not done. Those of yesterday may still be there, but are not for long.</summary>
public sealed class DailyTaskHasTaskInProgressCondition : NotificationCondition
{
    [Inject] IDailyTaskModule Tasks { get; set; } = null!;

    public override bool IsCanSendNotification(PriorityNotificationData notification) =>
        !Tasks.NeedResetTasks && Tasks.GetCurrentTasks().Any(static task => task.HasProgress);
}

public abstract class BaseEventNotificationCondition(string eventName) : NotificationCondition
{
    [Inject] protected IEventModule Events { get; private set; } = null!;
    [Inject] EventsModuleDataProvider Calendar { get; set; } = null!;

    protected string EventName => eventName;
    protected EventStorageData? Running => Events.GetEventByName(eventName);
    protected EventScheduleData? NextRun => Calendar.FindNextRun(eventName);
}

public sealed class EventStartedCondition(string eventName) : BaseEventNotificationCondition(eventName)
{
    public override bool IsCanSendNotification(PriorityNotificationData notification) => Events.IsEventsAvailable() && Running is not null;
}

public sealed class EventNotStartedCondition(string eventName) : BaseEventNotificationCondition(eventName)
{
    public override bool IsCanSendNotification(PriorityNotificationData notification) => Events.IsEventsAvailable() && Running is null;
}

/// <summary>The event runs for so many whole days yet, or more.</summary>
public sealed class SpecialEventEndedTimeCondition(string eventName, int daysCountToEnd) : BaseEventNotificationCondition(eventName)
{
    public override bool IsCanSendNotification(PriorityNotificationData notification) =>
        Events.IsEventsAvailable() && Running is { } running && (running.EndDateTime - Time.UtcNow).Days >= daysCountToEnd;
}

/// <summary>The event still runs when the reminder comes: one that was put off to the morning may be too late.</summary>
public sealed class FireTimeBeforeEventEndCondition(string eventName) : BaseEventNotificationCondition(eventName)
{
    public override bool IsCanSendNotification(PriorityNotificationData notification) =>
        Running is { } running && notification.FireTimeData.GetFireTime() < Time.LocalNow + (running.EndDateTime - Time.UtcNow);
}

/// <summary>The calendar has another run of the event, and the player follows the calendar.</summary>
public sealed class HasEventToStart(string eventName) : BaseEventNotificationCondition(eventName)
{
    [Inject] IFirstUserEventController FirstEvent { get; set; } = null!;
    [Inject] IEventFirstStreamModule FirstStream { get; set; } = null!;

    public override bool IsCanSendNotification(PriorityNotificationData notification) =>
        !FirstEvent.IsFirstEventStarted() && !FirstStream.IsActiveAndEnabled() && Events.IsEventsAvailable() && NextRun is not null;
}

/// <summary>The next run has this style, whose files are here.</summary>
public sealed class EventWithSimilarSkinCondition(string eventName, string styleId) : BaseEventNotificationCondition(eventName)
{
    [Inject] EventsReskinFilesProvider Files { get; set; } = null!;

    public override bool IsCanSendNotification(PriorityNotificationData notification) =>
        !string.IsNullOrWhiteSpace(styleId) && NextRun?.StyleId == styleId && Files.IsResourcesExist(new(EventName, styleId));
}

public sealed class EventWithoutSkinCondition(string eventName) : BaseEventNotificationCondition(eventName)
{
    public override bool IsCanSendNotification(PriorityNotificationData notification) => string.IsNullOrWhiteSpace(NextRun?.StyleId);
}

static class EventCalendarExtensions
{
    /// <summary>The earliest that has not begun. The calendar lists its runs in no order.</summary>
    public static EventScheduleData? FindNextRun(this EventsModuleDataProvider events, string eventName) =>
        events.GetEventFromCalendarList().Where(run => run.EventName == eventName && run.GetParsedStartTime() >= GameHost.Current.Time.UtcNow)
            .MinBy(run => run.GetParsedStartTime());
}
