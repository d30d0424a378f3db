using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>How one range is highlighted. Lengths are in pixels.</summary>
/// <param name="Paint">With its mapping decided.</param>
/// <param name="Geometry">The figures.</param>
/// <param name="Height">How high they are.</param>
/// <param name="Padding">On each side of them.</param>
/// <param name="Radius">Of their corners.</param>
/// <param name="Merge">Edges of neighbouring lines that are closer than this become one.</param>
/// <param name="Order">Behind the text or over it.</param>
/// <param name="Tint">Multiplies the paint.</param>
public readonly record struct ResolvedHighlightPresentation(
    TextPaint Paint, GeometryMapping Geometry, RangeHeight Height, Vector2 Padding, float Radius, float Merge, RangeDecorationOrder Order, Color32 Tint);
