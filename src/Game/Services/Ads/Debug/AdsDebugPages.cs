/*
 * Gathers the debug pages for advertising: the game's own requests, requests past its rules, the
 * mediation SDK's switches, made-up revenue and the offer to remove advertisements. The pages
 * don't call one another; they meet in the injected services, whose state they read and change
 * directly. Those fields are null until injection has run, so no property or action that uses them
 * may be touched before. Settings kept in storage models are saved by the setter that changes
 * them, while the others last as long as the object that holds them.
 */
using System.ComponentModel;
using System.Runtime.CompilerServices;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Analytics;
using Zarnock.Game.DebugTools;
using Container = Zarnock.Engine.Composition.Container;

namespace Zarnock.Game.Services;

/// <summary>Advertisements as the game's screens ask for them.</summary>
sealed class AdsDebugGame : BaseModuleDebug
{
    const string Ads = "Ads";

    [Inject] readonly IAds m_ads = null!;
    [Inject] readonly IBannerAdsModule m_banner = null!;
    [Inject] readonly InterstitialAdsModule m_interstitials = null!;
    [Inject] readonly InterstitialAdStorageModel m_storageModel = null!;
    [Inject] readonly AppOpenCanShowCondition m_appOpen = null!;
    [Inject] readonly IAnalytics m_analytics = null!;
    [Inject] readonly Container m_container = null!;

    [Category(Ads), Sort(1)] public bool IsSkipRewardedVideo { get => m_ads.IsSkipRewardedVideo; set => m_ads.IsSkipRewardedVideo = value; }
    [Category(Ads), Sort(2)] public bool IsSkipInterstitial { get => m_ads.IsSkipInterstitial; set => m_ads.IsSkipInterstitial = value; }
    /// <summary>
    /// The condition stores the opposite, whether to show, so both accessors negate: skip = false
    /// writes ShowOpenAppAds = true.
    /// </summary>
    [Category(Ads), Sort(3)] public bool IsSkipOpenApp { get => !m_appOpen.ShowOpenAppAds; set => m_appOpen.ShowOpenAppAds = !value; }

    [Category(Ads), Sort(3)]
    public bool UseLocalTimeForNewModule
    {
        get => m_storageModel.Data.UseLocalTimeForDevBuilds;
        set
        {
            m_storageModel.Data.UseLocalTimeForDevBuilds = value;
            // Writes the changed Data out at once; the assignment above changes just the object in
            // memory.
            m_storageModel.Save();
        }
    }

    [Category("Analytics"), Sort(0)] public void TestEvent() => m_analytics.CustomEvent("test_event", analyticsType: AnalyticsType.All);
    [Category(Ads), Sort(4)] public void ShowRewardedVideo() => m_ads.TryShowRewardedVideo();
    [Category(Ads), Sort(5)] public void DisplayBanner() => m_banner.DisplayBanner();
    [Category(Ads), Sort(6)] public void HideBanner() => m_banner.HideBanner();
    [Category(Ads), Sort(7)] public void ShowInterstitial() => m_interstitials.DebugShowInterstitial(EInterstitialShowPlacement.StartLevel);
    [Category(Ads), Sort(8)] public void ClearInterstitialTimer() => m_ads.ClearCooldowns(AdType.Inter);

    [Category(Ads), Sort(9)]
    public void ShowInLevelInter()
    {
        // The window must close before the request, or it would still be open over the level when
        // the interstitial is asked for.
        m_container.Resolve<PellorDebugRuntime>().IsOpen = false;
        m_interstitials.DebugShowInterstitial(EInterstitialShowPlacement.InsideLevel);
    }
}

sealed class AdsDebugGameController(Container container) : BaseModuleDebugController<AdsDebugGame>(container)
{
    public override string DebugName => "Ads & Analytics";
}

/// <summary>Advertisements past the game's rules.</summary>
sealed class AdsDebugPanel : BaseModuleDebug
{
    const string Ads = "Ads";

    [Inject] readonly IAds m_ads = null!;
    [Inject] readonly VideoRewardsComparer m_comparer = null!;

    /// <summary>
    /// Writes into the comparer that IsInterstitialAdPreferred reads, so the choice can be forced:
    /// video 0.01 and interstitial 0.02 prefer the interstitial, but video 0 doesn't, whatever the
    /// interstitial earns. The cast to decimal throws for NaN, infinity and values beyond decimal's
    /// range.
    /// </summary>
    [Category(Ads)] public float PredictedVideoReward { get => (float)m_comparer.RewardVideoReward; set => m_comparer.RewardVideoReward = (decimal)value; }
    [Category(Ads)] public float PredictedInterReward { get => (float)m_comparer.InterstitialAdReward; set => m_comparer.InterstitialAdReward = (decimal)value; }

    [Category(Ads)]
    public void ShowMostProfitableVideo() => m_ads.TryShowMostProfitableVideo(
        _ => Log.Info("Closed Common Action"), _ => Log.Info("Finished SuccessAction"), _ => Log.Info("Canceled Action"), error => Log.Error($"Error Action: {error}"));

    /// <summary>
    /// An action of the page has no one to await it, so the task is let go and its result, whether
    /// a banner came up, is dropped.
    /// </summary>
    [Category(Ads)] public void ForceBanner() => m_ads.DisplayBanner().Forget();
    [Category(Ads)] public void ShowAppOpenAds() => m_ads.ShowAppOpenAds();
}

sealed class ApplovinDebugPanel : BaseModuleDebug
{
    const string Ads = "Ads";

    [Inject] readonly IMediationSdk m_sdk = null!;
    [Inject] readonly ApplovinAdConfig m_config = null!;

    /// <summary>
    /// The initial true goes straight into the backing field without running the setter, so the SDK
    /// is told nothing until the value is set here.
    /// </summary>
    [Category(Ads)] public bool IsCreativeDebuggerEnabled { get; set => field = Tell("creative_debugger", value); } = true;
    /// <summary>
    /// The value lives in the shared config, not in this page. The SDK is told first, and the
    /// config changes once that call has returned.
    /// </summary>
    [Category(Ads)] public bool IsVerboseLoggingEnabled { get => m_config.VerboseLogging; set => m_config.VerboseLogging = Tell("verbose_logging", value); }

    [Category(Ads)] public void ApplovinSDKInformation() => m_sdk.ShowMediationDebugger();

    /// <summary>
    /// Hands the value back so that a setter can send and store it in one expression. The SDK takes
    /// text, hence "true" and "false" in lower case.
    /// </summary>
    bool Tell(string name, bool value)
    {
        m_sdk.SetExtraParameter(name, value ? "true" : "false");
        return value;
    }
}

/// <summary>Feeds made-up revenue to the sums that are reported now and then.</summary>
sealed class ApplovinUAEventsDebugPanel : BaseModuleDebug
{
    const string Events = "ApplovinUAEvents";

    [Inject] readonly AdRevenueAccounting m_accounting = null!;
    [Inject] readonly MaxAdRevenueEventsSender m_revenue = null!;
    [Inject] readonly MaxAdImpressionEventsSender m_impressions = null!;
    [Inject] readonly MaxAdFirstImpressionsEventSender m_firstImpressions = null!;

    /// <summary>
    /// Takes its numbers from AdFormat, so the cast in AddMaxAdRevenue keeps the meaning. A new
    /// member must be set from AdFormat in the same way.
    /// </summary>
    public enum ApplovinUaEventsType
    {
        Inter = AdFormat.Interstitial,
        Rv = AdFormat.Rewarded,
        Banner = AdFormat.Banner,
    }

    [Category(Events)] public float AdRevenueValue { get; set; } = 0.01f;
    [Category(Events)] public int AdEventsCount { get; set; } = 1;
    [Category(Events)] public ApplovinUaEventsType AdType { get; set; }

    /// <summary>
    /// Ignores the drawn amount and adds AdRevenueValue each time: a count of 3 at 0.01 makes three
    /// entries of 0.01, not one of 0.03. A count of 0 or less adds nothing.
    /// </summary>
    [Category(Events)] public void AddMaxAdRevenue() => Feed(AdEventsCount, _ => m_accounting.Aggregate((decimal)AdRevenueValue, (AdFormat)AdType));
    [Category(Events)] public void EventMaxAdNFirstImpressionsTest() => Feed(80, m_firstImpressions.AddEventFirstImpressions);
    [Category(Events)] public void EventMaxAdNFirstImpressionsWithBannerTest() => Feed(500, m_firstImpressions.AddEventFirstImpressionsWithBanner);
    [Category(Events)] public void MaxAdNImpressionsWithBannerTest() => Feed(500, m_impressions.AddMaxAdImpressionWithBannerEvent);

    [Category(Events)]
    public void AdRevenueAllAdTypesTest()
    {
        // The draw is assigned in the body and added to the sum afterwards, so the sum covers what
        // has been sent. It stops once the total is above 7, by 0.05 at most; with draws of 0.05
        // or less that takes at least 141 events.
        for (decimal sum = 0, revenue; sum <= 7; sum += revenue) m_revenue.AddMaxAdRevenueEvent(revenue = DrawRevenue());
    }

    /// <summary>
    /// Five decimals keep the lower bound of 0.001 intact, so a draw can't round to 0 and the loop
    /// that sums up to 7 comes to its end. For example, 0.0123456 becomes 0.01235.
    /// </summary>
    static decimal DrawRevenue() => Math.Round((decimal)RandomSource.Shared.Range(0.001f, 0.05f), 5);

    static void Feed(int count, Action<decimal> add)
    {
        for (var i = 0; i < count; i++) add(DrawRevenue());
    }
}

/// <summary>Another offer than the remote settings make. The group changes with the next start.</summary>
sealed class NoAdsDebug : BaseModuleDebug
{
    const string CategoryName = "No ADS";

    [Inject] readonly NoAdsStorageModel m_storageModel = null!;

    [Category(CategoryName), DisplayName("Use Debug Values"), Sort(-5)]
    public bool UseDebugValues { get => Values.UseDebugValues; set => Keep(Values.UseDebugValues = value); }

    [Category(CategoryName), DisplayName("Enable Popup"), Sort(-4)]
    public bool IsPopupsEnabled { get => Values.IsEnablePopups; set => Keep(Values.IsEnablePopups = value); }

    [Category(CategoryName), DisplayName("Infinity Subscription"), Sort(-3)]
    public bool IsNoAdsInfinity { get => Values.IsInfinityNoAds; set => Keep(Values.IsInfinityNoAds = value); }

    [Category(CategoryName), DisplayName("Reshow Popup"), Sort(-2)]
    public bool IsReshowEnabled { get => Values.IsEnableReshow; set => Keep(Values.IsEnableReshow = value); }

    [Category(CategoryName), DisplayName("Reshow Levels Cooldown"), Sort(-1)]
    public int ReshowCooldown { get => Values.ReshowLevelsCooldown; set => Keep(Values.ReshowLevelsCooldown = value); }

    /// <summary>
    /// Fetched anew on each use, so the page follows Data if the model replaces it.
    /// </summary>
    NoAdsDebugStorage Values => m_storageModel.Data.NoAdsDebugStorage;

    /// <summary>
    /// The argument is the assignment itself, which C# evaluates before the call, so the new value
    /// is in place when Save runs. The compiler fills in the calling property's name for the change
    /// notice; call this from the setter itself, or the wrong name is announced.
    /// </summary>
    void Keep<T>(T _, [CallerMemberName] string? name = null)
    {
        m_storageModel.Save();
        OnPropertyChanged(name);
    }
}
