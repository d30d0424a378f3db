/*
 * Moves a bar and its text from a start value to an end value after a delay, then hides the
 * widget; without animation the end value is set at once and the widget stays. ShowWidget and
 * HideWidget both stop the running routine, so an old one cannot go on writing over a new showing.
 */
using System.Collections;
using System.Globalization;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>Lets a bar grow to what the player has reached.</summary>
public sealed class AccuracyWidget : UiAnimatedWidget<AccuracyData>
{
    internal float m_animationProgressDelay = 0.5f, m_animationProgressDuration = 1, m_animationProgressAfterDelay = 0.5f;
    internal string m_format = "{0:0}%";
    [Wired] internal Slider m_slider = null!;
    [Wired] internal Glyphora m_text = null!;

    Routine? m_animation;

    public override void ShowWidget(UIPanelData? widgetData = null, bool immediate = false)
    {
        base.ShowWidget(widgetData, immediate);
        m_animation?.Stop();
        // Set before the routine starts, because its first pause writes nothing and the bar would
        // still show its earlier value.
        ShowProgress(Data!.StartProgress);
        if (Data.IsAnimate) m_animation = StartRoutine(Animate(Data));
        else ShowProgress(Data.EndProgress);
    }

    public override void HideWidget(bool immediate = false)
    {
        m_animation?.Stop();
        base.HideWidget(immediate);
    }

    IEnumerator Animate(AccuracyData data)
    {
        yield return Pause(m_animationProgressDelay);
        for (var elapsed = 0f; elapsed < m_animationProgressDuration; elapsed += GameHost.Current.Time.Delta)
        {
            ShowProgress(float.Lerp(data.StartProgress, data.EndProgress, elapsed / m_animationProgressDuration));
            yield return null;
        }
        // The loop stops once the time is used up, so its last frame may fall short of the end.
        // This sets the exact value, and is the only write if the duration is 0.
        ShowProgress(data.EndProgress);
        yield return Pause(m_animationProgressAfterDelay);
        HideWidget();
    }

    static IEnumerator Pause(float seconds)
    {
        for (var elapsed = 0f; elapsed < seconds; elapsed += GameHost.Current.Time.Delta) yield return null;
    }

    void ShowProgress(float progress)
    {
        // The bar takes a share and the text the plain progress: 45 of 60 gives 0.75 and "45%". A
        // maximum of 0 or less leaves the bar empty instead of dividing by it.
        m_slider.Value = Data!.MaxProgress > 0 ? progress / Data.MaxProgress : 0;
        m_text.Text = string.Format(CultureInfo.InvariantCulture, m_format, progress);
    }
}
