namespace Halvane;

/// <summary>The log's zones and whether each may speak. Names are the same in either case.</summary>
public static class CatZoneRegistry
{
    public const string GeneralName = "General";

    static readonly Lock sync = new();
    static readonly Dictionary<string, int> map = new(StringComparer.OrdinalIgnoreCase);

    // By index, replaced as a whole: reading takes no lock.
    static bool[] enabled = [];

    static CatZoneRegistry() => Register(GeneralName);

    /// <summary>Silences every zone.</summary>
    public static bool MuteAll { get; set; }

    /// <summary>The index of a zone; a new one is enabled.</summary>
    public static int Register(string? name)
    {
        if (string.IsNullOrEmpty(name)) name = GeneralName;
        lock (sync)
        {
            if (map.TryGetValue(name, out var index)) return index;
            index = map[name] = enabled.Length;
            enabled = [.. enabled, true];
            return index;
        }
    }

    public static bool IsEnabled(int index)
    {
        var switches = enabled;
        return !MuteAll && (uint)index < (uint)switches.Length && switches[index];
    }

    public static bool IsEnabled(string? name) => IsEnabled(Register(name));

    public static void SetEnabled(string? name, bool value)
    {
        var index = Register(name);
        lock (sync) enabled[index] = value;
    }

    public static string[] KnownNames()
    {
        lock (sync) return [.. map.Keys];
    }
}
