namespace Zarnock.Game.App;

/// <summary>The classes of the game, for those who look for all of a kind. Their order is the same on every machine.</summary>
static class GameTypes
{
    static readonly Type[] s_classes =
        [.. typeof(GameTypes).Assembly.GetTypes().Where(t => t is { IsClass: true, IsAbstract: false }).OrderBy(t => t.FullName, StringComparer.Ordinal)];
    static readonly ILookup<string, Type> s_byName = s_classes.ToLookup(t => t.Name);

    public static IEnumerable<Type> Of<T>() => s_classes.Where(typeof(T).IsAssignableFrom);

    public static IEnumerable<Type> With<TAttribute>() where TAttribute : Attribute => s_classes.Where(t => t.IsDefined(typeof(TAttribute), inherit: false));

    /// <summary>
    /// The class that settings name: by its own name, with the end of its namespace in front where several share it. Nothing but the game's own
    /// classes of the wanted kind is found.
    /// </summary>
    public static Type Find(Type kind, string name) =>
        s_byName[name[(name.LastIndexOf('.') + 1)..]].Where(t => t.IsAssignableTo(kind) && (t.Name == name || t.FullName!.EndsWith($".{name}", StringComparison.Ordinal))).ToArray() switch
        {
            [var found] => found,
            [] => throw new InvalidDataException($"The game has no {kind.Name} called \"{name}\"."),
            var several => throw new InvalidDataException($"\"{name}\" may be {string.Join(" or ", several.Select(t => t.FullName))}."),
        };

    public static Type Find<T>(string name) => Find(typeof(T), name);
}
