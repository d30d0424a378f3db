namespace Zarnock.Engine.Assets;

/// <summary>Assets that came with the program, at hand at once and kept for good.</summary>
public static class Resources
{
    static readonly Dictionary<(Type, string), object> s_loaded = [];

    /// <summary>Null when there is none; it is looked for anew the next time.</summary>
    public static T? Load<T>(string name) where T : class
    {
        if (s_loaded.TryGetValue((typeof(T), name), out var known) && EngineObject.Exists(known)) return (T)known;
        var entry = AssetCatalog.FindAll<T>(name).FirstOrDefault(entry => entry.Source.IsAtHand(entry));
        if ((entry?.Object ?? entry?.Read(typeof(T))()) is not T asset) return null;
        s_loaded[(typeof(T), name)] = asset;
        return asset;
    }

    /// <summary>Everything of a type with this label.</summary>
    public static IReadOnlyList<T> LoadAll<T>(string label) where T : class =>
        [.. AssetCatalog.FindAll<T>(label).Select(entry => Load<T>(entry.Address)).OfType<T>()];

    /// <summary>Lets go of everything, so that it is read anew.</summary>
    public static void Forget() => s_loaded.Clear();
}
