namespace Zarnock.Game.App;

/// <summary>The classes of the game, for those who look for all of a kind. Their order is the same on every machine.</summary>
static class GameTypes
{
    static readonly Type[] s_classes =
        [.. typeof(GameTypes).Assembly.GetTypes().Where(t => t is { IsClass: true, IsAbstract: false }).OrderBy(t => t.FullName, StringComparer.Ordinal)];

    public static IEnumerable<Type> Of<T>() => s_classes.Where(typeof(T).IsAssignableFrom);

    public static IEnumerable<Type> With<TAttribute>() where TAttribute : Attribute => s_classes.Where(t => t.IsDefined(typeof(TAttribute), inherit: false));
}
