/*
 * Gives the rest of the code one place to read the settings of the event and of the endless mode.
 * Values are looked up in the configs at each call and not cached, and missing addresses or ids
 * are filled in here, so callers needn't know the fallbacks.
 */
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>The settings of both ways to play with cards.</summary>
public sealed class SolitaireDataProvider(SolitaireConfig config, SolitaireEndlessConfig endlessConfig, EventPictureConfig contentServer)
{
    public bool IsEndlessResetDeckForAd => endlessConfig.RemoteData.IsEndlessResetDeckForAd;
    public bool IsShowLevelModeWidget => endlessConfig.RemoteData.IsShowLevelModeWidget;

    SolitaireRemoteData Remote => config.RemoteData;

    public ThematicsEventRemoteData? GetRemoteLevelsData(string eventName, string runVersion = "") =>
        ThematicsEventRemoteData.Find(Remote.SolitaireLevelsData, eventName, runVersion);

    /// <summary>
    /// Null when there is no list or no entry with this name, which IsEventAvailable takes as not
    /// forced to finish.
    /// </summary>
    public ForcedFinishEventData? GetForcedFinishEventData(string eventName) => Remote.ForcedFinishEventsList?.Find(data => data.EventName == eventName);

    /// <summary>
    /// Both must hold: the event is switched on as a whole, and this name isn't on the list of
    /// forced finishes.
    /// </summary>
    public bool IsEventAvailable(string eventName) => Remote.IsEventEnabled && GetForcedFinishEventData(eventName) is null;

    public int GetLevelToAvailable() => Remote.LevelToAvailable;

    public string GetLevelsRemoteUrl() => Remote.LevelsLoaderUrl ?? $"{contentServer.ServerAddress}/Zarnock/Levels/SolitaireEvent";

    /// <summary>
    /// An empty path falls back to the content server just as a null one does.
    /// </summary>
    public string GetRemotePathToBundles() =>
        Remote.BundleLoaderData.PathToBundles is { Length: > 0 } path ? path : $"{contentServer.ServerAddress}/Zarnock/Bundles/SolitaireEvent";

    public int GetDaysCountBeforeLoadBundles() => Remote.BundleLoaderData.DaysBeforeLoadBundle;

    public string GetInfoPanelGUID() => config.LocalData.InfoPanelGuid ?? UIPanelsGuidUtils.GetGuidByPanelType<SolitaireInfoPanel>();

    public int GetHandCapacity() => config.LocalData.HandCapacity;

    public IReadOnlyList<ValueDistributionData> GetCardsDistribution() => config.LocalData.CardsDistribution;

    public SolitaireAnimationsParameters GetAnimationsParameters() => config.LocalData.AnimationsParameters;
}
