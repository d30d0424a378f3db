/*
 * Fits the picture book into the shared book behaviours by giving them its own schedule list,
 * bundle loader, controller and closer; the start is wholly inherited.
 */
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Thematic;

public sealed class ThematicsEventScheduleDataProvider() : GatedEventScheduleDataProvider(EEventCategory.Thematic)
{
    protected override List<EventScheduleData> GetEventsList() => Schedule.EventScheduleDataListThematics;
}

public sealed class ThematicsEventStartBehaviour(ThematicsEventBundleLoaderController bundles, ThematicsEventController books)
    : BaseBookStartBehaviour(bundles, books);

public sealed class ThematicsEventFinishBehaviour(
    ThematicsEventBundleLoaderController bundles, ThematicsEventController books, ThematicsEventCloser closer) : BaseBookFinishBehaviour(bundles, books, closer)
{
    /// <summary>
    /// The closer is called directly here; otherwise the finish panel calls it.
    /// </summary>
    protected override void QuietFinishEvent(EventStorageData data) => closer.Close(data);
}
