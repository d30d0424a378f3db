using System.Collections.Concurrent;

namespace Zarnock.Engine.Drawing;

/// <summary>A program for the graphics card, read from a GLSL file: its passes, tags, keywords and default values.</summary>
public sealed class Shader : EngineObject
{
    static readonly ConcurrentDictionary<string, int> s_ids = new();
    static readonly ConcurrentDictionary<int, string> s_names = new();
    static int s_lastId;

    internal Shader(ShaderSource source) : base(source.Name) => Source = source;

    /// <summary>Values that every shader reads where neither the draw nor the material sets them.</summary>
    public static PropertyBlock Globals { get; } = new();

    public int PassCount => Source.Passes.Count;

    internal ShaderSource Source { get; }

    /// <summary>The number that stands for a property's name for as long as the program runs.</summary>
    public static int Id(string name) => s_ids.GetOrAdd(name, static name =>
    {
        var id = Interlocked.Increment(ref s_lastId);
        s_names[id] = name;
        return id;
    });

    public static string NameOf(int id) => s_names.TryGetValue(id, out var name) ? name : $"#{id}";

    /// <summary>The shader of a name, or null.</summary>
    public static Shader? Find(string name) => ShaderLibrary.Find(name);

    /// <summary>Switches a variant of every shader that knows the keyword.</summary>
    public static void SetGlobalKeyword(string keyword, bool on) => ShaderKeywords.SetGlobal(keyword, on);

    public static bool IsGlobalKeywordOn(string keyword) => ShaderKeywords.IsGlobal(keyword);

    /// <summary>The number of a named pass, or -1.</summary>
    public int FindPass(string name) => Source.Passes.FindIndex(p => p.Name == name);

    public string PassName(int pass) => Source.Passes[pass].Name;

    public string FindTag(string name, string fallback = "") => Source.Tags.GetValueOrDefault(name, fallback);

    public bool HasProperty(int id) => Source.Defaults.Has(id);
}
