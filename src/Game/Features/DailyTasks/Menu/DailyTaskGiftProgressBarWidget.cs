/*
 * Hands the day's progress to its pieces in list order, and slides the whole bar in from the left
 * or back out. Initialize sets everything at once, while the Play methods return tweens that go on
 * from the state already on screen. When the tier changes all pieces resize together, but new
 * progress lights them one by one.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>The way through the day to its key: a piece for each task, those of the current tier thicker.</summary>
public sealed class DailyTaskGiftProgressBarWidget : UiComponent
{
    internal DailyTaskGiftProgressBarItemWidget[] m_progressBarItemWidgetList = [];
    [Wired] internal CanvasGroup m_group = null!;
    internal float m_progressStartDelay = 0.2f, m_slideWay = 60, m_slideTime = 0.3f;

    Vector2? m_place;

    /// <summary>
    /// Kept from the first read, which has to happen while the bar is at rest; otherwise a shifted
    /// position would become its home.
    /// </summary>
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

    /// <summary>
    /// With 5 completed and pieces 0 to 2 already gold, only 3 and 4 light up. They are picked when
    /// the sequence is built, not when it plays.
    /// </summary>
    public Tween PlayProgressAnimation(int completedTasks) => m_progressBarItemWidgetList.Take(completedTasks).Where(item => !item.IsOn)
        .Aggregate(new Sequence().AppendPause(m_progressStartDelay), (sequence, item) => sequence.Append(item.PlayProgressOnAnimation()));
}
