using Zarnock.Engine;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Ui.Panels;

/// <summary>
/// A panel that is opened so often that it is kept. <see cref="PoolablePanelsPresenter"/> shows and hides the same one again and again. Its
/// widgets are set up each time it comes, and shown and hidden with it.
/// </summary>
public abstract class UIPanelPoolable : UIPanelAnimated
{
    internal List<UIWidget> m_uiWidgets = [];

    public bool IsInitialized { get; private set; }
    public bool IsPanelShown { get; private set; }

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        IsInitialized = true;
        ForEach<UIWidget>(static widget => widget.Initialize());
    }

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        IsPanelShown = true;
        ForEach<UIPanelWidget>(static widget => widget.Show());
    }

    public override void HidePanel(bool hideInstant)
    {
        ForEach<UIPanelWidget>(static widget => widget.Hide());
        base.HidePanel(hideInstant);
        IsPanelShown = false;
    }

    public override void DeInitialize()
    {
        ForEach<UIWidget>(static widget => widget.Dispose());
        base.DeInitialize();
        IsInitialized = false;
    }

    internal void SetActive(bool isActive)
    {
        Node.ActiveSelf = isActive;
        // Whatever it was doing, it does no longer.
        if (!isActive) (State, IsPanelShown) = (PanelState.Hide, false);
    }

    void ForEach<T>(Action<T> action) where T : UIWidget
    {
        foreach (var widget in m_uiWidgets.OfType<T>().ToArray())
        {
            try
            {
                if (Exists(widget)) action(widget);
            }
            catch (Exception e)
            {
                Log.Exception(e, widget);
            }
        }
    }
}
