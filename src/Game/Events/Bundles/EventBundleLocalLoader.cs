/*
 * Registers an unpacked bundle in two stages, each done once. EventBundleLoader may call
 * LoadEventBundleToConfigs many times: the first call brings settings, texts and notifications,
 * and a later one adds pictures, style and rewards if the event hasn't begun yet. Two flags
 * remember how far it has come.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Events;

/// <summary>Makes the files of a bundle known to the game: its name and texts at once, the rest when its event begins.</summary>
sealed class EventBundleLocalLoader(EventBundle bundle, Container container, IEventModule eventModule, EventsModuleDataProvider events)
{
    /// <summary>
    /// Set only after all three steps of the first stage succeeded; if one throws, the next call
    /// runs them all again.
    /// </summary>
    bool m_settingsLoaded;

    public bool IsBundleLoaded { get; private set; }

    string EventName => bundle.EventName;

    /// <summary>
    /// Any one of the three sources is enough.
    /// </summary>
    bool HasEventStarted => events.IsEventStartedByName(EventName) || events.GetEventToStartByName(EventName) is not null
        || eventModule.GetActiveEventScheduleDataList().Exists(entry => entry.EventName == EventName);

    public void LoadEventBundleToConfigs(bool force)
    {
        if (IsBundleLoaded) return;
        if (!m_settingsLoaded)
        {
            container.Create<EventSettingsCreator>().CreateSettings(bundle.Provider.GetEventCategory(), EventName, bundle.ConfigFile("EventSettings.txt"));
            EventLocalizationCreator.CreateLocalization(bundle.Provider.GetLocalPathToLocalization(EventName));
            container.Create<EventNotificationCreator>().CreateEventNotificationConfig(EventName, bundle.ConfigFile("Notification.txt"));
            m_settingsLoaded = true;
        }
        // No failure: IsBundleLoaded stays false, and a later call goes on from here.
        if (!force && !HasEventStarted) return;
        container.Create<EventCollectionCreator>()
            .CreateCollection(EventName, bundle.ConfigFile("CollectionPictures.txt"), bundle.ConfigFile("CollectionVisual.txt"));
        container.Create<EventVisualPaletteCreator>()
            .CreateVisualPalette(bundle.ConfigFile("StyleConfig.txt"), bundle.Provider.GetLocalPathToCoreImages(EventName));
        // Picks its rewards from the pictures added above, so it can't move up.
        container.Create<EventRewardCreator>().CreateRewardConfig(EventName);
        IsBundleLoaded = true;
    }
}
