using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// Places the glyphs of broken lines in their box: up and down by the edges of the text, across by alignment and justification. y points down, and
/// widths come in the size at which the text was shaped.
/// </summary>
ref partial struct TextLayout
{
    readonly GlyphoraBuffers buffers;
    readonly LayoutSettings settings;
    readonly FontLineMetrics font;
    readonly float glyphScale;

    /// <summary>The height of the ascender, also for fonts that don't say.</summary>
    readonly float ascent;
    readonly bool isWidthBounded;

    float minX, maxX;
    float startY;

    /// <summary>The block of the text's own flow that the line before stood in; -1 for none.</summary>
    int rootBlock = -1;

    public TextLayout(GlyphoraBuffers buffers, in LayoutSettings settings, in FontLineMetrics font, float glyphScale)
    {
        this.buffers = buffers;
        this.settings = settings;
        this.font = font;
        this.glyphScale = glyphScale;
        ascent = font.Ascender > 0 ? font.Ascender : 0.8f * (font.LineHeight > 0 ? font.LineHeight : settings.defaultLineHeight);
        isWidthBounded = !TextProcessSettings.IsUnbounded(settings.maxWidth);
    }

    public float FontSize { get; init; }

    /// <summary>From the top of the first line's letters to the bottom of the last line's, before the box is trimmed.</summary>
    public float TotalHeight { get; init; }
    public float EffectiveFirstLineHeight { get; init; }
    public float EffectiveLastLineHeight { get; init; }

    /// <summary>Room kept above the first and below the last line.</summary>
    public float BlockOver { get; init; }
    public float BlockUnder { get; init; }
    public bool StartsWithBlock { get; init; }
    public bool EndsWithBlock { get; init; }

    /// <summary>Clusters with these hidden-cluster bits are left out.</summary>
    public byte HiddenMask { get; init; }

    /// <summary>Asked for each line, when there is somebody to ask.</summary>
    public OrderedEvent<LineStyleContext>? LineStyle { get; init; }

    /// <summary>How much wider or narrower all glyphs are drawn to fit.</summary>
    public float GlyphScaleOfFit { get; init; }

    /// <summary>Lines that know their glyphs have them from the last layout: where such a line stands as then, so do they.</summary>
    public bool KeepsGlyphs { get; init; }

    public Rect Bounds { get; private set; }
    public float Width { get; private set; }
    public float Height { get; private set; }

    public void Run()
    {
        buffers.positionedGlyphs.FakeClear();
        buffers.glyphXScales.FakeClear();
        if (GlyphScaleOfFit != 1) buffers.PrepareGlyphXScales().Fill(GlyphScaleOfFit);
        buffers.SetLineGeometryCount(buffers.lines.count);
        if (buffers.lines.count == 0) return;
        buffers.positionedGlyphs.EnsureCapacity(buffers.shapedGlyphs.count);

        Height = TotalHeight + BlockOver + BlockUnder
            - ComputeTrimAmount(font with { Ascender = ascent }, settings, EffectiveFirstLineHeight, EffectiveLastLineHeight, StartsWithBlock, EndsWithBlock);
        startY = ComputeTextStartY();
        (minX, maxX) = (float.MaxValue, float.MinValue);
        var baseline = startY + (StartsWithBlock ? 0 : OverEdgeOffset() + BlockOver);

        for (var i = 0; i < buffers.lines.count; i++)
        {
            ref var line = ref buffers.lines[i];
            var wasThere = KeepsGlyphs && line.baseline == baseline && line.alignment != HorizontalAlignment.Justify;
            line.baseline = baseline;
            var (left, width) = buffers.layoutBlocks.count == 0 ? (0f, settings.maxWidth) : PlaceBox(i);
            PlaceLine(i, left, width, isAligned: isWidthBounded || line.frame >= 0, wasThere);
            if (line.frame < 0) baseline = line.baseline + line.advance;
        }
        SetLineBottoms();
        Bounds = new(minX, startY, maxX - minX, Height);
    }

    void PlaceLine(int index, float boxLeft, float boxWidth, bool isAligned, bool wasThere)
    {
        ref var line = ref buffers.lines[index];
        var trailing = line.trailingWhitespace * glyphScale;
        var margin = line.startMargin * glyphScale;
        var width = line.width * glyphScale;
        // In a cell it hangs where it has no room: else it would push the words over the cell beside it.
        var measured = !settings.measureTrailingWhitespace ? 0 : line.frame < 0 ? trailing : Math.Clamp(boxWidth - Math.Max(0, margin) - width, 0, trailing);
        width += measured;
        var style = StyleOf(index, boxWidth - Math.Max(0, margin) - width);

        line.alignment = ResolveEffectiveAlignment(style, line.endedByMandatoryBreak || index == buffers.lines.count - 1);
        var justification = Justification.None;
        if (line.alignment == HorizontalAlignment.Justify)
        {
            if (isAligned) justification = Justify(line, style, boxWidth - margin - width);
            if (!justification.ChangesAnything) line.alignment = HorizontalAlignment.Start;
        }

        var (x, indent) = (0f, isAligned ? Math.Max(0, margin) : 0);
        if (isAligned)
        {
            if (justification.ChangesAnything) x = line.IsRtl ? 0 : margin;
            else x = AlignedLeft(line.alignment, line.IsRtl, indent, boxWidth - indent - width);
            // The white space that ends a right-to-left line stands on its left.
            if (line.IsRtl) x -= trailing - measured;
        }

        line.widthPx = width + justification.applied;
        line.top = line.baseline - ascent;
        line.boxLeft = boxLeft;
        line.boxWidth = boxWidth;
        if (wasThere && !justification.ChangesAnything && StartsAt(line, boxLeft + x)) buffers.positionedGlyphs.count += line.glyphCount;
        else PlaceGlyphs(ref line, boxLeft + x, justification);
        // What is drawn in the indent, as the marker of a list item, is scrolled along.
        Include(boxLeft + x - (line.IsRtl ? 0 : indent), boxLeft + x + line.widthPx + (line.IsRtl ? indent : 0));
        Width = Math.Max(Width, line.widthPx);
    }

    readonly bool StartsAt(in TextLine line, float pen) => line.glyphCount > 0 && buffers.positionedGlyphs[line.glyphStart].left == pen;

    void PlaceGlyphs(ref TextLine line, float pen, in Justification justification)
    {
        ref var positioned = ref buffers.positionedGlyphs;
        line.glyphStart = positioned.count;
        var previousCluster = -1;
        foreach (ref readonly var run in buffers.orderedRuns.Span.Slice(line.runStart, line.runCount))
        {
            var glyphs = (ReadOnlySpan<ShapedGlyph>)buffers.shapedGlyphs.Span.Slice(run.glyphStart, run.glyphCount);
            if (HiddenMask == 0 && !justification.ChangesAnything) PlaceRun(run, glyphs, line.baseline, ref pen);
            else PlaceAdjustedRun(run, glyphs, line.baseline, justification, ref pen, ref previousCluster);
        }
        line.glyphCount = positioned.count - line.glyphStart;
    }

    /// <summary>The glyphs of a run as they were shaped, one after the other.</summary>
    readonly void PlaceRun(in ShapedRun run, ReadOnlySpan<ShapedGlyph> glyphs, float baseline, ref float pen)
    {
        ref var positioned = ref buffers.positionedGlyphs;
        var target = positioned.data.AsSpan(positioned.count, glyphs.Length);
        positioned.count += glyphs.Length;
        var (x, scale, top, bottom, fontId, index) = (pen, glyphScale, baseline - ascent, baseline - font.Descender, run.fontId, run.glyphStart);
        for (var i = 0; i < glyphs.Length; i++)
        {
            ref readonly var glyph = ref glyphs[i];
            ref var placed = ref target[i];
            placed.glyphId = glyph.glyphId;
            placed.cluster = glyph.cluster;
            placed.x = glyph.offsetX * scale + x;
            placed.y = baseline - glyph.offsetY * scale;
            placed.fontId = fontId;
            placed.scale = 0;
            placed.shapedGlyphIndex = index + i;
            placed.left = x;
            x += glyph.advanceX * scale;
            placed.right = x;
            placed.top = top;
            placed.bottom = bottom;
        }
        pen = x;
    }

    /// <summary>Leaves hidden glyphs out, and moves and stretches the others to fill the line.</summary>
    readonly void PlaceAdjustedRun(
        in ShapedRun run, ReadOnlySpan<ShapedGlyph> glyphs, float baseline, in Justification justification, ref float pen, ref int previousCluster)
    {
        for (var i = 0; i < glyphs.Length; i++)
        {
            var glyph = glyphs[i];
            if (IsHidden(glyph.cluster)) continue;
            var isJustified = glyph.cluster < justification.end && !buffers.IsCut(glyph.cluster);
            if (isJustified)
            {
                if (previousCluster >= 0 && glyph.cluster != previousCluster) pen += justification.perBoundary;
                previousCluster = glyph.cluster;
                if (justification.glyphFactor != 1 && glyph.advanceX != 0) glyph.advanceX *= StretchGlyph(glyph.cluster, justification.glyphFactor);
            }
            PlaceRun(run with { glyphStart = run.glyphStart + i }, new(in glyph), baseline, ref pen);
            if (isJustified && justification.perSeparator != 0 && IsWordSeparator(glyph.cluster)) pen += justification.perSeparator;
        }
    }

    readonly bool IsHidden(int cluster) => HiddenMask != 0 && HiddenClusterBits.IsHidden(buffers.hiddenClusters.Span, cluster, HiddenMask);

    void Include(float left, float right) => (minX, maxX) = (Math.Min(minX, left), Math.Max(maxX, right));

    void SetLineBottoms()
    {
        var lines = buffers.lines.Span;
        for (var i = 0; i < lines.Length; i++)
            lines[i].bottom = buffers.layoutBlocks.count > 0 ? BandBottom(i)
                : i + 1 < lines.Length ? lines[i + 1].top
                : lines[i].baseline - font.Descender;
    }

    LineStyleContext StyleOf(int index, float free)
    {
        var seen = buffers.WithoutCuts(buffers.lines[index].range);
        var style = new LineStyleContext
        {
            lineIndex = index, startCluster = seen.start, endCluster = seen.End, free = free,
            alignment = settings.horizontalAlignment, justify = settings.textJustify, lastLine = settings.lastLineAlignment,
            wordSpaceMin = settings.justifyWordSpaceMin, wordSpaceMax = settings.justifyWordSpaceMax,
            characterSpaceMin = settings.justifyCharacterSpaceMin, characterSpaceMax = settings.justifyCharacterSpaceMax,
            glyphScaleMin = settings.justifyGlyphScaleMin, glyphScaleMax = settings.justifyGlyphScaleMax,
        };
        LineStyle?.Invoke(ref style);
        return style;
    }

    static HorizontalAlignment ResolveEffectiveAlignment(in LineStyleContext style, bool isParagraphLastLine) =>
        style.alignment != HorizontalAlignment.Justify || !isParagraphLastLine ? style.alignment : style.lastLine switch
        {
            LastLineAlignment.End => HorizontalAlignment.End,
            LastLineAlignment.Center => HorizontalAlignment.Center,
            LastLineAlignment.Justify => HorizontalAlignment.Justify,
            _ => HorizontalAlignment.Start,
        };

    /// <summary>Where something begins that leaves so much of its box free, besides the margin at its start.</summary>
    public static float AlignedLeft(HorizontalAlignment alignment, bool rtl, float margin, float free)
    {
        var left = rtl ? 0 : margin;
        return alignment switch
        {
            HorizontalAlignment.Center => left + free * 0.5f,
            HorizontalAlignment.Left => left,
            HorizontalAlignment.Right => left + free,
            HorizontalAlignment.End => rtl ? 0 : left + free,
            _ => rtl ? free : left,
        };
    }
}
