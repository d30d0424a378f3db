/*
 * Runs the screen of the towers from opening to the claim of the chest. InitializePanelElements
 * builds the towers and wires the buttons; TutorialPanelClosed then starts InitializeEvent, which
 * plays the preview, the climb and the opening of the chest in turn, as far as each is due. The
 * stored tower and floor decide what is shown, and the climb moves them on. HidePanel cancels
 * m_shown and kills the tweens, to stop what still runs. If the bundle is missing, m_towers stays
 * empty and the later steps are skipped.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Duels;

/// <summary>The towers, one upon the other, with the chest on top. After a won duel the player is seen to climb a floor.</summary>
public sealed class DuelTowersEventPanel : BaseEventPanel
{
    [Wired] internal UIButtonWidget m_closeButton = null!, m_infoButton = null!, m_claimRewardButton = null!;
    [Wired] internal EventTimerWidget m_eventTimerWidget = null!;
    [Wired] internal DuelTowersEventModeWidget m_duelTowersEventModeWidget = null!;
    [Wired] internal DuelTowersEventProgressBarWidget m_progressBarWidget = null!;
    [Wired] internal DuelTowersTilesSpawnerWidget m_spawnerWidget = null!;
    [Wired] internal UiRect m_scrollContentTransform = null!;
    [Wired] internal Node m_title = null!;
    internal float m_scrollDuration = 0.6f, m_previewScrollStartDelay = 0.6f, m_previewScrollDuration = 1.5f;

    readonly CompositeDisposable m_subscriptions = [];
    readonly List<DuelTowersAuthorBundleWidget> m_towers = [];
    /// <summary>
    /// Not renewed after a cancel, so one instance of the panel serves a single showing.
    /// </summary>
    readonly CancellationTokenSource m_shown = new();
    DuelTowersRewardWidget m_chest = null!;
    bool m_initialized, m_isClaimed;

    public IReadOnlyList<DuelTowersAuthorBundleWidget> Towers => m_towers;

    /// <summary>All that was to be shown has been.</summary>
    public bool IsAtRest { get; private set; }

    [Inject] Container Container { get; set; } = null!;
    [Inject] LevelModeProvider LevelModeProvider { get; set; } = null!;
    [Inject] DuelTowersEventBundleProvider Bundles { get; set; } = null!;
    [Inject] DuelTowersStorageModel Duels { get; set; } = null!;
    [Inject] DuelTowersDataProvider DataProvider { get; set; } = null!;
    [Inject] DuelTowersContentLoader ContentLoader { get; set; } = null!;
    [Inject] IRaycastBlockerService Blocker { get; set; } = null!;
    [Inject] AnalyticsProvider Analytics { get; set; } = null!;
    [Inject] IAudioManager Audio { get; set; } = null!;

    DuelTowersProgressData Progress => Duels.ProgressData;
    /// <summary>
    /// The count covers the whole run and already holds a duel just won, even before the climb is
    /// shown.
    /// </summary>
    bool IsBundleCompleted => m_towers.Count > 0 && Duels.Data.CompletedLevelsCountInBundle >= Bundles.GetMaxLevelsCount();

    public override void HidePanel(bool hideInstant)
    {
        m_shown.Cancel();
        Tweens.Kill(this);
        m_subscriptions.Clear();
        // Taken off here, as InitializeEvent may have added it.
        m_eventTimerWidget.OnTimerExpired -= ShowExpiredPanel;
        base.HidePanel(hideInstant);
    }

    /// <summary>For those who play by themselves.</summary>
    public void EmulationStartLevelClick() => m_duelTowersEventModeWidget.StartLevel();

    protected override void InitializePanelElements()
    {
        // The run has been announced in the menu.
        Record.IsFirstStart = false;
        try
        {
            BuildTowers();
        }
        catch (InvalidOperationException e)
        {
            ProjectDebug.SendCrashlytics($"{DuelTowersConstants.LogFormat}. {e.Message}");
            OnCloseButtonClicked();
            return;
        }
        // Enter, pressed twice at a result, must not begin the next duel: leaving that costs a life.
        ArrivalGuard.PutOver(Node);
        UIManager.ShowPanel<MenuCountersPanel>();
        Menus.HidePanel<EndlessMenuPanel>();
        LevelModeProvider.SetCurrentLevelMode(ELevelMode.DuelTowers);
        m_eventTimerWidget.Initialize(Record);
        // With a climb to come, the bar is played later, in PlayProgressAnimation.
        if (Record.IsProgressChanged) m_progressBarWidget.PrepareForAnimation();
        else m_progressBarWidget.Initialize();
        if (IsBundleCompleted) m_duelTowersEventModeWidget.HideWidget();
        // The first visit starts at the top tower, from which the preview scrolls down.
        FocusOnBundle(Duels.Data.IsPreviewAnimationPlayed ? Progress.CurrentBundleIndex : m_towers.Count - 1);

        OnClick(m_closeButton, OnCloseClicked);
        OnClick(m_infoButton, OnInfoClicked);
        OnClick(m_claimRewardButton, () => ClaimReward().Forget());
        Subscribe(m_duelTowersEventModeWidget.LevelStartedCommand, _ => OnClosePanel(EStackablePanelCloseAction.Play));
        SignalBus.Listen<InAppShopShowedSignal>(m_subscriptions, OnShopShowed);
    }

    protected override bool NeedShowInfoPopup() => m_towers.Count > 0 && !Duels.Data.IsInfoPanelShowed;

    protected override void TutorialPanelClosed()
    {
        // The second check covers a failed build; the first lets the show run only once, however
        // often this is called.
        if (m_initialized || m_towers.Count == 0) return;
        m_initialized = true;
        Blocker.BlockDuring(InitializeEvent(m_shown.Token)).Forget();
    }

    protected override void OnCloseButtonClicked()
    {
        base.OnCloseButtonClicked();
        Menus.ShowPanel<EndlessMenuPanel>();
    }

    protected override void OnDestroyed()
    {
        m_shown.Cancel();
        Tweens.Kill(this);
    }

    void BuildTowers()
    {
        // Checked before anything is built, so a failure leaves m_towers empty, which
        // NeedShowInfoPopup and TutorialPanelClosed rely on.
        if (Bundles.GetCurrentEventBundle() is null) throw new InvalidOperationException("The event bundle is not loaded");
        var (current, content) = (Progress.CurrentBundleIndex, m_scrollContentTransform);
        // Three towers of 820 put the chest at 2460; the content is as high as that and the chest
        // together.
        var top = Bundles.GetMaxBundlesCount() * DuelTowersAuthorBundleWidget.Height;
        content.SizeDelta = content.SizeDelta with { Y = top + DuelTowersRewardWidget.Height };
        m_spawnerWidget.Spawn(content.SizeDelta.Y);
        foreach (var (index, bundle) in Bundles.AuthorBundles.Index())
        {
            var tower = Container.Instantiate(Template.Of<DuelTowersAuthorBundleTemplate>(), content.Node);
            // With current 1, tower 0 is Completed, 1 Selected and 2 Locked. Once the last is won,
            // current equals the number of towers and all are Completed.
            var state = index < current ? EDuelTowersBundleState.Completed : index > current ? EDuelTowersBundleState.Locked : EDuelTowersBundleState.Selected;
            tower.Rect.AnchoredPosition = new(0, index * DuelTowersAuthorBundleWidget.Height);
            tower.Initialize(bundle, state, Progress.CurrentLevelIndex);
            m_towers.Add(tower);
        }
        // Battlements stand in front of the tower above them.
        foreach (var tower in m_towers) tower.Node.SiblingIndex = 1;
        m_chest = Container.Instantiate(Template.Of<DuelTowersRewardTemplate>(), content.Node);
        m_chest.Rect.AnchoredPosition = new(0, top);
        m_chest.Initialize(DataProvider.GetCustomData().Rewards);
    }

    async Task InitializeEvent(CancellationToken token)
    {
        if (!Duels.Data.IsPreviewAnimationPlayed) await PlayPreviewAnimation(token);
        FocusOnBundle(Progress.CurrentBundleIndex);
        // An index past the last tower means that all are won and there is nothing left to climb;
        // PlayProgressAnimation would index out of range.
        if (Record.IsProgressChanged && Progress.CurrentBundleIndex < m_towers.Count) await PlayProgressAnimation(token);
        else m_towers.ElementAtOrDefault(Progress.CurrentBundleIndex)?.PlaySelectedIdleAnimation(Progress.CurrentLevelIndex);

        // Only now, since the climb changes the tower and floor by which the next level is found.
        m_duelTowersEventModeWidget.UpdateHardLevel();

        // Who has won all gets the chest, however late.
        if (IsBundleCompleted) await OpenChest(token);
        else if (m_eventTimerWidget.IsTimerExpired) ShowExpiredPanel();
        else m_eventTimerWidget.OnTimerExpired += ShowExpiredPanel;
        IsAtRest = true;
    }

    /// <summary>From the chest down to where the way begins.</summary>
    async Task PlayPreviewAnimation(CancellationToken token)
    {
        await new Sequence(this).AppendPause(m_previewScrollStartDelay).Append(ScrollTo(0, m_previewScrollDuration))
            .Append(m_duelTowersEventModeWidget.Node.Swell(1.06f)).WaitAsync(token);
        // Set after the wait, so that a preview cut short by closing plays again next time.
        Duels.Data.IsPreviewAnimationPlayed = true;
        Duels.Save();
    }

    /// <summary>All is saved before anything moves.</summary>
    async Task PlayProgressAnimation(CancellationToken token)
    {
        // Kept before the move, as the animations need the floor that was just won.
        var (tower, floor) = (Progress.CurrentBundleIndex, Progress.CurrentLevelIndex);
        // With three floors, winning floor 1 leads to floor 2 of the same tower; winning floor 2
        // leads to floor 0 of the next.
        var isTowerWon = floor + 1 >= Bundles.GetLevelsCount(tower);
        (Record.CounterCurrency, Record.CurrentCurrency) = (0, Duels.Data.CompletedLevelsCountInBundle);
        (Progress.CurrentBundleIndex, Progress.CurrentLevelIndex) = isTowerWon ? (tower + 1, 0) : (tower, floor + 1);
        Storage.Save();
        Duels.Save();

        await Wait.Seconds(0.35, token);
        // Not awaited: the bar moves while the floor is completed.
        _ = m_progressBarWidget.PlayProgressAnimation();
        await m_towers[tower].PlayCompleteLevelAnimation(floor).WaitAsync(token);
        if (!isTowerWon) return;
        Audio.PlaySound("word").Forget();
        await m_towers[tower].PlayCompletedBundleAnimation().WaitAsync(token);
        // The last tower has none above it; the chest comes next, in InitializeEvent.
        if (m_towers.ElementAtOrDefault(tower + 1) is not { } next) return;
        // A bare tween needs the id by which HidePanel kills it.
        await ScrollTo(tower + 1, m_scrollDuration).SetId(this).WaitAsync(token);
        await next.PlayUnlockBundleAnimation().WaitAsync(token);
        await next.PlaySelectedLevelAnimation(0).WaitAsync(token);
    }

    async Task OpenChest(CancellationToken token)
    {
        m_eventTimerWidget.HideWidget();
        await m_chest.PlayUnlockAnimation().WaitAsync(token);
        // From here on the visible button also tells OnCloseClicked that a claim is open.
        m_claimRewardButton.Node.ActiveSelf = true;
        m_defaultButton = m_claimRewardButton.m_targetButton;
    }

    /// <summary>The rewards are given in the same moment in which the run ends.</summary>
    async Task ClaimReward()
    {
        // Both the claim button and the close button lead here; the rewards must be given once.
        if (m_isClaimed) return;
        m_isClaimed = true;
        m_claimRewardButton.Node.ActiveSelf = m_closeButton.Node.ActiveSelf = m_infoButton.Node.ActiveSelf = false;
        UIManager.HidePanel<MenuCountersPanel>();
        // What the rewards fly to takes its place.
        m_title.ActiveSelf = false;
        // The chest stands on the last tower, so that is brought into view.
        FocusOnBundle(m_towers.Count - 1);
        try
        {
            // Started before the duel data are reset, but awaited only after the run is finished,
            // so the ending does not hang on the animation.
            var arrival = m_chest.ClaimReward();
            ContentLoader.ReleaseAllAssets(releaseAddressableContent: false);
            Duels.ResetAllData();
            FinishEvent(sendCompletedEvent: true);
            await arrival;
        }
        finally
        {
            // Closes even if the arrival fails, but not when the panel is already hidden, or the
            // menu would be shown again.
            if (!m_shown.IsCancellationRequested) OnCloseButtonClicked();
        }
    }

    void OnCloseClicked()
    {
        // Closing with a chest to claim claims it, so the rewards are not left behind.
        if (m_claimRewardButton.Node.ActiveSelf) ClaimReward().Forget();
        else OnCloseButtonClicked();
    }

    void OnInfoClicked()
    {
        Analytics.CustomEvent("tap_to_info");
        OpenInfoPopup();
    }

    void OnShopShowed() => OnClosePanel(EStackablePanelCloseAction.Close);

    /// <summary>
    /// The content moves down by one height a tower: 0, -820, -1640. An index past the last stays
    /// at the last, which a won run needs.
    /// </summary>
    float GetScrollPosition(int tower) => -Math.Min(tower, m_towers.Count - 1) * DuelTowersAuthorBundleWidget.Height;

    void FocusOnBundle(int tower) => m_scrollContentTransform.AnchoredPosition = new(0, GetScrollPosition(tower));

    Tween ScrollTo(int tower, float duration) => m_scrollContentTransform.MoveYTo(GetScrollPosition(tower), duration).SetEase(TweenEase.InOutCubic);
}
