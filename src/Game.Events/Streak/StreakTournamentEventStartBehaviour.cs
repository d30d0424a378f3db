using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Streak;

public sealed class StreakTournamentEventScheduleDataProvider(StreakTournamentProvider provider, ICompletedLevelsCountProvider completedLevels)
    : BaseEventScheduleDataProvider(EEventCategory.StreakTournament)
{
    protected override List<EventScheduleData> GetEventsList() => Schedule.EventScheduleDataListStreakTournament;
    protected override bool GetFirstAvailableEvent() => true;

    protected override bool IsAvailableEvent(EventScheduleData entry, DateTime now) =>
        base.IsAvailableEvent(entry, now) && completedLevels.GetCompletedLevelsCount() >= provider.GetRemoteData(entry.EventId).MinCompletedLevels;
}

/// <summary>It is its announcement that starts a streak tournament, not its main panel.</summary>
public sealed class StreakTournamentEventStartBehaviour(StreakTournamentProvider provider, EventsDateTimeValidator dates, IEventsReskinModule reskin, GameTime time)
    : BaseEventStartBehaviour
{
    public override void TryStartEvent(EventScheduleData entry)
    {
        if (provider.GetRemoteData(entry.EventId).IsStreakTournamentEnabled) base.TryStartEvent(entry);
    }

    protected override int GetPriority() => 81;
    protected override bool IsResourcesLoaded(EventScheduleData entry, string rewardId) => true;
    protected override void OnEventHasStarted(EventScheduleData entry) => reskin.LoadSkinForEvent(entry.EventName, entry.StyleId);

    protected override bool IsCachedEventCanStart(EventStorageData data) =>
        provider.GetRemoteData(data.EventId).IsStreakTournamentEnabled && base.IsCachedEventCanStart(data);

    protected override DateTime GetEndDateTime(EventScheduleData entry) =>
        new(Math.Min(dates.GetEndDateTime(entry).Ticks, time.UtcNow.AddHours(provider.GetRemoteData().DurationHours).Ticks), DateTimeKind.Utc);

    protected override bool HasRewardForEvent(EventScheduleData entry, out string rewardId)
    {
        rewardId = "";
        return true;
    }
}

public sealed class StreakTournamentEventFinishBehaviour(StreakTournamentProvider provider, StreakTournamentDataModel model) : BaseEventFinishBehaviour
{
    protected override bool IsEventCompleted(EventStorageData data) => provider.IsPlayerWins;

    protected override bool IsEventExpired(EventStorageData data) =>
        provider.IsPlayerLost || base.IsEventExpired(data) || provider.GetDurationToEnd() <= TimeSpan.Zero;

    /// <summary>The main panel shows the prize at once.</summary>
    protected override PopupStackData GetCompletedStackData(EventStorageData data) => MainPanel(data, 95);

    protected override PopupStackData GetExpiredStackData(EventStorageData data) => FinishPanel(data, 85);

    /// <summary>Who has turned the crossing down and never set out isn't told that it is over.</summary>
    protected override void FinishEventAsExpired(EventStorageData data)
    {
        if (model.Data is { IsMatchingPanelShowed: false, WinStreakCount: 0 }) EventModule.FinishEvent(data.EventId, sendCompletedEvent: false);
        else base.FinishEventAsExpired(data);
    }
}
