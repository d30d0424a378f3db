using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>A lesson on the board. It ends with its level at the latest, and leaves the board as playable as it found it.</summary>
public abstract class LevelLessonPanel : SavedTutorialPanel
{
    readonly CompositeDisposable m_subscriptions = [];

    [Inject] readonly EndGameProcessorsContainer m_endGameProcessors = null!;

    protected LevelLessonPanel() => m_disableSettingsButton = true;

    bool IsLevelInPlay => GameStateProvider.CurrentState == EGameState.GamePanel && m_endGameProcessors.GetFinishedProcessorByPriority() is null
        && Scene.FindFirst<BaseFieldController>()?.IsFieldCompleted() == false;

    /// <summary>The level may have ended while the lesson waited for its turn. It then comes in another.</summary>
    public override void StartTutorial(string tutorialId, Action onTutorialCompleted, Action onTutorialLeft)
    {
        if (IsLevelInPlay) base.StartTutorial(tutorialId, onTutorialCompleted, onTutorialLeft);
        else onTutorialLeft();
    }

    protected override void PrepareStartTutorial()
    {
        base.PrepareStartTutorial();
        SignalBus.Listen<LevelExitSignal>(m_subscriptions, LeaveTutorial);
        SignalBus.Listen<LevelEndSignal>(m_subscriptions, LeaveTutorial);
        SignalBus.Listen<LevelFailedSignal>(m_subscriptions, LeaveTutorial);
    }

    protected override void OnTutorialEnded()
    {
        m_subscriptions.Clear();
        if (Scene.FindFirst<BaseFieldController>() is { } field)
        {
            field.ScrollRect.IsVertical = true;
            foreach (var cell in field.GetCellControllers()) cell.SetInteractable(true);
            // What was explained may lie far from where the next letter goes.
            if (IsLevelInPlay && field.PrimarySelectedCell is { } selected) field.FocusOnCell(selected);
        }
        base.OnTutorialEnded();
    }
}
