using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Text;
using Newtonsoft.Json;
using Zarnock.Engine;

namespace Zarnock.Tools.Content;

/// <summary>
/// The members of the game's classes that this tool writes as JSON. Where one of them has changed, what was baked before would be read wrongly. All
/// other code of the game may change without anything being baked anew.
/// </summary>
static class WrittenShapes
{
    public static byte[] Hash { get; } = Of([.. Mentioned()]);

    public static byte[] Of(params Type[] types)
    {
        var (text, seen) = (new StringBuilder(), new HashSet<Type>());
        foreach (var type in types.OrderBy(type => type.FullName, StringComparer.Ordinal)) Describe(type, text, seen);
        return Sha256.Of(text.ToString());
    }

    /// <summary>The classes of the game that stand anywhere in this tool's code.</summary>
    static IEnumerable<Type> Mentioned()
    {
        var module = typeof(WrittenShapes).Module;
        return ReadOwnCode(module.Assembly).TypeReferences.Select(handle => module.ResolveType(MetadataTokens.GetToken(handle))).Where(IsOfGame);
    }

    static unsafe MetadataReader ReadOwnCode(Assembly tool) =>
        tool.TryGetRawMetadata(out var start, out var length) ? new(start, length) : throw new InvalidOperationException("The tool can't read its own code.");

    static void Describe(Type type, StringBuilder text, HashSet<Type> seen)
    {
        if (type.GetElementType() is { } element) Describe(element, text, seen);
        foreach (var argument in type.GetGenericArguments()) Describe(argument, text, seen);
        if (!IsRecord(type) || !seen.Add(type)) return;

        text.Append('\n');
        if (type.IsEnum) text.AppendJoin(' ', Enum.GetNames(type).Select(name => $" {name}={Enum.Format(type, Enum.Parse(type, name), "d")}"));
        if (type.IsEnum) return;
        var members = type.GetMembers(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Where(IsWritten).OrderBy(member => member.Name, StringComparer.Ordinal);
        foreach (var member in members)
        {
            var kind = (member as PropertyInfo)?.PropertyType ?? ((FieldInfo)member).FieldType;
            // What a record is called is not written.
            text.Append($" {member.GetCustomAttribute<JsonPropertyAttribute>()?.PropertyName ?? member.Name}:{(IsRecord(kind) ? "" : kind.Name)}");
            Describe(kind, text, seen);
        }
    }

    /// <summary>Services need something to be made of; components are never written.</summary>
    static bool IsRecord(Type type) => IsOfGame(type) && !type.IsGenericParameter && !type.IsAssignableTo(typeof(EngineObject))
        && (type.IsValueType || type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []) is not null);

    static bool IsWritten(MemberInfo member) => member is PropertyInfo or FieldInfo && !member.IsDefined(typeof(JsonIgnoreAttribute))
        && (member.IsDefined(typeof(JsonPropertyAttribute)) || member is PropertyInfo { GetMethod.IsPublic: true } or FieldInfo { IsPublic: true });

    static bool IsOfGame(Type type) => type.Assembly.GetName().Name is { } name && (name.StartsWith("Game", StringComparison.Ordinal) || name == "Content.Tests");
}
