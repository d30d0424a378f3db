using System.Reflection;
using System.Runtime.CompilerServices;

namespace Halvane;

/// <summary>
/// The one rule for which fields of a type are stored state: public ones, those with a state attribute, and those behind a public property
/// with a setter; never static, read-only or <see cref="NonSerializedAttribute"/> ones.
/// </summary>
public static class SerializedReflection
{
    const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly Dictionary<Type, FieldInfo[]> serializedFields = [];
    static readonly Dictionary<(Type, string), FieldInfo> namedFields = [];

    public static bool IsSerializedField(FieldInfo field)
    {
        ArgumentNullException.ThrowIfNull(field);
        if (field.IsStatic || field.Attributes.HasFlag(NotSerialized)) return false;
        return !field.IsInitOnly && (field.IsPublic || field.IsDefined(typeof(StateDeclarationAttribute))) || IsBehindPublicProperty(field);
    }

#pragma warning disable SYSLIB0050 // Only the formatters that read the flag are obsolete.
    const FieldAttributes NotSerialized = FieldAttributes.NotSerialized;
#pragma warning restore SYSLIB0050

    /// <summary>The fields of the type and its bases, those of the root-most class first, each class's in declaration order.</summary>
    public static FieldInfo[] SerializedFields(Type type)
    {
        ArgumentNullException.ThrowIfNull(type);
        lock (serializedFields)
        {
            if (serializedFields.TryGetValue(type, out var known)) return known;
            var fields = new List<FieldInfo>();
            Collect(type, fields);
            return serializedFields[type] = fields.Count == 0 ? [] : [.. fields];
        }
    }

    /// <summary>The element type of an array, a <see cref="List{T}"/> or a class derived from one; null for all else.</summary>
    public static Type? GetCollectionElementType(Type collectionType)
    {
        ArgumentNullException.ThrowIfNull(collectionType);
        if (collectionType.IsArray) return collectionType.GetElementType();
        for (var type = collectionType; type is not null; type = type.BaseType)
            if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>)) return type.GetGenericArguments()[0];
        return null;
    }

    /// <summary>The instance field of that very name in the type or its nearest base that has one, stored or not.</summary>
    public static FieldInfo? FindField(Type type, string name)
    {
        ArgumentNullException.ThrowIfNull(type);
        if (string.IsNullOrEmpty(name)) throw new ArgumentException("A field name is required.", nameof(name));
        lock (namedFields)
        {
            if (namedFields.TryGetValue((type, name), out var known)) return known;
            for (var declaring = type; declaring is not null; declaring = declaring.BaseType)
                if (declaring.GetField(name, Declared) is { } field) return namedFields[(type, name)] = field;
            return null;
        }
    }

    /// <summary>The fields that the type itself declares, in the order of their declaration.</summary>
    internal static IEnumerable<FieldInfo> DeclaredFields(Type type) => type.GetFields(Declared).OrderBy(PlaceOf);

    /// <summary>A program that is compiled ahead of time has no tokens, and lists members in their order anyway.</summary>
    internal static int PlaceOf(MemberInfo member) => member.HasMetadataToken() ? member.MetadataToken : 0;

    static void Collect(Type? type, List<FieldInfo> fields)
    {
        if (type is null || type == typeof(object)) return;
        Collect(type.BaseType, fields);
        fields.AddRange(DeclaredFields(type).Where(IsSerializedField));
    }

    static bool IsBehindPublicProperty(FieldInfo field) =>
        field.Name.StartsWith('<') && field.IsDefined(typeof(CompilerGeneratedAttribute))
        && field.DeclaringType!.GetProperty(field.Name[1..field.Name.IndexOf('>')], Declared) is { GetMethod.IsPublic: true, SetMethod.IsPublic: true };
}
