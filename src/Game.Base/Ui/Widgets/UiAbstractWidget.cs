using R3;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>A part of a panel that comes and goes by itself, with data like a panel's.</summary>
public abstract class UiAbstractWidget : UiComponent
{
    readonly ReactiveProperty<bool> m_isShowed = new();

    public ReadOnlyReactiveProperty<bool> IsShowed => m_isShowed;

    /// <summary>The class of the data that the widget wants, if it wants any.</summary>
    public virtual Type? RequiredPanelDataType => null;

    protected UIPanelData? BaseData { get; private set; }

    public abstract void ShowWidget(UIPanelData? widgetData = null, bool immediate = false);

    public abstract void HideWidget(bool immediate = false);

    private protected void SetShown(bool isShown, UIPanelData? data)
    {
        (m_isShowed.Value, BaseData) = (isShown, data);
    }
}
