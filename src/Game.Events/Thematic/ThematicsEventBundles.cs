/*
 * Decides which picture book bundles to fetch ahead, and where they come from and go. One list
 * names books from the schedule, another from the first stream; the bundle provider joins them and
 * is handed, with its paths, to the loader controller and the expired events checker. Those two go
 * into the preload init, which in turn goes to the waiter.
 */
using Zarnock.Engine.Loop;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Thematic;

/// <summary>Names books that are to be fetched before they begin.</summary>
public interface IThematicsEventPreloadScheduleList
{
    IEnumerable<EventScheduleData> GetScheduledEventsListToPreload();
}

// A book whose bundle has never come has no category yet.

public sealed class ThematicsEventPreloadScheduleList(EventScheduleRemoteConfig schedule, EventsModuleDataProvider events, GameTime time)
    : IThematicsEventPreloadScheduleList
{
    /// <summary>
    /// An entry must be near by DaysBeforeLoadBundle, not yet finished, and of category None or
    /// Thematic; the closing pattern covers both values. The query runs when it is enumerated, so
    /// time and finished events are those of that moment.
    /// </summary>
    public IEnumerable<EventScheduleData> GetScheduledEventsListToPreload() => schedule.EventScheduleDataListThematics.Where(entry =>
        entry.IsNearAt(time.UtcNow, schedule.ThematicsEventBundleLoaderData.DaysBeforeLoadBundle) && !events.IsEventFinished(entry.EventId)
        && events.GetEventCategory(entry.EventName) is EEventCategory.None or EEventCategory.Thematic);
}

public sealed class FirstStreamThematicsEventPreloadScheduleList(EventFirstStreamDataProvider firstStream, EventSettingsConfig settings)
    : IThematicsEventPreloadScheduleList
{
    /// <summary>
    /// Gives nothing while the first stream is off. The new entries carry only a name and an id,
    /// and neither dates nor finished events are looked at here.
    /// </summary>
    public IEnumerable<EventScheduleData> GetScheduledEventsListToPreload() =>
        from entry in firstStream.GetRemoteData().GetAllEntries()
        where firstStream.IsEnabled && settings.GetEventCategory(entry.EventName) is EEventCategory.None or EEventCategory.Thematic
        select new EventScheduleData { EventName = entry.EventName, EventId = entry.EventId };
}

public sealed class ThematicsEventBundleLoaderProvider(EventScheduleRemoteConfig schedule, List<IThematicsEventPreloadScheduleList> preloadLists)
    : IEventBundleLoaderProvider
{
    public EEventCategory GetEventCategory() => EEventCategory.Thematic;
    public string GetLocalPathToBundles() => Path.Combine(EventBundlePaths.Root, "ThematicsEvent");
    public string GetRemotePathToBundles() => schedule.ThematicsEventBundleLoaderData.PathToBundles;
    /// <summary>
    /// Both queries run on each call and their results go into a new list. Nothing is filtered out
    /// here, so a book named by both appears twice.
    /// </summary>
    public List<EventScheduleData> GetScheduledEventsListToPreload() => [.. preloadLists.SelectMany(list => list.GetScheduledEventsListToPreload())];
}

public sealed class ThematicsEventBundleLoaderController(ThematicsEventBundleLoaderProvider provider, ThematicsEventStorageModel storage)
    : BaseEventBundleLoaderController(provider)
{
    /// <summary>
    /// A book counts as started once the storage knows a bundle by its name.
    /// </summary>
    protected override bool IsEventStarted(string eventName) => storage.HasBundleWithName(eventName);
}

public sealed class ThematicsEventExpiredEventsChecker(ThematicsEventBundleLoaderProvider provider) : EventExpiredEventsChecker(provider)
{
    protected override List<EventScheduleData> GetScheduledEvents() => Schedule.EventScheduleDataListThematics;
}

public sealed class ThematicsEventModuleBundlePreLoadInit(ThematicsEventBundleLoaderController bundles, ThematicsEventExpiredEventsChecker checker)
    : BaseEventBundlePreLoadInit(bundles, checker);

public sealed class ThematicsEventModuleBundleWaiter(ThematicsEventModuleBundlePreLoadInit preLoadInit) : BaseEventBundleWaiter(preLoadInit);
