/*
 * Numbers names for the profiler. Id looks in the map without the lock and takes it only to add a
 * name, while Name and Count read the list under it.
 */
namespace Halvane;

/// <summary>The names of zones and counters, numbered from 0 in the order of their first use.</summary>
public static class ProfRegistry
{
    static readonly Lock sync = new();
    static readonly System.Collections.Concurrent.ConcurrentDictionary<string, int> map = [];
    static readonly List<string> names = [];

    public static int Count
    {
        get
        {
            lock (sync) return names.Count;
        }
    }

    public static int Id(string? name)
    {
        if (string.IsNullOrEmpty(name)) name = "<unnamed>";
        if (map.TryGetValue(name, out var id)) return id;
        lock (sync)
        {
            // Another thread may have added the name since the first look, and a second entry
            // would give it two numbers.
            if (map.TryGetValue(name, out id)) return id;
            names.Add(name);
            return map[name] = names.Count - 1;
        }
    }

    public static string Name(int id)
    {
        // As uint a negative id such as -1 becomes huge, so one comparison covers both ends.
        lock (sync) return (uint)id < (uint)names.Count ? names[id] : "?";
    }
}
