/*
 * Joins the advertisement flow of AbstractAdManager to the mediation service. InitializeSdk gets
 * the keys, listens to the service and starts it; the service's Initialized event then runs
 * OnStarted, which passes on the consent and asks for the first loads. After that the service's
 * events drive everything: the handlers turn them into calls of the base class and analytics, and
 * ask for the next video or app open advertisement once one was hidden or failed to show. Keys is
 * the state that the loads share, and it has to be set before any of them runs.
 */
using Zarnock.Engine;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Steps of a project's own, before the network starts and before each load.</summary>
public interface IApplovinExtension
{
    /// <summary>
    /// InitializeSdk awaits this after it has told the service to start, and OnStarted does not
    /// wait for it. The empty bodies let a project write only the steps it needs.
    /// </summary>
    Task Init() => Task.CompletedTask;
    Task ProcessBanner(string adUnitId) => Task.CompletedTask;
    Task ProcessInterstitial(string adUnitId) => Task.CompletedTask;
    Task ProcessRewardVideo(string adUnitId) => Task.CompletedTask;
}

sealed class ApplovinDummyExtension : IApplovinExtension;

/// <summary>Gets advertisements from the mediation service, and always has the next of each kind at hand.</summary>
sealed class ApplovinAdManager(IMediationSdk sdk, ApplovinAdConfig config, IApplovinKeysProvider keysProvider, IApplovinExtension extension, AdAnalytics analytics,
    AdRevenueAccounting accounting, RoasValueSender roasValueSender, GeoData geoData, RuntimeVars runtimeVars) : AbstractAdManager
{
    /// <summary>
    /// Kept so that LoadBanner can name the placement again once the banner is created.
    /// </summary>
    string m_bannerPlacement = "";

    public override string AdSystemName => "Applovin";
    public override Rect BannerLayout => sdk.BannerLayout;

    /// <summary>Null until the service is started.</summary>
    public ApplovinAdUnitKeys? Keys { get; private set; }

    protected override CategoryLogger Logger => MetaLogger.Get(LogCategories.Applovin);

    /// <summary>
    /// Empty both before the keys are there and when no unit is set, so showing and loading need
    /// only one test for the two cases.
    /// </summary>
    string AppOpenId => Keys?.AppOpenAdsId.GetKey() ?? "";
    /// <summary>
    /// Made on first use, because an initializer could not refer to this instance's LoadAppOpenAds
    /// and Life. Retry and Reset then act on the same object.
    /// </summary>
    AdReload AppOpenReload => field ??= new(LoadAppOpenAds, Life);

    public async Task InitializeSdk()
    {
        // Leaving here keeps Keys null and nothing subscribed. A later LoadBanner or
        // ShowAppOpenAds then stops at its test for an empty id.
        if (config.IsChineseDisabled && geoData.InCn) return;
        var keys = Keys = await keysProvider.GetKeysAsync();
        if (config.DisableApplovinLogsInRelease) sdk.SetExtraParameter("disable_all_logs", "true");
        // Listening comes after Keys is set and before the service starts, since OnStarted needs
        // the keys and a missed Initialized would leave nothing loaded. A second run would
        // subscribe each handler twice, so this method is to be called once.
        Listen();
        CrossPlatformKey[] units = [keys.InterstitialAdUnitId, keys.RewardedlAdUnitId, keys.BannerAdUnitId, keys.AppOpenAdsId];
        sdk.InitializeSdk(keys.MaxSdkKey, runtimeVars.GetOrDefault(AnalyticsRuntimeVars.UserId, ""),
            config.UseSelectiveInitialization ? Array.ConvertAll(units, unit => unit.GetKey()) : null);
        OnSdkInitialized();
        await extension.Init();
    }

    public override void OnShareAdsDataValueSet(AnalyticsStatus status)
    {
        base.OnShareAdsDataValueSet(status);
        // A decision made before the start is only handed to the base class; OnStarted calls this
        // method again, and then it reaches the network.
        if (sdk.IsInitialized) sdk.SetConsent(hasUserConsent: IsShareAdsData, doNotSell: !IsShareAdsData);
    }

    public override void ShowAppOpenAds(Action? onClosed = null, Action<string>? onError = null, string? placement = null, string? cooldownId = null)
    {
        // These refusals are only logged and call neither onClosed nor onError, so a caller must
        // not wait for them. Find stops at the first condition that fails, and an empty list lets
        // the advertisement through.
        if (AppOpenId == "") Logger.Log("Id for OpenAds is empty");
        else if (!config.OpenAppAdsEnabled) Logger.Log("OpenAdsDisabled");
        else if (config.AppOpenAdsConditions.Find(condition => !condition.Check()) is { } failed) Logger.Log($"App open ads condition with type {failed.GetType()} returns false");
        else base.ShowAppOpenAds(onClosed, onError, placement, cooldownId);
    }

    public override void SetBannerPlacement(string placement) => sdk.SetBannerPlacement(m_bannerPlacement = placement);
    public override void HideBanner() => sdk.SetBannerShown(false);

    protected override bool IsRewardedVideoReady() => sdk.IsReady(AdFormat.Rewarded);
    protected override bool IsInterstitialReady() => sdk.IsReady(AdFormat.Interstitial);
    protected override bool IsAppOpenAdsReady() => sdk.IsReady(AdFormat.AppOpen);
    protected override void ShowBanner() => sdk.SetBannerShown(true);
    protected override void DisplayAppOpenAds() => sdk.Show(AdFormat.AppOpen, Placement);

    protected override void ShowRewardedVideo()
    {
        base.ShowRewardedVideo();
        Logger.Log($"Showing rewarded with placement: {Placement}");
        sdk.Show(AdFormat.Rewarded, Placement);
    }

    protected override void OnShowInterstitial()
    {
        base.OnShowInterstitial();
        Logger.Log($"Showing interstitial with placement: {Placement}");
        sdk.Show(AdFormat.Interstitial, Placement);
    }

    protected override void HandleAppPause(bool isPaused)
    {
        // Leaving the game sends the revenue gathered so far; coming back tries an app open
        // advertisement, with no callbacks.
        if (isPaused) roasValueSender.Send();
        else ShowAppOpenAds();
    }

    protected override void LoadRewardVideo()
    {
        base.LoadRewardVideo();
        // Runs on without being awaited. Keys may not be null here, which holds for loads that
        // begin from the service's events.
        Load(AdFormat.Rewarded, Keys!.RewardedlAdUnitId.GetKey()).Forget();
    }

    protected override void LoadInterstitial()
    {
        base.LoadInterstitial();
        Load(AdFormat.Interstitial, Keys!.InterstitialAdUnitId.GetKey()).Forget();
    }

    protected override async Task<bool> LoadBanner()
    {
        IsBannerLoaded = false;
        // Catches a null Keys as well as an empty id, so asking for a banner before the start
        // gives false and does not throw.
        if (Keys?.BannerAdUnitId.GetKey() is not { Length: > 0 } id)
        {
            Logger.Log("BannerAdUnitId is empty, banner will not be loaded");
            return false;
        }
        Logger.Log($"Start banner loading with BannerAdUnitId '{id}' and BannerPlacement '{m_bannerPlacement}'");
        await NetworkExtension.AwaitInternetConnectionAsync(Life);
        await extension.ProcessBanner(id);
        // A refresh rate of 30 is passed on as 30, and the limits 10 and 120 count too; 0 or 5
        // becomes null, which leaves the rate to the network.
        sdk.CreateBanner(id, new(config.BannerPosition, config.AdaptiveBannersEnabled, config.BannerRefreshRate is >= 10 and <= 120 and var seconds ? seconds : null));
        // Named again because SetBannerPlacement may have been called before there was a banner.
        // The true that follows means only that the banner was asked for; OnLoaded tells when it
        // has come.
        if (m_bannerPlacement != "") sdk.SetBannerPlacement(m_bannerPlacement);
        return true;
    }

    void LoadAppOpenAds()
    {
        // Tested at each load, so switching the setting off also ends the chain of reloads from
        // OnHidden and OnDisplayFailed.
        if (config.OpenAppAdsEnabled && AppOpenId != "") Load(AdFormat.AppOpen, AppOpenId).Forget();
    }

    async Task Load(AdFormat format, string id)
    {
        // App open loads are left out of this report, as they are in OnLoaded.
        if (format != AdFormat.AppOpen) analytics.SendLoadRequest(format, id);
        // A video is what the player waits for: it is asked for whatever the network seems to be.
        if (format == AdFormat.Rewarded) await extension.ProcessRewardVideo(id);
        else await NetworkExtension.AwaitInternetConnectionAsync(Life);
        // Comes after the wait for a connection, so the project's step runs just before the load
        // it belongs to.
        if (format == AdFormat.Interstitial) await extension.ProcessInterstitial(id);
        sdk.Load(format, id);
    }

    void Listen()
    {
        sdk.Initialized += OnStarted;
        sdk.Loaded += OnLoaded;
        sdk.LoadFailed += OnLoadFailed;
        sdk.Displayed += OnDisplayed;
        sdk.DisplayFailed += OnDisplayFailed;
        sdk.Clicked += OnClicked;
        sdk.Rewarded += ad => RewardedVideoAdRewardedEvent(ad.NetworkName);
        sdk.Hidden += OnHidden;
        sdk.RevenuePaid += OnRevenuePaid;
        // Read only here, so a change of the setting after the start has no effect.
        if (config.SendAdReviewMaxEvent) sdk.ReviewCreativeIdGenerated += analytics.SendReview;
    }

    void OnStarted()
    {
        // The consent goes first, so that the network knows it before the first advertisement is
        // requested.
        OnShareAdsDataValueSet(SendStatus);
        LoadRewardVideo();
        LoadInterstitial();
        if (config.EnableBannerOnStart) LoadBanner().Forget();
        LoadAppOpenAds();
    }

    void OnLoaded(AdInfo ad)
    {
        if (ad.Format != AdFormat.AppOpen) analytics.SendLoaded(ad);
        switch (ad.Format)
        {
            case AdFormat.Rewarded:
                RewardedReload.Reset();
                // The price is stored before availability is announced, so a listener already
                // finds the new one. Both kinds are rounded alike to 8 places: 0.0123456789
                // becomes 0.01234568.
                VideoRewardsComparer.RewardVideoReward = ad.RoundRevenue(8);
                RewardedVideoAvailabilityChangedEvent(true);
                break;
            case AdFormat.Interstitial:
                VideoRewardsComparer.InterstitialAdReward = ad.RoundRevenue(8);
                InterstitialAdReadyEvent();
                break;
            case AdFormat.Banner: BannerAdLoadedEvent(); break;
            case AdFormat.AppOpen: AppOpenReload.Reset(); break;
        }
    }

    void OnLoadFailed(AdInfo ad, AdErrorInfo error)
    {
        analytics.SendLoadFailed(ad with { Placement = m_bannerPlacement }, error);
        switch (ad.Format)
        {
            // Videos and app open advertisements retry through their own AdReload, interstitials
            // through the base class. A banner that fails is only reported.
            case AdFormat.Rewarded: RewardedReload.Retry(); break;
            case AdFormat.Interstitial: InterstitialAdLoadFailedEvent(backOff: true); break;
            case AdFormat.AppOpen: AppOpenReload.Retry(); break;
        }
    }

    void OnDisplayed(AdInfo ad)
    {
        if (ad.Format == AdFormat.Rewarded) RewardedVideoAdOpenedEvent();
        else if (ad.Format == AdFormat.AppOpen) analytics.SendAppOpen("start", ad);
    }

    void OnDisplayFailed(AdInfo ad, AdErrorInfo error)
    {
        switch (ad.Format)
        {
            case AdFormat.Rewarded:
                RewardedVideoAdShowFailedEvent(error.Code.ToString(), ad.NetworkName);
                // The next video is requested only after the failure was told. For an
                // interstitial, what follows is left to the base class.
                LoadRewardVideo();
                break;
            case AdFormat.Interstitial: InterstitialAdShowFailedEvent(error.Code.ToString(), ad.NetworkName); break;
            case AdFormat.AppOpen:
                analytics.SendAppOpen("fail", ad);
                OpenAdsDisplayFailedEvent(error.Code.ToString());
                LoadAppOpenAds();
                break;
        }
    }

    void OnClicked(AdInfo ad)
    {
        switch (ad.Format)
        {
            case AdFormat.Rewarded: RewardedVideoAdClickedEvent(); break;
            case AdFormat.Interstitial: InterstitialAdClickedEvent(); break;
            case AdFormat.Banner: BannerAdClickedEvent(); break;
            // App open and medium rectangle clicks end here and are not reported.
            default: return;
        }
        analytics.SendClick(ad with { Format = CountsAs(ad) });
    }

    void OnHidden(AdInfo ad)
    {
        switch (ad.Format)
        {
            case AdFormat.Rewarded:
                RewardedVideoAdClosedEvent();
                LoadRewardVideo();
                break;
            case AdFormat.Interstitial: InterstitialAdClosedEvent(ad.NetworkName); break;
            case AdFormat.AppOpen:
                // This "show" is sent when the advertisement is hidden; its appearance was
                // reported as "start" by OnDisplayed.
                analytics.SendAppOpen("show", ad);
                OpenAdsHiddenEvent();
                LoadAppOpenAds();
                break;
        }
    }

    void OnRevenuePaid(AdInfo ad)
    {
        if (ad.Format == AdFormat.Interstitial) InterstitialAdRevenuePaidEvent();
        accounting.OnAdRevenuePaidEvent(ad, CountsAs(ad));
        // Banners follow a setting of their own, medium rectangles are left out, and the rest
        // count. The platform's setting has to be on as well; then 0.0123456 is added as 0.01235.
        var isBatched = ad.Format == AdFormat.Banner ? config.SendAdImpressionRoasValueForBanners : ad.Format != AdFormat.MediumRectangle;
        if (isBatched && config.SendAdImpressionRoasValueCurrentPlatform) roasValueSender.AddEvent(ad.RoundRevenue(5));
    }

    /// <summary>
    /// While the flag is set, an interstitial goes into the click and revenue reports as a video.
    /// The handlers still branch on the real format, so only the reports change.
    /// </summary>
    AdFormat CountsAs(AdInfo ad) => ad.Format == AdFormat.Interstitial && SendRvAnalyticsForNextInterstitial ? AdFormat.Rewarded : ad.Format;
}
