namespace Zarnock.Game.Features.Tutorials;

public sealed class DailyTasksLessonPanel : MenuLessonPanel;

sealed class DailyTasksLessonTemplate() : MenuLessonTemplate<DailyTasksLessonPanel>(LevelLessons.DailyTasks, "DailyTasks")
{
    /// <summary>What the lesson points to.</summary>
    public const string Tasks = "tasks", Score = "score";

    protected override IEnumerable<TutorialStage> Stages() =>
    [
        new WaitAnimationPlayedStage(),
        // The score pops in once the lock has opened.
        new NullStage(),
        .. Step(1, Tasks, "lesson.tasks"),
        .. Step(2, Score, "lesson.score"),
        new TutorialCompletedStage(),
    ];
}
