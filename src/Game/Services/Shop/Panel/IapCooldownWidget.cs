/*
 * Drives a cooldown timer and writes what is left of it as text. Init hands over the timer and
 * starts it. From then on OnUpdate shows the time left and ticks the timer, while earlier updates
 * do nothing.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Services;

/// <summary>Shows hours, minutes and seconds that are left.</summary>
public sealed class IapCooldownWidget : UiComponent
{
    [Wired] internal Glyphora m_timerText = null!;

    InAppCooldownTimer? m_timer;
    /// <summary>
    /// No clamped value equals -1, so the first ShowTime writes the text.
    /// </summary>
    long m_shownSeconds = -1;

    public void Init(InAppCooldownTimer timer, Action onCooldownEnded)
    {
        m_timer = timer;
        timer.OnCooldownEnded += onCooldownEnded;
        timer.StartTimer();
        ShowTime(timer.TimeLeft);
    }

    protected override void OnUpdate()
    {
        if (m_timer is null) return;
        ShowTime(m_timer.TimeLeft);
        m_timer.Tick();
    }

    void ShowTime(TimeSpan left)
    {
        var seconds = Math.Max((long)left.TotalSeconds, 0);
        if (seconds == m_shownSeconds) return;
        m_shownSeconds = seconds;
        // 3725 seconds give 01:02:05. Hours don't wrap into days.
        m_timerText.SetText($"{seconds / 3600:00}:{seconds / 60 % 60:00}:{seconds % 60:00}");
    }
}
