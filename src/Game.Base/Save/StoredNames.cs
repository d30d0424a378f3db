using System.Collections.Concurrent;
using System.Reflection;
using Zarnock.Game.App;

namespace Zarnock.Game.Save;

/// <summary>
/// Which classes saves may name, and how. Nothing else is ever made from a name in a file. A data model and its record share one
/// <see cref="StoredAsAttribute"/>; what lists of a record hold under a base class needs its own.
/// </summary>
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
        var name = NameOf(type) ?? throw new InvalidOperationException($"{type.FullName} is stored but has no [StoredAs] name.");
        if (RecordOf(type) is { } record && NameOf(record) is null) Add(record, $"{name}+Data");
        return Add(type, name);
    }

    /// <summary>Null for a name that belongs to no class.</summary>
    public static Type? Find(string name) => s_types.GetValueOrDefault(name);

    static string Add(Type type, string name)
    {
        if (s_types.GetOrAdd(name, type) != type || s_names.GetOrAdd(type, name) != name)
            throw new InvalidOperationException($"{type.FullName} can't be stored as \"{name}\": each class has one name, and each name one class.");
        return name;
    }

    static string? NameOf(Type type) => type.GetCustomAttribute<StoredAsAttribute>(inherit: false)?.Name;

    static Type? RecordOf(Type? type)
    {
        while (type is not null && !(type.IsGenericType && type.GetGenericTypeDefinition() == typeof(DataModel<>))) type = type.BaseType;
        return type?.GetGenericArguments()[0];
    }
}
