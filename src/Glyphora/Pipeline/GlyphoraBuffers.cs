using Zarnock.Engine;

namespace Halvane;

/// <summary>What one text's pipeline works on.</summary>
[Unfinished("only what shaping needs")]
sealed partial class GlyphoraBuffers
{
    public PooledBuffer<int> codepoints;

    /// <summary>Whether a grapheme cluster starts at a code point; one more entry for the end.</summary>
    public PooledBuffer<bool> graphemeBreaks;

    /// <summary>Whether a word boundary lies before a code point; one more entry for the end.</summary>
    public PooledBuffer<bool> wordBoundaries;

    public PooledBuffer<TextLine> lines;
    public PooledBuffer<byte> bidiLevels;
    public PooledBuffer<UnicodeScript> scripts;
    public PooledBuffer<byte> hiddenClusters;
    public PooledBuffer<ShapedRun> shapedRuns;
    public PooledBuffer<ShapedGlyph> shapedGlyphs;
    public PooledBuffer<byte> fontStyleRealizations;
    public PooledBuffer<ushort> fontStyleWeights;
    public float shapingFontSize;
    public Dictionary<int, VariationRunInfo>? variationMap;
}
