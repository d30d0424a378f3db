using System.Reflection;
using System.Runtime.CompilerServices;

namespace Halvane;

/// <summary>
/// The adapters of all value types. Numbers, vectors, colours, texts and engine objects have one from the start, enumerations from the first
/// <see cref="Enum"/> on; the adapters of all other types are kept by those who define them.
/// </summary>
public static partial class PropertyValueAdapters
{
    public static PropertyValueAdapter<T> Get<T>() => Cache<T>.Value
        ?? throw new NotSupportedException($"No property value adapter is declared for {typeof(T)}.");

    /// <summary>Replaces the adapter of a type. Who has taken the old one keeps it.</summary>
    public static void Register<T>(PropertyValueAdapter<T> adapter)
    {
        ArgumentNullException.ThrowIfNull(adapter);
        Cache<T>.Value = adapter;
    }

    /// <summary>The adapter of an enumeration, boxed as a long. The first one made for a type stays.</summary>
    public static PropertyValueAdapter<T> Enum<T>(Func<T, long> encode, Func<long, T> decode) where T : struct, Enum =>
        EnumAdapter(encode, decode);

    /// <summary>A new adapter for a type that has none, with boxes of its own.</summary>
    public static PropertyValueAdapter<T> Define<T>(Func<T, PropertyValue<T>> create) =>
        Cache<T>.Value ?? new(static box => ((PropertyValue<T>)box!).Value, value => create(value), Step);

    /// <summary>The adapter of optional values: none is no box.</summary>
    public static PropertyValueAdapter<T?> Nullable<T>(PropertyValueAdapter<T> value) where T : struct =>
        Cache<T?>.Value ?? NullableCache<T>.Values.GetValue(value, static adapter => new(
            box => box is null ? null : adapter.Read(box),
            value => value is { } held ? adapter.Write(held) : null,
            (a, b, t) => a is { } from && b is { } to ? adapter.Lerp(from, to, t) : Step(a, b, t),
            adapter));

    /// <summary>The adapter for a member of a class: every type has one here.</summary>
    public static PropertyValueAdapter<T> Declared<T>() => Cache<T>.Value ?? DeclaredCache<T>.Value;

    /// <summary>The same for a member that may have no value.</summary>
    public static PropertyValueAdapter<T?> DeclaredOptional<T>() where T : struct => Nullable(Declared<T>());

    static PropertyValueAdapter<T> Declare<T>()
    {
        if (typeof(T).IsEnum) return EnumAdapter<T>(Encode, Decode<T>);
        if (System.Nullable.GetUnderlyingType(typeof(T)) is not { } held) return Define<T>(static value => new PropertyBox<T>(value));
        // Only a generic class gets here, one that doesn't know that its type is optional.
        return (PropertyValueAdapter<T>)declaredOptional.MakeGenericMethod(held).Invoke(null, null)!;
    }

    static PropertyValueAdapter<T> EnumAdapter<T>(Func<T, long> encode, Func<long, T> decode) =>
        Cache<T>.Value ??= new(box => decode(Get<long>().Read(box)), value => Get<long>().Write(encode(value)), Step);

    static long Encode<T>(T value) => Type.GetTypeCode(typeof(T)) switch
    {
        TypeCode.SByte => Unsafe.As<T, sbyte>(ref value),
        TypeCode.Byte => Unsafe.As<T, byte>(ref value),
        TypeCode.Int16 => Unsafe.As<T, short>(ref value),
        TypeCode.UInt16 => Unsafe.As<T, ushort>(ref value),
        TypeCode.Int32 => Unsafe.As<T, int>(ref value),
        TypeCode.UInt32 => Unsafe.As<T, uint>(ref value),
        _ => Unsafe.As<T, long>(ref value),
    };

    /// <summary>Keeps the low bits.</summary>
    static T Decode<T>(long code) => Unsafe.As<long, T>(ref code);

    // In a field, since a compiler that sees what is made generic here makes it for every type there is, ahead of time.
    static readonly MethodInfo declaredOptional = typeof(PropertyValueAdapters).GetMethod(nameof(DeclaredOptional))!;

    static class Cache<T>
    {
        public static PropertyValueAdapter<T>? Value = Create<T>();
    }

    static class DeclaredCache<T>
    {
        public static readonly PropertyValueAdapter<T> Value = Declare<T>();
    }

    static class NullableCache<T> where T : struct
    {
        public static readonly ConditionalWeakTable<PropertyValueAdapter<T>, PropertyValueAdapter<T?>> Values = [];
    }
}
