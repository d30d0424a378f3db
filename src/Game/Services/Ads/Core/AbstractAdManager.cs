/*
 * Decides whether an advertisement may be shown, and keeps the caller's callbacks until the
 * network has answered. A show method checks its conditions, lets Begin note the placement and the
 * cooldown, stores the callbacks in the field for that kind, and then calls the method that a
 * derived class fills in. The answer returns through the event methods, which take the callbacks
 * out again. Videos also pass a gate in IAdsStateChecker, which stays closed until one of their
 * callbacks opens it. Initialize has to run before the first request, because it fills the
 * cooldowns.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>
/// The rules of showing advertisements, whatever network brings them. A class derived from this speaks to the network, and passes on what that
/// tells to the methods named "…Event".
/// </summary>
public abstract partial class AbstractAdManager : IAds, IInitializable, IDisposable
{
    /// <summary>
    /// Dispose cancels it, and the reloads of interstitials and videos hold its token.
    /// </summary>
    readonly CancellationTokenSource m_life = new();

    // Who waits for what is on the screen.
    Callbacks m_rewarded = Callbacks.None, m_interstitial = Callbacks.None, m_appOpen = Callbacks.None;
    /// <summary>
    /// Tells a watched video from one left early when it closes. ShowVideo clears it before each
    /// video.
    /// </summary>
    bool m_rewardedVideoAdRewarded;

    /// <summary>Leaving the game for an advertisement or for the store is no pause.</summary>
    bool m_ignoresPause;

    /// <summary>
    /// These are for listeners at large, while the callbacks go only to the one who asked for the
    /// advertisement.
    /// </summary>
    public event Action<bool>? EventRewardedVideoAvailabilityChanged;
    public event Action? EventRewardedVideoAdShowFailed, EventRewardedVideoAdRequested, EventRewardedVideoAdStarted, EventRewardedVideoAdRewarded,
        EventRewardedVideoAdClicked, EventRewardedVideoAdCanceled, EventRewardedVideoAdClosed;
    public event Action? EventInterstitialAdRequested, EventInterstitialAdClicked, EventInterstitialAdClosed, EventInterstitialAdShowFailed,
        EventInterstitialAdRewarded, EventInterstitialAdLoadFailed;
    public event Action? EventBannerAdClicked, EventBannerLoaded;

    public abstract string AdSystemName { get; }
    public abstract Rect BannerLayout { get; }
    /// <summary>
    /// While set, no video is shown, but a request that gets that far is answered with Success and
    /// then Closed.
    /// </summary>
    public bool IsSkipRewardedVideo { get; set; }
    public bool IsSkipInterstitial { get; set; }
    /// <summary>
    /// Once BannerAdLoadedEvent has set it, no method here sets it back, so DisplayBanner can show
    /// the banner again without loading.
    /// </summary>
    public bool IsBannerLoaded { get; set; }
    /// <summary>
    /// Tells only whether the network has a video. The cooldown and the permission aren't asked, so
    /// a request can still be refused.
    /// </summary>
    public bool IsRewardedVideoAvailable => IsRewardedVideoReady();
    public bool IsInterstitialAvailable => IsInterstitialReady();

    /// <summary>The place for which the last advertisement was shown.</summary>
    protected string Placement { get; private set; } = "";
    protected bool IsShareAdsData => SendStatus.IsEnabled();

    /// <summary>The interstitial stands in for a video, and is reported as one.</summary>
    protected bool SendRvAnalyticsForNextInterstitial { get; private set; }

    /// <summary>Ends with the game.</summary>
    protected CancellationToken Life => m_life.Token;
    protected abstract CategoryLogger Logger { get; }

    [Inject(GdprInstaller.AdsStatusId, Optional = true)] protected AnalyticsStatus SendStatus { get; private set; }
    [Inject] protected VideoRewardsComparer VideoRewardsComparer { get; private set; } = null!;
    [Inject] AbstractAdConfig AdsConfig { get; set; } = null!;
    [Inject] IAnalytics Analytics { get; set; } = null!;
    [Inject] IAdsStateChecker AdsStateChecker { get; set; } = null!;
    [Inject] IAdsAllowedChecker AdsAllowedChecker { get; set; } = null!;
    [Inject] INoAdsProcessor NoAdsProcessor { get; set; } = null!;
    [Inject] IAppLifecycleEvents LifecycleEvents { get; set; } = null!;
    [Inject] SignalBus SignalBus { get; set; } = null!;

    public void Initialize()
    {
        // Add throws on a duplicate id, so ids in the settings must differ and this may run only
        // once. Unlike AddCooldown, it doesn't stop the new cooldowns.
        foreach (var config in AdsConfig.CooldownConfigs) m_cooldowns.Add(config.Id, new(config));
    }

    public void Dispose() => m_life.Cancel();

    public void TryShowRewardedVideo(Action? onClosed = null, Action? onFinishedSuccess = null, Action? onCanceled = null, Action<string>? onError = null,
        string? placement = null, string? cooldownId = null) =>
        ShowVideo(_ => new(onClosed, onError, onFinishedSuccess, onCanceled), mayBeInterstitial: false, placement, cooldownId);

    /// <summary>
    /// ShowVideo calls the factory with the kind it has chosen, and the lambdas pass that kind to
    /// the caller's delegates. A request that is skipped or refused counts as a rewarded video.
    /// </summary>
    public void TryShowMostProfitableVideo(MostProfitableAdFinishedDelegate? closedCommonAction, MostProfitableAdFinishedDelegate? finishedSuccessAction,
        MostProfitableAdFinishedDelegate? canceledAction, Action<string>? errorAction, string? placement = null, string? cooldownId = null) => ShowVideo(
        shown => new(() => closedCommonAction?.Invoke(shown), errorAction, () => finishedSuccessAction?.Invoke(shown), () => canceledAction?.Invoke(shown)),
        mayBeInterstitial: true, placement, cooldownId);

    /// <summary>
    /// Returns true only when the display has been requested. If advertisements aren't allowed or
    /// are skipped, onClosed runs although the result is false. In the other refusals neither
    /// callback is called, so the caller has to go by the result.
    /// </summary>
    public bool ShowInterstitial(Action? onClosed = null, Action<string>? onError = null, string? placement = null, string? cooldownId = null)
    {
        if (!AdsAllowedChecker.AreAdsAllowed) return Skip();
        Logger.Log($"Trying to show interstitial with placement {placement}");
        if (AdsConfig.EnabledInterNeededEvent) Report("ad_interstitial_needed", placement);
        if (IsSkipInterstitial)
        {
            Logger.LogWarning("The interstitial is skipped. That can be switched off in the debug console.");
            return Skip();
        }

        // Without an id GetAdCooldown throws by itself when it can't decide. Null comes only for
        // an id that is unknown or belongs to another type.
        var cooldown = GetAdCooldown(AdType.Inter, cooldownId) ?? throw new InvalidOperationException("Can't find cooldown config for inter ad type");
        if (!cooldown.CooldownCompleted) return Refuse("Interstitial Cooldown");
        if (!IsInterstitialReady())
        {
            // Of the three refusals only this one is reported as a failure. A running cooldown and
            // bought freedom from advertisements are just logged.
            Report("ad_interstitial_fail", placement, ("fail_reason", "Interstitial is not ready"));
            return Refuse("!IsInterstitialReady()");
        }
        if (NoAdsProcessor.NoAds) return Refuse("Can't show interstitial: no ads enabled");

        Begin(placement, cooldown);
        (m_interstitial, SendRvAnalyticsForNextInterstitial) = (new(onClosed, onError), false);
        Report("ad_interstitial_start", placement);
        // Comes last, because a network that answers at once needs the cooldown and the callbacks
        // to be in place.
        OnShowInterstitial();
        return true;

        bool Skip()
        {
            onClosed?.Invoke();
            return false;
        }

        bool Refuse(string reason)
        {
            Logger.Log(reason);
            return false;
        }
    }

    /// <summary>
    /// Unlike ShowInterstitial it returns nothing, so each refusal goes to onError with its reason.
    /// </summary>
    public virtual void ShowAppOpenAds(Action? onClosed = null, Action<string>? onError = null, string? placement = null, string? cooldownId = null)
    {
        const string NoCooldown = "Can't find cooldown config for app open ad type";
        if (!AdsAllowedChecker.AreAdsAllowed)
        {
            onClosed?.Invoke();
            return;
        }
        if (GetAdCooldown(AdType.AppOpen, cooldownId) is not { } cooldown)
        {
            // The caller is told before the exception leaves, so one that waits for a callback
            // gets its answer.
            onError?.Invoke(NoCooldown);
            throw new InvalidOperationException(NoCooldown);
        }
        // The first reason that applies is the one given: during a cooldown, readiness isn't even
        // asked.
        var refusal = !cooldown.CooldownCompleted ? "App open ads Cooldown"
            : !IsAppOpenAdsReady() ? "!IsAppOpenReady()"
            : NoAdsProcessor.NoAds ? "Ignoring AppOpen ads: no ads enabled"
            : null;
        if (refusal is not null)
        {
            onError?.Invoke(refusal);
            Logger.Log(refusal);
            return;
        }
        Begin(placement, cooldown);
        m_appOpen = new(onClosed, onError);
        DisplayAppOpenAds();
    }

    /// <summary>
    /// Gives true at once for a loaded banner that may be shown. Otherwise the result is what
    /// LoadBanner answers, and ShowBanner isn't called afterwards here.
    /// </summary>
    public async Task<bool> DisplayBanner()
    {
        if (!AdsAllowedChecker.AreAdsAllowed) return false;
        Logger.Log($"[Ads] Trying to show banner. Has no ads: {NoAdsProcessor.NoAds}. Banner loaded: {IsBannerLoaded}");
        if (!NoAdsProcessor.NoAds && IsBannerLoaded)
        {
            ShowBanner();
            return true;
        }
        Logger.Log("[Ads] Can not show banner: not loaded. Trying to load");
        var isLoading = await LoadBanner();
        Logger.Log($"[Ads] Banner load result: {isLoading}");
        return isLoading;
    }

    public abstract void SetBannerPlacement(string placement);
    public abstract void HideBanner();

    /// <summary>
    /// An override has to call the base, or IsShareAdsData goes on answering from the old status.
    /// </summary>
    public virtual void OnShareAdsDataValueSet(AnalyticsStatus status) => SendStatus = status;

    internal void SendRewardedNotReady(string? placement) => Report("ad_rewarded_fail", placement, DynamicSelection, ("fail_reason", "RewardedVideo is not ready"));

    protected abstract bool IsRewardedVideoReady();
    protected abstract bool IsInterstitialReady();
    protected abstract bool IsAppOpenAdsReady();
    protected abstract Task<bool> LoadBanner();
    protected abstract void ShowBanner();
    protected abstract void DisplayAppOpenAds();
    /// <summary>
    /// An override that leaves out the base call also leaves out the event that tells of the
    /// request.
    /// </summary>
    protected virtual void ShowRewardedVideo() => EventRewardedVideoAdRequested?.Invoke();
    protected virtual void OnShowInterstitial() => EventInterstitialAdRequested?.Invoke();
    /// <summary>
    /// Once another one is being loaded, the value of the last must no longer count in the
    /// comparison with videos.
    /// </summary>
    protected virtual void LoadInterstitial() => VideoRewardsComparer.InterstitialAdReward = 0;
    protected virtual void HandleAppPause(bool isPaused) { }

    protected virtual void LoadRewardVideo()
    {
        // Listeners learn that there is no video while the next one loads.
        RewardedVideoAvailabilityChangedEvent(false);
        VideoRewardsComparer.RewardVideoReward = 0;
    }

    protected virtual void OnSdkInitialized()
    {
        // Each call subscribes anew, so running this twice would handle each pause twice.
        LifecycleEvents.ApplicationPause += isPaused =>
        {
            if (!m_ignoresPause) HandleAppPause(isPaused);
        };
        SignalBus.Subscribe<InAppPurchaseStarted>(() => m_ignoresPause = true);
        SignalBus.Subscribe<InAppPurchaseFinished>(() => m_ignoresPause = false);
    }

    (string, object?) DynamicSelection => ("is_dynamic_selection", AdsConfig.EnableShowInterInsteadReward);

    /// <param name="callbacksFor">The caller's, for the kind that is shown.</param>
    void ShowVideo(Func<AdType, Callbacks> callbacksFor, bool mayBeInterstitial, string? placement, string? cooldownId)
    {
        // Made first, because the skip and the refusals below answer for a video even if an
        // interstitial might have been chosen.
        var video = callbacksFor(AdType.Reward);
        if (!AdsAllowedChecker.AreAdsAllowed)
        {
            // Where advertisements aren't allowed the player still gets the reward. The gate isn't
            // touched.
            video.Succeed();
            return;
        }
        Logger.Log($"Trying to show {(mayBeInterstitial ? "most profitable video" : "rewarded")} with placement {placement}");
        if (!AdsStateChecker.IsAdsAvailable(placement))
        {
            // Uses the caller's own Error and not one from BehindGate, which would open the gate
            // that an advertisement still on the screen may need closed.
            video.Error?.Invoke(IAds.Refused);
            return;
        }
        if (IsSkipRewardedVideo)
        {
            Logger.LogWarning("The rewarded video is skipped. That can be switched off in the debug console.");
            // Closes the gate, runs Success behind it, and opens it again through Closed.
            BehindGate(video).Succeed();
            return;
        }

        // Before the gate closes, which an exception would leave closed for ever.
        var cooldown = GetAdCooldown(AdType.Reward, cooldownId) ?? throw new InvalidOperationException("Can't find cooldown config for reward video");
        if (!IsRewardedVideoReady() || !cooldown.CooldownCompleted)
        {
            // Error can't be null here, because BehindGate puts its own handler in front of the
            // caller's, even if the caller gave none.
            BehindGate(video).Error!(IAds.Refused);
            SendRewardedNotReady(placement);
            if (!cooldown.CooldownCompleted) Logger.LogWarning("Reward video cooldown");
            return;
        }

        // Sets Placement before the report, so that a request without a placement isn't reported
        // under the last one's.
        Begin(placement, cooldown);
        // The comparer is asked last, only when the settings allow the exchange and an
        // interstitial is ready.
        var isInterstitial = mayBeInterstitial && AdsConfig.EnableShowInterInsteadReward && IsInterstitialReady() && VideoRewardsComparer.IsInterstitialAdPreferred();
        Report("ad_rewarded_start", placement, DynamicSelection, ("dynamic_format", isInterstitial ? 1 : 0));
        if (isInterstitial)
        {
            Logger.Log("Interstitial ad preferred to reward video");
            (m_interstitial, SendRvAnalyticsForNextInterstitial) = (BehindGate(callbacksFor(AdType.Inter)), true);
            // The interstitial's own cooldown isn't checked. When it closes, the video's cooldown
            // starts, because that is the one Begin was given.
            OnShowInterstitial();
        }
        else
        {
            (m_rewarded, m_rewardedVideoAdRewarded) = (BehindGate(video), false);
            // Follows the assignment, because a reward that comes at once must find the new
            // callbacks and a cleared flag.
            ShowRewardedVideo();
        }
    }

    /// <summary>Closes the gate until the video is over, however it ends.</summary>
    Callbacks BehindGate(Callbacks callbacks)
    {
        // Opening the gate stands first in both chains, so the caller's callback can already ask
        // for the next video. Success and Canceled stay as they were: Success runs while the gate
        // is still closed, and Canceled follows Closed.
        AdsStateChecker.IsUnderShowing = true;
        return callbacks with
        {
            Closed = AdsStateChecker.RewardVideoCallback + callbacks.Closed,
            Error = (_ => AdsStateChecker.RewardVideoCallback()) + callbacks.Error,
        };
    }

    /// <summary>
    /// There is one placement, one cooldown and one pause flag for all kinds, so a later
    /// advertisement replaces what an earlier one noted.
    /// </summary>
    void Begin(string? placement, AdCooldown cooldown) => (Placement, m_currentCooldown, m_ignoresPause) = (placement ?? "", cooldown, true);

    /// <param name="placement">Without one, that of the last advertisement counts.</param>
    void Report(string eventName, string? placement, params ReadOnlySpan<(string Name, object? Value)> parameters)
    {
        var report = new AnalyticsEvent(eventName);
        // After an advertisement at "shop", a request without a placement that fails before Begin
        // is reported under "shop". If Placement is empty too, the parameter is left out.
        if (string.IsNullOrEmpty(placement)) placement = Placement;
        if (placement != "") report.AddParameter("placement", placement);
        foreach (var (name, value) in parameters) report.AddParameter(name, value);
        Analytics.CustomEvent(report);
    }

    /// <summary>
    /// Immutable, so BehindGate can make a changed copy while None is shared by the fields.
    /// </summary>
    sealed record Callbacks(Action? Closed, Action<string>? Error, Action? Success = null, Action? Canceled = null)
    {
        /// <summary>
        /// Stands for nobody waiting, so the fields are never null and a second closing event finds
        /// no caller's callbacks to repeat.
        /// </summary>
        public static readonly Callbacks None = new(null, null);

        /// <summary>Hands them over, so that none is called twice.</summary>
        public static Callbacks Take(ref Callbacks waiting) => Interlocked.Exchange(ref waiting, None);

        public void Succeed()
        {
            // Each call is guarded on its own, so a Success that throws doesn't keep Closed from
            // running, and with it the opening of the gate.
            Log.Try(Success);
            Log.Try(Closed);
        }
    }
}
