namespace Zarnock.Game.App;

/// <summary>The classes of the game, for those who look for all of a kind. Their order is the same on every machine.</summary>
static class GameTypes
{
    // Names are asked only of those that are found: making them for thousands of classes would be felt at the start.
    static readonly Type[] s_classes = Array.FindAll(typeof(GameTypes).Assembly.GetTypes(), t => t is { IsClass: true, IsAbstract: false });

    public static IEnumerable<Type> Of<T>() => Of(typeof(T));

    public static IEnumerable<Type> Of(Type kind) => InOrder(kind.IsAssignableFrom);

    public static IEnumerable<Type> With<TAttribute>() where TAttribute : Attribute => InOrder(t => t.IsDefined(typeof(TAttribute), inherit: false));

    /// <summary>
    /// The class that settings name: by its own name, with the end of its namespace in front where several share it. Nothing but the game's own
    /// classes of the wanted kind is found.
    /// </summary>
    public static Type Find(Type kind, string name) =>
        Array.FindAll(s_classes, t => t.IsAssignableTo(kind) && (t.Name == name || t.FullName!.EndsWith($".{name}", StringComparison.Ordinal))) switch
        {
            [var found] => found,
            [] => throw new InvalidDataException($"The game has no {kind.Name} called \"{name}\"."),
            var several => throw new InvalidDataException($"\"{name}\" may be {string.Join(" or ", several.Select(t => t.FullName))}."),
        };

    public static Type Find<T>(string name) => Find(typeof(T), name);

    static IEnumerable<Type> InOrder(Predicate<Type> isWanted) => Array.FindAll(s_classes, isWanted).OrderBy(t => t.FullName, StringComparer.Ordinal);
}
