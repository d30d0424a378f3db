using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

/// <summary>A menu: a screen between levels that is kept, with buttons at its foot and the counters above it.</summary>
public abstract class BaseMenuPanel : UIPanelPoolable
{
    internal List<UIButtonWidget> m_footerButtons = [];

    [Inject] protected PoolablePanelsPresenter PoolablePanelsPresenter { get; private set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        GameStateProvider.EnterMenu();
        base.ShowPanel(showInstant);
        foreach (var button in m_footerButtons)
        {
            button.Interactable = true;
            Log.Try(button.ShowWidget);
        }
        ShowCountersPanel();
    }

    public override void HidePanel(bool hideInstant)
    {
        base.HidePanel(hideInstant);
        foreach (var button in m_footerButtons) button.Interactable = false;
    }

    public override void DeInitialize()
    {
        foreach (var button in m_footerButtons) button.HideWidget();
        base.DeInitialize();
    }

    /// <summary>Starts a level as if the player had pressed the button.</summary>
    public virtual void EmulationStartLevelClick() { }

    protected virtual void ShowCountersPanel() => UIManager.ShowPanel<MenuCountersPanel>();

    /// <summary>The shop wants the screen for itself.</summary>
    protected void OnShopShowed(InAppShopShowedSignal signal) => PoolablePanelsPresenter.HidePanel(this);
}
