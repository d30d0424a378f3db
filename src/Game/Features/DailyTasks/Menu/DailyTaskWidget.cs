/*
 * Shows the day's tasks as a locked card, a list of rows or the secret level, and plays what has
 * changed since they were last seen. InitializeDailyTask runs at the start and on both task
 * signals: it stops what is playing and picks the unlock, the update or the progress timeline.
 * These go on through callbacks, from progress to TryUpdateCurrentTasks and from there to the
 * secret level or the next tier. The timelines started here carry the widget as their id, so
 * Tweens.Kill(this) ends them. CheckDailyTaskCooldown is the other way in, for a day that ends
 * while the card is in view.
 */
using System.Numerics;
using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>
/// The day's tasks on the menu. Each time it comes it begins as it was last seen and tells what has happened since: rows fill, points fly to
/// their counter, and then the next tier, the secret level or a new day takes their place. Cut short, it loses nothing but the telling.
/// </summary>
public sealed class DailyTaskWidget : UIPanelWidget, IMenuNews
{
    [Wired] internal Node m_lockedRoot = null!, m_cardRoot = null!, m_unlockedRoot = null!;
    [Wired] internal Shape m_outlineImage = null!;
    [Wired] internal Glyphora m_lockedText = null!;
    [Wired] internal UIButtonWidget m_infoButton = null!;
    [Wired] internal DailyTaskPartWidget m_partWidget = null!;
    [Wired] internal DailyTaskTimerWidget m_dailyTaskTimer = null!;
    [Wired] internal DailyTaskGiftProgressBarWidget m_giftProgressBarWidget = null!;
    [Wired] internal DailyTaskSecretLevelWidget m_secretLevelWidget = null!;
    [Wired] internal DailyTaskUnlockAnimation m_unlockAnimation = null!;
    [Wired] internal DailyTaskUpdateAnimation m_updateAnimation = null!;
    internal DailyTaskItemWidget[] m_dailyTaskItemWidgets = [];
    internal Color[] m_tierColors = [Kit.Teal, Kit.BlueEdge, Kit.Plum];
    internal float m_startProgressAnimationDelay = 0.65f, m_fireCounterAnimationStartDelay = 0.2f;

    readonly CompositeDisposable m_subscriptions = [];
    /// <summary>
    /// Worked out in InitializeDailyTask before a timeline starts, and kept until that method runs
    /// again.
    /// </summary>
    bool m_hasNews;

    [Inject] IDailyTaskModule Module { get; set; } = null!;
    [Inject] DailyTaskProvider Provider { get; set; } = null!;
    [Inject] DailyTaskAnalyticsProvider Analytics { get; set; } = null!;
    [Inject] DailyTaskStorageModel StorageModel { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;
    [Inject] SignalBus SignalBus { get; set; } = null!;
    [Inject] IEventFirstStreamModule FirstStreamModule { get; set; } = null!;
    [Inject] PopupStackProvider Popups { get; set; } = null!;
    [Inject] FirstStreamEventUnlockProgressProvider Unlocking { get; set; } = null!;

    /// <summary>All that it tells is one timeline after another under its own id.</summary>
    public bool IsAnimationPlaying => Tweens.IsPlaying(this);

    /// <summary>The tasks have just come, or all that were there are done.</summary>
    public bool HasNews => m_hasNews && Node.ActiveInHierarchy;

    /// <summary>By a popup, an offer or a gift, or in a moment: an event that is unlocked brings its invitation up.</summary>
    bool IsCovered => Popups.IsPopupsShowInProgress.Value || Unlocking.IsUnlockAnimationInProgress.CurrentValue
        || this.FindPanelInFront() is not (null or EndlessMenuPanel);

    /// <summary>
    /// Tiers count from 1, so tier 1 takes index 0. A tier of 0 is raised to 1, and one beyond the
    /// last colour keeps the last colour.
    /// </summary>
    Color TierColor => m_tierColors[Math.Clamp(Provider.GetCurrentTier(), 1, m_tierColors.Length) - 1];
    /// <summary>
    /// Evaluated afresh at each use, and right only after SetUnlockedState has switched the rows on
    /// or off.
    /// </summary>
    IEnumerable<DailyTaskItemWidget> Rows => m_dailyTaskItemWidgets.Where(row => row.Node.ActiveSelf);

    protected override void InternalInitialization()
    {
        Node.ActiveSelf = Provider.IsDailyTaskEnabled;
        // A disabled feature leaves here, before anything is listened to.
        if (!Node.ActiveSelf) return;

        m_infoButton.AddListener(OnOpenInfoPanel);
        SignalBus.Listen<DailyTasksUpdatedSignal>(m_subscriptions, InitializeDailyTask);
        SignalBus.Listen<DailyTaskProgressUpdatedSignal>(m_subscriptions, InitializeDailyTask);
        Terms.Changed.Add(UpdateTexts);
        InitializeDailyTask();
        // Subscribed last, because CheckDailyTaskCooldown looks at which face is active and
        // InitializeDailyTask settles that.
        LifeTimeDisposables.Add(Module.ResetCooldown.Subscribe(CheckDailyTaskCooldown));
    }

    protected override void InternalHide() => m_secretLevelWidget.SetInteractable(false);

    protected override void InternalDeinitialization()
    {
        base.InternalDeinitialization();
        m_infoButton.RemoveListener(OnOpenInfoPanel);
        m_subscriptions.Clear();
        Terms.Changed.Remove(UpdateTexts);
        // Needed here too, so that an unlock cut off by closing still sends its end signal through
        // EndUnlock.
        StopAnimations();
    }

    void InitializeDailyTask()
    {
        // Killed before the resets, or a running tween could write its scale and colours over
        // them.
        StopAnimations();
        m_cardRoot.LocalScale = Vector3.One;
        m_updateAnimation.Reset();
        m_unlockAnimation.Reset();
        UpdateTexts();

        // Telling them ends what they are known by.
        m_hasNews = Provider.IsDailyTaskEnabledAndUnlocked && (m_unlockAnimation.NeedPlayUnlockAnimation() || Module.NeedResetTasks || Module.NeedIncreaseTier
            || (Module.IsDailyCompleted && !StorageModel.Data.IsUnlockAnimationPlayed));
        if (!Provider.IsDailyTaskEnabledAndUnlocked) ShowFace(m_lockedRoot);
        else if (m_unlockAnimation.NeedPlayUnlockAnimation()) PlayUnlockAnimation();
        else
        {
            // The rows must hold their tasks before TryPlayProgressAnimation asks them what they
            // have to play.
            SetUnlockedState();
            if (Module.NeedResetTasks) PlayUpdateAnimation();
            else TryPlayProgressAnimation();
        }
    }

    void StopAnimations()
    {
        Tweens.Kill(this);
        EndUnlock();
    }

    void UpdateTexts()
    {
        m_lockedText.SetText(FirstStreamModule.IsEnabled ? LockedTexts.AtLevel(Provider.GetLevelToUnlock()) : LockedTexts.AfterLevels(Provider.GetLevelsLeftToUnlock()));
        m_partWidget.UpdatePart();
        foreach (var row in Rows) row.UpdateDescription();
        m_secretLevelWidget.m_dailyTaskModeWidget.UpdateText();
    }

    void ShowFace(Node face)
    {
        // The card root is off for the locked face and on for the other two. The completed root is
        // switched off here, and ShowWidget may switch it on again in ShowSecretLevel.
        m_lockedRoot.ActiveSelf = face == m_lockedRoot;
        m_cardRoot.ActiveSelf = face != m_lockedRoot;
        m_unlockedRoot.ActiveSelf = face == m_unlockedRoot;
        m_secretLevelWidget.Node.ActiveSelf = face == m_secretLevelWidget.Node;
        m_secretLevelWidget.m_completedRoot.ActiveSelf = false;
    }

    void SetUnlockedState()
    {
        ShowFace(m_unlockedRoot);
        m_outlineImage.BorderColor = TierColor;
        m_partWidget.UpdatePart();

        var tasks = Module.GetCurrentTasks();
        foreach (var (index, row) in m_dailyTaskItemWidgets.Index())
        {
            // Rows beyond the task count are switched off and not initialized: with 2 tasks and 3
            // rows, the third stays out of Rows.
            row.Node.ActiveSelf = index < tasks.Count;
            if (index < tasks.Count) row.Initialize(tasks[index], TierColor);
        }
        // Rows whose completion is still to be shown are taken off: with 4 done and 1 of them
        // untold the bar starts at 3, and PlayProgressAnimation carries it to 4. This must follow
        // the loop, which settles what Rows holds.
        m_giftProgressBarWidget.Initialize(Provider.GetCurrentCompletedTaskCount() - Rows.Count(row => row.NeedPlayCompletedAnimation), Provider.GetCurrentTier());
    }

    void TryPlayProgressAnimation()
    {
        // Fixed as arrays, since TellOnceSeen may wait a long time and a lazy query would ask the
        // rows again later.
        var (advanced, completed) = (Rows.Where(row => row.NeedPlayProgressAnimation).ToArray(), Rows.Where(row => row.NeedPlayCompletedAnimation).ToArray());
        // When a row has been completed, the shown count waits for FireCounterAwaiter, so that it
        // does not run ahead of the points.
        if (completed.Length == 0) Module.UpdateIQDisplayCount();
        if (advanced.Length == 0)
        {
            TryUpdateCurrentTasks();
            return;
        }

        TellOnceSeen(advanced, completed);
    }

    /// <summary>
    /// While something covers the menu this starts another wait of the same length, 0.65 s by
    /// default, and then looks again. The wait carries the widget's id, so StopAnimations ends it
    /// as well.
    /// </summary>
    void TellOnceSeen(DailyTaskItemWidget[] advanced, DailyTaskItemWidget[] completed) => new Sequence(this).AppendPause(m_startProgressAnimationDelay).Append(() =>
    {
        if (IsCovered) TellOnceSeen(advanced, completed);
        else PlayProgressAnimation(advanced, completed);
    });

    void PlayProgressAnimation(DailyTaskItemWidget[] advanced, DailyTaskItemWidget[] completed)
    {
        var sequence = new Sequence(this).Append(Together(advanced.Select(row => row.PlayProgressAnimation())));
        if (completed.Length > 0)
        {
            // The joined parts start together with the completed rows, and the points leave 0.2 s
            // later by default.
            sequence
                .Append(Together(completed.Select(row => row.PlayCompletedAnimation())))
                .Join(new Sequence().Append(m_cardRoot.ScaleTo(1.02f, 0.15f)).Append(m_cardRoot.ScaleTo(1, 0.2f)))
                .Join(m_giftProgressBarWidget.PlayProgressAnimation(Provider.GetCurrentCompletedTaskCount()))
                .Join(Tween.After(m_fireCounterAnimationStartDelay, () => FireCounterAwaiter(completed)));
        }
        // Comes after the rows have played, so that the tasks are not replaced while they are
        // still being told.
        sequence.Append(TryUpdateCurrentTasks);
    }

    void FireCounterAwaiter(DailyTaskItemWidget[] completed)
    {
        // Sent before the shown count is updated, so a listener can first learn which rows the
        // points come from.
        SignalBus.TryFire(new DailyTaskCounterAwaiter([.. completed.Select(row => new DailyTaskCounterAwaiterItem(row.BrainTag, row.IQCount))], TierColor));
        Module.UpdateIQDisplayCount();
    }

    void TryUpdateCurrentTasks()
    {
        // A finished day goes before a tier increase. With neither, the rows stay as they are.
        if (Module.IsDailyCompleted) SetSecretLevelState();
        else if (Module.NeedIncreaseTier) PlayUpdateAnimation();
    }

    /// <summary>A new day, or the next tier. The tasks count from now on, though they are shown a moment later.</summary>
    void PlayUpdateAnimation()
    {
        Module.TryGenerateNextTasks();
        // Checked after the tasks are generated, since the feature can be off by then. The widget
        // then hides itself and plays nothing.
        if (!Provider.IsDailyTaskEnabled)
        {
            Node.ActiveSelf = false;
            return;
        }
        Module.GetCurrentTasks();
        // ShowSecretLevel keeps the card off while the completed root is on. ShowFace brings the
        // card back, or the change of colour would play on a hidden card.
        if (m_secretLevelWidget.m_completedRoot.ActiveSelf) ShowFace(m_secretLevelWidget.Node);
        // TierColor is read after the new tasks are generated, so it is that of the coming tier.
        // The timeline of the new rows is built in a callback, because Rows is right only once
        // PrepareNewTasks has run.
        new Sequence(this).Append(m_updateAnimation.PlayUpdateTaskAnimation(TierColor, PrepareNewTasks)).Append(() => PlayNewTasksAnimation());
    }

    void PlayUnlockAnimation()
    {
        ShowFace(m_lockedRoot);
        // Raised before SetUnlocked and the start signal, so that whatever reacts to them already
        // finds the unlock in progress.
        Provider.IsUnlockAnimationPlayInProgress.Value = true;
        Module.SetUnlocked();
        Module.GetCurrentTasks();
        SignalBus.TryFire(new DailyTaskLockAnimationStartedSignal());
        // EndUnlock hangs on the second timeline, so the unlock counts as running until the new
        // rows have come in.
        new Sequence(this).Append(m_unlockAnimation.PlayUnlockAnimation(PrepareNewTasks)).Append(() => PlayNewTasksAnimation().Append(EndUnlock));
    }

    /// <summary>Also when it is cut short: the counter and the lessons wait for it.</summary>
    void EndUnlock()
    {
        // StopAnimations calls this at each refresh. The flag sees to it that the end signal
        // follows only an unlock that was started.
        if (!Provider.IsUnlockAnimationPlayInProgress.Value) return;
        SignalBus.TryFire(new DailyTaskLockAnimationEndSignal());
        Provider.IsUnlockAnimationPlayInProgress.Value = false;
    }

    void PrepareNewTasks()
    {
        SetUnlockedState();
        foreach (var row in Rows) row.PrepareForNewTaskAnimation();

        // The way through the day begins anew, or goes on from the tier before.
        var tier = Provider.GetCurrentTier();
        // Replaces what SetUnlockedState gave the bar. Tier 2 begins with the bar of tier 1, and
        // PlayChangeSizeAnimation(2) takes it on from there. Tier 1 begins hidden, and
        // PlayShowAnimation brings the bar in.
        if (tier > 1) m_giftProgressBarWidget.Initialize(Provider.GetCurrentCompletedTaskCount(), tier - 1);
        else m_giftProgressBarWidget.SetHidePosition();
    }

    Sequence PlayNewTasksAnimation() => new Sequence(this)
        .Append(Together(Rows.Select((row, index) => row.PlayNewTaskAnimation(index))))
        .Join(m_giftProgressBarWidget.PlayShowAnimation())
        .Join(m_giftProgressBarWidget.PlayChangeSizeAnimation(Provider.GetCurrentTier()))
        .Join(m_partWidget.PlayBounceAnimation());

    void SetSecretLevelState()
    {
        // Once the reveal is on record the level is shown at once. The record is written at the
        // end of the inner timeline below, so a reveal that is cut short plays again the next
        // time.
        if (StorageModel.Data.IsUnlockAnimationPlayed)
        {
            ShowSecretLevel();
            return;
        }
        new Sequence(this).Append(m_giftProgressBarWidget.PlayHideAnimation()).Append(() =>
        {
            ShowSecretLevel();
            new Sequence(this).Append(m_secretLevelWidget.PlayUnlockAnimation()).Append(() =>
            {
                // Not sooner: Enter leads past a menu without news, and the level is there for a day.
                StorageModel.Data.IsUnlockAnimationPlayed = true;
                StorageModel.Save();
            });
        });
    }

    void ShowSecretLevel()
    {
        ShowFace(m_secretLevelWidget.Node);
        m_outlineImage.BorderColor = Kit.Gold;
        m_secretLevelWidget.ShowWidget();
        // ShowWidget may switch the completed root on, so it must run before this line, which
        // leaves either the card or that root active.
        m_cardRoot.ActiveSelf = !m_secretLevelWidget.m_completedRoot.ActiveSelf;
    }

    /// <summary>Midnight renews the tasks in place, once nothing else is being told.</summary>
    void CheckDailyTaskCooldown(float seconds)
    {
        if (!m_cardRoot.ActiveInHierarchy && !m_secretLevelWidget.m_completedRoot.ActiveInHierarchy) return;
        m_dailyTaskTimer.Show(seconds);
        m_secretLevelWidget.ShowTimeLeft(seconds);
        // A renewal that meets a running timeline is put off, not dropped: the condition is looked
        // at again with the next cooldown value.
        if (Module.NeedResetTasks && !IsAnimationPlaying) PlayUpdateAnimation();
    }

    void OnOpenInfoPanel()
    {
        Analytics.SendSummaryClickEvent("i_button");
        UIManager.ShowPanel<DailyTaskInfoPopupPanel>();
    }

    /// <summary>
    /// Inserting at 0 starts the tweens side by side, so the whole lasts as long as the longest. No
    /// tweens give an empty sequence.
    /// </summary>
    static Sequence Together(IEnumerable<Tween> tweens) => tweens.Aggregate(new Sequence(), (sequence, tween) => sequence.Insert(0, tween));
}
