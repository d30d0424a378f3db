using System.Numerics;

namespace Halvane;

/// <summary>Turns a progress from 0 to 1 into an eased value, by one of three kinds of curve. The default value is linear.</summary>
public struct Ease : IEquatable<Ease>, IStateSnapshot<Ease>
{
    public EaseKind kind;

    /// <summary>The curve of a built-in ease.</summary>
    public EasingType type;

    /// <summary>The control points of a cubic ease: x and y of the first, then of the second.</summary>
    public Vector4 controls;

    /// <summary>The knots of a keyed ease, at least two, ascending in x.</summary>
    public BezierKnot[]? keys;

    readonly ReadOnlySpan<BezierKnot> Keys => keys;

    public static Ease Of(EasingType type) => new() { type = type };

    /// <summary>A curve through knots. Handles that reach beyond their segment in x are drawn back into it.</summary>
    public static Ease Keyed(params BezierKnot[] knots)
    {
        ArgumentNullException.ThrowIfNull(knots);
        if (knots.Length < 2) throw new ArgumentException("A keyed curve needs at least two knots.", nameof(knots));
        var keys = knots.ToArray();
        for (var i = 1; i < keys.Length; i++)
        {
            ref var from = ref keys[i - 1];
            ref var to = ref keys[i];
            if (to.position.X < from.position.X) throw new ArgumentException("Keyed curve anchors must ascend in x.", nameof(knots));
            from.outHandle.X = Math.Clamp(from.outHandle.X, from.position.X, to.position.X);
            to.inHandle.X = Math.Clamp(to.inHandle.X, from.position.X, to.position.X);
        }
        return new() { kind = EaseKind.Keyed, keys = keys };
    }

    public readonly float Evaluate(float t)
    {
        t = Math.Clamp(t, 0, 1);
        return kind switch
        {
            EaseKind.Builtin => type.Evaluate(t),
            EaseKind.Cubic => t is <= 0 or >= 1
                ? t
                : CubicBezier.YAt(t, Vector2.Zero, new(controls.X, controls.Y), new(controls.Z, controls.W), Vector2.One),
            EaseKind.Keyed => EvaluateKeys(t),
            _ => throw new ArgumentOutOfRangeException(nameof(kind), kind, null),
        };
    }

    /// <summary>Compares what the kind uses; the tangent modes of knots are left out.</summary>
    public readonly bool Equals(Ease other) => kind == other.kind && kind switch
    {
        EaseKind.Cubic => controls == other.controls,
        EaseKind.Keyed => SameCurve(Keys, other.Keys),
        _ => type == other.type,
    };

    public override readonly bool Equals(object? obj) => obj is Ease other && Equals(other);

    public override readonly int GetHashCode()
    {
        var hash = new HashCode();
        hash.Add(kind);
        if (kind == EaseKind.Builtin) hash.Add(type);
        if (kind == EaseKind.Cubic) hash.Add(controls);
        if (kind == EaseKind.Keyed)
            foreach (var key in Keys) hash.Add((key.position, key.inHandle, key.outHandle));
        return hash.ToHashCode();
    }

    public static bool operator ==(Ease left, Ease right) => left.Equals(right);
    public static bool operator !=(Ease left, Ease right) => !left.Equals(right);

    public readonly Ease CaptureStateSnapshot() => this with { keys = keys?.ToArray() };

    public readonly bool StateEquals(in Ease snapshot) => Equals(snapshot);

    readonly float EvaluateKeys(float x)
    {
        var keys = Keys;
        if (keys.Length < 2) throw new InvalidOperationException("A keyed Ease carries fewer than two knots.");
        if (x <= keys[0].position.X) return keys[0].position.Y;
        if (x >= keys[^1].position.X) return keys[^1].position.Y;

        // The first knot that x doesn't lie behind.
        int lower = 1, upper = keys.Length - 1;
        while (lower < upper)
        {
            var middle = (lower + upper) / 2;
            if (x <= keys[middle].position.X) upper = middle;
            else lower = middle + 1;
        }
        var (from, to) = (keys[lower - 1], keys[lower]);
        return CubicBezier.YAt(x, from.position, from.outHandle, to.inHandle, to.position);
    }

    static bool SameCurve(ReadOnlySpan<BezierKnot> left, ReadOnlySpan<BezierKnot> right)
    {
        if (left.Length != right.Length) return false;
        for (var i = 0; i < left.Length; i++)
            if (left[i].position != right[i].position || left[i].inHandle != right[i].inHandle || left[i].outHandle != right[i].outHandle) return false;
        return true;
    }
}
