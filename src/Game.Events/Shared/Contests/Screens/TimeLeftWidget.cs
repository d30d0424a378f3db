/*
 * Builds a row of a clock icon and a text, and rewrites the text as the time runs down. Create
 * hands out the widget, which shows nothing until Follow gives it a function to ask. Each update
 * asks that function again, and at zero or below the widget stops itself and calls the expiry
 * action.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Events.Shared;

/// <summary>Shows a time that runs out, beside a clock, and tells once when it has.</summary>
public sealed class TimeLeftWidget : UiComponent
{
    [Wired] internal Glyphora m_timerText = null!;

    Func<TimeSpan>? m_timeLeft;
    Action? m_expired;
    /// <summary>
    /// No second is shown yet, so a first time of 0 is still written.
    /// </summary>
    long m_shownSeconds = -1;

    public static Node Create(UiRect rect, out TimeLeftWidget widget, float size = 36, Color? color = null)
    {
        widget = new();
        var text = Kit.Text("", size, out widget.m_timerText, FontWeight.SemiBold, color ?? Kit.SoftInk, UiRect.Box(100, size * 1.4f));
        text.Add(new SizeFitter { Width = SizeFit.Preferred });
        return new("Timer", rect: rect)
        {
            widget, new RowLayout { Alignment = Anchor.Center, Spacing = size * 0.4f }, Kit.Icon("clock", UiRect.Box(size + 4, size + 4), color ?? Kit.SoftInk), text,
        };
    }

    /// <param name="expired">Never before the next frame.</param>
    public void Follow(Func<TimeSpan> timeLeft, Action? expired = null)
    {
        (m_timeLeft, m_expired) = (timeLeft, expired);
        Show(timeLeft());
    }

    /// <summary>The text stays as it is.</summary>
    public void Stop() => m_timeLeft = null;

    protected override void OnUpdate()
    {
        if (m_timeLeft?.Invoke() is not { } left) return;
        Show(left);
        if (left > TimeSpan.Zero) return;
        // Stops before the call, so that the action can call Follow again without its new function
        // being wiped out.
        Stop();
        m_expired?.Invoke();
    }

    void Show(TimeSpan left)
    {
        // The cast drops the fraction: 4.9 and 4.1 seconds both count as 4, and the text is set
        // once for the two.
        if ((long)left.TotalSeconds == m_shownSeconds) return;
        m_shownSeconds = (long)left.TotalSeconds;
        m_timerText.SetTimerText(left);
    }
}
