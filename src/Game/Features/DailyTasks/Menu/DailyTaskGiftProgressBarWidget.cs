using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>The way through the day to its key: a piece for each task, those of the current tier thicker.</summary>
public sealed class DailyTaskGiftProgressBarWidget : UiComponent
{
    internal DailyTaskGiftProgressBarItemWidget[] m_progressBarItemWidgetList = [];
    [Wired] internal CanvasGroup m_group = null!;
    internal float m_progressStartDelay = 0.2f, m_slideWay = 60, m_slideTime = 0.3f;

    Vector2? m_place;

    Vector2 Place => m_place ??= Rect.AnchoredPosition;
    Vector2 Outside => Place - new Vector2(m_slideWay, 0);

    public void Initialize(int completedTasks, int currentTier)
    {
        foreach (var (index, item) in m_progressBarItemWidgetList.Index()) item.Initialize(index < completedTasks, currentTier);
        (Rect.AnchoredPosition, m_group.Alpha) = (Place, 1);
    }

    public void SetHidePosition() => (Rect.AnchoredPosition, m_group.Alpha) = (Outside, 0);

    public Tween PlayShowAnimation() => new Sequence().Append(Rect.MoveTo(Place, m_slideTime).SetEase(TweenEase.OutCubic)).Join(m_group.FadeTo(1, m_slideTime));

    public Tween PlayHideAnimation() => new Sequence().Append(Rect.MoveTo(Outside, m_slideTime).SetEase(TweenEase.InCubic)).Join(m_group.FadeTo(0, m_slideTime));

    /// <summary>Another tier has its turn.</summary>
    public Tween PlayChangeSizeAnimation(int currentTier) =>
        m_progressBarItemWidgetList.Aggregate(new Sequence(), (sequence, item) => sequence.Insert(0, item.PlaySizeAnimation(currentTier)));

    public Tween PlayProgressAnimation(int completedTasks) => m_progressBarItemWidgetList.Take(completedTasks).Where(item => !item.IsOn)
        .Aggregate(new Sequence().AppendPause(m_progressStartDelay), (sequence, item) => sequence.Append(item.PlayProgressOnAnimation()));
}

public sealed class DailyTaskGiftProgressBarItemWidget : UiComponent
{
    [Wired] internal Graphic m_fill = null!;
    internal int m_tier = 1;
    internal float m_inactiveHeight = 12, m_activeHeight = 22, m_fillDuration = 0.15f, m_changeSizeDuration = 0.35f;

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
