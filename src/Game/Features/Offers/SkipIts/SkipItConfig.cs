/*
 * Holds the ids that skip-its go by, and their settings in two halves, one local and one read from
 * a remote key.
 */
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Features.Offers;

public static class SkipItsConstants
{
    public const string CounterId = "skip_it", RewardId = "skipit", FirstSkipItRevivePopupId = "skipit_first_revive", SkipItsRollBackPopup = "SkipItsRollBackPopup";
}

/// <summary>What no server changes.</summary>
public sealed class SkipItLocalData
{
    public AssetsReferencesContainer PopupsReferences { get; set; } = new();
}

public sealed class SkipItConfig : RemoteConfig
{
    public SkipItLocalData LocalData = new();

    /// <summary>
    /// Until remote data arrives, this fresh object leaves the feature off.
    /// </summary>
    [RemoteJSONFieldGrowthbook("skip_it_remote_data", typeof(SkipItRemoteData))] public SkipItRemoteData RemoteData = new();
}
