using System.Numerics;

namespace Zarnock.Engine.Motion;

/// <summary>How values of a type are mixed and added, if they can be.</summary>
static class Mix<T>
{
    public static bool Exists => Between is not null;

    /// <summary>Goes on past either end when t lies outside 0 to 1.</summary>
    public static readonly Func<T, T, float, T> Between = (Func<T, T, float, T>)Find().Between;
    public static readonly Func<T, T, T> Add = (Func<T, T, T>)Find().Add;

    static (Delegate Between, Delegate Add) Find() => default(T) switch
    {
        float => Pair<float>((a, b, t) => a + (b - a) * t, (a, b) => a + b),
        int => Pair<int>((a, b, t) => (int)Math.Round(a + ((double)b - a) * t), (a, b) => a + b),
        bool => Pair<bool>((a, b, t) => t >= 1 ? b : a, (a, b) => a != b),
        Vector2 => Pair<Vector2>((a, b, t) => a + (b - a) * t, (a, b) => a + b),
        Vector3 => Pair<Vector3>((a, b, t) => a + (b - a) * t, (a, b) => a + b),
        Vector4 => Pair<Vector4>((a, b, t) => a + (b - a) * t, (a, b) => a + b),
        Color => Pair<Color>(Color.Lerp, (a, b) => new(a.R + b.R, a.G + b.G, a.B + b.B, a.A + b.A)),
        _ => default,
    };

    static (Delegate, Delegate) Pair<TValue>(Func<TValue, TValue, float, TValue> between, Func<TValue, TValue, TValue> add) => (between, add);
}
