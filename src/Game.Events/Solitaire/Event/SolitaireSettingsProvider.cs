using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Knows the custom data with which a run of the event began, or will begin.</summary>
public sealed class SolitaireSettingsProvider(SolitaireEventController eventController, IEventSettingFixation fixation, EventScheduleRemoteConfig schedule)
{
    (string EventId, SolitaireCustomData Data)? m_cached;

    /// <summary>That of the book which was opened last.</summary>
    public SolitaireCustomData GetSolitaireCustomData() => GetSolitaireCustomData(eventController.Current.EventId);

    public SolitaireCustomData GetSolitaireCustomData(string eventId)
    {
        if (m_cached?.EventId != eventId) m_cached = (eventId, Read(eventId) ?? new());
        return m_cached.Value.Data;
    }

    SolitaireCustomData? Read(string eventId)
    {
        var recorded = fixation.GetEventSettingsFixationController(EEventCategory.Solitaire)?.GetRecordedSettings<BaseEventSettingsFixationStorageData>(eventId);
        var customData = recorded is null ? schedule.GetEventById(eventId)?.CustomData : recorded.CustomData;
        try
        {
            return JsonConvert.DeserializeObject<SolitaireCustomData>(customData ?? "", RemoteField.JsonSettings);
        }
        catch (JsonException e)
        {
            // The levels can be played without it.
            Log.Error($"The custom data of {eventId} can't be read: {e.Message}");
            return null;
        }
    }
}
