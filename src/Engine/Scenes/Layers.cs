namespace Zarnock.Engine.Scenes;

/// <summary>The names of the layers, by which cameras choose what they draw. A node holds the number, a camera a mask of bits.</summary>
public static class Layers
{
    static readonly List<string> s_names = ["Default", "UI"];

    /// <summary>The number of a layer, which is made when the name is new. There are 32.</summary>
    public static int Get(string name)
    {
        var index = s_names.IndexOf(name);
        if (index >= 0) return index;
        if (s_names.Count == 32) throw new InvalidOperationException($"No layer is left for \"{name}\".");
        s_names.Add(name);
        return s_names.Count - 1;
    }

    public static string NameOf(int layer) => layer >= 0 && layer < s_names.Count ? s_names[layer] : "";

    public static int Mask(params ReadOnlySpan<string> names)
    {
        var mask = 0;
        foreach (var name in names) mask |= 1 << Get(name);
        return mask;
    }
}
