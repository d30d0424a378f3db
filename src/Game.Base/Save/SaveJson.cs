using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using MemoryPack;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using R3;
using Zarnock.Game.App;

namespace Zarnock.Game.Save;

/// <summary>
/// How records are written as JSON: without what is null, and with the class's stored name where the declared type doesn't tell it. On
/// reading, what has the name of an unknown class is left out and the rest still comes.
/// </summary>
static class SaveJson
{
    static readonly RecordContracts s_contracts = new();

    public static JsonSerializerSettings Settings { get; } = Create(Formatting.None);
    public static JsonSerializerSettings Indented { get; } = Create(Formatting.Indented);

    /// <summary>Looks through the names of all records and through the classes of those that are stored as JSON. What the saves hold comes first.</summary>
    public static void Prepare()
    {
        RuntimeHelpers.RunClassConstructor(typeof(StoredNames).TypeHandle);
        SaveFileStorage.Rehearse();
        JsonClasses.LookThrough(GameTypes.Of<DataModel>().Select(RecordOf).OfType<Type>(), s_contracts);
    }

    /// <summary>Null for a model with a binary file of its own.</summary>
    static Type? RecordOf(Type model)
    {
        for (var type = model; type is not null; type = type.BaseType)
        {
            if (!type.IsGenericType) continue;
            if (type.GetGenericTypeDefinition() == typeof(BinaryDataModel<>)) return null;
            if (type.GetGenericTypeDefinition() == typeof(DataModel<>)) return type.GetGenericArguments()[0];
        }
        return null;
    }

    static JsonSerializerSettings Create(Formatting formatting) => new()
    {
        Formatting = formatting,
        TypeNameHandling = TypeNameHandling.Auto,
        NullValueHandling = NullValueHandling.Ignore,
        // A name may look like a date.
        DateParseHandling = DateParseHandling.None,
        SerializationBinder = new StoredTypeBinder(),
        ContractResolver = s_contracts,
        Error = static (_, args) => args.ErrorContext.Handled = args.ErrorContext.Path.Contains("$type"),
    };

    /// <summary>Only classes with a stored name can be named.</summary>
    sealed class StoredTypeBinder : ISerializationBinder
    {
        /// <summary>Stands where others write the name of the program file, which may change.</summary>
        const string Module = "Zarnock";

        public void BindToName(Type type, out string? assemblyName, out string? typeName) => (assemblyName, typeName) = (Module, StoredNames.Of(type));

        public Type BindToType(string? assemblyName, string typeName) =>
            StoredNames.Find(typeName) ?? throw new JsonSerializationException($"No class is stored as \"{typeName}\".");
    }

    sealed class RecordContracts : PlainContracts
    {
        protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization memberSerialization)
        {
            var property = base.CreateProperty(member, memberSerialization);
            // A list that the constructor fills would otherwise grow with each reading.
            if (property.Writable && typeof(IList).IsAssignableFrom(property.PropertyType)) property.ObjectCreationHandling = ObjectCreationHandling.Replace;
            // A second way to a list that is stored elsewhere in the record would fill it twice.
            if (!property.Writable && member.IsDefined(typeof(MemoryPackIgnoreAttribute))) property.Ignored = true;
            return property;
        }

        /// <summary>Records are small and seldom written: code compiled for each of their members would never pay for itself.</summary>
        protected override IValueProvider CreateMemberValueProvider(MemberInfo member) => new ReflectionValueProvider(member);

        protected override JsonConverter? ResolveContractConverter(Type type) =>
            type.IsGenericType && type.GetGenericTypeDefinition() == typeof(ReactiveProperty<>) ? new ReactiveConverter(type) : base.ResolveContractConverter(type);
    }

    /// <summary>An observable value is read into the object that is there, to which others may have subscribed.</summary>
    sealed class ReactiveConverter(Type type) : JsonConverter
    {
        readonly PropertyInfo m_value = type.GetProperty(nameof(ReactiveProperty<>.Value))!;

        public override bool CanConvert(Type objectType) => objectType == type;

        public override void WriteJson(JsonWriter writer, object? property, JsonSerializer serializer)
        {
            writer.WriteStartObject();
            if (m_value.GetValue(property) is { } value)
            {
                writer.WritePropertyName("Value");
                serializer.Serialize(writer, value, m_value.PropertyType);
            }
            writer.WritePropertyName("HasValue");
            writer.WriteValue(true);
            writer.WriteEndObject();
        }

        public override object? ReadJson(JsonReader reader, Type objectType, object? existing, JsonSerializer serializer)
        {
            if (reader.TokenType == JsonToken.Null) return existing;
            if (reader.TokenType != JsonToken.StartObject) throw new JsonSerializationException($"An observable value is expected at \"{reader.Path}\".");
            object? value = null;
            while (reader.Read() && reader.TokenType == JsonToken.PropertyName)
            {
                var isValue = "Value".Equals((string?)reader.Value, StringComparison.OrdinalIgnoreCase);
                reader.Read();
                if (isValue && reader.TokenType != JsonToken.Null) value = serializer.Deserialize(reader, m_value.PropertyType);
                else reader.Skip();
            }
            m_value.SetValue(existing ??= Activator.CreateInstance(type), value);
            return existing;
        }
    }
}
