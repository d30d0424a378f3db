using System.Collections.Concurrent;
using System.Reflection;

namespace Zarnock.Game.App;

/// <summary>The classes of the game, for those who look for all of a kind. Their order is the same on every machine.</summary>
static class GameTypes
{
    /// <summary>The rooms of the game. They are loaded by name: what only settings and saves mention must be found, whatever the program has touched.</summary>
    public static Assembly[] Rooms { get; } = Array.ConvertAll(["Game.Base", "Game", "Game.Events"], Assembly.Load);

    // Names are asked only of those that are found: making them for thousands of classes would be felt at the start.
    static readonly Type[] s_classes =
        [.. Rooms.SelectMany(room => room.GetTypes()).Where(t => t is { IsGenericTypeDefinition: false, IsClass: true, IsAbstract: false })];

    static readonly ConcurrentDictionary<Type, Type[]> s_byKind = new();

    public static IEnumerable<Type> Of<T>() => Of(typeof(T));

    public static IEnumerable<Type> Of(Type kind) => InOrder(All(kind));

    public static IEnumerable<Type> With<TAttribute>() where TAttribute : Attribute =>
        InOrder(Array.FindAll(s_classes, t => t.IsDefined(typeof(TAttribute), inherit: false)));

    /// <summary>
    /// The class that settings name: by its own name, with the end of its namespace in front where several share it. Nothing but the game's own
    /// classes of the wanted kind is found.
    /// </summary>
    public static Type Find(Type kind, string name) =>
        Array.FindAll(All(kind), t => t.Name == name || name.Contains('.') && t.FullName!.EndsWith($".{name}", StringComparison.Ordinal)) switch
        {
            [var found] => found,
            [] => throw new InvalidDataException($"The game has no {kind.Name} called \"{name}\"."),
            var several => throw new InvalidDataException($"\"{name}\" may be {string.Join(" or ", several.Select(t => t.FullName))}."),
        };

    public static Type Find<T>(string name) => Find(typeof(T), name);

    static Type[] All(Type kind) => s_byKind.GetOrAdd(kind, static kind => Array.FindAll(s_classes, kind.IsAssignableFrom));

    static IEnumerable<Type> InOrder(Type[] classes) => classes.OrderBy(t => t.FullName, StringComparer.Ordinal);
}
