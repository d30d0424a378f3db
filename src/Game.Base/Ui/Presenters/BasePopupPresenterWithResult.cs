using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Presenters;

/// <summary>Presents a popup until it has a result. Closed without one, the presentation ends as cancelled.</summary>
public abstract class BasePopupPresenterWithResult<TView, TResult>(UIManager uiManager) : BasePopupPresenter<TView>(uiManager) where TView : AbstractUiPanel
{
    TaskCompletionSource<TResult> m_result = new();

    public async Task<TResult> PresentAsync(CancellationToken token = default)
    {
        Initialize(token);
        var result = m_result.Task;
        await ShowViewAsync(token);
        return await result;
    }

    /// <summary>For a panel that is shown already.</summary>
    public Task<TResult> PresentAsync(TView view, CancellationToken token = default)
    {
        Initialize(token);
        var result = m_result.Task;
        OnViewShown(view);
        return result;
    }

    protected override void Initialize(CancellationToken token)
    {
        m_result = new();
        base.Initialize(token);
    }

    /// <summary>Ends the presentation. The first result counts.</summary>
    protected void SetResult(TResult result)
    {
        var answered = m_result;
        m_result = new();
        Complete();
        // Last: whoever hears it may present the next popup at once.
        answered.TrySetResult(result);
    }

    protected override void HideView(Action? onHidden = null)
    {
        base.HideView(onHidden);
        m_result.TrySetCanceled();
    }
}
