using System.Numerics;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using System.Text.RegularExpressions;
using Zarnock.Engine.Motion;

namespace Zarnock.Engine.Assets;

/// <summary>
/// Fills plain classes from JSON written by hand. Every field counts, of any visibility, under its name without "m_"; what the file leaves
/// out keeps its default, and a name that no field has is a mistake. Colours are "RRGGBB", vectors [x, y], sprites and sounds their names.
/// </summary>
public static partial class SettingsReader
{
    static readonly JsonSerializerOptions s_options = new(JsonSerializerDefaults.Web)
    {
        AllowTrailingCommas = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new JsonStringEnumConverter(), new ColorConverter(), new NumbersConverter(), new CurveConverter(), new AssetConverter() },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { UseFields } },
    };

    public static T Read<T>(ReadOnlySpan<byte> json, string file) where T : class => (T)Read(typeof(T), json, file);

    /// <exception cref="InvalidDataException">The message names the file and the line.</exception>
    public static object Read(Type type, ReadOnlySpan<byte> json, string file)
    {
        try
        {
            return JsonSerializer.Deserialize(json, type, s_options) ?? throw new JsonException("Nothing but null.");
        }
        catch (JsonException e)
        {
            // What follows is the place in .NET's words; ours stands in front.
            var message = e.Message.Split(" Path: ")[0];
            if (UnknownName().Match(message) is { Success: true } unknown) message = $"\"{unknown.Groups[1].Value}\" is no setting of {unknown.Groups[2].Value}.";
            throw new InvalidDataException($"{file}({e.LineNumber + 1}): {message}", e);
        }
    }

    [GeneratedRegex(@"property '(.*?)' could not be mapped .* type '.*?(\w+)'")]
    private static partial Regex UnknownName();

    static void UseFields(JsonTypeInfo info)
    {
        if (info.Kind != JsonTypeInfoKind.Object || info.CreateObject is null) return;
        info.Properties.Clear();
        for (var type = info.Type; type is not null && type != typeof(object) && type != typeof(EngineObject); type = type.BaseType)
        {
            foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                if (field.FieldType.IsAssignableTo(typeof(Delegate)) || field.FieldType.IsPointer) continue;
                var name = NameOf(field);
                if (info.Properties.Any(known => known.Name == name)) continue;
                // Settings name other assets, also those that are read from settings themselves.
                var isAsset = field.FieldType.IsAssignableTo(typeof(DataAsset));
                var property = info.CreateJsonPropertyInfo(isAsset ? typeof(string) : field.FieldType, name);
                property.Get = isAsset ? null : field.GetValue;
                property.Set = isAsset ? (owner, asset) => field.SetValue(owner, LoadAsset(field.FieldType, (string)asset!)) : field.SetValue;
                info.Properties.Add(property);
            }
        }
    }

    static object LoadAsset(Type type, string name) =>
        typeof(Resources).GetMethod(nameof(Resources.Load))!.MakeGenericMethod(type).Invoke(null, [name])
        ?? throw new JsonException($"There is no {type.Name} called \"{name}\".");

    static string NameOf(FieldInfo field)
    {
        var name = field.IsDefined(typeof(CompilerGeneratedAttribute)) ? field.Name[1..field.Name.IndexOf('>')] : field.Name;
        if (name.StartsWith("m_")) name = name[2..];
        return JsonNamingPolicy.CamelCase.ConvertName(name.TrimStart('_'));
    }

    sealed class ColorConverter : JsonConverter<Color>
    {
        public override Color Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            Color.TryHex(reader.GetString(), out var color) ? color : throw new JsonException("A colour is written as \"RRGGBB\" or \"RRGGBBAA\".");

        public override void Write(Utf8JsonWriter writer, Color value, JsonSerializerOptions options) => throw new NotSupportedException();
    }

    /// <summary>Small groups of numbers, written as lists of them.</summary>
    sealed class NumbersConverter : JsonConverterFactory
    {
        static readonly Dictionary<Type, Func<float[], object>> s_types = new()
        {
            [typeof(Vector2)] = n => new Vector2(n[0], n[1]),
            [typeof(Vector3)] = n => new Vector3(n[0], n[1], n.Length > 2 ? n[2] : 0),
            [typeof(Vector4)] = n => new Vector4(n[0], n[1], n[2], n[3]),
            [typeof(Vector2Int)] = n => new Vector2Int((int)n[0], (int)n[1]),
            [typeof(Rect)] = n => new Rect(n[0], n[1], n[2], n[3]),
        };

        public override bool CanConvert(Type type) => s_types.ContainsKey(type);

        public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
            (JsonConverter)Activator.CreateInstance(typeof(Converter<>).MakeGenericType(type), s_types[type])!;

        sealed class Converter<T>(Func<float[], object> make) : JsonConverter<T>
        {
            public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
            {
                var numbers = JsonSerializer.Deserialize<float[]>(ref reader, options)!;
                try
                {
                    return (T)make(numbers);
                }
                catch (IndexOutOfRangeException)
                {
                    throw new JsonException($"{numbers.Length} numbers are too few for a {type.Name}.");
                }
            }

            public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => throw new NotSupportedException();
        }
    }

    /// <summary>A curve is a list of keys, each [time, value] or [time, value, slope in, slope out].</summary>
    sealed class CurveConverter : JsonConverter<AnimationCurve>
    {
        public override AnimationCurve Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            var keys = JsonSerializer.Deserialize<float[][]>(ref reader, options)!;
            if (keys.Any(key => key.Length is not (2 or 4))) throw new JsonException("A key of a curve has 2 or 4 numbers.");
            return new(keys.Select(key => key.Length == 2 ? new CurveKey(key[0], key[1]) : new CurveKey(key[0], key[1], key[2], key[3])));
        }

        public override void Write(Utf8JsonWriter writer, AnimationCurve value, JsonSerializerOptions options) => throw new NotSupportedException();
    }

    /// <summary>Assets of their own files, written as their names.</summary>
    sealed class AssetConverter : JsonConverterFactory
    {
        public override bool CanConvert(Type type) => type != typeof(string) && type != typeof(byte[]) && AssetReaders.KindOf(type) != "settings";

        public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
            (JsonConverter)Activator.CreateInstance(typeof(Converter<>).MakeGenericType(type))!;

        sealed class Converter<T> : JsonConverter<T> where T : class
        {
            public override T? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
            {
                var name = reader.GetString()!;
                return (T)LoadAsset(type, name);
            }

            public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => throw new NotSupportedException();
        }
    }
}
