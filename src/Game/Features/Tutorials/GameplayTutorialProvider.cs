using Zarnock.Engine;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Knows whether a new player is still to be led through levels that are made for that.</summary>
[Unfinished("the guided start and its levels")]
public sealed class GameplayTutorialProvider
{
    public bool IsTutorialNeedToShow() => false;
}

/// <summary>The guided start itself.</summary>
public interface IGameplayTutorialModule
{
    void ShowTutorial(Action onComplete);
}
