/*
 * Slides a picture with a number in and out, and reports the end of each slide as a task.
 * ShowWidget and HideWidget both go through Slide, which moves m_movementRoot and then records in
 * m_isWidgetShown what the widget has become. A repeated call during a slide gets the running task
 * instead of a second tween.
 */
using System.Globalization;
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Rewards;

/// <summary>A counter that slides in for rewards that have none on the screen.</summary>
public sealed class RewardCounterWidget : UIWidget
{
    [Wired] internal UiRect m_movementRoot = null!;
    [Wired] internal Node m_flyItemTargetSource = null!;
    [Wired] internal Glyphora m_counter = null!;
    [Wired] internal Image m_iconSource = null!;
    internal ManualLayoutItem? m_manualLayout;
    internal TweenAnchorMoveParameters m_showParameters = new(), m_hideParameters = new();

    /// <summary>
    /// Cancelled in OnDestroyed, so that whoever awaits a slide is not left waiting for a widget
    /// that has gone.
    /// </summary>
    readonly CancellationTokenSource m_end = new();
    Task? m_showWidgetTask, m_hideWidgetTask;
    /// <summary>
    /// True from the end of a slide in to the end of a slide out.
    /// </summary>
    bool m_isWidgetShown;

    /// <summary>Where rewards land.</summary>
    public Node CounterSource => m_flyItemTargetSource;

    public void SetCounter(int value)
    {
        m_counter.SetText(value.ToString(CultureInfo.InvariantCulture));
        // The width of the text can change with the number of digits, so the layout is measured
        // after the text is set.
        m_manualLayout?.Recalculate();
    }

    public void SetIcon(Sprite? icon) => m_iconSource.Sprite = icon;

    public void SetIconSize(Vector2 size) => m_iconSource.Rect.SizeDelta = size;

    /// <summary>Ends when the widget is there.</summary>
    public Task ShowWidget()
    {
        if (m_isWidgetShown) return Task.CompletedTask;
        // IsCompleted is also true for a cancelled or failed slide, so such a task is not handed
        // out again.
        return m_showWidgetTask is { IsCompleted: false } ? m_showWidgetTask : m_showWidgetTask = Slide(m_showParameters, isShown: true);
    }

    /// <summary>Ends when the widget is gone.</summary>
    public Task HideWidget()
    {
        if (!m_isWidgetShown) return Task.CompletedTask;
        return m_hideWidgetTask is { IsCompleted: false } ? m_hideWidgetTask : m_hideWidgetTask = Slide(m_hideParameters, isShown: false);
    }

    protected override void OnDestroyed()
    {
        m_end.Cancel();
        base.OnDestroyed();
    }

    async Task Slide(TweenAnchorMoveParameters way, bool isShown)
    {
        await m_movementRoot.DOAnchorPos(way, reset: true).SetId(this).WaitAsync(m_end.Token);
        // Reached only when the tween has ended: a cancelled wait throws above and leaves the flag
        // as it was.
        m_isWidgetShown = isShown;
    }
}
