using R3;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>What a view hands to its states.</summary>
public class ViewContext;

public interface IViewStatesController<TContext> : IDisposable where TContext : ViewContext
{
    ReadOnlyReactiveProperty<ViewState<TContext>?> State { get; }

    void SetState<TState>(bool forceUpdate = false) where TState : ViewState<TContext>;
}

/// <summary>One of the looks of a view.</summary>
public abstract class ViewState<TContext> : Component, IDisposable where TContext : ViewContext
{
    /// <summary>What the state was last entered with.</summary>
    protected TContext Context { get; private set; } = null!;
    protected IViewStatesController<TContext> StatesController { get; private set; } = null!;
    protected CompositeDisposable LifetimeDisposables { get; } = [];

    public virtual void Initialize(IViewStatesController<TContext> controller) => StatesController = controller;

    public virtual void Enter(TContext context) => Context = context;

    public virtual void Exit() { }

    public virtual void Dispose() => LifetimeDisposables.Clear();
}
