using System.Numerics;

namespace Halvane;

/// <summary>
/// What one text's pipeline works on: each stage reads the arrays of those before it and fills its own, and modifiers join in. Arrays are kept
/// from pass to pass; only their counts start over.
/// </summary>
sealed partial class GlyphoraBuffers
{
    const int MinCodepointCapacity = 32;
    const int MinRunCapacity = 4;
    const int MinGlyphCapacity = 32;
    const int MinLineCapacity = 4;
    const int MinParagraphCapacity = 8;

    /// <summary>Marks a character in <see cref="paintOrders"/> that is painted before its predecessor.</summary>
    public const byte PaintOrderReversed = 2;

    public PooledBuffer<int> codepoints;
    public PooledBuffer<Paragraph> paragraphs;

    // One entry for each code point. Those about boundaries speak of the place before it and have one more for the end of the text.
    public PooledBuffer<byte> bidiLevels;
    public PooledBuffer<UnicodeScript> scripts;
    public PooledBuffer<LineBreakType> breakOpportunities;
    public PooledBuffer<bool> graphemeBreaks;
    public PooledBuffer<bool> wordBoundaries;

    /// <summary>How the style of a code point was met by the font found for it; empty while the text asks for none.</summary>
    public PooledBuffer<byte> fontStyleRealizations;
    public PooledBuffer<ushort> fontStyleWeights;

    /// <summary>Positions on font axes that the text asks for. Code points refer to them by index.</summary>
    public PooledBuffer<VariationConfig> variationConfigs;

    /// <summary>The instances of variable fonts in use, by font id.</summary>
    public Dictionary<int, VariationRunInfo>? variationMap;

    public PooledBuffer<ShapedRun> shapedRuns;
    public PooledBuffer<ShapedGlyph> shapedGlyphs;

    /// <summary>The advances of the glyphs, summed up for each code point.</summary>
    public PooledBuffer<float> cpWidths;

    public PooledBuffer<TextLine> lines;

    /// <summary>The runs of each line from left to right.</summary>
    public PooledBuffer<ShapedRun> orderedRuns;

    public PooledBuffer<LayoutBlock> layoutBlocks;
    public PooledBuffer<LayoutFrame> layoutFrames;

    /// <summary>The innermost frame of each paragraph, or -1.</summary>
    public PooledBuffer<int> paragraphFrames;

    public PooledBuffer<PositionedGlyph> positionedGlyphs;

    // What modifiers say about each code point. Empty while nobody says anything.
    /// <summary><see cref="HiddenClusterBits"/>.</summary>
    public PooledBuffer<byte> hiddenClusters;
    public PooledBuffer<byte> paintOrders;

    /// <summary>Not 0 where overlapping glyphs are drawn as one shape.</summary>
    public PooledBuffer<byte> unitedGlyphs;
    public PooledBuffer<float> startMargins;

    /// <summary>Places where a line may be cut whatever stands there, and what is left out then.</summary>
    public PooledBuffer<TextRange> segmentBreaks;

    /// <summary>How much wider or narrower justification and fitting draw a glyph; 0 leaves it as it is.</summary>
    public PooledBuffer<float> glyphXScales;

    /// <summary>The advances as they were shaped, while fitting has changed them.</summary>
    public PooledBuffer<float> fitBaseAdvances;

    /// <summary>Characters and glyphs that no text holds and the atlas must have all the same.</summary>
    public PooledBuffer<uint> virtualCodepoints;
    public PooledBuffer<VirtualGlyph> virtualGlyphs;

    /// <summary>Glyphs that modifiers add, drawn after those of the text.</summary>
    public PooledBuffer<PositionedGlyph> virtualPositionedGlyphs;

    int lineGeometryCount;
    bool isRented;

    public TextDirection baseDirection;

    /// <summary>Glyph advances and widths of lines are in this size.</summary>
    public float shapingFontSize;

    /// <summary>Whether layout has placed the lines at hand.</summary>
    public bool HasLineGeometry => lineGeometryCount == lines.count;

    public void SetLineGeometryCount(int count) => lineGeometryCount = count;

    /// <summary>Takes arrays for a text of so many characters, once until they are returned.</summary>
    public void EnsureRentBuffers(int textLength)
    {
        if (isRented) return;
        isRented = true;
        GlyphoraDebug.Increment(ref GlyphoraDebug.Buffers_RentCount);
        var capacity = EstimateCapacity(textLength);
        var boundaryCapacity = EstimateCapacity(textLength + 1);
        codepoints.Rent(capacity);
        cpWidths.Rent(capacity);
        bidiLevels.Rent(capacity);
        scripts.Rent(capacity);
        breakOpportunities.Rent(boundaryCapacity);
        graphemeBreaks.Rent(boundaryCapacity);
        wordBoundaries.Rent(boundaryCapacity);
        paragraphs.Rent(MinParagraphCapacity);
        shapedRuns.Rent(MinRunCapacity);
        orderedRuns.Rent(MinRunCapacity);
        shapedGlyphs.Rent(MinGlyphCapacity);
        positionedGlyphs.Rent(MinGlyphCapacity);
        lines.Rent(MinLineCapacity);
        Reset();
    }

    /// <summary>Powers of two, so that a text that grows a little needs no other arrays.</summary>
    static int EstimateCapacity(int textLength) => (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(textLength, MinCodepointCapacity));

    /// <summary>Empties everything for a new pass. Attributes stay until they are prepared for the new text.</summary>
    public void Reset()
    {
        RestoreCuts();
        codepoints.FakeClear();
        paragraphs.FakeClear();
        bidiLevels.FakeClear();
        scripts.FakeClear();
        breakOpportunities.FakeClear();
        graphemeBreaks.FakeClear();
        wordBoundaries.FakeClear();
        fontStyleRealizations.FakeClear();
        fontStyleWeights.FakeClear();
        variationConfigs.FakeClear();
        shapedRuns.FakeClear();
        shapedGlyphs.FakeClear();
        cpWidths.FakeClear();
        lines.FakeClear();
        orderedRuns.FakeClear();
        layoutBlocks.Clear(); // holds objects
        layoutFrames.FakeClear();
        paragraphFrames.FakeClear();
        positionedGlyphs.FakeClear();
        hiddenClusters.FakeClear();
        paintOrders.FakeClear();
        unitedGlyphs.FakeClear();
        startMargins.FakeClear();
        segmentBreaks.FakeClear();
        glyphXScales.FakeClear();
        virtualCodepoints.FakeClear();
        virtualGlyphs.FakeClear();
        virtualPositionedGlyphs.FakeClear();
        lineGeometryCount = 0;
        baseDirection = TextDirection.LeftToRight;
    }

    /// <summary>How much of the arrays the first pass and the lines fill.</summary>
    public readonly record struct Extent(int Analysed, int Paragraphs, int Runs, int Glyphs, int Lines, int OrderedRuns);

    /// <summary>What a <see cref="Reset"/> has emptied is still there, until it is written over: this brings it back.</summary>
    public Extent CurrentExtent
    {
        get => new(scripts.count, paragraphs.count, shapedRuns.count, shapedGlyphs.count, lines.count, orderedRuns.count);
        set
        {
            bidiLevels.count = scripts.count = cpWidths.count = value.Analysed;
            breakOpportunities.count = graphemeBreaks.count = wordBoundaries.count = value.Analysed > 0 ? value.Analysed + 1 : 0;
            (paragraphs.count, shapedRuns.count, shapedGlyphs.count) = (value.Paragraphs, value.Runs, value.Glyphs);
            (lines.count, orderedRuns.count) = (value.Lines, value.OrderedRuns);
        }
    }

    /// <summary>Gives the arrays back, and releases all attributes.</summary>
    public void EnsureReturnBuffers()
    {
        if (!isRented) return;
        isRented = false;
        codepoints.Return();
        paragraphs.Return();
        bidiLevels.Return();
        scripts.Return();
        breakOpportunities.Return();
        graphemeBreaks.Return();
        wordBoundaries.Return();
        fontStyleRealizations.Return();
        fontStyleWeights.Return();
        variationConfigs.Return();
        shapedRuns.Return();
        shapedGlyphs.Return();
        cpWidths.Return();
        lines.Return();
        orderedRuns.Return();
        layoutBlocks.Return();
        layoutFrames.Return();
        paragraphFrames.Return();
        positionedGlyphs.Return();
        hiddenClusters.Return();
        paintOrders.Return();
        unitedGlyphs.Return();
        startMargins.Return();
        segmentBreaks.Return();
        glyphXScales.Return();
        fitBaseAdvances.Return();
        virtualCodepoints.Return();
        virtualGlyphs.Return();
        virtualPositionedGlyphs.Return();
        uncutAdvances.Return();
        suppressedBreaks.Return();
        lineGeometryCount = 0;
        variationMap = null;
        ReleaseAllAttributeData();
    }
}
