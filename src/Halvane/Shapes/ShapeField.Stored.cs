using System.Numerics;

namespace Halvane;

// Shapes whose data are rows of the vertex atlas, which the caller keeps referenced.
partial class ShapeField
{
    /// <summary>A composite may name itself as a part. One that is nested deeper than this has no area.</summary>
    const int MaxNesting = 4;

    const int PartTexels = 4;

    public static bool IsStored(ShapeKind kind) => kind is ShapeKind.Polygon or ShapeKind.Polyline or ShapeKind.Composite;

    public static float EvaluateStored(ShapeKind kind, Vector2 p, Vector2 half, Vector4 prm, float aux, float style) =>
        EvaluateStored(kind, p, half, prm, aux, style, nesting: 0);

    static float EvaluateStored(ShapeKind kind, Vector2 p, Vector2 half, Vector4 prm, float aux, float style, int nesting)
    {
        var row = Row(prm.X);
        var count = Nearest(prm.Y);
        if (kind == ShapeKind.Composite) return Composite(p, half, prm, row, count, nesting);
        if (kind == ShapeKind.Polygon) return Polygon(p, Inset(half, Rounding(aux, style)), row, count) - Rounding(aux, style);
        return Polyline(p, Inset(half, prm.Z), row, count, prm.Z, style, prm.W < 0 ? [] : Row(prm.W));
    }

    /// <summary>A texel holds two, as shares of the half size.</summary>
    public static Vector2 Vertex(ReadOnlySpan<Vector4> row, int index, Vector2 half) =>
        half * new Vector2(row[index / 2][index % 2 * 2], row[index / 2][index % 2 * 2 + 1]);

    public static float Width(ReadOnlySpan<Vector4> profile, int index) => profile.IsEmpty ? 1 : profile[index / 4][index % 4];

    /// <summary>With fewer than three corners it is a circle.</summary>
    public static float Polygon(Vector2 p, Vector2 half, ReadOnlySpan<Vector4> row, int count)
    {
        if (count < 3) return p.Length() - Least(half);
        var (distance, isInside) = (float.MaxValue, false);
        for (int i = 0, previous = count - 1; i < count; previous = i++)
        {
            var (a, b) = (Vertex(row, i, half), Vertex(row, previous, half));
            distance = Math.Min(distance, Segment(p, a, b));
            var isAbove = p.Y >= a.Y;
            if (isAbove == p.Y < b.Y && isAbove == Wedge(b - a, p - a) > 0) isInside = !isInside;
        }
        return isInside ? -distance : distance;
    }

    /// <summary>From a circle at the origin to one at (0, length).</summary>
    public static float UnevenCapsule(Vector2 p, float r0, float r1, float length)
    {
        var sin = Clamp((r0 - r1) / Math.Max(length, 0.000001f), -0.999f, 0.999f);
        var normal = new Vector2(MathF.Sqrt(1 - sin * sin), sin);
        var along = Wedge(normal, Right(p));
        if (along < 0) return p.Length() - r0;
        return along > normal.X * length ? Vector2.Distance(p, new(0, length)) - r1 : Vector2.Dot(Right(p), normal) - r0;
    }

    /// <summary>At each vertex the line reaches to both sides by the width times that vertex's share in the profile.</summary>
    public static float Polyline(Vector2 p, Vector2 half, ReadOnlySpan<Vector4> row, int count, float width, float cap, ReadOnlySpan<Vector4> profile)
    {
        if (count < 2) return Vector2.Distance(p, Vertex(row, 0, half)) - Width(profile, 0) * width;
        var distance = Unreachable;
        for (var i = 1; i < count; i++)
        {
            var (from, to) = (Vertex(row, i - 1, half), Vertex(row, i, half));
            var (r0, r1) = (Width(profile, i - 1) * width, Width(profile, i) * width);
            var length = Math.Max(Vector2.Distance(from, to), 0.000001f);
            var (direction, flare) = (from == to ? Vector2.UnitX : (to - from) / length, (r1 - r0) / length);
            var local = new Vector2(Wedge(direction, p - from), Vector2.Dot(direction, p - from));
            var (isFirst, isLast) = (i == 1, i == count - 1);

            if (cap > 1.5f && isFirst) (local.Y, length, r0) = (local.Y + r0, length + r0, Math.Max(r0 - r0 * flare, 0));
            if (cap > 1.5f && isLast) (length, r1) = (length + r1, Math.Max(r1 + r1 * flare, 0));
            var segment = UnevenCapsule(local, r0, r1, length);
            if (cap is > 0.5f and < 1.5f && isFirst) segment = Math.Max(segment, -local.Y);
            if (cap is > 0.5f and < 1.5f && isLast) segment = Math.Max(segment, local.Y - length);
            distance = Math.Min(distance, segment);
        }
        return distance;
    }

    /// <summary>
    /// Parts that were designed for a box of the half size (prm.Z, prm.W). Each is four texels: kind, operation, blend and aux; offset,
    /// cosine and sine; half size, morph, and style plus 4 for a chamfered seam; its parameters.
    /// </summary>
    public static float Composite(Vector2 p, Vector2 half, Vector4 prm, ReadOnlySpan<Vector4> row, int count) =>
        Composite(p, half, prm, row, count, nesting: 0);

    static float Composite(Vector2 p, Vector2 half, Vector4 prm, ReadOnlySpan<Vector4> row, int count, int nesting)
    {
        if (nesting >= MaxNesting) return Unreachable;
        var scale = Max(half, 0.0001f) / Max(new(prm.Z, prm.W), 0.0001f);
        var (designed, distance) = (p / scale, Unreachable);
        for (var i = 0; i < count; i++)
        {
            var texels = row.Slice(i * PartTexels, PartTexels);
            var (head, place, box) = (texels[0], texels[1], texels[2]);
            var (kind, chamfer) = ((ShapeKind)Nearest(head.X), MathF.Floor(box.W / 4));
            var local = place.AsVector2() + ShapeModifierField.Turn(designed, place.Z, -place.W);
            var part = IsStored(kind)
                ? EvaluateStored(kind, local, box.AsVector2(), texels[3], head.W, box.W - 4 * chamfer, nesting + 1)
                : EvaluatePlain(kind, local, box.AsVector2(), texels[3], head.W, box.W - 4 * chamfer);
            distance = i == 0 ? part : Fold(distance, part, head.Y, head.Z, box.Z, chamfer);
        }
        return Least(scale) * distance;
    }

    /// <summary>
    /// Joins a part that is di away to what is d away: op is 0 for the union, 1 to subtract, 2 to intersect, 3 for either but not both, 4
    /// to morph.
    /// </summary>
    public static float Fold(float d, float di, float op, float blend, float morph, float seam)
    {
        if (Math.Abs(blend) < 0.0001f) blend = 0.0001f;
        return op switch
        {
            < 0.5f => Union(d, di),
            < 1.5f => -Union(-d, di),
            < 2.5f => -Union(-d, -di),
            < 3.5f => -Union(-Union(d, di), -Union(-d, -di)),
            _ => d + (di - d) * morph,
        };

        float Union(float a, float b) => Seam(a, b, blend, seam);
    }

    /// <summary>The lesser of two distances, filled in over the width k where they meet. A negative k makes a groove there.</summary>
    public static float Seam(float a, float b, float k, float chamfer)
    {
        if (k > 0 && chamfer > 0.5f) return Math.Min(Math.Min(a, b), (a - k + b) * 0.70710677f);
        var share = Clamp((b - a) / 2 / Math.Abs(k) + 0.5f, 0, 1);
        return float.Lerp(b, a, share) - k * share * (1 - share);
    }

    static ReadOnlySpan<Vector4> Row(float index) => ShapeVertexAtlas.Instance.ReadRow(Nearest(index));
    static int Nearest(float value) => (int)MathF.Round(value);
    static Vector2 Inset(Vector2 half, float by) => Max(half - new Vector2(by), 0);
}
