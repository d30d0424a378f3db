/*
 * Shows the mistake counter as soon as it is created, and plays a pointer at it when it is shown
 * during the teaching levels.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Levels;
using Zarnock.Game.Play.Counters;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Points at the mistakes in the level that brings them in.</summary>
public sealed class GameplayTutorialFieldCounterController : FieldCounterController
{
    [Wired] internal TutorialPointer m_tutorialSource = null!;

    [Inject] readonly GameplayTutorialProvider m_provider = null!;

    public override void CreateFieldCounter(BaseLevelData levelData, EFieldCounterType counterType, bool isAlternative)
    {
        base.CreateFieldCounter(levelData, counterType, isAlternative);
        CurrentFieldCounter!.ShowImmediate();
    }

    public override void Show(Action? onShown = null)
    {
        base.Show(onShown);
        // With three teaching levels the condition holds for level numbers 1 to 3, and no longer
        // at 4.
        if (m_provider.NeedShowMistakesTutorial()) m_tutorialSource.Play(CurrentFieldCounter!.AreaTransform.Node);
    }
}
