/*
 * Ties the recording of event settings to the events' signals: a start records them, a finish
 * clears them, and UpdateCachedSettingsSignal records all of them anew. For a start or a finish,
 * the event's name leads to its category, and the category to the controller that does the work on
 * the shared storage. Nothing is recorded before Initialize has subscribed.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Flow;

namespace Zarnock.Game.Events;

/// <summary>Keeps a running event on the remote settings with which it began.</summary>
public interface IEventSettingFixation
{
    /// <summary>Null for a category that has no such settings.</summary>
    IEventSettingsFixationController? GetEventSettingsFixationController(EEventCategory category);
}

public sealed class EventSettingFixation(
    Container container, SignalBus signals, EventCategories categories, EventSettingsConfig settings, EventSettingsFixationStorageModel storage)
    : IEventSettingFixation, ICachedSettingsLogger, IInitializable
{
    /// <summary>
    /// One controller per category, made when first asked for. A null is kept too, so a category
    /// without fixation is looked up once.
    /// </summary>
    readonly Dictionary<EEventCategory, IEventSettingsFixationController?> m_controllers = [];

    public IEventSettingsFixationController? GetEventSettingsFixationController(EEventCategory category) =>
        m_controllers.TryGetValue(category, out var known) ? known : m_controllers[category] = categories[category].Fixation?.Invoke(container);

    public void Initialize()
    {
        signals.Subscribe<EventStartedSignal>(OnEventStarted);
        signals.Subscribe<EventFinishedSignal>(OnEventFinished);
        signals.Subscribe<UpdateCachedSettingsSignal>(RecordAllAnew);
    }

    /// <summary>For developers: brings every record whose event has a new version up to date.</summary>
    public void LogCachedSettings() => ForEachRecord(static (controller, eventId) => controller.LogRecordedSettings(eventId));

    void OnEventStarted(EventStartedSignal signal) => ControllerOf(signal.EventName)?.TryRecordEventSettings(signal.EventId);
    void OnEventFinished(EventFinishedSignal signal) => ControllerOf(signal.EventName)?.ClearRecordedEventSettings(signal.EventId);

    /// <summary>
    /// Takes the present settings even where the version is unchanged, unlike LogCachedSettings.
    /// Clearing comes first because an existing record would stay as it is.
    /// </summary>
    void RecordAllAnew() => ForEachRecord(static (controller, eventId) =>
    {
        controller.ClearRecordedEventSettings(eventId);
        controller.TryRecordEventSettings(eventId);
    });

    void ForEachRecord(Action<IEventSettingsFixationController, string> action)
    {
        // Walks a copy, as the actions remove and add records, and adding to a dictionary breaks a
        // running enumeration.
        foreach (var (eventId, record) in storage.Data.RecordedEventSettings.ToArray())
            if (GetEventSettingsFixationController(record.EventCategory) is { } controller) action(controller, eventId);
    }

    IEventSettingsFixationController? ControllerOf(string eventName) => GetEventSettingsFixationController(settings.GetEventCategory(eventName));
}
