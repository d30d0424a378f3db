using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>Takes points of a glyph as it was laid out to where it was drawn after all effects. The default takes each to itself.</summary>
public readonly struct GlyphFaceTransform
{
    const float SameSquared = 1e-8f;

    /// <summary>Two glyphs of one line are far apart, and what floats can tell there is less.</summary>
    const float EquivalentSquared = 1e-4f;

    const float SmallestArea = 1e-7f;

    readonly bool initialized;
    readonly Vector2 sourceOrigin, sourceXAxis, sourceYAxis;
    readonly GlyphFace final;

    public GlyphFaceTransform(in GlyphFace source, in GlyphFace final)
    {
        initialized = true;
        sourceOrigin = source.bottomLeft;
        sourceXAxis = source.bottomRight - source.bottomLeft;
        sourceYAxis = source.topLeft - source.bottomLeft;
        this.final = final;
    }

    public GlyphFaceTransform(in GlyphFaceTransform transform, Vector2 offset)
    {
        this = transform;
        sourceOrigin += offset;
        final = transform.final.Translated(offset);
    }

    public Rect SourceBounds => GlyphFace.BoundsOf(
        sourceOrigin, sourceOrigin + sourceYAxis, sourceOrigin + sourceXAxis + sourceYAxis, sourceOrigin + sourceXAxis);

    /// <summary>Where the glyph was drawn.</summary>
    public GlyphFace Final => final;

    public bool IsIdentity => !initialized
        || Approximately(sourceOrigin, final.bottomLeft) && Approximately(sourceOrigin + sourceYAxis, final.topLeft)
        && Approximately(sourceOrigin + sourceXAxis + sourceYAxis, final.topRight) && Approximately(sourceOrigin + sourceXAxis, final.bottomRight);

    /// <summary>False for a glyph that turns or grows where it is.</summary>
    public bool MovesCenter => !Approximately(2 * sourceOrigin + sourceXAxis + sourceYAxis, final.bottomLeft + final.topRight);

    public GlyphFaceTransform Translated(Vector2 offset) => new(this, offset);

    /// <summary>Points outside the glyph move on in the direction of its edges.</summary>
    public Vector2 TransformPoint(Vector2 point)
    {
        if (!initialized) return point;
        var area = sourceXAxis.X * sourceYAxis.Y - sourceXAxis.Y * sourceYAxis.X;
        if (!(MathF.Abs(area) > SmallestArea)) throw new InvalidOperationException("A resolved glyph transform has a degenerate source quad.");
        var d = point - sourceOrigin;
        var u = (sourceYAxis.Y * d.X - sourceYAxis.X * d.Y) / area;
        var v = (sourceXAxis.X * d.Y - sourceXAxis.Y * d.X) / area;
        var bottom = final.bottomLeft + (final.bottomRight - final.bottomLeft) * u;
        var top = final.topLeft + (final.topRight - final.topLeft) * u;
        return bottom + (top - bottom) * v;
    }

    public Rect TransformBounds(Rect rect) => GlyphFace.BoundsOf(
        TransformPoint(new(rect.XMin, rect.YMin)), TransformPoint(new(rect.XMin, rect.YMax)),
        TransformPoint(new(rect.XMax, rect.YMax)), TransformPoint(new(rect.XMax, rect.YMin)));

    /// <summary>Whether both take every point of this glyph to the same place.</summary>
    public bool EquivalentTo(in GlyphFaceTransform other) => AgreeAt(other, sourceOrigin) && AgreeAt(other, sourceOrigin + sourceXAxis)
        && AgreeAt(other, sourceOrigin + sourceYAxis) && AgreeAt(other, sourceOrigin + sourceXAxis + sourceYAxis);

    bool AgreeAt(in GlyphFaceTransform other, Vector2 point) =>
        Vector2.DistanceSquared(TransformPoint(point), other.TransformPoint(point)) <= EquivalentSquared;

    static bool Approximately(Vector2 a, Vector2 b) => Vector2.DistanceSquared(a, b) <= SameSquared;
}
