using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Presenters;

/// <summary>Presents a popup until it is closed.</summary>
public abstract class BaseVoidPopupPresenter<TView>(UIManager uiManager) : BasePopupPresenter<TView>(uiManager) where TView : AbstractUiPanel
{
    public async Task PresentAsync(CancellationToken token = default)
    {
        Initialize(token);
        await ShowViewAsync(token);
        await WaitForClose();
    }

    /// <summary>For a panel that is shown already.</summary>
    public Task PresentAsync(TView view, CancellationToken token = default)
    {
        Initialize(token);
        OnViewShown(view);
        return WaitForClose();
    }
}
