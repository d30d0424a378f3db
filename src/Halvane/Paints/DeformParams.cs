using System.Numerics;

namespace Halvane;

/// <summary>How noise moves the points of a glyph.</summary>
public record struct DeformParams(float amplitude, float scale, Vector2 offset);
