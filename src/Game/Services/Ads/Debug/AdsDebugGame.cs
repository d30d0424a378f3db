/*
 * Debug page that drives advertisements through the same services as the game, so cooldowns and
 * show conditions can be tried by hand. Its properties hold no state of their own but read and
 * write the injected services, and its methods are single actions on them. AdsDebugGameController
 * ties the page to its title. Container is aliased because System.ComponentModel has a type of
 * that name too.
 */
using System.ComponentModel;
using Zarnock.Engine.Composition;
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
    /// Turned round on both ways: the page offers a skip, while the condition stores whether to
    /// show. Skip = true writes ShowOpenAppAds = false.
    /// </summary>
    [Category(Ads), Sort(3)] public bool IsSkipOpenApp { get => !m_appOpen.ShowOpenAppAds; set => m_appOpen.ShowOpenAppAds = !value; }

    [Category(Ads), Sort(3)]
    public bool UseLocalTimeForNewModule
    {
        get => m_storageModel.Data.UseLocalTimeForDevBuilds;
        set
        {
            m_storageModel.Data.UseLocalTimeForDevBuilds = value;
            // Changing Data alone stays in memory; saving here keeps the choice without waiting
            // for another save.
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
        // Closes the debug window first, so that the interstitial is asked for with the level in
        // front, as in play. The window is resolved on the press, not when the page is made.
        m_container.Resolve<PellorDebugRuntime>().IsOpen = false;
        m_interstitials.DebugShowInterstitial(EInterstitialShowPlacement.InsideLevel);
    }
}

sealed class AdsDebugGameController(Container container) : BaseModuleDebugController<AdsDebugGame>(container)
{
    public override string DebugName => "Ads & Analytics";
}
