using R3;

namespace Zarnock.Game.Flow;

/// <summary>Tells what the game is at.</summary>
public interface IGameState
{
    /// <summary>Null between two states.</summary>
    ReadOnlyReactiveProperty<BaseGameState?> CurrentState { get; }

    /// <summary>The state before this one.</summary>
    BaseGameState? PreviewState { get; }
}

/// <summary>Hears from every state.</summary>
public interface IGameStateListener
{
    void OnStateEnter(BaseGameState state);
    void OnStateExit(BaseGameState state);
}
