/*
 * Holds the one automatic run that may exist at a time. A start is refused with a logged error
 * during a tutorial, during another run or for a mode without a behaviour. Otherwise the behaviour
 * gets its data, is remembered and started, and it is let go when it ends by itself, when the
 * developer stops it or at disposal.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.DebugTools;

public interface IAutoTestModule
{
    void StartAutoTest(ELevelMode levelMode, BaseLevelModeTestData data);
    void StopCurrentTest();
}

/// <summary>The settings of one run.</summary>
public record BaseLevelModeTestData(bool IsOverrideCodeType = false, LevelSegmentationCodeType OverrideCodeType = LevelSegmentationCodeType.Unknown);

/// <summary>Has the game play itself: one mode, level after level, until a step fails or the developer stops it.</summary>
public sealed class AutoTestModule(LevelModeTestBehaviourFactory behaviourFactory, TutorialProgressProvider tutorialProgressProvider, TutorialCompleter tutorialCompleter,
    PellorDebugRuntime console)
    : IAutoTestModule, ILateDisposable
{
    ILevelModeTestBehaviour? m_currentBehaviour;

    public bool IsRunning => m_currentBehaviour is not null;

    public void StartAutoTest(ELevelMode levelMode, BaseLevelModeTestData data)
    {
        if (tutorialProgressProvider.TutorialIsProgress.Value) Log.Error("Any tutorial in progress. Cant start auto test");
        else if (IsRunning) Log.Error("Another auto test is running right now!");
        else if (behaviourFactory.CreateTestBehaviour(levelMode) is not { } behaviour) Log.Error($"Auto test for mode {levelMode} does not exists!");
        else
        {
            // Lessons want a person. Without its own, the first level can't be played.
            tutorialCompleter.CompleteTutorials(except: LevelLessons.FirstLevel);
            behaviour.Initialize(data);
            // Subscribed, and remembered below, before the start: a run may end before StartTest
            // returns, and StopCurrentTest must then find it. The console is closed as well,
            // because the waits of the steps stand still while it is open.
            behaviour.OnTestEnded.Subscribe(_ => StopCurrentTest());
            (m_currentBehaviour, console.IsOpen) = (behaviour, false);
            behaviour.StartTest();
        }
    }

    /// <summary>
    /// The field is emptied first, so a second call, or one without a run, does nothing.
    /// </summary>
    public void StopCurrentTest()
    {
        (var behaviour, m_currentBehaviour) = (m_currentBehaviour, null);
        behaviour?.DeInitialize();
    }

    public void LateDispose() => StopCurrentTest();
}
