using System.Numerics;
using Zarnock.Engine;

namespace Zarnock.Game.Screens;

public static class MathExtensions
{
    /// <summary>A whole number from X up to but not including Y.</summary>
    public static int GetRandomValue(this Vector2Int range, RandomSource? random = null) => (random ?? RandomSource.Shared).Range(range.X, range.Y);

    public static Color GetRandomColor(this RandomSource random, bool randomAlpha = false) =>
        new(random.Range(0f, 1f), random.Range(0f, 1f), random.Range(0f, 1f), randomAlpha ? random.Range(0f, 1f) : 1);

    /// <summary>Where the bounds cross, the lower one counts.</summary>
    public static Vector2 GetClampedVector2(this Vector2 value, Vector2 min, Vector2 max) => Vector2.Max(Vector2.Min(value, max), min);

    public static Vector3 GetClampedVector3(this Vector3 value, Vector3 min, Vector3 max) => Vector3.Max(Vector3.Min(value, max), min);

    /// <summary>The largest odd number that is not above the value.</summary>
    public static int GetLowerOdd(this float value)
    {
        var whole = (int)MathF.Floor(value);
        return whole % 2 == 0 ? whole - 1 : whole;
    }
}
