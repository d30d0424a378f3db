using System.Collections.Concurrent;
using System.Reflection;
using Zarnock.Game.App;

namespace Zarnock.Game.Save;

/// <summary>Which classes saves may name, and how. Nothing else is ever made from a name in a file.</summary>
public static class StoredNames
{
    static readonly ConcurrentDictionary<Type, string> s_names = new();
    static readonly ConcurrentDictionary<string, Type> s_types = new();

    static StoredNames()
    {
        foreach (var type in GameTypes.With<StoredAsAttribute>()) Of(type);
    }

    public static IEnumerable<string> All => s_types.Keys;

    /// <exception cref="InvalidOperationException">The class has no stored name, or one that another class has.</exception>
    public static string Of(Type type)
    {
        if (s_names.TryGetValue(type, out var known)) return known;
        var name = type.GetCustomAttribute<StoredAsAttribute>(inherit: false)?.Name
            ?? throw new InvalidOperationException($"{type.FullName} is stored but has no [StoredAs] name.");
        if (s_types.GetOrAdd(name, type) is var other && other != type)
            throw new InvalidOperationException($"{type.FullName} and {other.FullName} are both stored as \"{name}\".");
        return s_names[type] = name;
    }

    /// <summary>Null for a name that belongs to no class.</summary>
    public static Type? Find(string name) => s_types.GetValueOrDefault(name);
}
