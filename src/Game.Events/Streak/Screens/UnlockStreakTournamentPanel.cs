/*
 * Lets the player sit out the wait between two tournaments or cut it with a video. While the panel
 * is open it takes over the restart from the controller's tick: ShowPanel turns the automatic
 * restart off, and the timer calls EndWait, which forces the restart and closes. Shorten moves the
 * stored date, animates the clock and then gives the timer its EndWait back. OnDestroyed turns the
 * automatic restart on again, so the two calls belong together.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Streak;

/// <summary>Counts down to the next streak tournament of the day, and starts it. A video shortens the wait.</summary>
public sealed class UnlockStreakTournamentPanel : StackablePanel
{
    const string Placement = "streak_tournament_cooldown_boost_popup";

    [Wired] internal TimeLeftWidget m_timer = null!;
    [Wired] internal UIButtonWidget m_closeButton = null!, m_waitButton = null!, m_rwButton = null!;
    [Wired] internal Glyphora m_rewardCounterText = null!;
    [Wired] internal Image m_rewardImage = null!;

    [Inject] StreakTournamentController Controller { get; set; } = null!;
    [Inject] StreakTournamentProvider Provider { get; set; } = null!;
    [Inject] AnalyticsProvider Analytics { get; set; } = null!;
    [Inject] IAdsModule Ads { get; set; } = null!;
    [Inject] IRaycastBlockerService Blocker { get; set; } = null!;
    [Inject] GameTime Time { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        // Among the menu's popups the next one would wait until the player comes back from a level.
        Controller.SetAutoRestartEvent(false);
        Analytics.SendOfferShowPopupEvent(Placement, "rewarded", "main", 0, "");
        Analytics.SendRewardedRequestEvent(Placement);
        // Sends the current value to the subscribers once more, although it hasn't changed.
        Controller.IsEventActiveReactiveProperty.ForceNotify();

        var pot = Provider.GetRewardData().RewardData;
        m_rewardImage.Sprite = Resources.Load<Sprite>(RewardModuleConfig.IconOf(pot.RewardType));
        m_rewardCounterText.SetText($"x{pot.Value}");
        m_rwButton.SetText(Terms.Translate("streak.shorten", Provider.GetRwRestartDurationDecrease()));
        // The timer gets the method and not a fixed time, because the restart date can move while
        // the panel is open.
        m_timer.Follow(Provider.GetDurationToRestart, EndWait);

        Subscribe(m_closeButton.EventButtonClick, _ => Close());
        Subscribe(m_waitButton.EventButtonClick, _ => Close());
        // Shorten starts only from the video's callback, and the blocker is given its whole task,
        // animation included.
        Subscribe(m_rwButton.EventButtonClick, _ => Ads.RewardedAdsModule.Watch(Placement, () => Blocker.BlockDuring(Shorten()).Forget()).Forget());
    }

    protected override void OnDestroyed()
    {
        // The ?. covers a panel that is destroyed before its controller was injected.
        Controller?.SetAutoRestartEvent(true);
        Tweens.Kill(this);
    }

    void Close() => OnClosePanel(EStackablePanelCloseAction.Close);

    void EndWait()
    {
        // Does nothing if a tournament already runs or the restart date is still ahead; the panel
        // closes in either case.
        Controller.ForceRestartEvent();
        Close();
    }

    async Task Shorten()
    {
        // The date never moves behind the present: with 30 minutes left and 20 taken off, 10
        // remain; with 15 left it becomes now, and the wait is over.
        var date = Provider.GetRestartDateTime().AddMinutes(-Provider.GetRwRestartDurationDecrease());
        Controller.SetRestartDate(date > Time.UtcNow ? date : Time.UtcNow);
        // The new date is already saved at this point, so a panel that is gone misses only the
        // animation.
        if (IsDestroyed) return;

        // The next tournament waits until the player has seen the clock jump.
        m_timer.Follow(Provider.GetDurationToRestart);
        m_timer.m_timerText.Color = Kit.Teal;
        await new Sequence(this).Append(m_timer.Node.PunchScale(new(0.2f), 0.6f, vibrato: 3)).Append(m_timer.m_timerText.ColorTo(Kit.Ink, 0.3f)).WaitAsync(DestroyToken);
        m_timer.Follow(Provider.GetDurationToRestart, EndWait);
    }
}
