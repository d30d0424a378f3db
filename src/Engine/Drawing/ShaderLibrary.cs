using System.Reflection;

namespace Zarnock.Engine.Drawing;

/// <summary>The shaders that assemblies carry as embedded GLSL files, by the name each file gives itself.</summary>
public static class ShaderLibrary
{
    static readonly Lock s_lock = new();
    static readonly Dictionary<string, string> s_files = [];
    static readonly Dictionary<string, Shader> s_shaders = [];
    static readonly HashSet<Assembly> s_assemblies = [];

    static ShaderLibrary() => Add(typeof(ShaderLibrary).Assembly);

    /// <summary>Makes an assembly's shaders known. A file that gives itself no name can only be included by others.</summary>
    public static void Add(Assembly assembly)
    {
        lock (s_lock)
        {
            if (!s_assemblies.Add(assembly)) return;
            var names = assembly.GetManifestResourceNames().Where(n => n.EndsWith(".glsl", StringComparison.Ordinal)).Order(StringComparer.Ordinal).ToArray();
            foreach (var name in names)
            {
                using var reader = new StreamReader(assembly.GetManifestResourceStream(name)!);
                s_files[name] = reader.ReadToEnd().ReplaceLineEndings("\n");
            }
            foreach (var name in names)
            {
                if (!s_files[name].Contains("#pragma shader ", StringComparison.Ordinal)) continue;
                var source = ShaderSource.Parse(name, s_files[name], s_files.GetValueOrDefault);
                s_shaders[source.Name] = new Shader(source);
            }
        }
    }

    public static IReadOnlyList<Shader> All
    {
        get
        {
            lock (s_lock) return [.. s_shaders.Values];
        }
    }

    public static Shader? Find(string name)
    {
        lock (s_lock) return s_shaders.GetValueOrDefault(name);
    }

    /// <summary>A shader from text: for tests and tools.</summary>
    public static Shader Parse(string file, string text)
    {
        lock (s_lock) return new Shader(ShaderSource.Parse(file, text, s_files.GetValueOrDefault));
    }
}
