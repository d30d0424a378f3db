using R3;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>Switches a view between its looks, one of which is current after the first switch.</summary>
public abstract class BaseViewStateController<TContext> : Component, IViewStatesController<TContext> where TContext : ViewContext
{
    internal List<ViewState<TContext>> m_states = [];

    readonly ReactiveProperty<ViewState<TContext>?> m_state = new();

    public ReadOnlyReactiveProperty<ViewState<TContext>?> State => m_state;

    protected abstract TContext Context { get; }
    protected CompositeDisposable LifetimeDisposables { get; } = [];

    /// <summary>Goes to the first state of a class. Going to the present one changes nothing unless it is forced.</summary>
    public virtual void SetState<TState>(bool forceUpdate = false) where TState : ViewState<TContext>
    {
        if (m_states.Find(s => s is TState) is not { } state)
        {
            Log.Error("No state with type TState", this);
            return;
        }
        if (m_state.Value is TState && !forceUpdate) return;
        m_state.Value?.Exit();
        m_state.Value = state;
        state.Enter(Context);
    }

    public virtual void Dispose()
    {
        foreach (var state in m_states) state.Dispose();
        LifetimeDisposables.Clear();
    }

    protected override void OnAwake()
    {
        foreach (var state in m_states) state.Initialize(this);
    }

    protected override void OnDestroyed() => Dispose();
}
