/*
 * Connects the event's bundles to the shared loading code. The provider names the folders and
 * picks the scheduled runs worth fetching, and the loader, the expiry checker and the directory
 * cleaner all work from it. The pre-load step takes loader and checker together, and the waiter in
 * turn takes that step.
 */
using Zarnock.Engine.Loop;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>
/// A run is preloaded if it is near enough, isn't finished, and its book is of this category or of
/// none yet. With a setting of 3, that number of days goes to IsNearAt together with the current
/// UTC time.
/// </summary>
public sealed class SolitaireEventBundleLoaderProvider(
    SolitaireDataProvider dataProvider, EventScheduleRemoteConfig schedule, EventsModuleDataProvider events, GameTime time) : IEventBundleLoaderProvider
{
    public EEventCategory GetEventCategory() => EEventCategory.Solitaire;

    public string GetLocalPathToBundles() => Path.Combine(EventBundlePaths.Root, "SolitaireEvent");

    public string GetRemotePathToBundles() => dataProvider.GetRemotePathToBundles();

    /// <summary>A book whose bundle has never come has no category yet.</summary>
    public List<EventScheduleData> GetScheduledEventsListToPreload() => schedule.EventScheduleDataListSolitaire.FindAll(entry =>
        entry.IsNearAt(time.UtcNow, dataProvider.GetDaysCountBeforeLoadBundles())
        && !events.IsEventFinished(entry.EventId)
        && events.GetEventCategory(entry.EventName) is EEventCategory.None or EEventCategory.Solitaire);
}

public sealed class SolitaireEventBundleLoaderController(
    SolitaireEventBundleLoaderProvider provider, SolitaireDataProvider dataProvider, SolitaireEventStorageModel storage) : BaseEventBundleLoaderController(provider)
{
    /// <summary>
    /// A run counts as started once the event's storage holds a bundle of that name, whatever the
    /// schedule says.
    /// </summary>
    protected override bool IsEventStarted(string eventName) => storage.HasBundleWithName(eventName);

    /// <summary>An event that is switched off fetches nothing, but what it has is still needed to end it.</summary>
    protected override bool IsEventShouldLoaded(string eventName) => dataProvider.IsEventAvailable(eventName) || IsBundleUnpackedAndValid(eventName);
}

public sealed class SolitaireEventExpiredEventsChecker(SolitaireEventBundleLoaderProvider provider) : EventExpiredEventsChecker(provider)
{
    /// <summary>
    /// Hands over the whole schedule, unlike the provider's preload list, which leaves out finished
    /// and distant runs.
    /// </summary>
    protected override List<EventScheduleData> GetScheduledEvents() => Schedule.EventScheduleDataListSolitaire;
}

public sealed class SolitaireEventModuleBundlePreLoadInit(SolitaireEventBundleLoaderController bundles, SolitaireEventExpiredEventsChecker checker)
    : BaseEventBundlePreLoadInit(bundles, checker);

public sealed class SolitaireEventModuleBundleWaiter(SolitaireEventModuleBundlePreLoadInit preLoadInit) : BaseEventBundleWaiter(preLoadInit);

public sealed class SolitaireEventDirectoryCleaner(SolitaireEventBundleLoaderProvider provider) : BaseBookDirectoryCleaner(provider);
