/*
 * Counts down to the next run and lets a video shorten the wait. While enabled it is ticked each
 * second, and raises WaitEnded once the time is up and no animation plays. A watched video moves
 * the saved restart date, then plays a short animation that ends by trying to begin the run.
 * Automatic restarts are held back meanwhile through a flag on the controller.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Utilities;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.AdaptiveChest;

/// <summary>How long it is until the next run. A video makes it shorter.</summary>
public sealed class AdaptiveChestEventRestartWidget : UiComponent, IEverySecondTickable
{
    [Wired] internal Glyphora m_timerText = null!;
    [Wired] internal UIButtonWidget m_rewardButton = null!;
    internal string m_rewardTextFormat = "adaptive_chest.sooner", m_rwAnalyticsPlacement = "adaptive_chest_restart";

    public event Action? WaitEnded;

    [Inject] AdaptiveChestEventProvider Provider { get; set; } = null!;
    [Inject] AdaptiveChestStorageModel Storage { get; set; } = null!;
    [Inject] AdaptiveChestEventController Controller { get; set; } = null!;
    [Inject] IAdsModule Ads { get; set; } = null!;
    [Inject] ITimeModule TimeModule { get; set; } = null!;

    public void Initialize()
    {
        m_rewardButton.SetText(Terms.Translate(m_rewardTextFormat, Provider.Rules.RestartDelayDecrease));
        UpdateTimerText();
    }

    public void EverySecondTick()
    {
        UpdateTimerText();
        // The animation is left to finish first, since the listener may hide this widget.
        if (Provider.GetDurationToRestart() <= TimeSpan.Zero && !Tweens.IsPlaying(this)) WaitEnded?.Invoke();
    }

    protected override void OnAwake() =>
        m_rewardButton.AddListener(() => Ads.RewardedAdsModule.Watch(m_rwAnalyticsPlacement, ApplyReward).Forget());

    protected override void OnEnabled() => TimeModule.AddSecondsLoop(this);

    /// <summary>
    /// Killing the sequence matters beyond the looks: its OnKill turns automatic restarts on again.
    /// </summary>
    protected override void OnDisabled()
    {
        TimeModule.RemoveSecondsLoop(this);
        Tweens.Kill(this);
    }

    /// <summary>
    /// The duration falls below zero once the moment has passed, so the text stops at zero.
    /// </summary>
    void UpdateTimerText() =>
        m_timerText.SetTimerText(TimeConverterUtil.ConvertToString(TimeSpan.FromTicks(Math.Max(Provider.GetDurationToRestart().Ticks, 0))));

    /// <summary>It is saved before anything moves. A run that is due by it begins when the player has seen that.</summary>
    void ApplyReward()
    {
        var chain = Storage.ActivityData;
        // The chain may have moved on while the video played, and then there is no wait to
        // shorten.
        if (!chain.CanRestart) return;
        // The date is in seconds and the decrease in minutes. With 30 minutes left, a decrease of
        // 20 takes off 1200 seconds and leaves 10 minutes; one of 45 stops at the present moment.
        chain.RestartDate = Math.Max(chain.RestartDate - Provider.Rules.RestartDelayDecrease * 60, TimeExtensions.GetNowTimestamp());
        Storage.Save();
        // A hidden widget has nothing to animate; the new date is saved, and the controller's own
        // tick will act on it.
        if (!IsActiveAndEnabled) return;

        // Kill the old sequence before clearing the flag, or its OnKill could set the flag again
        // under the new one.
        Tweens.Kill(this);
        Controller.IsAutoRestartActive = false;
        var label = m_timerText.Node.Parent!;
        // The new time appears while the label is enlarged. If time is still left at the end,
        // TryRestartEvent returns without doing anything.
        new Sequence(this).Append(label.ScaleTo(1.25f, 0.2f).SetEase(TweenEase.OutBack)).Join(m_timerText.ColorTo(Kit.Teal, 0.2f))
            .Append(UpdateTimerText).AppendPause(0.4f)
            .Append(label.ScaleTo(1, 0.2f)).Join(m_timerText.ColorTo(Kit.Ink, 0.2f))
            .Append(() => Controller.TryRestartEvent(force: true))
            .OnKill(() => Controller.IsAutoRestartActive = true);
    }
}
