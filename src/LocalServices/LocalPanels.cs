/*
 * Lets a panel be shown from a template by registering it in the asset catalog under its component
 * type's full name, which also serves to hide it.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.LocalServices;

/// <summary>Shows the screens that an outside service would bring along.</summary>
static class LocalPanels
{
    public static string IdOf(Type panel) => panel.FullName!;

    public static PanelCommand ShowPanel(this UIManager uiManager, ITemplate<AbstractUiPanel> template, UIPanelData data)
    {
        var id = IdOf(template.ComponentType);
        // Only the first template of a type is registered; later calls reuse that entry.
        if (!AssetCatalog.Has<ITemplate<AbstractUiPanel>>(id)) AssetCatalog.Add(id, template, id);
        return uiManager.ShowPanel(id, data);
    }
}
