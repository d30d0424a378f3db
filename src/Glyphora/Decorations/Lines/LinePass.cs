namespace Halvane;

/// <summary>
/// Draws the lines of one modifier into one mesh. This file cuts them into segments: glyph by glyph for plain lines, so that they move and
/// fade with their glyphs, and in longer runs for patterns.
/// </summary>
/// <param name="text">The text, while its mesh is made.</param>
/// <param name="underscore">That of the font's default instance.</param>
/// <param name="fontOffset">From the baseline up to where the font wants the line.</param>
/// <param name="emitter">The modifier's paints.</param>
/// <param name="layerSequence">The modifier's layer.</param>
ref partial struct LinePass(GlyphoraBase text, DecorationGlyph underscore, float fontOffset, PaintEmitter emitter, int layerSequence)
{
    const float Touching = 0.001f;

    readonly GlyphoraMeshGenerator generator = text.MeshGenerator!;
    readonly GlyphoraFontProvider fonts = text.FontProvider!;
    readonly GlyphoraBuffers buffers = text.Buffers!;
    readonly float fontThickness = underscore.Height * underscore.MetricsFactor;

    (int FontId, DecorationGlyph Glyph)? lastUnderscore;

    // Dots, dashes and waves keep their step through all ranges of a line of text.
    int patternLine = -1;
    float patternStartX;

    // The line of the range at hand, in pixels.
    LineParams line;
    float thickness, offset;

    // The ends of its piece at hand.
    float pieceLeft, pieceRight;

    /// <summary>A stretch of line. An open end goes on in another piece, and gets no cap.</summary>
    readonly record struct Segment(float StartX, float EndX, LineRenderHelper.LineOwner Owner, DecorationGlyph Glyph, (float From, float To) U)
    {
        public bool OpenStart { get; init; }
        public bool OpenEnd { get; init; }
    }

    public void Draw(TextRange range, in LineParams parameters)
    {
        var sizeScale = MaxSizeScale(range);
        line = parameters;
        thickness = line.Thickness?.ResolvePx(generator.FontSize) ?? fontThickness * sizeScale;
        offset = (fontOffset + line.OffsetEm * generator.FontSize) * sizeScale;

        // What fills and effects need to know when they see the line's quads.
        generator.sequenceBias = line.Overlay ? generator.overlayBias : 0;
        generator.suppressInheritedFill = line.Paint is not null;
        (generator.hasClaimedFillLayerOverride, generator.claimedFillSequenceOverride) = (true, layerSequence + generator.sequenceBias);
        (generator.hasClaimedFillBlendOverride, generator.claimedFillBlendOverride) =
            (line.Blend is not null, line.Blend ?? LayerBlend.Normal);
        try
        {
            DrawPieces(RangeGeometry.CollectEntries(text, range.start, range.End));
        }
        finally
        {
            generator.sequenceBias = 0;
            generator.suppressInheritedFill = generator.hasClaimedFillLayerOverride = generator.hasClaimedFillBlendOverride = false;
        }
    }

    void DrawPieces(ReadOnlySpan<LineRangeEntry> pieces)
    {
        for (var i = 0; i < pieces.Length; i++)
        {
            var piece = pieces[i];
            (pieceLeft, pieceRight) = (generator.offsetX + piece.MinX, generator.offsetX + piece.MaxX);
            if (piece.LineIndex != patternLine) (patternLine, patternStartX) = (piece.LineIndex, pieceLeft);
            var (first, last) = (piece.FirstGlyphIndex, piece.LastGlyphIndex);
            while (first <= last && IsAbsent(first)) first++;
            while (first <= last && IsAbsent(last)) last--;
            if (first > last) continue;
            if (first > piece.FirstGlyphIndex) pieceLeft = generator.offsetX + text.ResultGlyphs[first].left;
            if (last < piece.LastGlyphIndex) pieceRight = generator.offsetX + text.ResultGlyphs[last].right;

            var glyphs = text.ResultGlyphs[first..(last + 1)];
            var openStart = i > 0 && first == piece.FirstGlyphIndex && Abuts(pieces[i - 1], piece) && !IsAbsent(pieces[i - 1].LastGlyphIndex);
            var openEnd = i + 1 < pieces.Length && last == piece.LastGlyphIndex && Abuts(piece, pieces[i + 1]) && !IsAbsent(pieces[i + 1].FirstGlyphIndex);
            if (line.Style is LineStyle.Solid or LineStyle.Double) DrawByGlyph(glyphs, openStart, openEnd);
            else DrawByRun(glyphs, openStart, openEnd);
        }

        static bool Abuts(in LineRangeEntry left, in LineRangeEntry right) =>
            left.LineIndex == right.LineIndex && right.MinX - left.MaxX <= Touching;
    }

    void DrawByGlyph(ReadOnlySpan<PositionedGlyph> glyphs, bool openStart, bool openEnd)
    {
        var (first, last) = (SegmentOf(glyphs[0]), SegmentOf(glyphs[^1]));
        var half = (pieceRight - pieceLeft) / 2;
        var from = pieceLeft + (openStart ? 0 : Math.Min(thickness * first.Glyph.CapWidthPerThickness, half));
        var to = pieceRight - (openEnd ? 0 : Math.Min(thickness * last.Glyph.CapWidthPerThickness, half));

        Render(first with { StartX = pieceLeft, EndX = from, U = first.Glyph.LeftCap });
        for (var i = 0; i < glyphs.Length; i++)
        {
            if (IsSkipped(glyphs[i])) continue;
            var segment = SegmentOf(glyphs[i]);
            // Justification leaves room between glyphs.
            var end = i + 1 < glyphs.Length ? generator.offsetX + glyphs[i + 1].left : pieceRight;
            Render(segment with { StartX = Math.Max(segment.StartX, from), EndX = Math.Min(end, to), U = segment.Glyph.Middle });
        }
        Render(last with { StartX = to, EndX = pieceRight, U = last.Glyph.RightCap });
    }

    void DrawByRun(ReadOnlySpan<PositionedGlyph> glyphs, bool openStart, bool openEnd)
    {
        for (int first = 0, next; first < glyphs.Length; first = next + 1)
        {
            for (next = first; next < glyphs.Length && !IsSkipped(glyphs[next]);) next++;
            if (next == first) continue;
            var (run, isFirst, isLast) = (SegmentOf(glyphs[first]), first == 0, next == glyphs.Length);
            Render(run with
            {
                StartX = isFirst ? pieceLeft : run.StartX,
                EndX = isLast ? pieceRight : generator.offsetX + glyphs[next - 1].right,
                OpenStart = isFirst && openStart,
                OpenEnd = isLast && openEnd,
            });
        }
    }

    Segment SegmentOf(in PositionedGlyph glyph)
    {
        var source = UnderscoreFor(glyph.fontId);
        return new(generator.offsetX + glyph.left, generator.offsetX + glyph.right, new(glyph.cluster, generator.offsetY - glyph.y), source, source.Whole);
    }

    /// <summary>Bold letters of a variable font get its bold underscore.</summary>
    DecorationGlyph UnderscoreFor(int fontId)
    {
        if (lastUnderscore is { } known && known.FontId == fontId) return known.Glyph;
        var hash = underscore.Font.FontDataHash;
        var variation = fonts.GetFont(fontId) is { } font && font.FontDataHash == hash
            ? buffers.ResolveVarHash48(fontId, font)
            : buffers.FindCompanionVarHash(fontId, hash);
        var glyph = DecorationGlyph.Find(generator, fonts, LineRenderHelper.UnderscoreCodepoint, variation) ?? underscore;
        lastUnderscore = (fontId, glyph);
        return glyph;
    }

    readonly bool IsAbsent(int glyph) => buffers.IsAbsent(text.ResultGlyphs[glyph].cluster);

    /// <summary>Whether a glyph isn't there yet, or reaches down into the line that the font would draw.</summary>
    readonly bool IsSkipped(in PositionedGlyph glyph) =>
        buffers.IsAbsent(glyph.cluster) || line.SkipInk && fonts.GetFont(glyph.fontId) is { } font
        && generator.TryGetCachedGlyphEntry(GlyphAtlas.MakeKey(buffers.ResolveVarHash48(glyph.fontId, font), (uint)glyph.glyphId), out var entry)
        && fonts.MetricScale(font, generator.FontSize) * (entry.metrics.height - entry.metrics.horizontalBearingY) > -fontThickness / 2 - fontOffset;

    readonly float MaxSizeScale(TextRange range)
    {
        if (buffers.GetAttributeData<PooledArrayAttribute<float>>(AttributeKeys.Size) is not { Count: > 0 } sizes) return 1;
        var largest = 0f;
        for (var i = range.start; i < range.End; i++) largest = Math.Max(largest, i < sizes.Count && sizes[i] > 0 ? sizes[i] : 1);
        return largest;
    }
}
