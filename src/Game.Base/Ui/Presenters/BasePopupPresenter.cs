using R3;
using Zarnock.Engine;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Presenters;

/// <summary>
/// Lets a feature await its popup. Who derives from it says what the panel is shown with, binds its buttons in <see cref="OnViewShown"/>, and
/// ends the presentation from there.
/// </summary>
public abstract class BasePopupPresenter<TView>(UIManager uiManager) : IDisposable where TView : AbstractUiPanel
{
    TaskCompletionSource m_closed = new();
    CancellationTokenRegistration m_registration;

    protected UIManager UIManager => uiManager;

    /// <summary>The panel of the presentation, once it is there.</summary>
    protected TView? View { get; private set; }
    protected CancellationToken CancellationToken { get; private set; }

    /// <summary>For what is bound to the panel. Ends with the presenter.</summary>
    protected CompositeDisposable LifeTimeDisposables { get; } = [];

    public virtual void Dispose()
    {
        m_registration.Dispose();
        LifeTimeDisposables.Clear();
        HideView();
    }

    /// <summary>Begins a presentation. Cancelling the token hides the panel.</summary>
    protected virtual void Initialize(CancellationToken token)
    {
        if (m_closed.Task.IsCompleted) m_closed = new();
        CancellationToken = token;
        m_registration.Dispose();
        m_registration = token.UnsafeRegister(_ =>
        {
            HideView();
            m_closed.TrySetCanceled(token);
        }, null);
    }

    /// <summary>Shows the panel, or takes the one that is shown, and binds it. A panel that can't be shown completes the presentation.</summary>
    protected async Task<TView?> ShowViewAsync(CancellationToken token)
    {
        var view = uiManager.IsShow<TView>() ? uiManager.TryGetPanel<TView>() : await uiManager.ShowPanelType<TView>(CreatePanelData(), token: token);
        token.ThrowIfCancellationRequested();
        if (view is not null) OnViewShown(view);
        else
        {
            Log.Error($"Can't show panel {typeof(TView).FullName}");
            Complete();
        }
        return view;
    }

    protected Task WaitForClose() => m_closed.Task;

    /// <summary>Ends the presentation and hides the panel.</summary>
    protected virtual void Complete()
    {
        HideView();
        m_closed.TrySetResult();
    }

    protected virtual void HideView(Action? onHidden = null)
    {
        if (EngineObject.Exists(View) && View.State is PanelState.Show or PanelState.Showing) uiManager.HidePanel(View!.PanelId, onHidden);
    }

    protected virtual void OnViewShown(TView view) => View = view;

    protected virtual UIPanelData CreatePanelData() => new();
}
