using System.Collections.Concurrent;
using System.Reflection;

namespace Zarnock.Engine.Composition;

/// <summary>A member that the container fills.</summary>
public readonly record struct InjectedMember(Type Type, string Name, object? Id, bool IsOptional);

/// <summary>
/// The members that a class wants filled, written down when the program was built. To look through a class costs memory that is never given
/// back, and there are more than a thousand.
/// </summary>
/// <param name="Find">Those of the class itself, without its base.</param>
/// <param name="Fill">Sets the one with this number on an object.</param>
public sealed record InjectedMembers(Func<InjectedMember[]> Find, Action<object, int, object?> Fill)
{
    static readonly ConcurrentDictionary<Assembly, Dictionary<Type, InjectedMembers>> s_declared = new();

    /// <summary>Called by generated code: no other class of the assembly wants anything, unless it is generic or private.</summary>
    public static void Declare(Assembly assembly, Dictionary<Type, InjectedMembers> classes) => s_declared[assembly] = classes;

    /// <summary>False when nobody has written down what the class wants. Null stands for nothing.</summary>
    internal static bool TryGet(Type type, out InjectedMembers? members)
    {
        members = null;
        return !type.IsGenericType && s_declared.TryGetValue(type.Assembly, out var classes) && (classes.TryGetValue(type, out members) || !IsHidden(type));
    }

    static bool IsHidden(Type type) => type.IsNested && (type.IsNestedPrivate || type.IsNestedFamily || type.IsNestedFamANDAssem || IsHidden(type.DeclaringType!));
}
