/*
 * Shows the calendar's card in the menu and opens the calendar when it is clicked. Init subscribes
 * to changed terms, the seconds loop and the progress signal, then calls Refresh, which later
 * changes go through as well. Refresh picks the locked, unlocking or unlocked look and follows the
 * load of the current month through m_process until it ends. OnPanelHiding takes the subscriptions
 * back, and DeInit also finishes an unlock animation that is still running.
 */
using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>The menu's way to the calendar: a card with today's date and the month's progress, or with a lock and what opens it.</summary>
public sealed class MonthlyEventPopupWidget : UIAnimatedButtonWidget, IEverySecondTickable
{
    public const string Locked = "locked", Unlocking = "unlocking", Unlocked = "unlocked";

    [Wired] internal Glyphora m_dateText = null!, m_progressText = null!, m_lockedText = null!;
    [Wired] internal Slider m_progressBar = null!;
    /// <summary>Its states are those below.</summary>
    [Wired] internal Switches m_looks = null!;
    /// <summary>Today's quote is solved.</summary>
    [Wired] internal Node m_solvedMark = null!;
    [Wired] internal EventUnlockAnimation m_unlockAnimation = null!;
    [Wired] internal LockAnimation m_lockAnimation = null!;
    [Wired] internal AlbumMonthlyMenuRewardWidget m_albumReward = null!;

    /// <summary>What has the card's place where there is no calendar.</summary>
    internal Node? m_standIn;

    readonly CompositeDisposable m_subscriptions = [];
    MonthlyRemoteLoaderProcess? m_process;
    DateTime m_shownDay;
    bool m_isInitialized, m_isUnlocking;

    [Inject] MonthlyDateTimeProvider DateTimeProvider { get; set; } = null!;
    [Inject] MonthlyStorageModel StorageModel { get; set; } = null!;
    [Inject] MonthlyLevelBundleProvider BundleProvider { get; set; } = null!;
    [Inject] MonthlyRemoteLevelsLoaderManager LoaderManager { get; set; } = null!;
    [Inject] MonthlyEventCurrentBundleProvider CurrentBundleProvider { get; set; } = null!;
    [Inject] MonthlyCurrentBundleLoader CurrentBundleLoader { get; set; } = null!;
    [Inject] MonthlyEventAvailableProvider AvailableProvider { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;
    [Inject] SignalBus SignalBus { get; set; } = null!;
    [Inject] PoolablePanelsPresenter PoolablePanelsPresenter { get; set; } = null!;
    [Inject] ITimeModule TimeModule { get; set; } = null!;

    public void Init()
    {
        // Init can come again without a hide in between. Dropping the earlier subscriptions first
        // keeps Refresh from being registered twice.
        OnPanelHiding();
        SetThere(AvailableProvider.IsEnabled);
        if (!AvailableProvider.IsEnabled) return;

        m_isInitialized = Interactable = true;
        Terms.Changed.Add(Refresh);
        TimeModule.AddSecondsLoop(this);
        SignalBus.Listen<RewardLevelProgressUpdatedSignal>(m_subscriptions, OnRewardLevelProgressUpdated);
        Refresh();
        ShowWidget();
    }

    /// <summary>For a month that can't be shown.</summary>
    public void LeaveOut()
    {
        OnPanelHiding();
        SetThere(false);
    }

    /// <summary>
    /// Leaves a running unlock animation alone; DeInit is the one that brings it to its end.
    /// </summary>
    public void OnPanelHiding()
    {
        m_isInitialized = Interactable = false;
        Unsubscribe();
    }

    public void DeInit()
    {
        OnPanelHiding();
        // The end state is set here directly, so it doesn't matter whether CompleteAnimation also
        // calls the callback: CompleteUnlockAnimation only sets fixed values and can run twice.
        if (m_isUnlocking)
        {
            m_unlockAnimation.CompleteAnimation();
            CompleteUnlockAnimation();
        }
        HideWidget();
    }

    public void RefreshIfInitialized()
    {
        // Before Init, and after the panel was hidden, there is nothing to update; the next Init
        // refreshes by itself.
        if (m_isInitialized) Refresh();
    }

    public void Refresh()
    {
        // Comes before the early return, so that a locked card follows no load, and before a
        // process is fetched below, so that the handler is not added twice to the same one.
        ReleaseLoaderProcess();
        // The day is noted before the lock is looked at. Otherwise a locked card would keep the
        // old day, and EverySecondTick would refresh it each second.
        var today = m_shownDay = DateTimeProvider.GetCurrentDateTime();
        m_lockedText.SetText(AvailableProvider.GetLockedText());
        if (!AvailableProvider.IsAvailable())
        {
            m_looks.SetState(Locked);
            return;
        }

        m_dateText.SetText(Terms.Translate($"date.{DateConstants.Months[today.Month]}", today.Day));

        // The calendar may have opened, or a month begun, since the game was started.
        CurrentBundleLoader.TryLoadCurrentBundle();
        // Asked for only after TryLoadCurrentBundle, so that a load which that call starts can be
        // followed. With no process, UpdateProgress counts from the bundle at once.
        m_process = LoaderManager.GetLoaderProcess(CurrentBundleProvider.GetCurrentBundleId());
        m_process?.OnProcessEnded += OnProcessEnded;
        UpdateProgress();

        // There is a third case, in which nothing happens: the flag is set but the animation still
        // runs. A refresh in the middle, from a signal for instance, must not cut it short.
        if (!StorageModel.Data.HasUnlockAnimation) PlayUnlockAnimation();
        else if (!m_isUnlocking) CompleteUnlockAnimation();
    }

    /// <summary>Midnight brings another day while the menu stays open.</summary>
    public void EverySecondTick()
    {
        if (DateTimeProvider.GetCurrentDateTime() != m_shownDay) Refresh();
    }

    public void OpenCalendar()
    {
        PoolablePanelsPresenter.HidePanel<EndlessMenuPanel>();
        UIManager.ShowPanel<MonthlyEventPanel>(new MonthlyEventPanelData(EMonthlyOpenState.Menu));
    }

    protected override void Button_OnClick()
    {
        // Clicks during the unlock animation, or while the widget is not initialized, are dropped
        // before the base class handles them.
        if (m_isUnlocking || !Interactable) return;
        base.Button_OnClick();
        if (AvailableProvider.IsAvailable()) OpenCalendar();
        else m_lockAnimation.PlayLockedAnimation();
    }

    protected override void OnDestroyed()
    {
        Unsubscribe();
        base.OnDestroyed();
    }

    void SetThere(bool isThere)
    {
        m_standIn?.ActiveSelf = !isThere;
        Node.ActiveSelf = isThere;
    }

    void UpdateProgress()
    {
        var month = DateTimeProvider.GetCurrentDateTime().StartOfMonth();
        // While a load runs the total stays 0, and it is also 0 for a month that is not on the
        // device. Both cases clear the text and the bar, which avoids a division by zero.
        var total = m_process is null ? BundleProvider.GetBundle(month.ToFileKey()).GetDaysOfMonth() : 0;
        // The total is capped at the length of the month, but the solved levels are not. A June
        // bundle with 31 solved levels has a total of 30 and would otherwise show 31 of 30.
        var done = Math.Min(BundleProvider.GetCompletedLevelsCountInBundle(month.ToFileKey(), month), total);
        m_progressText.SetText(total == 0 ? "" : Terms.Translate("Progress: N/M", done, total));
        m_progressBar.Value = total == 0 ? 0 : (float)done / total;
        m_solvedMark.ActiveSelf = BundleProvider.IsDayCompleted(DateTimeProvider.GetCurrentDateTime());
        m_albumReward.UpdateRewardView();
    }

    void PlayUnlockAnimation()
    {
        m_looks.SetState(Unlocking);
        // Saved when the animation starts, not when it ends, so leaving the game halfway does not
        // play it again.
        m_isUnlocking = StorageModel.Data.HasUnlockAnimation = true;
        StorageModel.Save();
        m_unlockAnimation.SetAnimatorEnabled(true);
        m_unlockAnimation.PlayAnimation(CompleteUnlockAnimation);
    }

    void CompleteUnlockAnimation()
    {
        m_unlockAnimation.SetAnimatorEnabled(false);
        m_looks.SetState(Unlocked);
        m_isUnlocking = false;
    }

    /// <summary>
    /// The result is not needed, because UpdateProgress sees from the bundle whether the month is
    /// there. The process has to be released first: as long as m_process is set, the total counts
    /// as 0.
    /// </summary>
    void OnProcessEnded(bool success)
    {
        ReleaseLoaderProcess();
        UpdateProgress();
    }

    void OnRewardLevelProgressUpdated(RewardLevelProgressUpdatedSignal signal)
    {
        if (signal is { LevelMode: ELevelMode.MonthlyEvent, IsEventProgressUpdated: false }) Refresh();
    }

    void ReleaseLoaderProcess()
    {
        m_process?.OnProcessEnded -= OnProcessEnded;
        m_process = null;
    }

    /// <summary>
    /// Init gets here before anything was subscribed, so each removal must bear being called in
    /// vain. The composite is cleared and not disposed, since a disposed one would at once dispose
    /// whatever the next Init adds.
    /// </summary>
    void Unsubscribe()
    {
        Terms.Changed.Remove(Refresh);
        TimeModule.RemoveSecondsLoop(this);
        m_subscriptions.Clear();
        ReleaseLoaderProcess();
    }
}
