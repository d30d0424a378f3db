using System.Reflection;

namespace Zarnock.Game.App;

public static class TypeExtension
{
    const BindingFlags Filter = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>The fields of a class, those of its most basic class first, each once.</summary>
    public static IEnumerable<FieldInfo> GetAllInstanceMembers(this Type? type)
    {
        if (type is not { IsClass: true } || type == typeof(object)) return [];
        return type.BaseType.GetAllInstanceMembers().Concat(type.GetFields(Filter));
    }
}
