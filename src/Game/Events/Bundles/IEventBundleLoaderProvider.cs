namespace Zarnock.Game.Events;

/// <summary>
/// Tells where the bundles of one category lie. A bundle is an archive named after its event, with a folder of that name in it: settings and
/// texts in "Config", the pictures to be won in "Images/Collection", those of its style in "Images/Core".
/// </summary>
public interface IEventBundleLoaderProvider
{
    EEventCategory GetEventCategory();
    string GetLocalPathToBundles();
    string GetRemotePathToBundles();

    /// <summary>The events whose bundles should be on the device now.</summary>
    List<EventScheduleData> GetScheduledEventsListToPreload();
}
