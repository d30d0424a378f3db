using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events;

/// <summary>Reminds of a race that begins, and of one that is about to end undecided.</summary>
sealed class RegattaNotifications(CustomNotificationManager manager) : IPreLoadInit
{
    const string Name = RegattaConstants.RegattaName;

    public int Order => 0;

    public void PostLoadInit()
    {
        Add("start", 35, new EventStartedFireTime(Name), new HasEventToStart(Name), new EventNotStartedCondition(Name));
        Add("ending", 55, new RegattaHoursBeforeEndFireTime(hours: 2), new FireTimeBeforeRegattaEndCondition(), new FireTimeAvailableCondition());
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

/// <summary>A race runs undecided, and still will when the reminder comes.</summary>
public sealed class FireTimeBeforeRegattaEndCondition : NotificationCondition
{
    [Inject] RegattaProvider Provider { get; set; } = null!;

    public override bool IsCanSendNotification(PriorityNotificationData notification) =>
        !Provider.IsRegattaCompleted() && notification.FireTimeData.GetFireTime() < Time.LocalNow + Provider.GetDurationToEnd();
}

public sealed class RegattaHoursBeforeEndFireTime(int hours) : ShiftFireTimeData
{
    [Inject] RegattaProvider Provider { get; set; } = null!;

    protected override DateTime? Target => Provider.GetDurationToEnd() > TimeSpan.Zero ? ToLocal(Provider.GetEndDateTime()).AddHours(-hours) : null;
}
