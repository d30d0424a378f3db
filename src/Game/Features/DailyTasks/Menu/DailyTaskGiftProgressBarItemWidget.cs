/*
 * Colours and sizes one piece of the day's bar: gold once its task counts as done, and taller
 * while its own tier is the current one.
 */
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Features.DailyTasks;

public sealed class DailyTaskGiftProgressBarItemWidget : UiComponent
{
    [Wired] internal Graphic m_fill = null!;
    internal int m_tier = 1;
    internal float m_inactiveHeight = 12, m_activeHeight = 22, m_fillDuration = 0.15f, m_changeSizeDuration = 0.35f;

    /// <summary>
    /// Reads the colour itself, so a piece that is still fading to gold counts as off until the
    /// fade has ended.
    /// </summary>
    public bool IsOn => m_fill.Color == Kit.Gold;

    public void Initialize(bool isOn, int currentTier)
    {
        m_fill.Color = isOn ? Kit.Gold : Kit.Track;
        Rect.SetLength(1, HeightIn(currentTier));
    }

    public Tween PlayProgressOnAnimation() => m_fill.ColorTo(Kit.Gold, m_fillDuration);

    public Tween PlaySizeAnimation(int currentTier) => Rect.SizeTo(new(Rect.SizeDelta.X, HeightIn(currentTier)), m_changeSizeDuration).SetEase(TweenEase.OutBack);

    float HeightIn(int currentTier) => currentTier == m_tier ? m_activeHeight : m_inactiveHeight;
}
