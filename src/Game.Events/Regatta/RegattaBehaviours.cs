using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Regatta;

public sealed class RegattaEventScheduleDataProvider(RegattaProvider provider, ICompletedLevelsCountProvider completedLevels)
    : BaseEventScheduleDataProvider(EEventCategory.Regatta)
{
    protected override List<EventScheduleData> GetEventsList() => Schedule.EventScheduleDataListRegatta;
    protected override bool IsAvailable() => completedLevels.GetCompletedLevelsCount() >= provider.GetRemoteData().MinCompletedLevels;
    protected override bool GetFirstAvailableEvent() => true;
}

/// <summary>A race begins when it is announced.</summary>
public sealed class RegattaEventStartBehaviour(RegattaProvider provider) : UnrewardedEventStartBehaviour
{
    protected override int GetPriority() => RegattaConstants.EventPanelPriority;
    protected override bool IsEnabled(string eventId) => provider.GetRemoteData(eventId).IsRegattaEnabled;
}

/// <summary>The track is shown whenever a boat has finished. It leads on to the last panel once the race is decided.</summary>
public sealed class RegattaEventFinishBehaviour(RegattaDataModel model, RegattaProvider provider, RegattaAnalytics analytics) : BaseEventFinishBehaviour
{
    public override void TryFinishEvent(EventStorageData data)
    {
        // A race that was decided before the player had heard of it is no news.
        if (data.IsFirstStart && provider.IsBotsWinning() && !provider.IsPlayerWinning())
        {
            PutAway(data);
            return;
        }
        var hasNews = provider.IsBotsWinning() || model.Data.BotsProgressData.Exists(bot => bot is { IsCompleted: true, NeedShowCompleteAnimation: true });
        if (hasNews && !IsEventExpired(data) && Events.IsEventInCalendarList(data)) FinishEventAsCompleted(data);
        else base.TryFinishEvent(data);
    }

    public override void PutAway(EventStorageData data)
    {
        analytics.SendTournamentEvent(TournamentReports.Lose);
        base.PutAway(data);
    }

    public override string Describe(EventStorageData data) => ContestKit.NameOfPlace(model.User?.Position ?? 0);

    protected override bool HasTakenPart(EventStorageData data) => model.User is { Progress: > 0 };
    protected override bool IsEventCompleted(EventStorageData data) => provider.IsPlayerWinning();
    protected override bool IsEventExpired(EventStorageData data) => base.IsEventExpired(data) || provider.GetDurationToEnd() <= TimeSpan.Zero;
    protected override PopupStackData GetCompletedStackData(EventStorageData data) => MainPanel(data, 95);

    /// <summary>News of a race that is over is none. For the calendar it runs until midnight: players would yet be invited to it.</summary>
    protected override void FinishEventAsExpired(EventStorageData data)
    {
        Panels.RemoveFromStack(data.EventName, EEventResourcesType.EventPanel);
        if (data.IsFirstStart)
        {
            RemoveInvitation(data);
            EventModule.AnnounceEvent(data.EventId);
        }
        base.FinishEventAsExpired(data);
    }

    protected override PopupStackData GetExpiredStackData(EventStorageData data) => FinishPanel(data);
}
