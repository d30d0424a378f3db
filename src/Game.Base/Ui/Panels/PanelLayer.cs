/*
 * Holds one canvas and the list of panels placed on it; UIManager makes a layer when an order is
 * first needed and won't destroy it while the list has entries.
 */
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Panels;

/// <summary>The canvas of all panels of one sorting order.</summary>
public sealed class PanelLayer : UiComponent
{
    [Wired] internal Canvas m_canvas = null!;
    internal CanvasScaler? m_canvasScaler;

    readonly List<AbstractUiPanel> m_panels = [];

    public Canvas Canvas => m_canvas;
    public CanvasScaler? CanvasScaler => m_canvasScaler;
    public int LayerOrder => m_canvas.SortingOrder;
    public bool HasPanel => m_panels.Count > 0;

    public void SetLayer(int order, Camera camera)
    {
        // Appends to the present name, so a second call would leave two orders in it.
        Name = $"{Name}_{order}";
        (m_canvas.SortingOrder, m_canvas.WorldCamera) = (order, camera);
        Node.ActiveSelf = true;
    }

    public void AddPanel(AbstractUiPanel panel) => m_panels.Add(panel);

    public void RemovePanel(AbstractUiPanel panel) => m_panels.Remove(panel);
}
