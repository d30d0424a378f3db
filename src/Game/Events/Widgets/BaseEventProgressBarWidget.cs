/*
 * Drives a slider by a share from 0 to 1 and hands the matching count to the subclass.
 * InitProgress sets it at once, AnimateProgress moves it there, and both end in SetShare, so bar
 * and count stay in step.
 */
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Events;

/// <summary>How much of an event's currency the player has collected.</summary>
public abstract class BaseEventProgressBarWidget : UiComponent
{
    const float FadeTime = 0.25f;

    [Wired] internal Slider m_slider = null!;
    [Wired] internal Graphic m_sliderImage = null!;
    [Wired] internal Image m_sliderHandleImage = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    internal float m_fillDuration = 0.25f;

    public virtual void Initialize(EventVisualConfigItem visual) =>
        (m_sliderImage.Color, m_sliderHandleImage.Sprite) = (visual.ProgressBarColor, visual.CurrencyIcon);

    public void InitProgress(int current, int max) => SetShare(ShareOf(current, max), max);

    public Tween AnimateProgress(int current, int max)
    {
        // Ends an earlier fill, so two tweens don't write the slider together; the new one starts
        // from wherever the bar stands.
        Tweens.Kill(this);
        return Tween.FromTo(m_slider.Value, ShareOf(current, max), m_fillDuration, share => SetShare(share, max)).SetId(this);
    }

    public void ShowWidget(bool immediate) => Fade(1, immediate, TweenEase.OutSine);
    public void HideWidget(bool immediate) => Fade(0, immediate, TweenEase.InSine);

    protected abstract void OnProgressUpdated(int current, int max);

    protected override void OnDestroyed() => Tweens.Kill(this);

    /// <summary>
    /// 3 of 12 gives 0.25, and 15 of 12 is held at 1. A max of zero or less counts as full, which
    /// avoids the division.
    /// </summary>
    static float ShareOf(int current, int max) => max > 0 ? Math.Clamp((float)current / max, 0, 1) : 1;

    void SetShare(float share, int max)
    {
        m_slider.Value = share;
        OnProgressUpdated((int)MathF.Round(share * max), max);
    }

    void Fade(float alpha, bool immediate, TweenEase ease)
    {
        // Keyed by the canvas group, so a fade leaves a running fill alone.
        Tweens.Kill(m_canvasGroup);
        if (immediate) m_canvasGroup.Alpha = alpha;
        else m_canvasGroup.FadeTo(alpha, FadeTime).SetEase(ease);
    }
}
