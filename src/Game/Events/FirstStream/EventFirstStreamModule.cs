/*
 * Runs a new player's events by the level number of the endless mode. PostLoadInit begins the
 * stream or switches it off; Begin stores the start time and a copy of the settings, which the
 * queries then read through the provider. IsActiveAndEnabled is more than a question: it can end
 * the stream and drop that copy, and several other queries call it. Unlocked and focused ids are
 * kept in the stream's own storage, while started and completed events are looked up in
 * EventsStorageModel.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events;

public sealed class EventFirstStreamModule(
    EventFirstStreamDataProvider provider, EventFirstStreamStorageModel storage, EventsStorageModel events, ILevelModeInfoProvider levelModes,
    EventSettingsConfig settings, IUserVersionProvider versionProvider, SignalBus signals, GameTime time)
    : IEventFirstStreamModule, ICachedSettingsLogger, IPreLoadInit, IInitializable
{
    public int Order => -10;
    public bool IsEnabled => provider.IsEnabled;
    public bool WasEnabled => provider.WasEnabled;

    EventFirstStreamStorage Stored => storage.Data;
    EventFirstStreamRemoteData Remote => provider.GetRemoteData();
    int Level => levelModes.GetLevelModeInfo(ELevelMode.Endless).GetCurrentLevelNumber();

    /// <summary>
    /// Once the copy is dropped, Remote reads the current config.
    /// </summary>
    public void Initialize() => signals.Subscribe<UpdateCachedSettingsSignal>(DropCachedData);

    public void PostLoadInit()
    {
        // The order matters: the settings are checked first, then the version, and only then may a
        // stream begin. A stored start time is no longer negative, so later loads do not begin it
        // again.
        if (!IsEnabled) DropCachedData();
        else if (!versionProvider.IsUserEqualsOrHigherFromVersion(2, 11)) SwitchOff();
        else if (Stored.StartFirstStreamTimeStamp < 0) Begin();
    }

    /// <summary>For developers: drops the settings of a stream that is over.</summary>
    public void LogCachedSettings() => IsActiveAndEnabled();

    public bool IsActiveAndEnabled()
    {
        var isActive = provider.IsActive;
        // One uncompleted event is enough to keep the stream going. A schedule without entries
        // counts as completed and ends at once.
        if (isActive && !Remote.GetAllEntries().All(entry => events.IsEventCompleted(entry.EventId))) return true;
        // Ends the stream before its days are over, because nothing is left to play.
        if (isActive) SwitchOff();
        DropCachedData();
        return false;
    }

    public EventFirstStreamScheduleData? GetFirstStreamScheduleData(string eventId) =>
        Remote.GetAllEntries().FirstOrDefault(entry => entry.EventId == eventId);

    public bool IsEventInFirstStream(string eventName) => IsActiveAndEnabled() && Remote.GetAllEntries().Any(entry => entry.EventName == eventName);

    /// <summary>
    /// With LevelToUnlock 10, an event with a menu button is still locked at level 10, where
    /// IsReadyToUnlock is true, and counts as unlocked from level 11 even if UnlockEvent was never
    /// called. An id without an entry, or an entry without a menu button, counts as unlocked while
    /// the stream is enabled.
    /// </summary>
    public bool IsEventUnlocked(string eventId) => IsEnabled && (Stored.UnlockedEventsList.Contains(eventId)
        || GetFirstStreamScheduleData(eventId) is not { CanShowMenuWidget: true } entry || Level > entry.LevelToUnlock);

    public bool IsReadyToUnlock(string eventId) =>
        !IsEventUnlocked(eventId) && GetFirstStreamScheduleData(eventId) is { CanShowMenuWidget: true } entry && Level >= entry.LevelToUnlock;

    public void UnlockEvent(string eventId)
    {
        // Also keeps an id from being listed twice.
        if (IsEventUnlocked(eventId)) return;
        Stored.UnlockedEventsList.Add(eventId);
        storage.Save();
    }

    public bool NeedShowUnlockWidget(string eventId) => IsActiveAndEnabled() && !events.IsEventCompleted(eventId) && !events.IsEventStarted(eventId)
        && GetFirstStreamScheduleData(eventId) is { } entry && IsAnnounced(entry);

    public bool IsFirstTimeFocused(string eventId)
    {
        // The level must match exactly: with LevelToUnlockWidget 5 the answer can be true at level
        // 5 but not at 6. The id is saved before true is returned, so a second call gives false.
        if (GetFirstStreamScheduleData(eventId)?.LevelToUnlockWidget != Level || Stored.FocusedEventsList.Contains(eventId)) return false;
        Stored.FocusedEventsList.Add(eventId);
        storage.Save();
        return true;
    }

    public bool TryGetActiveEventScheduleDataList(out List<EventScheduleData> entries)
    {
        // Only the first uncompleted event of a chain is considered. While it is locked or its
        // level is not reached, the chain yields nothing, even if a later event would qualify.
        entries = !IsActiveAndEnabled() ? [] :
        [
            .. from chain in Remote.EventScheduleDataList
               let next = chain.EventScheduleDataList.Find(entry => !events.IsEventCompleted(entry.EventId))
               where next is not null && IsEventUnlocked(next.EventId) && Level >= next.LevelToUnlock
               select BeginningNow(next),
        ];
        return entries.Count > 0;
    }

    public EventScheduleData? GetScheduledEventData(string eventId) => GetFirstStreamScheduleData(eventId) is { } entry ? BeginningNow(entry) : null;

    /// <summary>
    /// The sort is stable, so entries of the same place keep the order of their chains.
    /// </summary>
    public List<EventFirstStreamScheduleData> GetFirstStreamScheduleDataToDisplayList() =>
        IsActiveAndEnabled() ? [.. Remote.EventScheduleDataList.SelectMany(GetDisplayed).OrderBy(GetPlace)] : [];

    public List<EventFirstStreamScheduleData> GetFirstStreamScheduleDataToDisplayList(EEventCategory category) =>
        GetFirstStreamScheduleDataToDisplayList().FindAll(entry => CategoryOf(entry) == category);

    /// <summary>
    /// Walks the chain from its front and normally stops after the first entry that is not in
    /// CompletedEvents, whether or not it was shown. The category of the first entry decides for
    /// the whole chain.
    /// </summary>
    IEnumerable<EventFirstStreamScheduleData> GetDisplayed(EventFirstStreamData chain)
    {
        foreach (var entry in chain.EventScheduleDataList.Where(entry => !events.Data.CompletedEvents.Contains(entry.EventId)))
        {
            // An event that is past its level but has not started loses its button; a started one
            // keeps it.
            var isPassed = IsEventUnlocked(entry.EventId) && entry.LevelToUnlock < Level;
            if (events.IsEventStarted(entry.EventId) || IsAnnounced(entry) && !isPassed) yield return entry;
            // A book that is read to its end stays beside the next one.
            if (CategoryOf(chain.EventScheduleDataList[0]) != EEventCategory.Thematic || !events.IsEventMarkedAsCompleted(entry.EventId)) yield break;
        }
    }

    /// <summary>An event whose name is unknown is a book whose bundle has not come yet.</summary>
    int GetPlace(EventFirstStreamScheduleData entry) =>
        Math.Max(Remote.PriorityShow.IndexOf(CategoryOf(entry) is var category and not EEventCategory.None ? category : EEventCategory.Thematic), 0);

    EEventCategory CategoryOf(EventFirstStreamScheduleData entry) => settings.GetEventCategory(entry.EventName);

    bool IsAnnounced(EventFirstStreamScheduleData entry) =>
        entry is { CanShowMenuWidget: true, LevelToUnlockWidget: >= 0 } && Level >= entry.LevelToUnlockWidget;

    EventScheduleData BeginningNow(EventFirstStreamScheduleData entry)
    {
        // The event can't outlast the stream: 48 hours begun 10 hours before the stream's end
        // become 10.
        var end = time.UtcNow.AddHours(entry.DurationHours);
        var scheduled = EventScheduleData.Between(time.UtcNow, end < provider.EndDateTime ? end : provider.EndDateTime, entry.EventName, entry.EventId);
        (scheduled.PriorityAward, scheduled.Currency) = (entry.PriorityAward, entry.Currency);
        return scheduled;
    }

    void Begin()
    {
        Stored.StartFirstStreamTimeStamp = TimeExtensions.GetTimestampFromDate(time.UtcNow);
        Stored.IsEnabled = Stored.WasEnabled = true;
        // A copy that is already there is kept.
        Stored.CachedRemoteData ??= provider.GetSettingsForCache();
        storage.Save();
    }

    /// <summary>
    /// The start time and WasEnabled stay as they are, so a stream that had begun is not begun anew
    /// at the next load.
    /// </summary>
    void SwitchOff()
    {
        Stored.IsEnabled = false;
        storage.Save();
    }

    void DropCachedData()
    {
        // IsActiveAndEnabled comes here whenever its answer is false, so this spares a save each
        // time.
        if (Stored.CachedRemoteData is null) return;
        Stored.CachedRemoteData = null;
        storage.Save();
    }
}
