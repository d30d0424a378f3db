/*
 * Fetches, checks and cleans up the bundles of the books played for currency. The preload list
 * picks schedule entries that are due soon, the provider joins such lists and names the category
 * and paths, and the loader controller decides which books may be fetched. The checker, pre-load
 * step, waiter and directory cleaner bind shared bases to these pieces. The level save cleaner
 * also empties the event's storage.
 */
using Zarnock.Engine.Loop;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.ThematicForCurrency;

/// <summary>Names books that are to be fetched before they begin.</summary>
public interface IThematicForCurrencyEventPreloadScheduleList
{
    IEnumerable<EventScheduleData> GetScheduledEventsListToPreload();
}

// A book whose bundle has never come has no category yet.
public sealed class ThematicForCurrencyEventPreloadScheduleList(EventScheduleRemoteConfig schedule, EventsModuleDataProvider events, GameTime time)
    : IThematicForCurrencyEventPreloadScheduleList
{
    /// <summary>
    /// An entry must pass three tests: its time is within the configured days of now, its event is
    /// not finished, and its name is not claimed by another category. The pattern after "is" covers
    /// both categories as one test, so None does not bypass the first two.
    /// </summary>
    public IEnumerable<EventScheduleData> GetScheduledEventsListToPreload() => schedule.EventScheduleDataListThematicForCurrency.Where(entry =>
        entry.IsNearAt(time.UtcNow, schedule.ThematicForCurrencyEventBundleLoaderData.DaysBeforeLoadBundle) && !events.IsEventFinished(entry.EventId)
        && events.GetEventCategory(entry.EventName) is EEventCategory.None or EEventCategory.ThematicForCurrency);
}

public sealed class ThematicForCurrencyEventBundleLoaderProvider(
    EventScheduleRemoteConfig schedule, List<IThematicForCurrencyEventPreloadScheduleList> preloadLists) : IEventBundleLoaderProvider
{
    /// <summary>
    /// This is the folder name under the bundle root. It differs from EventName in the constants,
    /// so the two cannot be swapped.
    /// </summary>
    public const string EventName = "ThematicForCurrencyEvent";

    public EEventCategory GetEventCategory() => EEventCategory.ThematicForCurrency;
    public string GetLocalPathToBundles() => Path.Combine(EventBundlePaths.Root, EventName);
    public string GetRemotePathToBundles() => schedule.ThematicForCurrencyEventBundleLoaderData.PathToBundles;

    /// <summary>
    /// The lists are joined as they come, without removing doubles: an entry named by two of them
    /// appears twice.
    /// </summary>
    public List<EventScheduleData> GetScheduledEventsListToPreload() => [.. preloadLists.SelectMany(list => list.GetScheduledEventsListToPreload())];
}

public sealed class ThematicForCurrencyEventBundleLoaderController(
    ThematicForCurrencyEventBundleLoaderProvider provider, ThematicForCurrencyEventStorageModel storage, ThematicForCurrencyRemoteDataProvider remoteData)
    : BaseEventBundleLoaderController(provider)
{
    /// <summary>
    /// A book counts as started if the storage knows its bundle, whatever the schedule says.
    /// </summary>
    protected override bool IsEventStarted(string eventName) => storage.HasBundleWithName(eventName);

    /// <summary>A book that is taken away is not fetched; what is there of it is still needed to say goodbye.</summary>
    protected override bool IsEventShouldLoaded(string eventName) => remoteData.IsEventAvailable(eventName) || IsBundleUnpackedAndValid(eventName);
}

public sealed class ThematicForCurrencyEventExpiredEventsChecker(ThematicForCurrencyEventBundleLoaderProvider provider) : EventExpiredEventsChecker(provider)
{
    /// <summary>
    /// Limits the check to this category's part of the schedule.
    /// </summary>
    protected override List<EventScheduleData> GetScheduledEvents() => Schedule.EventScheduleDataListThematicForCurrency;
}

public sealed class ThematicForCurrencyEventModuleBundlePreLoadInit(
    ThematicForCurrencyEventBundleLoaderController bundles, ThematicForCurrencyEventExpiredEventsChecker checker) : BaseEventBundlePreLoadInit(bundles, checker);

public sealed class ThematicForCurrencyEventModuleBundleWaiter(ThematicForCurrencyEventModuleBundlePreLoadInit preLoadInit) : BaseEventBundleWaiter(preLoadInit);

public sealed class ThematicForCurrencyEventDirectoryCleaner(ThematicForCurrencyEventBundleLoaderProvider provider) : BaseBookDirectoryCleaner(provider);

public sealed class ThematicForCurrencyEventLevelSaveCleaner : BaseBookLevelSaveCleaner
{
    /// <summary>
    /// Kept here as its own type, because ClearData is called on it after the base has done its
    /// share.
    /// </summary>
    readonly ThematicForCurrencyEventStorageModel m_storage;

    public ThematicForCurrencyEventLevelSaveCleaner(
        LevelRecords levelRecords, ThematicForCurrencyEventStorageModel storage, ThematicForCurrencyRemoteEventLevelsLoader levels)
        : base(levelRecords, storage, levels) => m_storage = storage;

    public override void TryClearSaveLevels(string bundleId)
    {
        // The base was given the same storage, so it runs first, while the data is still there.
        // ClearData takes no bundle id and so is not limited to the one passed in.
        base.TryClearSaveLevels(bundleId);
        m_storage.ClearData();
    }
}
