using Zarnock.Engine.Composition;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.App;

/// <summary>The screen of a module: a panel that comes and goes with it.</summary>
public abstract class DependedUiBase : BaseModule
{
    internal PanelAssetReference m_startPanelRef = new();

    [Inject] protected UIManager UiManager { get; private set; } = null!;

    protected sealed override Type BaseClass => typeof(DependedUiBase);

    protected override void OnLoadAssets()
    {
        if (m_startPanelRef.PanelId is { } panel) UiManager.LoadPanel(panel, OnUILoaded);
        else OnUILoaded(true);
    }

    protected override void OnShow()
    {
        if (m_startPanelRef.PanelId is { } panel) UiManager.ShowPanel(panel, CreatePanelData(), Container, OnUIShowed);
    }

    protected override void OnHide()
    {
        if (m_startPanelRef.PanelId is { } panel) UiManager.HidePanel(panel);
    }

    protected virtual void OnUILoaded(bool result) => LoadingAssets.Value = false;
    protected virtual void OnUIShowed() { }
    protected virtual UIPanelData CreatePanelData() => new();

    /// <summary>Shows and hides the screen with something else.</summary>
    protected void Follow(BaseModule other) => Subscribe(other.IsShowed, isShowed =>
    {
        if (isShowed == IsShowed.Value) return;
        if (isShowed) Show();
        else Hide();
    });
}

/// <summary>A screen that belongs to a module or to a view.</summary>
public abstract class DependedUi<T> : DependedUiBase where T : BaseModule
{
    [Inject] protected T DependObject { get; private set; } = null!;
}
