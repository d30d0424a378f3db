/*
 * Turns JSON text into an object of a requested type, choosing each conversion by the token found
 * and the type wanted. Read starts the reader and gives failures a file and line; ReadValue picks
 * the conversion, and the list, map and object readers call it again for what they hold. One
 * reader passes through them all by reference: each is entered on the first token of its value and
 * must leave on the last, or the next call starts in the wrong place. Fields come from reflection
 * through s_fields, and a text may load another asset through Resources.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Reflection;
using System.Text;
using System.Text.Json;
using Zarnock.Engine.Motion;

namespace Zarnock.Engine.Assets;

/// <summary>
/// Fills plain classes from JSON written by hand. Every field counts, of any visibility, under its name without "m_"; what the file leaves
/// out keeps its default, and a name that no field has is a mistake. Colours are "RRGGBB", vectors [x, y], sprites and sounds their names.
/// </summary>
/// <remarks>
/// Each file is read once. The serializer of .NET would first compile code for every class that it meets, which took a quarter of the start.
/// </remarks>
public static class SettingsReader
{
    /// <summary>
    /// DeclaredOnly, because FindFields climbs the base types itself: reflection does not return a
    /// base class's private fields from the derived type.
    /// </summary>
    const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly JsonReaderOptions s_options = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };
    static readonly TypeNotes<Dictionary<string, FieldInfo>> s_fields = new(FindFields);

    /// <summary>What is written as a list of numbers.</summary>
    static readonly Dictionary<Type, (int Least, Func<float[], object> Make)> s_numbers = new()
    {
        [typeof(Vector2)] = (2, n => new Vector2(n[0], n[1])),
        [typeof(Vector3)] = (2, n => new Vector3(n[0], n[1], n.Length > 2 ? n[2] : 0)),
        [typeof(Vector4)] = (4, n => new Vector4(n[0], n[1], n[2], n[3])),
        [typeof(Vector2Int)] = (2, n => new Vector2Int((int)n[0], (int)n[1])),
        [typeof(Rect)] = (4, n => new Rect(n[0], n[1], n[2], n[3])),
    };

    public static T Read<T>(ReadOnlySpan<byte> json, string file) where T : class => (T)Read(typeof(T), json, file);

    /// <exception cref="InvalidDataException">The message names the file and the line.</exception>
    public static object Read(Type type, ReadOnlySpan<byte> json, string file)
    {
        var reader = new Utf8JsonReader(json, s_options);
        try
        {
            // A new reader stands before the first token, while ReadValue expects to stand on it.
            reader.Read();
            var settings = ReadValue(ref reader, type) ?? throw new FormatException("Nothing but null.");
            // Throws when something follows.
            reader.Read();
            return settings;
        }
        catch (JsonException e)
        {
            // What follows is the place in .NET's words; ours stands in front.
            throw new InvalidDataException($"{file}({e.LineNumber + 1}): {e.Message.Split(" LineNumber: ")[0]}", e);
        }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            throw new InvalidDataException($"{file}({json[..(int)reader.TokenStartIndex].Count((byte)'\n') + 1}): {e.Message}", e);
        }
    }

    static object? ReadValue(ref Utf8JsonReader reader, Type type)
    {
        var plain = Nullable.GetUnderlyingType(type) ?? type;
        // Null passes for reference types and Nullable only; for an int it ends in Expected.
        // Dictionaries must be tested before other objects, or their private fields would be
        // looked up as settings.
        return reader.TokenType switch
        {
            JsonTokenType.Null when !type.IsValueType || plain != type => null,
            JsonTokenType.True or JsonTokenType.False when plain == typeof(bool) => reader.GetBoolean(),
            JsonTokenType.Number => ReadNumber(Encoding.UTF8.GetString(reader.ValueSpan), plain),
            JsonTokenType.String => ReadText(reader.GetString()!, plain),
            JsonTokenType.StartArray => ReadList(ref reader, plain),
            JsonTokenType.StartObject when plain.IsAssignableTo(typeof(IDictionary)) => ReadMap(ref reader, plain),
            JsonTokenType.StartObject => ReadObject(ref reader, plain),
            _ => throw Expected(plain),
        };
    }

    /// <summary>
    /// Works on the digits as written, so each type applies its own limits: 300 for a byte
    /// overflows, 1.5 for an int is a format error. Enums go first because their type code is that
    /// of the underlying number.
    /// </summary>
    static object ReadNumber(string text, Type type) =>
        type.IsEnum ? Enum.ToObject(type, long.Parse(text, CultureInfo.InvariantCulture))
        : Type.GetTypeCode(type) is >= TypeCode.SByte and <= TypeCode.Decimal ? Convert.ChangeType(text, type, CultureInfo.InvariantCulture)
        : throw Expected(type);

    /// <summary>
    /// Converts string values and also the names that ReadMap uses as keys, so a dictionary may be
    /// keyed by an enum.
    /// </summary>
    static object ReadText(string text, Type type)
    {
        if (type == typeof(string)) return text;
        if (type == typeof(char)) return char.Parse(text);
        if (type == typeof(byte[])) return Convert.FromBase64String(text);
        if (type == typeof(Color)) return Color.TryHex(text, out var color) ? color : throw new FormatException("A colour is written as \"RRGGBB\" or \"RRGGBBAA\".");
        // TryParse also accepts digits and several members separated by commas.
        if (type.IsEnum) return Enum.TryParse(type, text, ignoreCase: true, out var member) ? member : throw new FormatException($"\"{text}\" is no {type.Name}.");
        if (type.GetCustomAttribute<WrittenAsTextAttribute>() is { } written) return written.Read(type, text);
        // Settings name other assets, also those that are read from settings themselves.
        if (AssetReaders.KindOf(type) == "settings" && !type.IsAssignableTo(typeof(DataAsset))) return ReadNumber(text, type);
        // Resources keeps what it has loaded, so settings that name the same asset share one
        // object.
        return Resources.Load(type, text) ?? throw new FormatException($"There is no {type.Name} called \"{text}\".");
    }

    static object ReadList(ref Utf8JsonReader reader, Type type)
    {
        if (s_numbers.TryGetValue(type, out var group))
        {
            var numbers = (float[])ReadItems(ref reader, typeof(float));
            // Surplus numbers are ignored: [1, 2, 3] read as a Vector2 gives (1, 2), while [1] is
            // refused.
            return numbers.Length >= group.Least ? group.Make(numbers) : throw new FormatException($"{numbers.Length} numbers are too few for a {type.Name}.");
        }
        if (type == typeof(AnimationCurve)) return new AnimationCurve(Array.ConvertAll((float[][])ReadItems(ref reader, typeof(float[])), ToCurveKey));
        if (type.IsArray) return ReadItems(ref reader, type.GetElementType()!);
        if (type.GenericTypeArguments is not [var itemType] || !type.IsAssignableTo(typeof(IEnumerable))) throw Expected(type);
        var items = ReadItems(ref reader, itemType);
        // An array already serves as an IReadOnlyList or IEnumerable; a List or HashSet is built
        // by its constructor that takes a collection.
        return type.IsInstanceOfType(items) ? items : Activator.CreateInstance(type, [items])!;
    }

    /// <summary>
    /// A null among the keys matches no pattern and is refused too.
    /// </summary>
    static CurveKey ToCurveKey(float[] key) => key switch
    {
        [var time, var value] => new(time, value),
        [var time, var value, var slopeIn, var slopeOut] => new(time, value, slopeIn, slopeOut),
        _ => throw new FormatException("A key of a curve has 2 or 4 numbers."),
    };

    static Array ReadItems(ref Utf8JsonReader reader, Type itemType)
    {
        var items = new List<object?>();
        while (reader.Read() && reader.TokenType != JsonTokenType.EndArray) items.Add(ReadValue(ref reader, itemType));
        var array = Array.CreateInstance(itemType, items.Count);
        // Copying unboxes each item into an array of the exact item type, which the casts in
        // ReadList rely on.
        Array.Copy(items.ToArray(), array, items.Count);
        return array;
    }

    /// <summary>
    /// Needs a type with a parameterless constructor and two generic arguments, key first. A
    /// repeated name overwrites the earlier value.
    /// </summary>
    static IDictionary ReadMap(ref Utf8JsonReader reader, Type type)
    {
        var map = (IDictionary)Activator.CreateInstance(type)!;
        while (ReadName(ref reader) is { } name) map[ReadText(name, type.GenericTypeArguments[0])] = ReadValue(ref reader, type.GenericTypeArguments[1]);
        return map;
    }

    static object ReadObject(ref Utf8JsonReader reader, Type type)
    {
        if (type.IsAbstract || type.IsPrimitive || type.IsEnum || type.IsArray || type == typeof(string)) throw Expected(type);
        // A struct stays boxed in settings, so the fields set below land in the very object that
        // is returned.
        var (settings, fields) = (Create(type), s_fields[type]);
        while (ReadName(ref reader) is { } name)
        {
            if (!fields.TryGetValue(name, out var field)) throw new FormatException($"\"{name}\" is no setting of {type.Name}.");
            // A null in the file replaces the default; only a name left out keeps it.
            field.SetValue(settings, ReadValue(ref reader, field.FieldType));
        }
        return settings;
    }

    /// <summary>Goes on to the next member's value. Null at the end of the object.</summary>
    static string? ReadName(ref Utf8JsonReader reader)
    {
        if (!reader.Read() || reader.TokenType == JsonTokenType.EndObject) return null;
        var name = reader.GetString();
        // Steps from the name to the first token of its value, where ReadValue has to start. The
        // name is taken before, as the reader holds only the current token.
        reader.Read();
        return name;
    }

    /// <summary>A record is made with the defaults of its parameters; its fields are then filled like any others.</summary>
    static object Create(Type type)
    {
        // Only a type without a parameterless constructor and with exactly one public constructor
        // goes on to the next line, as a positional record does.
        if (type.GetConstructor(Declared, []) is not null || type.GetConstructors() is not [var constructor]) return Activator.CreateInstance(type, nonPublic: true)!;
        // Invoke turns null into zero for value types, so a record (int Width, int Height) starts
        // as 0, 0.
        return constructor.Invoke(Array.ConvertAll(constructor.GetParameters(), parameter => parameter.HasDefaultValue ? parameter.DefaultValue : null));
    }

    static Dictionary<string, FieldInfo> FindFields(Type type)
    {
        var fields = new Dictionary<string, FieldInfo>(StringComparer.OrdinalIgnoreCase);
        // Runs from the derived type to its bases, and TryAdd keeps the first, so a derived field
        // hides a base field of the same name. Fields of EngineObject and above can't be set from
        // a file.
        for (var level = type; level is not null && level != typeof(EngineObject); level = level.BaseType)
            foreach (var field in level.GetFields(Declared))
                if (!field.FieldType.IsAssignableTo(typeof(Delegate)) && !field.FieldType.IsPointer) fields.TryAdd(NameOf(field), field);
        return fields;
    }

    static string NameOf(FieldInfo field)
    {
        // The compiler calls the field of a property "<Name>k__BackingField".
        var name = field.Name is ['<', ..] ? field.Name[1..field.Name.IndexOf('>')] : field.Name;
        // "m_speed", "_speed" and the field behind a property Speed all answer to "speed", since
        // the dictionary ignores case.
        return (name is ['m', '_', ..] ? name[2..] : name).TrimStart('_');
    }

    /// <summary>
    /// Returned instead of thrown, so that switch arms can throw it; Read adds file and line.
    /// </summary>
    static FormatException Expected(Type type) => new($"This is no {type.Name}.");
}
