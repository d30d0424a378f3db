using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>The way through the day to its key: a piece for each task, those of the current tier thicker.</summary>
public sealed class DailyTaskGiftProgressBarWidget : UiComponent
{
    internal DailyTaskGiftProgressBarItemWidget[] m_progressBarItemWidgetList = [];
    internal float m_progressStartDelay = 0.2f;

    public void Initialize(int completedTasks, int currentTier)
    {
        foreach (var (index, item) in m_progressBarItemWidgetList.Index()) item.Initialize(index < completedTasks, currentTier);
    }

    public Tween PlayProgressAnimation(int completedTasks) => m_progressBarItemWidgetList.Take(completedTasks).Where(item => !item.IsOn)
        .Aggregate(new Sequence().AppendPause(m_progressStartDelay), (sequence, item) => sequence.Append(item.PlayProgressOnAnimation()));
}

public sealed class DailyTaskGiftProgressBarItemWidget : UiComponent
{
    [Wired] internal Graphic m_fill = null!;
    internal int m_tier = 1;
    internal float m_inactiveHeight = 12, m_activeHeight = 22, m_fillDuration = 0.15f;

    public bool IsOn => m_fill.Color == Kit.Gold;

    public void Initialize(bool isOn, int currentTier)
    {
        m_fill.Color = isOn ? Kit.Gold : Kit.Track;
        Rect.SetLength(1, currentTier == m_tier ? m_activeHeight : m_inactiveHeight);
    }

    public Tween PlayProgressOnAnimation() => m_fill.ColorTo(Kit.Gold, m_fillDuration);
}
