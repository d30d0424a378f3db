/*
 * Holds one glyph's box size, bearings and advance as plain mutable floats that the constructor
 * stores just as given.
 */
namespace Halvane;

/// <summary>In font units.</summary>
public struct GlyphMetrics(float width, float height, float horizontalBearingX, float horizontalBearingY, float horizontalAdvance)
{
    public float width = width;
    public float height = height;
    public float horizontalBearingX = horizontalBearingX;
    public float horizontalBearingY = horizontalBearingY;
    public float horizontalAdvance = horizontalAdvance;
}
