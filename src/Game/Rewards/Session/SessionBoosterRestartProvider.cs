using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Rewards;

/// <summary>Holds an offer back until the player is between two levels, and no lesson runs.</summary>
public sealed class SessionBoosterRestartProvider(TutorialProgressProvider tutorials)
{
    public bool CanRestartBooster => GameStateProvider.CurrentState == EGameState.MenuPanel && !tutorials.IsAnyTutorialActive();
}
