using System.Collections;
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using Zarnock.Engine;

namespace Zarnock.Game.App;

/// <summary>
/// How the game's own classes become JSON: by their members alone, under their names or those that they are marked with. To look for all else that
/// a class may have to say about it would take a good part of the start, and memory that is never given back.
/// </summary>
abstract class PlainContracts : DefaultContractResolver
{
    readonly TypeNotes<JsonContract> m_contracts;

    protected PlainContracts()
    {
        IgnoreSerializableInterface = true;
        m_contracts = new(CreateContract);
    }

    public override JsonContract ResolveContract(Type type) => m_contracts[type];

    protected override JsonContract CreateContract(Type type) => IsRecord(type) ? CreateObjectContract(type) : base.CreateContract(type);

    protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization memberSerialization)
    {
        var mark = member.GetCustomAttribute<JsonPropertyAttribute>();
        var (type, isReadable, isWritable) = member switch
        {
            PropertyInfo p => (p.PropertyType, p.GetGetMethod(mark is not null) is not null, p.GetSetMethod(mark is not null) is not null),
            FieldInfo f => (f.FieldType, true, !f.IsInitOnly),
            _ => throw new NotSupportedException($"{member.DeclaringType}.{member.Name} has no value."),
        };
        return new()
        {
            PropertyName = ResolvePropertyName(mark?.PropertyName ?? member.Name),
            UnderlyingName = member.Name,
            PropertyType = type,
            DeclaringType = member.DeclaringType,
            ValueProvider = CreateMemberValueProvider(member),
            AttributeProvider = new ReflectionAttributeProvider(member),
            Ignored = member.IsDefined(typeof(JsonIgnoreAttribute)),
            Readable = isReadable,
            Writable = isWritable,
            HasMemberAttribute = mark is not null,
            ObjectCreationHandling = mark is { ObjectCreationHandling: not ObjectCreationHandling.Auto } ? mark.ObjectCreationHandling : null,
        };
    }

    static bool IsRecord(Type type) => !type.IsEnum && !typeof(IEnumerable).IsAssignableFrom(type) && GameTypes.Rooms.Contains(type.Assembly);
}
