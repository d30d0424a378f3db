/*
 * Runs picture books through the shared book controller, set to the thematic category and level
 * mode, and serves as a source of chapters too.
 */
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.Thematic;

public sealed class ThematicsEventController(
    ThematicsEventRemoteConfig config, ThematicsEventStorageModel storage, EventsStorageModel eventsStorage, EventsModuleDataProvider events,
    IEventSettingFixation fixation)
    : BaseBookEventController(EEventCategory.Thematic, ELevelMode.ThematicEvent, storage, eventsStorage, events, fixation), IEventChapterSource
{
    /// <summary>
    /// Looked up by event name, not by id; the result may be null.
    /// </summary>
    protected override ThematicsEventRemoteData? GetConfiguredData(string eventName) => config.GetData(eventName);
}
