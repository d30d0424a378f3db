/*
 * Keeps callbacks by state class and passes a state to those whose class it is or derives from.
 * Type lists are called in the order in which their types were first subscribed, and callbacks
 * within a list in the order they were added.
 */
namespace Zarnock.Game.Flow;

/// <summary>Calls those who wait for states of a class, or of one derived from it.</summary>
public sealed class BaseGameStateEvent
{
    readonly OrderedDictionary<Type, List<Action<BaseGameState>>> m_subscribers = [];

    /// <summary>For every state.</summary>
    public void Subscribe(Action<BaseGameState> action) => Subscribe<BaseGameState>(action);
    public void Subscribe<T>(Action<BaseGameState> action) where T : BaseGameState => Subscribe(typeof(T), action);

    public void Subscribe(Type state, Action<BaseGameState> action)
    {
        // The list stays when its last callback is removed, so a type keeps its place in the
        // order.
        if (!m_subscribers.TryGetValue(state, out var actions)) m_subscribers[state] = actions = [];
        actions.Add(action);
    }

    public bool Unsubscribe(Action<BaseGameState> action) => Unsubscribe<BaseGameState>(action);
    public bool Unsubscribe<T>(Action<BaseGameState> action) where T : BaseGameState => Unsubscribe(typeof(T), action);
    /// <summary>
    /// Removes one entry: an action subscribed twice is still called once after this. False if it
    /// was not there.
    /// </summary>
    public bool Unsubscribe(Type state, Action<BaseGameState> action) => m_subscribers.TryGetValue(state, out var actions) && actions.Remove(action);

    public void CallEvent(BaseGameState state)
    {
        // Both loops run over copies, so a callback may subscribe or unsubscribe during the call.
        // One removed from the list being called is still called this time.
        foreach (var (type, actions) in m_subscribers.ToArray())
            if (type.IsInstanceOfType(state))
                foreach (var action in actions.ToArray()) action(state);
    }
}
