using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Fireworks;

public sealed class FireworksEventScheduleDataProvider(FireworksProvider provider, ICompletedLevelsCountProvider completedLevels)
    : BaseEventScheduleDataProvider(EEventCategory.Fireworks)
{
    protected override List<EventScheduleData> GetEventsList() => Schedule.EventScheduleDataListFireworks;
    protected override bool GetFirstAvailableEvent() => true;

    protected override bool IsAvailableEvent(EventScheduleData entry, DateTime now) =>
        base.IsAvailableEvent(entry, now) && completedLevels.GetCompletedLevelsCount() >= provider.GetRemoteData(entry.EventId).CompletedLevelsToUnlock;
}

public sealed class FireworksEventStartBehaviour(FireworksProvider provider) : UnrewardedEventStartBehaviour
{
    protected override int GetPriority() => FireworksConstants.EventPanelPriority;
    protected override bool IsEnabled(string eventId) => provider.GetRemoteData(eventId).IsFireworksEnabled;
}

/// <summary>
/// It has no last popup: a run whose time is up is only marked, and goes with the next level that is won, or when the next run is due. One in which the
/// player had no part goes at once.
/// </summary>
public sealed class FireworksEventFinishBehaviour(FireworksDataModel model, IFireworksModule module) : BaseEventFinishBehaviour
{
    public override void TryFinishEvent(EventStorageData data)
    {
        base.TryFinishEvent(data);

        // The game was closed on a lost level.
        if (model.Data is { IsBoosterActive: true, IsFailed: true }) module.ResetBooster();
    }

    protected override PopupStackData GetExpiredStackData(EventStorageData data) => FinishPanel(data);

    protected override void FinishEventAsExpired(EventStorageData data)
    {
        if (!model.Data.IsEventStarted || Events.IsNextRunOn(data))
        {
            PutAway(data);
            return;
        }
        if (model.Data.IsEventExpired) return;

        model.Data.IsEventExpired = true;
        model.Save();
    }
}

/// <summary>The level that is played has the booster to lose.</summary>
public sealed class FireworksLoseProgressPopupCondition(IFireworksModule module, FireworksProvider provider) : LoseProgressPopupCondition
{
    public override bool CheckPopupCanShowed() => module.IsBoosterActive.CurrentValue && provider.IsLevelModeAvailable() && !provider.IsExpired;
}

sealed class FireworksAnalyticsProvider(FireworksDataModel model) : IAnalyticsEventParametersProvider
{
    public Dictionary<string, object>? GetEventParameters(EAnalyticsEvent analyticsEvent, BaseLevelData levelData) =>
        analyticsEvent is EAnalyticsEvent.StartLevel or EAnalyticsEvent.StartSubLevel
            ? new() { ["fireworks_enabled"] = model.IsTournamentStarted && model.Data.IsBoosterActive }
            : null;
}

sealed class FireworksNotifications(CustomNotificationManager manager) : IPreLoadInit
{
    const string Name = FireworksConstants.EventName;

    public int Order => 0;

    public void PostLoadInit() => manager.AddNotificationConfig(new("notification_fireworks_start", "fireworks.title", "fireworks.reminder",
        new EventStartedFireTime(Name), new FireworksAvailableCondition(), new HasEventToStart(Name), new EventNotStartedCondition(Name)) { Priority = 35 });
}

public sealed class FireworksAvailableCondition : NotificationCondition
{
    [Inject] FireworksProvider Provider { get; set; } = null!;
    [Inject] ILevelModeInfoProvider Modes { get; set; } = null!;

    public override bool IsCanSendNotification(PriorityNotificationData notification) => Provider.IsEventAvailable()
        && Modes.GetLevelModeInfo(ELevelMode.Endless).GetAllCompletedLevelsCount() >= Provider.GetRemoteData().CompletedLevelsToUnlock;
}
