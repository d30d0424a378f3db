/*
 * Draws one task's progress as a slider with a count beside it, and swaps the count and the points
 * for a tick at the end. Initialize stores the target from which each share and text is worked
 * out, so it has to run before the tweens. PlayProgressAnimation moves only the bar and the
 * number; the tick waits for PlayCompletedAnimation.
 */
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>How far a task is, and a spark for each point that it brings; at the end, a tick.</summary>
public sealed class DailyTaskProgressBarWidget : UiComponent
{
    /// <summary>Whatever was done is worth a piece that can be seen.</summary>
    const float LeastShare = 0.2f;

    [Wired] internal Node m_brainsContainer = null!, m_doneMark = null!, m_scaleRoot = null!;
    [Wired] internal Slider m_slider = null!;
    [Wired] internal Glyphora m_progressText = null!;
    internal float m_fillDuration = 0.25f;

    int m_target;

    public void Initialize(int count, int target, int points, Color color)
    {
        m_target = target;
        m_slider.Value = GetProgressValue(count);
        m_slider.Fill!.Node.GetComponent<Graphic>()!.Color = color;
        m_scaleRoot.LocalScale = m_doneMark.LocalScale = Vector3.One;
        m_brainsContainer.SetChildrenCount(points, static () => Kit.Icon("spark", UiRect.Box(36, 36), Kit.Gold));
        UpdateProgressText(count);
        SetDone(count >= target);
    }

    /// <summary>
    /// The number runs alongside the slider and is rounded to whole counts: from 2 to 5, halfway is
    /// 3.5 and reads 4.
    /// </summary>
    public Tween PlayProgressAnimation(int from, int to) => new Sequence()
        .Append(m_slider.ValueTo(GetProgressValue(to), m_fillDuration))
        .Join(Tween.FromTo<float>(from, to, m_fillDuration, count => UpdateProgressText((int)MathF.Round(count))))
        .Join(m_scaleRoot.ScaleTo(1.06f, m_fillDuration))
        .Append(m_scaleRoot.ScaleTo(1, 0.15f));

    /// <summary>
    /// The tick is switched on first, as its node may be inactive until then.
    /// </summary>
    public Tween PlayCompletedAnimation() => new Sequence()
        .Append(() => SetDone(true))
        .Append(m_doneMark.ScaleTo(1.35f, 0.15f).SetEase(TweenEase.OutQuad))
        .Append(m_doneMark.ScaleTo(1, 0.2f));

    /// <summary>
    /// Zero stays empty, and anything above it is held between 0.2 and 1. With a target of 10, a
    /// count of 1 gives 0.2, 5 gives 0.5 and 12 gives 1.
    /// </summary>
    float GetProgressValue(int count) => count > 0 ? Math.Clamp((float)count / m_target, LeastShare, 1) : 0;

    void UpdateProgressText(int count) => m_progressText.SetText($"{count}/{m_target}");

    void SetDone(bool isDone)
    {
        m_doneMark.ActiveSelf = isDone;
        m_brainsContainer.ActiveSelf = m_progressText.Node.ActiveSelf = !isDone;
    }
}
