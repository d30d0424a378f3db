using System.Text;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;

namespace Zarnock.Game.Ui.Panels;

/// <summary>Lets a class of panel be shown by the template of another.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class SharesTemplateAttribute(Type panel) : Attribute
{
    public Type Panel { get; } = panel;
}

/// <summary>The panels of the game: a class becomes one with its template, <c>class SettingsPanelTemplate : Template&lt;SettingsPanel&gt;</c>.</summary>
public static class UIPanels
{
    /// <summary>The id of the template that shows a class, by the full name of the class.</summary>
    public static IReadOnlyDictionary<string, string> Panels { get; } = Publish(GameTypes.Of<AbstractUiPanel>(), GameTypes.Of<ITemplate<AbstractUiPanel>>());

    /// <summary>Makes templates known to the asset catalog and tells their ids.</summary>
    internal static Dictionary<string, string> Publish(IEnumerable<Type> panels, IEnumerable<Type> templates)
    {
        var ids = new Dictionary<string, string>();
        foreach (var type in templates)
        {
            var template = (ITemplate)Activator.CreateInstance(type, nonPublic: true)!;
            var name = template.ComponentType.FullName!;
            if (!ids.TryAdd(name, IdOf(name))) throw new InvalidOperationException($"{name} has two templates.");
            AssetCatalog.Add(name, template, ids[name]);
        }
        foreach (var panel in panels)
            if (Attribute.GetCustomAttribute(panel, typeof(SharesTemplateAttribute), inherit: false) is SharesTemplateAttribute shared)
                ids.Add(panel.FullName!, ids[shared.Panel.FullName!]);
        return ids;
    }

    /// <summary>32 hex digits, the same in every run.</summary>
    static string IdOf(string name) => Sha256.HexOf(name)[..32];
}
