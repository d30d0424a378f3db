/*
 * Leads the player round a loop of counting, drawing and playing. InitializePanelElements prepares
 * the widgets and listeners, and TutorialPanelClosed starts the first step. Steps go through Run,
 * which lets one in at a time and looks for an expired timer afterwards. TryGenerateLevel chooses
 * between showing a drawn level, drawing a new one and offering ink; both draws and rerolls end in
 * Spin and ShowLevel. Waits inside the steps take Token, which is cancelled when the panel is
 * hidden or destroyed.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>
/// The screen of the event. It counts the saying that was won, spins for the next one as soon as there is ink, and leads into it. Whatever
/// changes is saved before anything moves.
/// </summary>
public sealed class QuoteChoiceEventPanel : BaseEventPanel
{
    [Wired] internal UIButtonWidget m_closeButton = null!, m_infoButton = null!, m_homeButton = null!;
    [Wired] internal EventTimerWidget m_eventTimerWidget = null!;
    [Wired] internal QuoteChoiceCounterWidget m_counterWidget = null!;
    [Wired] internal QuoteChoiceTierWidget m_tierWidget = null!;
    [Wired] internal QuoteChoiceSpinController m_spinController = null!;
    [Wired] internal QuoteChoiceEventModeWidget m_modeWidget = null!;
    [Wired] internal QuoteChoiceSummaryWidget m_summaryWidget = null!;
    [Wired] internal QuoteChoiceRewardedRefillWidget m_rewardedRefillWidget = null!;
    [Wired] internal QuoteChoiceCompletedAnimation m_completedAnimation = null!;
    [Wired] internal ParticleSystem m_doneParticleSystem = null!;

    readonly CompositeDisposable m_subscriptions = [];
    /// <summary>
    /// Cancelled once and not renewed, so a panel that was hidden can't run its animated steps
    /// again.
    /// </summary>
    readonly CancellationTokenSource m_shown = new();
    /// <summary>
    /// In turn: the first step has been started, the event's end has been shown, and the finger
    /// hint is on screen now.
    /// </summary>
    bool m_initialized, m_isEventCompleted, m_isHandShown;

    /// <summary>Something moves, or a video runs. Nothing else begins meanwhile, not even the end of the event.</summary>
    public bool IsGenerationInProgress { get; private set; }

    /// <summary>A theme that has gone from the content is as good as none.</summary>
    public bool IsLevelGenerated => Levels.GetLevelData() is not null;

    [Inject] QuoteChoiceStorageModel Progress { get; set; } = null!;
    [Inject] QuoteChoiceDataProvider Provider { get; set; } = null!;
    [Inject] QuoteChoiceEventController Controller { get; set; } = null!;
    [Inject] QuoteChoiceInkRefillProcessor Ink { get; set; } = null!;
    [Inject] QuoteChoiceRemoteEventLevelsLoader Levels { get; set; } = null!;
    [Inject] IQuoteChoiceLevelGenerator Generator { get; set; } = null!;
    [Inject] QuoteChoiceAnalyticsEventParametersProvider VideoParameters { get; set; } = null!;
    [Inject] LevelModeProvider LevelModeProvider { get; set; } = null!;
    [Inject] IRaycastBlockerService Blocker { get; set; } = null!;
    [Inject] IAdsModule Ads { get; set; } = null!;
    [Inject] AnalyticsProvider Analytics { get; set; } = null!;
    [Inject] IAudioManager Audio { get; set; } = null!;

    CancellationToken Token => m_shown.Token;
    QuoteChoiceStorage Stored => Progress.Data;

    public override void HidePanel(bool hideInstant)
    {
        // Cancelled first, so that running steps are told to stop before their widgets are shut
        // down.
        m_shown.Cancel();
        m_subscriptions.Clear();
        m_counterWidget.DeInitialize();
        base.HidePanel(hideInstant);
    }

    /// <summary>For those who play by themselves.</summary>
    public void EmulationStartLevelClick() => m_modeWidget.StartLevel();

    protected override void InitializePanelElements()
    {
        LevelModeProvider.SetCurrentLevelMode(ELevelMode.QuoteChoice);
        UIManager.ShowPanel<MenuCountersPanel>();
        Menus.HidePanel<EndlessMenuPanel>();

        RememberReels();
        m_spinController.Initialize();
        m_counterWidget.Initialize();
        m_eventTimerWidget.Initialize(Record);
        // Starts the bar without the win that is still to be counted: 4 completed with 1 uncounted
        // shows 3, and PlayProgressAnimation then moves it to 4. Never below 0.
        m_tierWidget.UpdateItems(Stored.CurrentTier, Math.Max(Stored.TierCompletedLevels - Record.CounterCurrency, 0));
        Listen();
    }

    protected override bool NeedShowInfoPopup() => Provider.GetRemoteData().IsTutorialEnabled && !Stored.IsInfoPanelShowed;

    protected override void TutorialPanelClosed()
    {
        // The info button opens the rules again later, and closing them then must not start the
        // event a second time.
        if (m_initialized) return;

        m_initialized = true;
        Run(InitializeEvent);
    }

    protected override void OnCloseButtonClicked()
    {
        base.OnCloseButtonClicked();
        Menus.ShowPanel<EndlessMenuPanel>();
    }

    protected override void OnDestroyed() => m_shown.Cancel();

    void Listen()
    {
        OnClick(m_closeButton, OnCloseButtonClicked);
        OnClick(m_homeButton, OnCloseButtonClicked);
        OnClick(m_infoButton, OnInfoButtonClicked);
        OnClick(m_modeWidget, m_modeWidget.StartLevel);
        OnClick(m_rewardedRefillWidget.m_getExtraInkButton, () => Run(GetExtraInk));
        foreach (var reel in m_spinController.SpinElements)
        {
            OnClick(reel.m_rerollWidget.m_freeButton, () => Run(() => RerollForFree(reel)));
            OnClick(reel.m_rerollWidget.m_adsButton, () => Run(() => RerollForVideo(reel)));
        }

        // A visible refill offer means that the panel is waiting for ink. At other times a refill
        // must not start a draw.
        Subscribe(Ink.RefillCommand.Where(_ => m_rewardedRefillWidget.Node.ActiveSelf), _ => Run(TryGenerateLevel), SubscriptionStage.Show);
        m_modeWidget.LevelStarted += () =>
        {
            EndFingerTutorial();
            OnClosePanel(EStackablePanelCloseAction.Play);
        };
        m_eventTimerWidget.OnTimerExpired += TryShowExpiredPanel;
        SignalBus.Listen<InAppShopShowedSignal>(m_subscriptions, OnShopShowed);
    }

    /// <summary>
    /// Runs a step if none is running; otherwise the request is dropped, not queued. The flag is
    /// set before the step's first wait, so a second click finds it set.
    /// </summary>
    void Run(Func<Task> step)
    {
        if (!IsGenerationInProgress) RunAlone().Forget();

        async Task RunAlone()
        {
            IsGenerationInProgress = true;
            try
            {
                await step();
            }
            finally
            {
                // Cleared on failure and cancellation too, or the panel would refuse every later
                // step.
                IsGenerationInProgress = false;
            }

            // Has to follow the clearing of the flag, which holds the expired panel back. A timer
            // that ran out during the step is dealt with here.
            TryShowExpiredPanel();
        }
    }

    async Task InitializeEvent()
    {
        if (Record.IsProgressChanged || Provider.IsTierCompleted) await Blocker.BlockDuring(PlayProgressAnimation());

        // A completed event is celebrated even if its time is up. With the time up and the event
        // not completed nothing is drawn, and Run brings the expired panel.
        if (Provider.IsEventCompleted) CompleteEvent();
        else if (!m_eventTimerWidget.IsTimerExpired) await TryGenerateLevel();
    }

    /// <summary>Counts the level that was won, and with it perhaps its tier.</summary>
    async Task PlayProgressAnimation()
    {
        // Taken before CompleteTier moves on, because the animation below belongs to the old tier
        // and its count.
        var (tier, completed, isTierCompleted) = (Stored.CurrentTier, Stored.TierCompletedLevels, Provider.IsTierCompleted);
        Record.CountCurrency();
        Storage.Save();
        // Empties the drawn level, so that TryGenerateLevel finds none and draws the next.
        Progress.SetCurrentLevelData(new());
        if (isTierCompleted) Progress.CompleteTier();

        await m_completedAnimation.PlayProgressAnimation(m_tierWidget[tier], completed, Token);
        // After the last tier there is nothing to unlock or lock; InitializeEvent goes on to
        // CompleteEvent.
        if (Provider.IsEventCompleted) return;

        var isLocked = !m_counterWidget.CanSpendValue;
        if (isTierCompleted)
        {
            Audio.PlaySound("word").Forget();
            await (m_tierWidget[tier + 1]?.PlayUnlockTierAnimation(Token) ?? Task.CompletedTask);
            // The reels take their locked or open look while covered by the tier's name, so the
            // separate lock animation is left to the other branch.
            await m_spinController.PlayUnlockTierAnimation(tier + 1, isLocked, Token);
        }
        else if (isLocked)
        {
            await Task.WhenAll(m_counterWidget.PlayLockAnimation(Token), m_spinController.PlayLockAnimation(Token));
        }

        if (isLocked) await m_spinController.PlayLockSpinAnimation(Token);
    }

    void CompleteEvent()
    {
        // Keeps TryShowExpiredPanel quiet from here on.
        m_isEventCompleted = true;
        m_counterWidget.DeInitialize();
        m_counterWidget.Node.ActiveSelf = false;
        m_eventTimerWidget.HideWidget();
        m_spinController.PlayCompletedAnimation(Token);
        m_summaryWidget.ShowNote("choice.completed");
        m_homeButton.Node.PopIn();
        m_doneParticleSystem.Play();
        Audio.PlaySound("won").Forget();

        // The reels have their strips, and the pictures stay.
        Controller.ClearEvent(releaseAddressableContent: false);
        Panels.RemoveFromStack(EventName, EEventResourcesType.EventPanel, EEventResourcesType.EventFinishPanel);
        FinishEvent(sendCompletedEvent: true);
    }

    async Task TryGenerateLevel()
    {
        // The sayings of another language may still be on their way.
        if (!Levels.IsBundleLoaded())
        {
            await Wait.Until(Levels.IsBundleLoaded, Token);
            // The reels may have been laid before the bundle was there, so they are laid anew.
            m_spinController.Initialize();
        }

        // A level drawn earlier is shown again without a spin and without spending ink.
        if (IsLevelGenerated)
        {
            ShowLevel();
            return;
        }

        if (!m_counterWidget.CanSpendValue)
        {
            m_spinController.Lock();
            m_summaryWidget.ShowNote("choice.no_ink");
            // Its visibility is also what the RefillCommand listener checks before it draws.
            m_rewardedRefillWidget.Show();
            return;
        }

        m_rewardedRefillWidget.Node.ActiveSelf = false;
        // Must come before the spin, since the reels only stop on what is already drawn.
        Generator.Generate();
        ReportSpent(QuoteChoiceConstants.Ink, "quote_level");
        // SpentInk takes the ink as soon as it is called, before the reels start; only its
        // animation is awaited.
        await Spin(Task.WhenAll(m_counterWidget.SpentInk(Token), m_spinController.StartSpin(Token)));
    }

    Task RerollForFree(QuoteChoiceSpinElement reel)
    {
        Stored.FreeRerollUsedCount++;
        return Reroll(reel);
    }

    async Task RerollForVideo(QuoteChoiceSpinElement reel)
    {
        // A video not watched to its reward changes nothing: no count, no new draw.
        if (!await ShowRewardedAd(reel.m_rerollWidget.Placement, QuoteChoiceConstants.Reroll)) return;

        Stored.RwRerollUsedCount++;
        Analytics.SendGetItemEvent(QuoteChoiceConstants.Reroll, QuoteChoiceConstants.Reroll, "rewarded", 1, QuoteChoiceConstants.Placement, "");
        await Reroll(reel);
    }

    Task Reroll(QuoteChoiceSpinElement reel)
    {
        EndFingerTutorial();
        ReportSpent(QuoteChoiceConstants.Reroll, reel.m_rerollWidget.Placement);
        // Has to come before the generator replaces the mood or length.
        RememberReels();
        if (reel.Category == EQuoteChoiceSpinCategory.Theme) Generator.RegenerateTheme();
        else if (reel.Category == EQuoteChoiceSpinCategory.Length) Generator.RegenerateLength();
        else Generator.RegenerateMood();

        return Spin(m_spinController.Respin(reel.Category, Token));
    }

    /// <summary>
    /// Takes a spin that has already begun, hides the start button and summary while it runs, and
    /// blocks input until it ends.
    /// </summary>
    async Task Spin(Task spinning)
    {
        m_modeWidget.SetActive(false);
        m_summaryWidget.PlayPaperHideAnimation();
        await Blocker.BlockDuring(spinning);
        // If the panel was hidden during the spin, its widgets must not be switched on again.
        Token.ThrowIfCancellationRequested();
        Audio.PlaySound("right").Forget();
        ShowLevel();
    }

    void ShowLevel()
    {
        m_spinController.ShowButtons();
        m_summaryWidget.ShowSummary();
        m_modeWidget.SetActive(true);
        // The hint points at a reroll, so it also needs one to be possible.
        m_isHandShown = Provider.GetRemoteData().IsFingerTutorialEnabled && !Stored.IsFingerTutorialShowed && Provider.CanReroll;
        if (m_isHandShown) m_spinController.SetTutorialActive(true);
    }

    /// <summary>The player has turned a reel again, or plays what they have. Who only left the panel is shown once more.</summary>
    void EndFingerTutorial()
    {
        // Rerolls and level starts come here whether or not the hint is up; only a hint that was
        // shown may be marked as done.
        if (!m_isHandShown) return;
        m_isHandShown = false;
        m_spinController.SetTutorialActive(false);
        Stored.IsFingerTutorialShowed = true;
        Progress.Save();
    }

    /// <summary>The ink may also have come by itself while the video ran.</summary>
    async Task GetExtraInk()
    {
        if (await ShowRewardedAd(QuoteChoiceConstants.SkipTimer, QuoteChoiceConstants.SkipTimer)) Ink.RefillInk(byRewarded: true);
        Token.ThrowIfCancellationRequested();
        // Run drops a refill signal that arrives during this step, so the draw has to be started
        // from here.
        if (m_counterWidget.CanSpendValue) await TryGenerateLevel();
    }

    async Task<bool> ShowRewardedAd(string placement, string rewardType)
    {
        // Set only while the video runs, so that later reports don't carry this reward type.
        VideoParameters.SetRewardTypeName(rewardType);
        var isWatched = await Ads.RewardedAdsModule.Watch(placement);
        VideoParameters.SetRewardTypeName("");
        return isWatched;
    }

    void TryShowExpiredPanel()
    {
        // Called both by the timer and after each step, so every condition is checked here: an
        // expiry in the middle of a step waits for its end.
        if (m_eventTimerWidget.IsTimerExpired && m_initialized && !IsGenerationInProgress && !m_isEventCompleted && !Token.IsCancellationRequested)
            ShowExpiredPanel();
    }

    /// <summary>
    /// Keeps what the reels showed. At setup this happens before PlayProgressAnimation empties the
    /// level, so the won values are still known at the next draw.
    /// </summary>
    void RememberReels() => (Progress.LastMood, Progress.LastLength) = (Progress.CurrentLevelData.Mood, Progress.CurrentLevelData.Length);

    void ReportSpent(string item, string reason) => Analytics.SendGameSpendItemEvent(item, item, 1, reason, includeInGameParameters: false);

    void OnInfoButtonClicked()
    {
        Analytics.CustomEvent("tap_to_info");
        OpenInfoPopup();
    }

    void OnShopShowed() => OnClosePanel(EStackablePanelCloseAction.Close);
}
