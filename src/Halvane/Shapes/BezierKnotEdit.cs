using System.Numerics;

namespace Halvane;

/// <summary>What the tangent modes mean for the handles of one knot.</summary>
public static class BezierKnotEdit
{
    /// <summary>A handle whose squared distance from the anchor is less has no direction.</summary>
    const float NoDirection = 1e-12f;

    /// <summary>Points the other handle away from the driving one; without keepLength it is as long as that.</summary>
    public static void AlignOpposite(ref BezierKnot knot, HandleSide driving, bool keepLength)
    {
        var reach = (driving == HandleSide.Out ? knot.outHandle : knot.inHandle) - knot.position;
        if (reach.LengthSquared() < NoDirection) return;
        ref var opposite = ref driving == HandleSide.Out ? ref knot.inHandle : ref knot.outHandle;
        if (keepLength) reach = reach.Length() > 1e-5f ? Vector2.Normalize(reach) * Vector2.Distance(knot.position, opposite) : default;
        opposite = knot.position - reach;
    }

    /// <summary>Makes the other handle follow one that was moved. Handles that were computed no longer are.</summary>
    public static void ConstrainHandle(ref BezierKnot knot, HandleSide moved)
    {
        if (knot.mode == TangentMode.Free) return;
        if (knot.mode != TangentMode.Mirrored) knot.mode = TangentMode.Aligned;
        AlignOpposite(ref knot, moved, keepLength: knot.mode == TangentMode.Aligned);
    }

    /// <summary>Makes the handles as the mode wants them, between the anchors of the knot's neighbours.</summary>
    public static void Enforce(ref BezierKnot knot, Vector2 previous, Vector2 next)
    {
        switch (knot.mode)
        {
            case TangentMode.Aligned or TangentMode.Mirrored:
                ConstrainHandle(ref knot, HandleSide.Out);
                break;
            case TangentMode.Auto:
                Auto(ref knot, previous, next);
                break;
            case TangentMode.Vector:
                Vector(ref knot, previous, next);
                break;
        }
    }

    public static void Auto(ref BezierKnot knot, Vector2 previous, Vector2 next)
    {
        var reach = (next - previous) * (1f / 6);
        (knot.inHandle, knot.outHandle) = (knot.position - reach, knot.position + reach);
    }

    public static void Vector(ref BezierKnot knot, Vector2 previous, Vector2 next) =>
        (knot.inHandle, knot.outHandle) = (knot.position + (previous - knot.position) / 3, knot.position + (next - knot.position) / 3);

    /// <summary>The knot to put between two so that the curve stays as it is. Their handles toward it become shorter, and free.</summary>
    public static BezierKnot Split(ref BezierKnot a, ref BezierKnot b, float t)
    {
        t = Math.Clamp(t, 0, 1);
        var between = Mix(a.outHandle, b.inHandle);
        (a.outHandle, b.inHandle) = (Mix(a.position, a.outHandle), Mix(b.inHandle, b.position));
        a.mode = b.mode = TangentMode.Free;
        var (inHandle, outHandle) = (Mix(a.outHandle, between), Mix(between, b.inHandle));
        return new(Mix(inHandle, outHandle), inHandle, outHandle, TangentMode.Aligned);

        Vector2 Mix(Vector2 from, Vector2 to) => from + t * (to - from);
    }
}
