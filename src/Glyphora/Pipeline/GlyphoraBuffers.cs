using Zarnock.Engine;

namespace Halvane;

/// <summary>What one text's pipeline works on.</summary>
[Unfinished("only what shaping needs")]
sealed partial class GlyphoraBuffers
{
    public PooledBuffer<int> codepoints;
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
