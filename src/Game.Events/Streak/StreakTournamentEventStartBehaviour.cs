/*
 * Decides when a streak tournament may start and how long it runs. The schedule provider offers
 * entries for which the player has completed enough levels; the start behaviour then turns away
 * those whose settings are disabled, sets the end, and loads the skin once the event has started.
 * The level check and the enabled checks ask for settings by event id, so a recorded tournament is
 * judged by its own.
 */
using Zarnock.Engine.Loop;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Streak;

public sealed class StreakTournamentEventScheduleDataProvider(StreakTournamentProvider provider, ICompletedLevelsCountProvider completedLevels)
    : BaseEventScheduleDataProvider(EEventCategory.StreakTournament)
{
    protected override List<EventScheduleData> GetEventsList() => Schedule.EventScheduleDataListStreakTournament;
    protected override bool GetFirstAvailableEvent() => true;

    /// <summary>
    /// The bound is inclusive: with a minimum of 6, the sixth completed level is enough.
    /// </summary>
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

    /// <summary>
    /// A cached event is checked anew, so one that is disabled in its settings does not start from
    /// the cache.
    /// </summary>
    protected override bool IsCachedEventCanStart(EventStorageData data) =>
        provider.GetRemoteData(data.EventId).IsStreakTournamentEnabled && base.IsCachedEventCanStart(data);

    /// <summary>
    /// Whichever end comes first: with a duration of 24 hours, a start at 10:00 under a schedule
    /// that ends at 18:00 the same day ends at 18:00. Ticks carry no kind, so UTC has to be set
    /// again.
    /// </summary>
    protected override DateTime GetEndDateTime(EventScheduleData entry) =>
        new(Math.Min(dates.GetEndDateTime(entry).Ticks, time.UtcNow.AddHours(provider.GetRemoteData().DurationHours).Ticks), DateTimeKind.Utc);

    protected override bool HasRewardForEvent(EventScheduleData entry, out string rewardId)
    {
        // No start depends on a reward: the answer is true for every entry.
        rewardId = "";
        return true;
    }
}
