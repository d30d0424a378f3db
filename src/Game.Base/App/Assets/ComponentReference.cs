using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.App;

/// <summary>Names a template by the component that stands for it.</summary>
public class ComponentReference<T>(string key = "") : AssetReference<ITemplate<T>>(key) where T : Component;

/// <summary>Names the template of a module, by the module's class.</summary>
public sealed class ModuleAssetReference(string key = "") : ComponentReference<Module>(key);

/// <summary>Names the template of a panel.</summary>
public sealed class PanelAssetReference(string key = "") : ComponentReference<AbstractUiPanel>(key)
{
    /// <summary>By this the panel is shown; null when there is none.</summary>
    public string? PanelId => HasValidKey ? Key : null;

    public static PanelAssetReference Of<T>() where T : AbstractUiPanel => new(UIPanelsGuidUtils.GetGuidByPanelType<T>());
}
