using Newtonsoft.Json;
using Zarnock.Engine;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Knows the custom data with which the current run of the event began.</summary>
public sealed class SolitaireSettingsProvider(SolitaireEventController eventController, IEventSettingFixation fixation)
{
    (string EventId, SolitaireCustomData Data)? m_cached;

    public SolitaireCustomData GetSolitaireCustomData()
    {
        var eventId = eventController.Current.EventId;
        if (m_cached?.EventId != eventId) m_cached = (eventId, Read(eventId) ?? new());
        return m_cached.Value.Data;
    }

    SolitaireCustomData? Read(string eventId)
    {
        var settings = fixation.GetEventSettingsFixationController(EEventCategory.Solitaire)?.GetRecordedSettings<BaseEventSettingsFixationStorageData>(eventId);
        try
        {
            return JsonConvert.DeserializeObject<SolitaireCustomData>(settings?.CustomData ?? "");
        }
        catch (JsonException e)
        {
            // The levels can be played without it.
            Log.Error($"The custom data of {eventId} can't be read: {e.Message}");
            return null;
        }
    }
}
