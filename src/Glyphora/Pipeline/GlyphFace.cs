/*
 * Keeps a glyph's quad as four free corners, so that it can also describe one that is turned or
 * skewed, which a rectangle could not.
 */
using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>The corners of the quad that a glyph is drawn with.</summary>
public readonly struct GlyphFace(Vector2 bottomLeft, Vector2 topLeft, Vector2 topRight, Vector2 bottomRight)
{
    public readonly Vector2 bottomLeft = bottomLeft;
    public readonly Vector2 topLeft = topLeft;
    public readonly Vector2 topRight = topRight;
    public readonly Vector2 bottomRight = bottomRight;

    public Rect Bounds => BoundsOf(bottomLeft, topLeft, topRight, bottomRight);

    /// <summary>
    /// Needs four vertices from baseIndex on, in the constructor's corner order; a span that ends
    /// sooner throws.
    /// </summary>
    public static GlyphFace Read(ReadOnlySpan<Vector3> vertices, int baseIndex) =>
        new(ToVector2(vertices[baseIndex]), ToVector2(vertices[baseIndex + 1]), ToVector2(vertices[baseIndex + 2]), ToVector2(vertices[baseIndex + 3]));

    public static Vector2 ToVector2(Vector3 v) => new(v.X, v.Y);

    public GlyphFace Translated(Vector2 offset) => new(bottomLeft + offset, topLeft + offset, topRight + offset, bottomRight + offset);

    /// <summary>
    /// Corners may come in any order: (0,0), (-1,1), (0,2), (1,1) give X from -1 to 1 and Y from 0
    /// to 2.
    /// </summary>
    internal static Rect BoundsOf(Vector2 a, Vector2 b, Vector2 c, Vector2 d) =>
        Rect.FromMinMax(Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)));
}
