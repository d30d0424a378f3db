using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Regatta;

/// <summary>Reminds of a race that begins, and of one that is half over or about to end undecided.</summary>
sealed class RegattaNotifications(CustomNotificationManager manager) : IPreLoadInit
{
    const string Name = RegattaConstants.RegattaName;

    public int Order => 0;

    public void PostLoadInit()
    {
        Add("start", 35, new EventStartedFireTime(Name), new HasRegattaToStartCondition());
        Add("middle", 45, new RegattaFireTime(static (start, end) => start + (end - start) / 2), new FireTimeBeforeRegattaEndCondition(), new FireTimeAvailableCondition());
        Add("ending", 55, new RegattaFireTime(static (_, end) => end.AddHours(-2)), new FireTimeBeforeRegattaEndCondition(), new FireTimeAvailableCondition());
    }

    void Add(string moment, int priority, FireTimeData time, params NotificationCondition[] conditions) => manager.AddNotificationConfig(
        new($"notification_regatta_{moment}", "regatta.title", $"regatta.reminder_{moment}", time, [new RegattaAvailableCondition(), .. conditions])
        {
            Priority = priority,
        });
}

public sealed class RegattaAvailableCondition : NotificationCondition
{
    [Inject] RegattaProvider Provider { get; set; } = null!;
    [Inject] ICompletedLevelsCountProvider CompletedLevels { get; set; } = null!;

    public override bool IsCanSendNotification(PriorityNotificationData notification) =>
        Provider.GetRemoteData() is { IsRegattaEnabled: true } settings && CompletedLevels.GetCompletedLevelsCount() >= settings.MinCompletedLevels;
}

/// <summary>There will be a race, and none runs.</summary>
public sealed class HasRegattaToStartCondition() : BaseEventNotificationCondition(RegattaConstants.RegattaName)
{
    public override bool IsCanSendNotification(PriorityNotificationData notification) => Running is null && NextRun is not null;
}

/// <summary>A race runs undecided, and still will when the reminder comes.</summary>
public sealed class FireTimeBeforeRegattaEndCondition : NotificationCondition
{
    [Inject] RegattaProvider Provider { get; set; } = null!;

    public override bool IsCanSendNotification(PriorityNotificationData notification) =>
        !Provider.IsRegattaCompleted() && notification.FireTimeData.GetFireTime() < Time.LocalNow + Provider.GetDurationToEnd();
}

/// <param name="choose">Picks a moment between the start and the end of the race.</param>
public sealed class RegattaFireTime(Func<DateTime, DateTime, DateTime> choose) : ShiftFireTimeData
{
    [Inject] RegattaProvider Provider { get; set; } = null!;

    public override DateTime? End => Provider.GetDurationToEnd() > TimeSpan.Zero ? ToLocal(Provider.GetEndDateTime()) : null;
    protected override DateTime? Target => End is { } end ? choose(ToLocal(Provider.GetCurrentRegattaStartDate()), end) : null;
}
