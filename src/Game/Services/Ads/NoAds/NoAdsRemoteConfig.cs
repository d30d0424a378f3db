using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;

namespace Zarnock.Game.Services;

public sealed class NoAdsRemoteConfig : RemoteConfig
{
    [field: RemoteJSONFieldGrowthbook("no_ads_remote_data", typeof(NoAdsRemoteData))] public NoAdsRemoteData RemoteData { get; set; } = new();

    /// <summary>Where there is no popup, its buttons appear after so many levels of the campaign.</summary>
    [field: RemoteIntField("no_ads_show_level")] public int NoAdsSwitcherShowLevel { get; set; } = 4;

    /// <summary>How often a day who is rid of advertisements gets for nothing what others watch a video for. Without an end, mistakes and hints would mean nothing.</summary>
    public int FreeHelpPerDay { get; set; } = 5;

    /// <summary>While one of these lessons is due, the popup doesn't follow the interstitials named below.</summary>
    public List<TutorialHandler> BlockedTutorials { get; } = [];
    public List<EInterstitialShowPlacement> BlockedTutorialsInterstitialsPlacements { get; set; } = [];
}
