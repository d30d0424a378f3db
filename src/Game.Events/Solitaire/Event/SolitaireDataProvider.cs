using Halvane;
using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>The settings of both ways to play with cards.</summary>
public sealed class SolitaireDataProvider(SolitaireConfig config, SolitaireEndlessConfig endlessConfig, EventPictureConfig contentServer)
{
    public bool IsEndlessResetDeckForAd => endlessConfig.RemoteData.IsEndlessResetDeckForAd;
    public bool IsShowLevelModeWidget => endlessConfig.RemoteData.IsShowLevelModeWidget;

    SolitaireRemoteData Remote => config.RemoteData;

    public ThematicsEventRemoteData? GetRemoteLevelsData(string eventName) => Remote.SolitaireLevelsData?.Find(data => data.EventsName == eventName);

    public ForcedFinishEventData? GetForcedFinishEventData(string eventName) => Remote.ForcedFinishEventsList?.Find(data => data.EventName == eventName);

    public bool IsEventAvailable(string eventName) => Remote.IsEventEnabled && GetForcedFinishEventData(eventName) is null;

    public int GetLevelToAvailable() => Remote.LevelToAvailable;

    public string GetLevelsRemoteUrl() => Remote.LevelsLoaderUrl ?? $"{contentServer.ServerAddress}/Zarnock/Levels/SolitaireEvent";

    public string GetRemotePathToBundles() =>
        Remote.BundleLoaderData.PathToBundles is { Length: > 0 } path ? path : $"{contentServer.ServerAddress}/Zarnock/Bundles/SolitaireEvent";

    public int GetDaysCountBeforeLoadBundles() => Remote.BundleLoaderData.DaysBeforeLoadBundle;

    public string GetInfoPanelGUID() => config.LocalData.InfoPanelGuid ?? UIPanelsGuidUtils.GetGuidByPanelType<SolitaireInfoPanel>();

    public int GetHandCapacity() => config.LocalData.HandCapacity;

    public IReadOnlyList<ValueDistributionData> GetCardsDistribution() => config.LocalData.CardsDistribution;

    public SolitaireAnimationsParameters GetAnimationsParameters() => config.LocalData.AnimationsParameters;
}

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

public sealed class SolitairesEventSettingsFixationStorageData : ThematicsEventSettingsFixationStorageData;

public sealed class SolitaireEventSettingsFixationController(SolitaireDataProvider dataProvider, EventScheduleRemoteConfig schedule)
    : BaseEventSettingsFixationController<SolitairesEventSettingsFixationStorageData>(EEventCategory.Solitaire)
{
    protected override SolitairesEventSettingsFixationStorageData GetDefaultSettings(string eventId) => Of(eventId, dataProvider.GetRemoteLevelsData(GetEventName(eventId)));

    protected override SolitairesEventSettingsFixationStorageData GetFirstStreamSettings(string eventId, string additionalSettings) =>
        Of(eventId, Deserialize<ThematicsEventRemoteData>(additionalSettings));

    SolitairesEventSettingsFixationStorageData Of(string eventId, ThematicsEventRemoteData? data) =>
        new() { EventId = eventId, EventName = GetEventName(eventId), RemoteData = data, CustomData = schedule.GetEventById(eventId)?.CustomData };
}
