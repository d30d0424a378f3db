using System.Numerics;

namespace Halvane;

/// <summary>An anchor of a Bezier path and the control points on its two sides, all in the path's coordinates.</summary>
public record struct BezierKnot
{
    public Vector2 position;
    /// <summary>Belongs to the segment that ends here.</summary>
    public Vector2 inHandle;
    /// <summary>Belongs to the segment that begins here.</summary>
    public Vector2 outHandle;
    public TangentMode mode;

    public BezierKnot(Vector2 position) : this(position, position, position, TangentMode.Aligned) { }

    public BezierKnot(Vector2 position, Vector2 inHandle, Vector2 outHandle, TangentMode mode) =>
        (this.position, this.inHandle, this.outHandle, this.mode) = (position, inHandle, outHandle, mode);
}
