using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Features.Tutorials;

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

    /// <summary>No hand points there: a click anywhere reads on, and presses nothing.</summary>
    protected IEnumerable<TutorialStage> Step(int number, string target, string term) => Step(number, target,
    [
        new SelectAreaState { tutorialId = tutorialId, elementId = target },
        Say(term),
        new SelectAreaState { tutorialId = tutorialId, elementId = target, m_isShow = false },
    ]);
}
