using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>A lesson about something that is new on the menu. It ends when the player goes to play.</summary>
public abstract class MenuLessonPanel : SavedTutorialPanel
{
    readonly CompositeDisposable m_subscriptions = [];

    /// <summary>The player may have left while the lesson waited for its turn. It then comes with the next menu.</summary>
    public override void StartTutorial(string tutorialId, Action onTutorialCompleted, Action onTutorialLeft)
    {
        if (GameStateProvider.CurrentState == EGameState.MenuPanel) base.StartTutorial(tutorialId, onTutorialCompleted, onTutorialLeft);
        else onTutorialLeft();
    }

    protected override void PrepareStartTutorial()
    {
        base.PrepareStartTutorial();
        SignalBus.Listen<LevelEnterSignal>(m_subscriptions, LeaveTutorial);
    }

    protected override void OnTutorialEnded()
    {
        m_subscriptions.Clear();
        base.OnTutorialEnded();
    }
}
