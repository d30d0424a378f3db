using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Panels;

/// <summary>The camera that can switch all panels off, the place of their layers, and what sends pointers and keys to them.</summary>
sealed class UIManagerTemplate : Template<UIManager>
{
    protected override Node Build(UIManager manager)
    {
        manager.m_panelLayerTemplate = Template.Of<PanelLayerTemplate>();
        // Draws nothing, since the canvases lie on the screen: it tells where on it something is.
        var camera = new Node("UiCamera", tag: "UiCamera") { (manager.m_uiCamera = new Camera { IsOverlay = true, CullingMask = 0 }) };
        camera.LocalPosition = new(UiScreen.ReferenceSize / 2, -1000);
        return new("UIManager")
        {
            manager,
            // The arrows and Tab never lead to what lies behind a popup.
            new EventSystem { BeginsWithTab = false, CanNavigateTo = static node => node.GetComponent<Selectable>()!.IsWithinReachOfKeys() },
            new StandaloneInputModule(),
            camera,
            (manager.m_layersRoot = new Node("Layers")),
        };
    }
}

sealed class PanelLayerTemplate : Template<PanelLayer>
{
    protected override Node Build(PanelLayer layer) => new("Layer", active: false)
    {
        layer,
        (layer.m_canvas = new Canvas { Mode = CanvasMode.Camera }),
        new CanvasRaycaster(),
    };
}
