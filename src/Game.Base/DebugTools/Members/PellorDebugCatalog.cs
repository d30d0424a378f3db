using System.ComponentModel;
using System.Reflection;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.DebugTools;

public readonly record struct DebugMemberEntry(MemberInfo Member, string Group, int Order = int.MaxValue);

/// <summary>Tells what the debug console lists. It asks the classes themselves, when the console is opened: no list can grow stale.</summary>
public static class PellorDebugCatalog
{
    const BindingFlags MemberFlags = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>The classes that nobody has to hand to the console.</summary>
    public static IEnumerable<Type> GetFeatContainers() =>
        GameTypes.Of<BasePellorDebugContainer>().Where(type => !type.IsAssignableTo(typeof(BaseModuleDebug)) && type.GetMembers(MemberFlags).Any(IsMarked));

    /// <summary>What is marked; of a page also all that is public. Each kind comes in the order in which it is written.</summary>
    public static List<DebugMemberEntry> GetMembers(Type type)
    {
        var isPage = type.IsAssignableTo(typeof(BaseModuleDebug)) || !type.IsAssignableTo(typeof(BasePellorDebugContainer));
        var entries = new List<DebugMemberEntry>();
        foreach (var member in (MemberInfo[])[.. type.GetFields(MemberFlags), .. type.GetProperties(MemberFlags), .. type.GetMethods(MemberFlags)])
        {
            var mark = member.GetCustomAttribute<DebugFeatAttribute>();
            if (mark is null && !(isPage && IsOffered(member))) continue;
            if (mark is not null && type.GetMember(member.Name, MemberFlags).Length > 1)
            {
                Log.Error($"[PellorDebug] У '{type.FullName}.{member.Name}' несколько перегрузок - чит-панель не умеет их различать. "
                    + "Переименуйте метод или уберите атрибут с перегрузки.");
                continue;
            }
            entries.Add(new(member, mark?.Group ?? member.GetCustomAttribute<CategoryAttribute>()?.Category ?? type.Name,
                mark?.Order ?? member.GetCustomAttribute<SortAttribute>()?.Order ?? int.MaxValue));
        }
        return entries;
    }

    static bool IsMarked(MemberInfo member) => member.IsDefined(typeof(DebugFeatAttribute));

    static bool IsOffered(MemberInfo member) => member switch
    {
        PropertyInfo property => property.GetMethod is { IsPublic: true } && property.GetIndexParameters() is [] && !property.IsDefined(typeof(InjectAttribute)),
        MethodInfo method => method is { IsPublic: true, IsSpecialName: false, IsGenericMethod: false,
            Name: not (nameof(IDisposable.Dispose) or nameof(IInitializable.Initialize)) }
            && method.GetParameters() is [] && method.GetBaseDefinition().DeclaringType != typeof(object),
        _ => false,
    };
}
