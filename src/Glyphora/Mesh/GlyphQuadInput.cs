using Zarnock.Engine;

namespace Halvane;

/// <summary>What the quad of a plain glyph is made from. Heights and bearings of what it draws are in em.</summary>
public struct GlyphQuadInput
{
    /// <summary>The pen in the text's box, y pointing down.</summary>
    public float x, y;
    public int cluster;

    /// <summary>The row that tells where the glyph lies in the atlas.</summary>
    public float tileIdx;
    public float bearingXNorm, bearingYNorm;
    public float glyphH;

    /// <summary>Width over height.</summary>
    public float aspect;

    /// <summary>From em to the mesh.</summary>
    public float metricsFactor;

    /// <summary>The size of a pixel font's pixel, 0 for other fonts.</summary>
    public float snapStep;
    public float uv1wBias;
    public Color32 color;
}
