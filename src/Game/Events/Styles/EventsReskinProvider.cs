using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events;

/// <summary>Finds the palettes of styles, and tells which styles are needed.</summary>
public sealed class EventsReskinProvider(
    PellorPaletteVisualConfigsContainer palettes, EventScheduleRemoteConfig schedule, EventsModuleDataProvider events, GameTime time)
{
    const int PreloadDays = 7;

    // Not in the constructor: such events may ask for their styles.
    [Inject] RestartableEventDataProvider Restartable { get; set; } = null!;

    /// <summary>Events of these categories bring their looks in their bundles.</summary>
    IEnumerable<EventScheduleData> Styled => schedule.GetScheduleDataList().Where(entry => !EventStyle.Of(entry).IsNone
        && events.GetEventCategory(entry.EventName)
            is not (EEventCategory.None or EEventCategory.Thematic or EEventCategory.Solitaire or EEventCategory.ThematicForCurrency));

    /// <summary>That of the run which goes on now.</summary>
    public VelkPaletteVisualConfig? GetVisualConfig(string eventName) =>
        events.GetEventByName(eventName) is { } data ? GetVisualConfigById(eventName, data.EventId) : null;

    public VelkPaletteVisualConfig? GetVisualConfigById(string eventName, string eventId) =>
        // A run that follows another is not in the calendar.
        (schedule.GetEventById(eventId)?.StyleId ?? events.GetEventById(eventId)?.StyleId) is { } styleId
            ? palettes.GetVisualConfig(new EventStyle(eventName, styleId).VisualConfigId)
            : null;

    public IEnumerable<EventScheduleData> GetEventsToPreload() => Styled.Where(entry => events.IsEventStartedById(entry.EventId)
        || Restartable.CanRestartEvent(entry.EventName) || !events.IsEventFinished(entry.EventId) && entry.IsNearAt(time.UtcNow, PreloadDays));

    /// <summary>Those that went by without the player.</summary>
    public IEnumerable<EventScheduleData> GetAllExpiredEvents() => Styled.Where(entry =>
        !events.IsEventStartedByName(entry.EventName) && !events.IsEventFinished(entry.EventId) && entry.IsClosedAt(time.UtcNow));
}
