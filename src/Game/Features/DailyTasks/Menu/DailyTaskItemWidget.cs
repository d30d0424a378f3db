/*
 * Shows one task as a row with its description, bar and points, and animates it from the count
 * last shown to the current one. Initialize comes first, since it stores the task, the colour and
 * the count that everything else relies on. The NeedPlay properties then tell whether the progress
 * and completion tweens have anything to show. A row that appears as new is hidden by
 * PrepareForNewTaskAnimation and brought in by PlayNewTaskAnimation.
 */
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Features.DailyTasks;

public enum EDailyTaskState
{
    Active = 0,
    Completed = 1,
}

/// <summary>The row of a task. It begins with the count that was last seen, and is told to go on to the true one.</summary>
public sealed class DailyTaskItemWidget : UiComponent
{
    [Wired] internal Graphic m_backgroundImage = null!;
    [Wired] internal Glyphora m_descriptionText = null!;
    [Wired] internal DailyTaskProgressBarWidget m_dailyTaskProgressBarWidget = null!;
    [Wired] internal CanvasGroup m_fadeGroup = null!;
    [Wired] internal Node m_scaleRoot = null!;
    internal float m_newTaskStartDelay = 0.15f;

    BaseDailyTaskBehavior? m_currentTask;
    Color m_tierColor;
    /// <summary>
    /// Set in Initialize alone. Playing the progress does not raise it, so
    /// NeedPlayProgressAnimation keeps its answer until the row is initialised again.
    /// </summary>
    int m_shownCount;

    /// <summary>
    /// Without a task the comparison is with null and gives false, which also keeps the line below
    /// from touching a missing task.
    /// </summary>
    public bool NeedPlayProgressAnimation => m_shownCount < m_currentTask?.CurrentCount;
    public bool NeedPlayCompletedAnimation => NeedPlayProgressAnimation && m_currentTask!.IsTaskCompleted;

    /// <summary>Where its points fly from, and how many.</summary>
    public Node BrainTag => m_dailyTaskProgressBarWidget.m_brainsContainer;
    public int IQCount => m_currentTask?.IQ ?? 0;

    public void Initialize(BaseDailyTaskBehavior task, Color tierColor)
    {
        (m_currentTask, m_tierColor, m_shownCount) = (task, tierColor, task.StorageItemData.CurrentDisplayCollected);
        (m_backgroundImage.Color, m_descriptionText.Color) = ColorsOf(m_shownCount >= task.MaxCount ? EDailyTaskState.Completed : EDailyTaskState.Active);
        (m_fadeGroup.Alpha, m_scaleRoot.LocalScale) = (1, Vector3.One);
        m_dailyTaskProgressBarWidget.Initialize(m_shownCount, task.MaxCount, task.IQ, tierColor);
        UpdateDescription();
    }

    public void UpdateDescription() => m_descriptionText.SetText(m_currentTask?.GetDescription() ?? "");

    public Tween PlayProgressAnimation()
    {
        // Not sooner: another screen may have taken the menu's place before there was anything to see.
        m_currentTask!.ApplyPreviousState();
        // While the bar fills, the description turns to the tier's colour and back to ink, 0.2
        // seconds each way.
        return new Sequence()
            .Append(m_dailyTaskProgressBarWidget.PlayProgressAnimation(m_shownCount, m_currentTask.CurrentCount))
            .Join(new Sequence().Append(m_descriptionText.ColorTo(m_tierColor, 0.2f)).Append(m_descriptionText.ColorTo(Kit.Ink, 0.2f)));
    }

    public Tween PlayCompletedAnimation()
    {
        // The same colours that Initialize gives a finished row, so the tween ends where a later
        // Initialize would begin.
        var (ground, text) = ColorsOf(EDailyTaskState.Completed);
        return new Sequence().Append(m_dailyTaskProgressBarWidget.PlayCompletedAnimation()).Join(m_backgroundImage.ColorTo(ground, 0.3f))
            .Join(m_descriptionText.ColorTo(text, 0.3f));
    }

    /// <summary>
    /// Leaves the row invisible at nine tenths of its size, until PlayNewTaskAnimation or
    /// Initialize brings it back.
    /// </summary>
    public void PrepareForNewTaskAnimation() => (m_fadeGroup.Alpha, m_scaleRoot.LocalScale) = (0, new(0.9f));

    /// <param name="index">Rows come one after another.</param>
    public Tween PlayNewTaskAnimation(int index) =>
        new Sequence().AppendPause(m_newTaskStartDelay * index).Append(m_scaleRoot.DOScale(Kit.PopIn())).Join(m_fadeGroup.FadeTo(1, Kit.ArriveTime));

    static (Color Ground, Color Text) ColorsOf(EDailyTaskState state) => state == EDailyTaskState.Completed ? (Kit.Paper, Kit.SoftInk) : (Kit.CardColor, Kit.Ink);
}
