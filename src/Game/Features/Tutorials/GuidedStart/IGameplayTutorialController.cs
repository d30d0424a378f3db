using R3;

namespace Zarnock.Game.Features.Tutorials;

public interface IGameplayTutorialController
{
    Observable<Unit> EventTutorialComplete { get; }

    /// <summary>Goes on with the level at which the player stands.</summary>
    Task StartTutorial();

    /// <summary>Begins the present level anew, in the language that is now chosen.</summary>
    void RestartTutorial();
    void SkipTutorial();
}
