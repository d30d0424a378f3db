using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>A lesson about something that is new on the menu. It ends when the player goes to play.</summary>
public abstract class MenuLessonPanel : SavedTutorialPanel
{
    /// <summary>The player may have left while the lesson waited for its turn. It then comes with the next menu.</summary>
    public override void StartTutorial(string tutorialId, Action onTutorialCompleted, Action onTutorialLeft)
    {
        if (GameStateProvider.CurrentState == EGameState.MenuPanel) base.StartTutorial(tutorialId, onTutorialCompleted, onTutorialLeft);
        else onTutorialLeft();
    }

    protected override void PrepareStartTutorial()
    {
        base.PrepareStartTutorial();
        SignalBus.Subscribe<LevelEnterSignal>(LeaveTutorial);
    }

    protected override void OnTutorialEnded()
    {
        SignalBus.Unsubscribe<LevelEnterSignal>(LeaveTutorial);
        base.OnTutorialEnded();
    }
}

/// <param name="tutorialId">What the lesson speaks of has a <see cref="TutorialTarget"/> for it.</param>
abstract class MenuLessonTemplate<T>(string tutorialId, string details) : TutorialPanelTemplate<T>(details) where T : MenuLessonPanel, new()
{
    /// <summary>Between the head of the menu and its buttons.</summary>
    protected override float PopupHeight => 1440;

    /// <summary>Also while it waits for its first words, nobody is led past it.</summary>
    protected override Node Build(T panel)
    {
        var root = base.Build(panel);
        root.Add(new TouchArea());
        return root;
    }

    protected IEnumerable<TutorialStage> Step(int number, string target, string term) => Step(number, target, Lighting(target, Say(term)));

    /// <summary>The same about something to click, at which a hand points.</summary>
    protected IEnumerable<TutorialStage> ButtonStep(int number, string target, string term) => Step(number, target, Lighting(target,
        new TutorialHandStage { tutorialId = tutorialId, elementId = target, m_offset = TutorialHandController.BelowLetter },
        Say(term),
        new TutorialHandStage { tutorialId = tutorialId, elementId = target, m_isShow = false }));

    IEnumerable<TutorialStage> Lighting(string target, params IEnumerable<TutorialStage> stages) =>
    [
        new SelectAreaState { tutorialId = tutorialId, elementId = target },
        .. stages,
        new SelectAreaState { tutorialId = tutorialId, elementId = target, m_isShow = false },
    ];
}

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
        .. ButtonStep(2, Score, "lesson.score"),
        new TutorialCompletedStage(),
    ];
}

/// <summary>Nothing else has come to the player since the last level, and the next has no lesson of its own.</summary>
public sealed class PopupHasRoomCondition : TutorialCondition
{
    [Inject] readonly IPopupAllowance m_allowance = null!;

    public override bool IsConditionHandled => m_allowance.HasRoom;
}
