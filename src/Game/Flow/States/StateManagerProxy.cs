/*
 * Passes reports and state changes between the game states and the code around them. A reported
 * result is raised at once as the matching event, and is lost if nobody listens at that moment.
 * Entering and leaving a state updates CurrentState and PreviewState first and calls the
 * subscribers afterwards, so they already see the new values.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Flow;

/// <summary>
/// Stands between the states and the rest of the game. What is told here reaches the states that the game is in, and nobody else has to know
/// them.
/// </summary>
public sealed class StateManagerProxy(SignalBus signalBus) : IStateComplete, ILevelResult, ILevelExit, IGameState, IGameStateListener
{
    readonly ReactiveProperty<BaseGameState?> m_currentState = new(null);

    public event Action? OnStateCompleteEvent;
    public event Action? OnReturnToMenuEvent;
    public event Action? OnLevelCompleteEvent;
    public event Action? OnLevelRestartEvent;
    public event Action? OnLevelFailEvent;

    public ReadOnlyReactiveProperty<BaseGameState?> CurrentState => m_currentState;
    public BaseGameState? PreviewState { get; private set; }

    public BaseGameStateEvent StateEnterSubscribers { get; } = new();
    public BaseGameStateEvent StateExitSubscribers { get; } = new();

    public void OnStateComplete() => OnStateCompleteEvent?.Invoke();
    public void OnLevelComplete() => OnLevelCompleteEvent?.Invoke();
    public void OnLevelRestart() => OnLevelRestartEvent?.Invoke();
    public void OnLevelFail() => OnLevelFailEvent?.Invoke();

    public void OnReturnToMenu()
    {
        // The event is raised only after LeaveLevel has returned.
        GameStateProvider.LeaveLevel();
        OnReturnToMenuEvent?.Invoke();
    }

    public void OnStateEnter(BaseGameState state)
    {
        m_currentState.Value = state;
        StateEnterSubscribers.CallEvent(state);
        if (state is SubLevelStartState) signalBus.TryFire(new LevelStartedSignal());
    }

    /// <summary>
    /// Clears the current state only while it is still this one, so that a late exit can't wipe a
    /// state that has already entered. PreviewState outlives the next enter, so a state being
    /// entered can see which one was left before it.
    /// </summary>
    public void OnStateExit(BaseGameState state)
    {
        if (m_currentState.Value == state) m_currentState.Value = null;
        PreviewState = state;
        StateExitSubscribers.CallEvent(state);
    }
}
