namespace Zarnock.Game.Ui.Panels;

/// <summary>Tells the id of a class of panel, and the name behind an id.</summary>
public static class UIPanelsGuidUtils
{
    static readonly Dictionary<string, string> s_panelGuids = new(UIPanels.Panels);

    /// <summary>Adds panels of another room. A class that is known already keeps its id.</summary>
    public static void Add(IReadOnlyDictionary<string, string> panels)
    {
        foreach (var (name, id) in panels) s_panelGuids.TryAdd(name, id);
    }

    /// <exception cref="KeyNotFoundException">The panel has no template.</exception>
    public static string GetGuidByPanelType<T>() where T : AbstractUiPanel => s_panelGuids[NameOf(typeof(T))];

    /// <summary>Empty when the panel has no template.</summary>
    public static string GetGuidByPanelType(Type type)
    {
        if (type is null) throw new ArgumentNullException(nameof(type), "Panel type is null");
        if (!typeof(AbstractUiPanel).IsAssignableFrom(type)) throw new ArgumentException($"Type {type.FullName} is not inherits from UIPanel type");
        return s_panelGuids.GetValueOrDefault(NameOf(type), "");
    }

    /// <summary>"none" for an unknown id.</summary>
    public static string GetPanelNameByGuid(string panelId)
    {
        foreach (var (name, id) in s_panelGuids)
            if (id == panelId) return name;
        return "none";
    }

    static string NameOf(Type type) => type.FullName ?? throw new ArgumentException($"Name null for type {type}");
}
