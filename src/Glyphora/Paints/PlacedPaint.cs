using System.Numerics;

namespace Halvane;

/// <summary>A paint laid into a mesh: all that a vertex needs to know of it.</summary>
struct PlacedPaint(TextPaint paint, int rampRow = -1, PaintFrame frame = default)
{
    public TextPaint paint = paint;

    /// <summary>A gradient's row of the ramp atlas; for a texture, the row of its colour filter plus 1.</summary>
    public int rampRow = rampRow;

    public PaintFrame frame = frame;

    public readonly bool IsSolid => paint.kind == PaintSourceKind.Solid;
    public readonly bool IsTexture => paint.kind == PaintSourceKind.Texture;

    /// <summary>How shaders know the paint. Texts have no patterns.</summary>
    public readonly float KindCode => paint.kind switch
    {
        PaintSourceKind.Solid => PaintKind.Solid,
        PaintSourceKind.Texture => PaintKind.OfTexture(paint.projection.fit),
        _ => paint.projection.spread.Pack(
            paint.projection.kind == PaintProjectionKind.Pattern ? PaintKind.Linear : PaintKind.OfProjection(paint.projection.kind)),
    };

    /// <summary>The paint channel of a vertex.</summary>
    public readonly Vector4 ChannelAt(float x, float y) =>
        IsSolid ? default : new(PaintProjectionMath.Coord(frame, x, y), rampRow, KindCode);
}
