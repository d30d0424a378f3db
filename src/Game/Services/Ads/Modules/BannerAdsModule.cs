/*
 * Shows, hides and retries the banner as the player's progress allows. Requests come through
 * DisplayBanner, HideBanner or a BannerStatusChangeSignal, which BannerStatusUpdater fires as its
 * node goes on and off. A display request has to pass CanShowBanner, and one made before the
 * banner is loaded is kept in m_bannerNeedToShow until OnBannerLoaded repeats it. Initialize has
 * to run first, or neither the signals nor the load event arrive here.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Play;

namespace Zarnock.Game.Services;

/// <summary>Shows the banner where a screen asks for it, once the player has come far enough.</summary>
public sealed class BannerAdsModule(IAds ads, IMediationSdk sdk, AdsConfig adsConfig, NoAdsProvider noAdsProvider, ICompletedLevelsCountProvider completedLevels,
    UserOnlineCheckController playTime, SignalBus signalBus) : IBannerAdsModule, IInitializable, ILateDisposable
{
    /// <summary>It is wanted, as soon as it is loaded.</summary>
    bool m_bannerNeedToShow;

    /// <summary>Tells whether it is shown.</summary>
    public event Action<bool>? BannerActivityChangedEvent;

    public bool IsBannerLoaded => ads.IsBannerLoaded;

    /// <summary>
    /// Two negative settings let the banner come at once; otherwise either limit is enough. With
    /// level 2 and 100 seconds, one completed level gives 1 + 1 &gt;= 2 and passes, even after 10
    /// seconds of play.
    /// </summary>
    bool CanShowBanner => sdk.IsInitialized && !noAdsProvider.IsNoAds() && (adsConfig.BannerStartLevelNumber, adsConfig.BannesStartTime) is var (level, seconds)
        && (level < 0 && seconds < 0 || level >= 0 && completedLevels.GetCompletedLevelsCount() + 1 >= level || seconds >= 0 && playTime.GetSecondsSpendOnline() >= seconds);

    public void Initialize()
    {
        ads.EventBannerLoaded += OnBannerLoaded;
        signalBus.Subscribe<PurchasesRestoredSignal>(HideIfForbidden);
        signalBus.Subscribe<NoAdsPurchasedSignal>(HideIfForbidden);
        signalBus.Subscribe<BannerStatusChangeSignal>(OnStatusChanged);
    }

    public void LateDispose() => ads.EventBannerLoaded -= OnBannerLoaded;

    public void SetBannerPlacement(string placement)
    {
        if (sdk.IsInitialized && placement != "") ads.SetBannerPlacement(placement);
    }

    public void DisplayBanner(string? placement = null)
    {
        if (!CanShowBanner)
        {
            HideBanner();
            return;
        }
        SetBannerPlacement(placement ?? "");
        // Once the banner is loaded the wish is settled, so a later load doesn't call
        // DisplayBanner again.
        m_bannerNeedToShow = !IsBannerLoaded;
        ads.DisplayBanner().Forget();
        BannerActivityChangedEvent?.Invoke(true);
    }

    public void HideBanner()
    {
        if (!sdk.IsInitialized) return;
        m_bannerNeedToShow = false;
        ads.HideBanner();
        BannerActivityChangedEvent?.Invoke(false);
    }

    void OnBannerLoaded()
    {
        // No placement is passed, so the one set earlier stays, while the rules are checked anew.
        if (m_bannerNeedToShow) DisplayBanner();
    }

    void HideIfForbidden()
    {
        // Restored purchases needn't forbid advertisements, so the rules are asked before anything
        // is hidden.
        if (!CanShowBanner) HideBanner();
    }

    void OnStatusChanged(BannerStatusChangeSignal signal)
    {
        if (signal.IsBannerActive) DisplayBanner();
        else HideBanner();
    }
}

public sealed record BannerStatusChangeSignal(bool IsBannerActive);

/// <summary>Keeps the banner away while its node is active.</summary>
public sealed class BannerStatusUpdater : Component
{
    [Inject] SignalBus SignalBus { get; set; } = null!;

    protected override void OnEnabled() => SignalBus.TryFire(new BannerStatusChangeSignal(false));
    protected override void OnDisabled() => SignalBus.TryFire(new BannerStatusChangeSignal(true));
}
