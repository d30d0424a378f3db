namespace Halvane;

/// <summary>A shaped paragraph, its positions counted from its start. It owns its arrays.</summary>
struct ShapePayload(ShapedRun[] runs, int runCount, ShapedGlyph[] glyphs, int glyphCount) : IParagraphPayload
{
    public ShapedRun[]? runs = runs;
    public int runCount = runCount;
    public ShapedGlyph[]? glyphs = glyphs;
    public int glyphCount = glyphCount;

    /// <summary>Counts positions from the paragraph's start instead of the text's.</summary>
    public readonly void Localize(int cpStart)
    {
        if (cpStart == 0) return;
        foreach (ref var glyph in glyphs.AsSpan(0, glyphCount)) glyph.cluster -= cpStart;
        foreach (ref var run in runs.AsSpan(0, runCount)) run.range = new(run.range.start - cpStart, run.range.length);
    }

    public void Return()
    {
        ArrayPool<ShapedRun>.Return(runs);
        ArrayPool<ShapedGlyph>.Return(glyphs);
        this = default;
    }
}
