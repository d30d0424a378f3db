namespace Halvane;

/// <summary>A shaped paragraph, its positions counted from its start.</summary>
readonly struct ShapePayload(ShapedRun[] runs, int runCount, ShapedGlyph[] glyphs, int glyphCount)
{
    public readonly ShapedRun[] runs = runs;
    public readonly int runCount = runCount;
    public readonly ShapedGlyph[] glyphs = glyphs;
    public readonly int glyphCount = glyphCount;
}
