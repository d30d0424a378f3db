using Zarnock.Engine.Drawing;

namespace Zarnock.Engine.UI;

/// <summary>How a draw tests and changes the stencil buffer.</summary>
public readonly record struct StencilState(
    int Reference, StencilOperation Operation, CompareFunction Comparison, ColorMask Colors, int ReadMask = 255, int WriteMask = 255)
{
    /// <summary>Draws only where this many masks overlap.</summary>
    public static StencilState Inside(int depth) =>
        new((1 << depth) - 1, StencilOperation.Keep, CompareFunction.Equal, ColorMask.All, (1 << depth) - 1, 0);
}

/// <summary>Shares the copies of materials that masks need. Whoever adds one removes it when it is done with it.</summary>
public static class StencilMaterials
{
    /// <summary>The keyword that leaves out fully transparent pixels: a mask is as large as its picture, not as its rectangle.</summary>
    public const string AlphaClip = "ALPHA_CLIP";

    static readonly Dictionary<(Material, StencilState), Material> s_copies = [];
    static readonly Dictionary<Material, Entry> s_entries = [];

    sealed class Entry((Material Source, StencilState State) key)
    {
        public (Material Source, StencilState State) Key { get; } = key;
        public int Users { get; set; }
        public int SourceVersion { get; set; } = -1;
    }

    public static Material Add(Material source, in StencilState state)
    {
        if (!s_copies.TryGetValue((source, state), out var copy))
        {
            copy = new Material(source.Shader, $"{source.Name} (stencil {state.Reference})");
            s_copies[(source, state)] = copy;
            s_entries[copy] = new Entry((source, state));
        }
        var entry = s_entries[copy];
        entry.Users++;
        Refresh(copy, entry);
        return copy;
    }

    /// <summary>Nothing happens for null, and for a material that did not come from here.</summary>
    public static void Remove(Material? copy)
    {
        if (copy is null || !s_entries.TryGetValue(copy, out var entry) || --entry.Users > 0) return;
        s_entries.Remove(copy);
        s_copies.Remove(entry.Key);
    }

    /// <summary>Brings the copies up to date with their sources: a material may be animated while a mask is in force.</summary>
    internal static void Refresh()
    {
        foreach (var (copy, entry) in s_entries) Refresh(copy, entry);
    }

    static void Refresh(Material copy, Entry entry)
    {
        var (source, state) = entry.Key;
        if (entry.SourceVersion == source.Version) return;
        entry.SourceVersion = source.Version;
        var clipsAlpha = copy.IsKeywordOn(AlphaClip);
        copy.Shader = source.Shader;
        copy.CopyPropertiesFrom(source);
        if (clipsAlpha) copy.SetKeyword(AlphaClip, true);
        copy.SetInt(ShaderIds.Stencil, state.Reference);
        copy.SetInt(ShaderIds.StencilOperation, (int)state.Operation);
        copy.SetInt(ShaderIds.StencilComparison, (int)state.Comparison);
        copy.SetInt(ShaderIds.StencilReadMask, state.ReadMask);
        copy.SetInt(ShaderIds.StencilWriteMask, state.WriteMask);
        copy.SetInt(ShaderIds.ColorMask, (int)state.Colors);
    }
}
