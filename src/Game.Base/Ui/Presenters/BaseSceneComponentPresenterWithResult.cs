using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Ui.Presenters;

/// <summary>
/// Lets a feature await what the player answers on a view that is part of the scene: no panel comes or goes for it. There is one presentation
/// at a time, which ends as cancelled if the node goes first.
/// </summary>
public abstract class BaseSceneComponentPresenterWithResult<TView, TResult> : Component where TView : class
{
    /// <summary>What is presented if nothing else is given.</summary>
    internal TView? m_view;

    TaskCompletionSource<TResult> m_completionSource = new();

    /// <summary>A presentation is under way.</summary>
    public bool IsInitialized { get; private set; }

    protected TView? View { get; private set; }

    public async Task<TResult> PresentAsync(TView? view = null)
    {
        if (IsInitialized) throw new InvalidOperationException("[BaseSceneComponentPresenter] Presenter already present.");
        Initialize(view ?? m_view ?? throw new InvalidOperationException($"{GetType().Name} has no view."));
        return await m_completionSource.Task;
    }

    /// <summary>Begins a presentation. Who overrides it binds the view.</summary>
    protected virtual void Initialize(TView view)
    {
        View = view;
        m_completionSource = new();
        IsInitialized = true;
    }

    /// <summary>Ends the presentation, if there is one.</summary>
    protected virtual void SetResult(TResult result)
    {
        if (!IsInitialized) return;
        IsInitialized = false;
        m_completionSource.TrySetResult(result);
    }

    protected override void OnDestroyed() => m_completionSource.TrySetCanceled();
}
