using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// Places a rectangle inside another: anchors as shares of the parent, the bounds of that span turned by the rotation, then an offset and a
/// size on top. The pivot says towards which side the size grows.
/// </summary>
public struct RectPlacement : IEquatable<RectPlacement>
{
    public Vector2 anchorMin;
    public Vector2 anchorMax;
    public Vector2 anchoredPosition;
    public Vector2 sizeDelta;
    public Vector2 pivot;

    /// <summary>In degrees.</summary>
    public float rotation;

    public static RectPlacement Fill => new() { anchorMax = Vector2.One, pivot = new(0.5f) };

    /// <summary>Whether the placement gives the parent itself; the pivot doesn't matter for that.</summary>
    public readonly bool IsFill =>
        IsNear(anchorMin, Vector2.Zero) && IsNear(anchorMax, Vector2.One) && IsNear(anchoredPosition, Vector2.Zero)
        && IsNear(sizeDelta, Vector2.Zero) && rotation == 0;

    /// <summary>The upright bounds of the turned span between the anchors.</summary>
    public readonly Rect Anchored(Rect parent)
    {
        var (sin, cos) = MathF.SinCos(rotation * (MathF.PI / 180));
        var low = parent.Position + parent.Size * anchorMin;
        var high = parent.Position + parent.Size * anchorMax;
        var span = Vector2.Abs(high - low);
        var center = (low + high) * 0.5f;
        var size = new Vector2(
            MathF.Abs(cos) * span.X + MathF.Abs(sin) * span.Y,
            MathF.Abs(sin) * span.X + MathF.Abs(cos) * span.Y);
        return new(center - size * 0.5f, size);
    }

    public readonly Rect Resolve(Rect parent)
    {
        var anchored = Anchored(parent);
        var min = anchored.Position + anchoredPosition - sizeDelta * pivot;
        var max = anchoredPosition + (anchored.Size + anchored.Position) + sizeDelta * (Vector2.One - pivot);
        return new(min.X, min.Y, (max.X > min.X ? max.X : min.X) - min.X, (max.Y > min.Y ? max.Y : min.Y) - min.Y);
    }

    /// <summary>The pivot inside a rectangle that <see cref="Resolve"/> gave.</summary>
    public readonly Vector2 PivotOf(Rect resolved) => resolved.Position + resolved.Size * pivot;

    /// <summary>Turns the shorter way; half a turn goes the positive way. Not limited to weights from 0 to 1.</summary>
    public static RectPlacement Lerp(RectPlacement a, RectPlacement b, float t)
    {
        var turn = b.rotation - a.rotation;
        turn = Math.Clamp(turn - MathF.Floor(turn / 360) * 360, 0, 360);
        if (turn > 180) turn -= 360;
        return new()
        {
            anchorMin = a.anchorMin + (b.anchorMin - a.anchorMin) * t,
            anchorMax = a.anchorMax + (b.anchorMax - a.anchorMax) * t,
            anchoredPosition = a.anchoredPosition + (b.anchoredPosition - a.anchoredPosition) * t,
            sizeDelta = a.sizeDelta + (b.sizeDelta - a.sizeDelta) * t,
            pivot = a.pivot + (b.pivot - a.pivot) * t,
            rotation = a.rotation + turn * t,
        };
    }

    /// <summary>A vector with a NaN equals nothing, not even itself.</summary>
    public readonly bool Equals(RectPlacement other) =>
        anchorMin == other.anchorMin && anchorMax == other.anchorMax && anchoredPosition == other.anchoredPosition
        && sizeDelta == other.sizeDelta && pivot == other.pivot && rotation.Equals(other.rotation);

    public override readonly bool Equals(object? obj) => obj is RectPlacement other && Equals(other);

    public override readonly int GetHashCode() => HashCode.Combine(anchorMin, anchorMax, anchoredPosition, sizeDelta, pivot, rotation);

    static bool IsNear(Vector2 a, Vector2 b) => Vector2.DistanceSquared(a, b) < 1e-5f * 1e-5f;
}
