using R3;
using Zarnock.Engine;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Ui.Panels;

/// <summary>A panel with a button that closes it.</summary>
public abstract class ClosablePanelAnimated<T> : UiPanelAnimated<T> where T : UIPanelData
{
    [Wired] internal UIButtonWidget m_closeButtonWidget = null!;

    /// <summary>Ends when the panel is unloaded.</summary>
    protected CompositeDisposable LifeTimeDisposables { get; } = [];

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        // Once for each time that it is shown: a second click while it goes is none.
        LifeTimeDisposables.Add(m_closeButtonWidget.EventButtonClick.Take(1).Subscribe(_ => OnCloseButtonClicked()));
    }

    public override void DeInitialize()
    {
        base.DeInitialize();
        LifeTimeDisposables.Clear();
    }

    protected virtual void OnCloseButtonClicked() => InvokeHidePanel();
}

public abstract class ClosablePanelAnimated : ClosablePanelAnimated<UIPanelData>;
