/*
 * Answers which wait applies between advertisements. Collect joins the remote lists, those of the
 * feature providers and the player's segment into one Cooldowns record, which the interstitial
 * lookups search. The waits for videos and in-level hints are not part of it and are read from the
 * config at each call. InterstitialAdModuleAnalytics reports the segment's id.
 */
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Services;

/// <summary>A feature with moments for interstitials of its own.</summary>
public interface IInterstitialCooldownProvider
{
    IReadOnlyList<InterstitialAdCooldownData>? GetCooldowns();
    IReadOnlyList<InLevelInterstitialAdCooldownData>? GetInLevelCooldowns();
}

/// <summary>
/// All waits between advertisements: those of the remote settings, of features, and of the segment that the player's first interstitial has
/// put them in. They are settled when the game is entered, and stay so until it ends.
/// </summary>
public sealed class AdModuleDataProvider(AdsConfig adsConfig, AnalyticsModel analyticsModel, IInterstitialCooldownProvider[] cooldownProviders) : IPreLoadInit
{
    Cooldowns? m_cooldowns;

    public int Order => -100;
    public decimal FirstInterECpm => analyticsModel.Data.InterCPM.First;
    public bool ECpmEnabled => adsConfig.CPMSegmentationEnabled;

    /// <summary>
    /// Whoever asks before PostLoadInit has the waits collected at once; PostLoadInit then collects
    /// them again and replaces that result.
    /// </summary>
    Cooldowns Settled => m_cooldowns ??= Collect();

    public void PostLoadInit() => m_cooldowns = Collect();

    /// <summary>
    /// If several segments hold, the first in the list wins. Null means that segmentation is off or
    /// that none fits.
    /// </summary>
    public CPMSegmentationData? FindECpmSegment() => ECpmEnabled ? adsConfig.CpmSegmentationData.Find(segment => segment.Holds(FirstInterECpm)) : null;

    /// <summary>
    /// Works from the current figures and not from the settled waits, so it can be asked at any
    /// time.
    /// </summary>
    public string GetSegmentationId() => FindECpmSegment()?.Id ?? "default";

    public GlobalInterstitialAdCooldownData? GetGlobalInterstitialAdCooldownData() => Settled.Global;
    public BaseAdCooldownData? GetRewardedAdCooldownData() => adsConfig.RemoteAdsData?.RewardedAdCooldownData;
    public BaseAdCooldownData? GetInterstitialInLevelHintCooldownData() => adsConfig.RemoteAdsData?.InterstitialInLevelHintCooldownData;

    /// <summary>
    /// OfType drops the waits that are not set. The order matters to GetCooldownData, which returns
    /// the first of two that share an id.
    /// </summary>
    public IEnumerable<BaseAdCooldownData> GetAllCooldowns() =>
        new[] { Settled.Global, GetRewardedAdCooldownData(), GetInterstitialInLevelHintCooldownData() }.OfType<BaseAdCooldownData>().Concat(Settled.Interstitials);

    public BaseAdCooldownData? GetCooldownData(string id) => GetAllCooldowns().FirstOrDefault(data => data.Id == id);

    public InterstitialAdCooldownData? GetInterstitialCooldownData(string id) => Settled.Interstitials.Find(data => data.Id == id);

    /// <summary>The first for this moment, in this mode or in all.</summary>
    public InterstitialAdCooldownData? GetInterstitialCooldownData(EInterstitialShowPlacement showPlacement, ELevelMode levelMode) => Settled.Interstitials.Find(
        data => data.TriggerData is { } trigger && trigger.ShowPlacement == showPlacement && (trigger.LevelMode == ELevelMode.None || trigger.LevelMode == levelMode));

    Cooldowns Collect()
    {
        // Missing remote data becomes an empty set, so the joins below need no null tests.
        var (remote, segment) = (adsConfig.RemoteAdsData ?? new(), FindECpmSegment());
        var between = remote.InterstitialAdCooldownDataList.Concat(cooldownProviders.SelectMany(provider => provider.GetCooldowns() ?? []));
        // A segment's in-level list takes the place of both the remote and the features' lists,
        // while the waits in between stay joined. With 2 remote and 1 feature wait in between and
        // a segment list of 1, the result holds 4.
        var inLevel = segment?.InLevelInterstitialAdCooldownDataList
            ?? remote.InLevelInterstitialAdCooldownDataList.Concat(cooldownProviders.SelectMany(provider => provider.GetInLevelCooldowns() ?? []));
        return new(segment?.GlobalInterstitialAdCooldownData ?? remote.GlobalInterstitialAdCooldownData, [.. between, .. inLevel]);
    }

    sealed record Cooldowns(GlobalInterstitialAdCooldownData? Global, List<InterstitialAdCooldownData> Interstitials);
}

sealed class InterstitialAdModuleAnalytics(IAnalytics analytics, AdModuleDataProvider dataProvider) : IPreLoadInit
{
    public int Order => 0;

    /// <summary>
    /// Sends "default" when no segment applies, so players without one are counted too.
    /// </summary>
    public void PostLoadInit() => analytics.CustomEvent("segmentation_user_status", new() { ["config_id"] = dataProvider.GetSegmentationId() }, trackDefaultParams: false);
}
