namespace Halvane;

/// <summary>One glyph of a range as it was drawn.</summary>
public readonly record struct RangeVisualGlyph(GlyphFaceTransform Transform, int Cluster, int LineIndex)
{
    public GlyphFace Face => Transform.Final;
}
