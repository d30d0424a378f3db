using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

static partial class PropertyValueAdapters
{
    /// <summary>How each built-in kind blends. All are boxed in a <see cref="PropertyBox{T}"/> of their own type.</summary>
    static readonly Dictionary<Type, Delegate> lerps = new Delegate[]
    {
        (float a, float b, float t) => (b - a) * t + a,
        (double a, double b, float t) => (b - a) * t + a,
        Step<bool>,
        Step<string?>,
        (byte a, byte b, float t) => (byte)LerpIntegral(a, b, t, byte.MinValue, byte.MaxValue),
        (sbyte a, sbyte b, float t) => (sbyte)LerpIntegral(a, b, t, sbyte.MinValue, sbyte.MaxValue),
        (short a, short b, float t) => (short)LerpIntegral(a, b, t, short.MinValue, short.MaxValue),
        (ushort a, ushort b, float t) => (ushort)LerpIntegral(a, b, t, ushort.MinValue, ushort.MaxValue),
        (char a, char b, float t) => (char)LerpIntegral(a, b, t, char.MinValue, char.MaxValue),
        LerpInt,
        (uint a, uint b, float t) => (uint)LerpIntegral(a, b, t, uint.MinValue, uint.MaxValue),
        (long a, long b, float t) => (long)LerpWide(a, b, t, long.MinValue, long.MaxValue),
        (ulong a, ulong b, float t) => (ulong)LerpWide(a, b, t, ulong.MinValue, ulong.MaxValue),
        (Vector2 a, Vector2 b, float t) => a + (b - a) * t,
        (Vector3 a, Vector3 b, float t) => a + (b - a) * t,
        (Vector4 a, Vector4 b, float t) => a + (b - a) * t,
        (Vector2Int a, Vector2Int b, float t) => new Vector2Int(LerpInt(a.X, b.X, t), LerpInt(a.Y, b.Y, t)),
        (Vector3Int a, Vector3Int b, float t) => new Vector3Int(LerpInt(a.X, b.X, t), LerpInt(a.Y, b.Y, t), LerpInt(a.Z, b.Z, t)),
        Color.Lerp,
        // As shares of 255, which is not the same as whole steps of them.
        (Color32 a, Color32 b, float t) => (Color32)Color.Lerp(a, b, t),
        Quaternion.Slerp,
        (Rect a, Rect b, float t) => new Rect(a.Position + (b.Position - a.Position) * t, a.Size + (b.Size - a.Size) * t),
        RectPlacement.Lerp,
    }.ToDictionary(lerp => lerp.GetType().GenericTypeArguments[^1]);

    static PropertyValueAdapter<T>? Create<T>()
    {
        if (lerps.TryGetValue(typeof(T), out var lerp))
            return new(static box => ((PropertyBox<T>)box!).Value, static value => new PropertyBox<T>(value), (Func<T, T, float, T>)lerp);
        // All engine objects share one kind of box, so that one can be read as any type that it is of.
        if (typeof(T).IsAssignableTo(typeof(EngineObject)))
            return new(
                static box => (T)(object?)((PropertyBox<EngineObject?>)box!).Value!,
                static value => new PropertyBox<EngineObject?>((EngineObject?)(object?)value),
                Step);
        return null;
    }

    /// <summary>For what can't be blended. A weight that is no number gives b.</summary>
    static T Step<T>(T a, T b, float t) => t < 0.5f ? a : b;

    internal static int LerpInt(int a, int b, float t) => (int)LerpIntegral(a, b, t, int.MinValue, int.MaxValue);

    /// <summary>Halves go to the even neighbour; what leaves the range stops at its end.</summary>
    internal static double LerpIntegral(double a, double b, float t, double min, double max) =>
        Math.Clamp(Math.Round((b - a) * t + a), min, max);

    /// <summary>The same for whole numbers that a double can't hold. The weight counts with seven digits; an endless one overflows.</summary>
    internal static decimal LerpWide(decimal a, decimal b, float t, decimal min, decimal max) =>
        Math.Clamp(Math.Round(a + (b - a) * (decimal)t), min, max);
}
