/*
 * Runs a countdown as a routine, frame by frame, and reports its end through the data it was shown
 * with. Showing the widget again starts afresh, and hiding it stops the count without a report.
 */
using System.Collections;
using Halvane;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

public sealed class TimerWidgetData : UIPanelData
{
    public Action<TimerWidget>? EventTimerFinished { get; set; }
    public float Seconds { get; set; }
}

/// <summary>Counts down the seconds that the player has.</summary>
public sealed class TimerWidget : UiAnimatedWidget<TimerWidgetData>
{
    internal Glyphora? m_text;
    internal Slider? m_progress;

    Routine? m_countdown;

    public override void ShowWidget(UIPanelData? widgetData = null, bool immediate = false)
    {
        base.ShowWidget(widgetData, immediate);
        // Otherwise two countdowns would write to the same text and both would report.
        m_countdown?.Stop();
        m_countdown = StartRoutine(CountDown(Data!));
    }

    public override void HideWidget(bool immediate = false)
    {
        m_countdown?.Stop();
        base.HideWidget(immediate);
    }

    IEnumerator CountDown(TimerWidgetData data)
    {
        // With zero seconds or fewer the loop is skipped, so nothing is divided by zero and the
        // end is reported at once.
        for (var left = data.Seconds; left > 0; left -= GameHost.Current.Time.Delta)
        {
            Show(left, left / data.Seconds);
            yield return null;
        }
        Show(0, 0);
        data.EventTimerFinished?.Invoke(this);
    }

    void Show(float left, float share)
    {
        // Rounded up: 2.1 seconds read as 3, and 0 appears only at the end.
        m_text?.Text = $"{MathF.Ceiling(left):0}";
        m_progress?.Value = share;
    }
}
