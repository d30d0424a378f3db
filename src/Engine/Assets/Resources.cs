namespace Zarnock.Engine.Assets;

/// <summary>Assets that came with the program, at hand at once and kept for good.</summary>
public static class Resources
{
    static readonly Dictionary<(Type, string), object> s_loaded = [];

    /// <summary>Null when there is none; it is looked for anew the next time.</summary>
    public static T? Load<T>(string name) where T : class => (T?)Load(typeof(T), name);

    internal static object? Load(Type type, string name)
    {
        if (s_loaded.TryGetValue((type, name), out var known) && EngineObject.Exists(known)) return known;
        var entry = AssetCatalog.FindAll(type, name).FirstOrDefault(entry => entry.Source.IsAtHand(entry));
        var asset = entry?.Object ?? entry?.Read(type)();
        return type.IsInstanceOfType(asset) ? s_loaded[(type, name)] = asset : null;
    }

    /// <summary>Everything of a type with this label.</summary>
    public static IReadOnlyList<T> LoadAll<T>(string label) where T : class =>
        [.. AssetCatalog.FindAll<T>(label).Select(entry => Load<T>(entry.Address)).OfType<T>()];

    /// <summary>Lets go of everything, so that it is read anew.</summary>
    public static void Forget() => s_loaded.Clear();

    public static void Forget(Type type, string name) => s_loaded.Remove((type, name));
}
