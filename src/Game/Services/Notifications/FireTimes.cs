using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.Events;
using Zarnock.Game.Features.DailyTasks;
using Zarnock.Game.Flow;

namespace Zarnock.Game.Services;

/// <summary>Tells when a reminder is to come, by the local clock: this one so long from now. The manager gives it its services.</summary>
public class FireTimeData
{
    public TimeSpan Time { get; init; }

    /// <summary>When what it tells of is over, if it ever is: whatever puts the reminder off, it doesn't come after that.</summary>
    public virtual DateTime? End => null;

    protected static DateTime Now => GameHost.Current.Time.LocalNow;

    public virtual DateTime GetFireTime() => Now + Time;

    protected static DateTime ToLocal(DateTime utc) => utc + GameHost.Current.Time.Clock.LocalTimeZone.GetUtcOffset(DateTime.SpecifyKind(utc, DateTimeKind.Utc));
}

/// <summary>So long from now, and then on the next such day of the week.</summary>
public sealed class DeltaFireTimeData(DayOfWeek? day = null) : FireTimeData
{
    public override DateTime GetFireTime() => base.GetFireTime() is var time && day is { } wanted ? time.AddDays((wanted - time.DayOfWeek + 7) % 7) : time;
}

/// <summary>At the next such time of day.</summary>
public sealed class ScheduleFireTimeData : FireTimeData
{
    public override DateTime GetFireTime() => Now.Date.AddDays(Time < Now.TimeOfDay ? 1 : 0) + Time;
}

/// <summary>A notice that would come at night comes in the morning after it. One of an end comes in that before it, unless it is past.</summary>
public class ShiftFireTimeData : FireTimeData
{
    [Inject] protected NotificationsRemoteConfig Config { get; private set; } = null!;

    /// <summary>Null when there is nothing to remind of.</summary>
    protected virtual DateTime? Target => Now + Time;

    /// <summary>It only tells that something ends. What others tell of is not there before its time.</summary>
    protected virtual bool MayComeEarlier => End is not null;

    public sealed override DateTime GetFireTime()
    {
        if (Target is not { } time) return DateTime.MinValue;
        if (!Config.IsNight(time)) return time;
        var morning = time.Date + Config.NightEnd;
        return morning < Now || (morning < time && !MayComeEarlier) ? morning.AddDays(1) : morning;
    }
}

public sealed class FullEnergyFireTime : ShiftFireTimeData
{
    [Inject] EnergyController Energy { get; set; } = null!;

    protected override DateTime? Target => Energy.GetFullRecoveryTime();
}

public sealed class FreeIapRewardFireTime : ShiftFireTimeData
{
    [Inject] InAppShopController Shop { get; set; } = null!;

    protected override DateTime? Target => Now + Shop.CreateFreeProductTimer().TimeLeft;
}

/// <summary>When the day's tasks make way for new ones, or so many days later.</summary>
public class DailyTaskFireTime(int addDays = 0) : ShiftFireTimeData
{
    [Inject] DailyTaskProvider Tasks { get; set; } = null!;

    protected override DateTime? Target => Tasks.GetResetTasksTime().AddDays(addDays);
}

/// <summary>Some hours before the day's tasks go.</summary>
public sealed class DailyTaskProgressFireTime(int hoursToReset) : DailyTaskFireTime
{
    public override DateTime? End => base.Target;
    protected override DateTime? Target => End?.AddHours(-hoursToReset);
}

/// <summary>On the first morning of the next month.</summary>
public sealed class MonthlyEventFireTime : ShiftFireTimeData
{
    protected override DateTime? Target => new DateTime(Now.Year, Now.Month, 1).AddMonths(1) + Config.NightEnd;
}

public sealed class EventStartedFireTime(string eventName) : ShiftFireTimeData
{
    [Inject] EventsModuleDataProvider Events { get; set; } = null!;

    public override DateTime? End => NextRun is { } run ? ToLocal(run.GetParsedEndTime()) : null;
    protected override bool MayComeEarlier => false;
    protected override DateTime? Target => NextRun is { } run ? ToLocal(run.GetParsedStartTime()) : null;
    EventScheduleData? NextRun => Events.FindNextRun(eventName);
}

/// <summary>Some hours before a running event ends.</summary>
public sealed class SpecialEventEndedFireTime(string eventName, int hoursToEnd) : ShiftFireTimeData
{
    [Inject] IEventModule Events { get; set; } = null!;

    public override DateTime? End => Events.GetEventByName(eventName) is { } running ? ToLocal(running.EndDateTime) : null;
    protected override DateTime? Target => End?.AddHours(-hoursToEnd);
}
