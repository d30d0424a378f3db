using Zarnock.Engine.Loop;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.AdaptiveChest;

/// <summary>Tells whether, and when, the adaptive chest comes again. A run keeps the settings with which it began.</summary>
public sealed class AdaptiveChestEventProvider(
    AdaptiveChestStorageModel storage, AdaptiveChestRemoteConfig config, IEventSettingFixation fixation, EventScheduleRemoteConfig schedule,
    EventAdaptiveRewardConfig rewards, GameTime time)
{
    public bool IsEventEnabled => config.AdaptiveChestEnabled;

    /// <summary>The rules of the present run; between runs, of the first.</summary>
    public AdaptiveChestRemoteData Rules => GetAdaptiveChestRemoteData(storage.Data.CurrentEventId is { Length: > 0 } running ? running : Chain.StartId);

    /// <summary>The calendar's entry from which the chain has grown.</summary>
    public EventScheduleData? FirstRun => Chain.StartId == "" ? null : schedule.GetEventById(Chain.StartId);

    /// <summary>It waits for a run that will come.</summary>
    public bool IsWaitingForRestart => IsEventEnabled && Chain.CanRestart && CanRestartEvent();

    AdaptiveChestActivityData Chain => storage.ActivityData;

    public AdaptiveChestRemoteData GetAdaptiveChestRemoteData(string eventId) => GetRecordeSettings(eventId)?.AdaptiveChestRemoteData ?? new();

    public EventAdaptiveRewardData? GetAdaptiveRewardData() =>
        GetRecordeSettings(storage.Data.CurrentEventId)?.AdaptiveRewardData ?? rewards.GetAdaptiveRewardData(EventsConstants.EventsNames.AdaptiveChest);

    public DateTime GetRestartDateTime() => TimeExtensions.GetDateTimeFromTimestamp(Chain.RestartDate);

    /// <summary>Below zero once the moment has passed.</summary>
    public TimeSpan GetDurationToRestart() => GetRestartDateTime() - time.UtcNow;

    public string GetEventIdForRestart() => $"{Chain.StartId}-{Chain.ActivityCount}";

    public bool IsReadyForRestart() => Chain.CanRestart && GetDurationToRestart() <= TimeSpan.Zero && IsWaitingForRestart;

    /// <summary>A run is left, and it would begin while players may still join.</summary>
    /// <param name="delayMinutes">For a wait that begins now; one that has begun ends when it was said to.</param>
    public bool CanRestartEvent(int delayMinutes = 0)
    {
        var begin = Chain.CanRestart && GetDurationToRestart() > TimeSpan.Zero ? GetRestartDateTime() : time.UtcNow.AddMinutes(delayMinutes);
        return FirstRun is { } first && !first.IsClosedAt(begin) && Chain.ActivityCount < Rules.RestartCount;
    }

    /// <summary>As the first run, but for its id and its beginning.</summary>
    public EventScheduleData GetScheduleDataForRestart(EventScheduleData first) => new()
    {
        EventId = GetEventIdForRestart(),
        StartTime = TimeExtensions.GetDateTimeString(time.UtcNow),
        EventName = first.EventName,
        Currency = first.Currency,
        EventVersion = first.EventVersion,
        StyleId = first.StyleId,
        EndOfSetTime = first.EndOfSetTime,
        EndTime = first.EndTime,
        CustomData = first.CustomData,
        PriorityAward = first.PriorityAward,
    };

    AdaptiveChestEventSettingsFixationStorageData? GetRecordeSettings(string eventId) => eventId == "" ? null
        : fixation.GetEventSettingsFixationController(EEventCategory.AdaptiveChest)?.GetRecordedSettings<AdaptiveChestEventSettingsFixationStorageData>(eventId);
}
