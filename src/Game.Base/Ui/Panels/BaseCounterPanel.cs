using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Panels;

/// <summary>A panel with a counter that can be lifted above the panels that cover it.</summary>
public abstract class BaseCounterPanel<T> : UiPanelAnimated<T> where T : UIPanelData
{
    [Wired] internal Canvas m_layoutCanvas = null!;
    /// <summary>Where the counter stands while it is lifted.</summary>
    internal int m_selectedLayout;

    public virtual void SetLayoutState(bool isSelected)
    {
        m_layoutCanvas.OverridesSorting = isSelected;
        m_layoutCanvas.SortingOrder = m_selectedLayout;
    }
}
