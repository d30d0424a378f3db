using Zarnock.Engine;

namespace Halvane;

/// <summary>Finds where the pieces of a range stand. The span that <see cref="CollectEntries"/> gives is used again by the next call on its thread.</summary>
static class RangeGeometry
{
    [ThreadStatic] static PooledBuffer<LineRangeEntry> entryScratch;

    /// <summary>The pieces from line to line and left to right. White space that hangs out of its line is none.</summary>
    public static ReadOnlySpan<LineRangeEntry> CollectEntries(GlyphoraBase text, int start, int end)
    {
        entryScratch.FakeClear();
        var glyphs = text.ResultGlyphs;
        // Lines may be there before anything stands on them.
        if (start >= end || glyphs.IsEmpty || text.Buffers is not { lines.count: > 0 } buffers) return default;

        ReadOnlySpan<TextLine> lines = buffers.lines.Span;
        var last = SelectionHitTest.FindLineAtCodepoint(end - 1, lines);
        var (head, tail) = (CutAt(text, start), CutAt(text, end));
        for (var i = SelectionHitTest.FindLineAtCodepoint(start, lines); i <= last; i++)
        {
            ref readonly var line = ref lines[i];
            if (line.glyphCount == 0 || start >= line.range.End || line.range.start >= end) continue;
            var left = ContentLeft(text, in line, glyphs);
            CollectPieces(i, glyphs, new(line.glyphStart, line.glyphCount), buffers, start, end, head, tail, left, left + line.widthPx);
        }
        return entryScratch.Span;
    }

    /// <summary>The ligature that a range begins or ends in, and how much of it lies before that place; -1 for none.</summary>
    static (int Cluster, float Share) CutAt(GlyphoraBase text, int place)
    {
        var buffers = text.Buffers!;
        if ((uint)place >= (uint)buffers.cpWidths.count || buffers.cpWidths[place] != 0 || !buffers.graphemeBreaks[place]) return (-1, 0);
        var cluster = buffers.ClusterAt(place);
        return cluster.start < place ? (cluster.start, CaretGeometry.ShareBefore(text, place, cluster.start, cluster.End)) : (-1, 0);
    }

    static void CollectPieces(
        int line, ReadOnlySpan<PositionedGlyph> glyphs, TextRange lineGlyphs, GlyphoraBuffers buffers, int start, int end,
        (int Cluster, float Share) head, (int Cluster, float Share) tail, float left, float right)
    {
        LineRangeEntry? open = null;
        var isRtl = false;
        for (var i = lineGlyphs.start; i < lineGlyphs.End; i++)
        {
            ref readonly var glyph = ref glyphs[i];
            var isInside = glyph.cluster >= start && glyph.cluster < end || glyph.cluster == head.Cluster;
            if (open is { } piece && (!isInside || buffers.IsRtlLevelAt(glyph.cluster) != isRtl))
            {
                // Justification leaves room between glyphs.
                Add(isInside ? piece with { MaxX = Math.Max(piece.MaxX, glyph.left) } : piece);
                open = null;
            }
            if (!isInside) continue;
            isRtl = buffers.IsRtlLevelAt(glyph.cluster);
            var (from, to) = (glyph.cluster == head.Cluster ? head.Share : 0, glyph.cluster == tail.Cluster ? tail.Share : 1);
            if (isRtl) (from, to) = (1 - to, 1 - from);
            var (minX, maxX) = (float.Lerp(glyph.left, glyph.right, from), float.Lerp(glyph.left, glyph.right, to));
            open = open is not { } begun ? new(line, i, i, minX, maxX, glyph.top, glyph.bottom) : begun with
            {
                LastGlyphIndex = i,
                MinX = Math.Min(begun.MinX, minX), MaxX = Math.Max(begun.MaxX, maxX),
                MinY = Math.Min(begun.MinY, glyph.top), MaxY = Math.Max(begun.MaxY, glyph.bottom),
            };
        }
        if (open is { } rest) Add(rest);

        void Add(LineRangeEntry piece)
        {
            piece = piece with { MinX = Math.Max(piece.MinX, left), MaxX = Math.Min(piece.MaxX, right) };
            if (piece.MinX < piece.MaxX) entryScratch.Add(piece);
        }
    }

    /// <summary>Where a line's content begins: in right-to-left text, what ends the line stands to the left of it.</summary>
    public static float ContentLeft(GlyphoraBase text, in TextLine line, ReadOnlySpan<PositionedGlyph> glyphs)
    {
        var first = line.glyphStart;
        if (line is { IsRtl: true, trailingWhitespace: > 0 } && !text.MeasureTrailingWhitespace)
        {
            var codepoints = text.Buffers!.codepoints.Span;
            while (first < line.glyphStart + line.glyphCount - 1 && glyphs[first].cluster < codepoints.Length
                && LineBreakInput.IsHangingWhitespace(codepoints[glyphs[first].cluster])) first++;
        }
        return glyphs[first].left;
    }

    /// <summary>Puts rectangles around the pieces, y pointing up. A line with nothing on it gets a narrow one.</summary>
    /// <param name="text">The text.</param>
    /// <param name="start">The first code point.</param>
    /// <param name="end">The code point behind the last one.</param>
    /// <param name="height">How high the rectangles are.</param>
    /// <param name="reference">The text's box.</param>
    /// <param name="results">Filled anew.</param>
    public static void CollectBounds(GlyphoraBase text, int start, int end, RangeHeight height, Rect reference, ref PooledBuffer<RangeBoundsEntry> results)
    {
        results.FakeClear();
        var pieces = CollectEntries(text, start, end);
        if (start >= end || text.Buffers is not { lines.count: > 0 } buffers) return;

        ReadOnlySpan<TextLine> lines = buffers.lines.Span;
        var glyphs = text.ResultGlyphs;
        var last = SelectionHitTest.FindLineAtCodepoint(end - 1, lines);
        for (var i = SelectionHitTest.FindLineAtCodepoint(start, lines); i <= last; i++)
        {
            ref readonly var line = ref lines[i];
            if (line.glyphCount == 0 && line.range.start >= start && line.range.start < end)
            {
                var lineHeight = EmptyLineHeight(text, buffers, glyphs, i);
                var x = EmptyLineX(text, in line, reference.Width, lineHeight / 4);
                var top = buffers.HasLineGeometry ? line.top : 0;
                results.Add(new(new(reference.XMin + x, reference.YMax - top - lineHeight, lineHeight / 4, lineHeight), i, -1, -1));
            }
            for (; !pieces.IsEmpty && pieces[0].LineIndex == i; pieces = pieces[1..])
            {
                var piece = pieces[0];
                var (top, bottom) = (piece.MinY, piece.MaxY);
                if (height == RangeHeight.LineAdvance && buffers.HasLineGeometry)
                    (top, bottom) = (line.frame >= 0 ? line.top : SelectionHitTest.FlowTop(buffers, i), LineFoot(buffers, i, bottom));
                if (height == RangeHeight.Content) ComputeInkExtents(text, glyphs, piece.FirstGlyphIndex, piece.LastGlyphIndex, ref top, ref bottom);
                var rect = new Rect(reference.XMin + piece.MinX, reference.YMax - bottom, piece.MaxX - piece.MinX, bottom - top);
                results.Add(new(rect, i, piece.FirstGlyphIndex, piece.LastGlyphIndex));
            }
        }
    }

    /// <summary>Where the left edge of something stands that is as wide, on a line with nothing else on it.</summary>
    public static float EmptyLineX(GlyphoraBase text, in TextLine line, float textWidth, float width)
    {
        var (left, boxWidth) = text.Buffers!.HasLineGeometry && line.frame >= 0 ? (line.boxLeft, line.boxWidth) : (0, textWidth);
        var indent = Math.Max(0, line.startMargin * text.Buffers.GetGlyphScale(text.CurrentFontSize));
        return left + TextLayout.AlignedLeft(line.alignment, line.IsRtl, indent, boxWidth - indent - width);
    }

    /// <summary>Where the next line begins. Beside letters of another size it lies below the line's own letters in any case.</summary>
    static float LineFoot(GlyphoraBuffers buffers, int index, float ownFoot)
    {
        var lines = buffers.lines.Span;
        ref readonly var line = ref lines[index];
        if (line.frame >= 0) return line.bottom;
        if (index + 1 == lines.Length) return line.bottom + line.underReserve;
        if (lines[index + 1].frame >= 0) return line.bottom;
        var next = SelectionHitTest.FlowTop(buffers, index + 1);
        return next == lines[index + 1].top ? next : Math.Max(next, ownFoot);
    }

    static float EmptyLineHeight(GlyphoraBase text, GlyphoraBuffers buffers, ReadOnlySpan<PositionedGlyph> glyphs, int index)
    {
        var lines = buffers.lines.Span;
        if (buffers.HasLineGeometry && index + 1 < lines.Length && lines[index].bottom > lines[index].top)
            return LineFoot(buffers, index, lines[index].top) - lines[index].top;
        if (buffers.HasLineGeometry && index > 0) return lines[index - 1].bottom - lines[index - 1].top;
        return glyphs.IsEmpty ? text.CurrentFontSize : glyphs[0].bottom - glyphs[0].top;
    }

    /// <summary>Narrows a height to what is drawn of the glyphs, as far as that is known.</summary>
    public static void ComputeInkExtents(GlyphoraBase text, ReadOnlySpan<PositionedGlyph> glyphs, int first, int last, ref float minY, ref float maxY)
    {
        if (text is not { FontProvider: { } fonts, Buffers: { } buffers } || !GlyphAtlas.TryGetExistingInstance(text.RenderMode, out var atlas)) return;
        var (top, bottom) = (float.MaxValue, float.MinValue);
        foreach (ref readonly var glyph in glyphs[first..(last + 1)])
        {
            var ink = (Top: glyph.top, Bottom: glyph.bottom);
            if (fonts.GetFont(glyph.fontId) is { IsColor: false } font)
            {
                if (!atlas.TryGetEntry(buffers.ResolveVarHash48(glyph.fontId, font), (uint)glyph.glyphId, out var entry) || entry.metrics.height <= 0) continue;
                var scale = fonts.MetricScale(font, text.CurrentFontSize) * (glyph.scale > 0 ? glyph.scale : 1);
                ink.Top = glyph.y - scale * entry.metrics.horizontalBearingY;
                ink.Bottom = ink.Top + scale * entry.metrics.height;
            }
            (top, bottom) = (Math.Min(top, ink.Top), Math.Max(bottom, ink.Bottom));
        }
        if (top < bottom) (minY, maxY) = (top, bottom);
    }

    /// <summary>The smallest rectangle around both.</summary>
    public static Rect Union(Rect a, Rect b) =>
        Rect.FromMinMax(System.Numerics.Vector2.Min(a.Position, b.Position), System.Numerics.Vector2.Max(a.Position + a.Size, b.Position + b.Size));
}
