namespace Halvane;

public enum RubyAlign : byte { SpaceAround, Center, SpaceBetween, Start }

public enum RubyPosition : byte { Over, Under }

/// <summary>Sets a small reading over or under text. The reading is the parameter of the range.</summary>
public partial class RubyModifier : RangeListModifier<RubyModifier.Reading>
{
    /// <summary>A reading that is wider by less needs no room.</summary>
    const float WidthTolerance = 0.01f;

    /// <summary>The share of the em above the baseline, for fonts that don't say.</summary>
    const float DefaultAscent = 0.8f;

    [NumberStateProperty(nameof(MarkTextDirty), Min = 0.1, Max = 1)] float rubyScale = 0.5f;
    [StateProperty(nameof(MarkLayoutDirty))] RubyAlign align;
    [StateProperty(nameof(MarkLayoutDirty))] RubyPosition position;

    // The text and the shapes of all readings, one after the other.
    PooledBuffer<int> rubyCodepoints;
    PooledBuffer<ShapedGlyph> rubyShaped;
    PooledBuffer<int> rubyShapedFont;

    /// <summary>Outlives a pass that applies the ranges again without shaping.</summary>
    PooledBuffer<ShapedReading> readings;

    public readonly record struct Reading(TextRange Base, TextRange Codepoints);

    struct ShapedReading
    {
        public TextRange baseRange, glyphs;
        public float width;
        public bool isCjk;

        // Where its text stands, and how far both reach towards each other. Nothing of the text is seen while left lies beyond right.
        public float left, right, baseY, baseExtent, rubyExtent;
        public readonly bool IsShown => left <= right;
    }

    bool IsOver => position == RubyPosition.Over;

    private protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator)
    {
        Listen(processor.Shaped, OnShaped, ModifierTurn.Reading);
        Listen(processor.OnCalculateLineHeight, OnCalculateLineHeight);
        Listen(Owner!.BeforeGenerateMesh, InjectRubyGlyphs);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        rubyCodepoints.Return();
        rubyShaped.Return();
        rubyShapedFont.Return();
        readings.Return();
    }

    protected override void BeforeApply()
    {
        base.BeforeApply();
        rubyCodepoints.FakeClear();
    }

    protected override void OnApply(in RangeApplyContext context)
    {
        var reader = context.Parameters.GetReader();
        var range = Buffers!.Clip(context.Segment.Range);
        if (range.length == 0 || !reader.Next(out var reading) || reading.IsEmpty) return;
        var start = rubyCodepoints.count;
        foreach (var rune in reading.EnumerateRunes()) rubyCodepoints.Add(rune.Value);
        ranges.Add(new(range, new(start, rubyCodepoints.count - start)));
    }

    void OnShaped()
    {
        readings.FakeClear();
        rubyShaped.FakeClear();
        rubyShapedFont.FakeClear();
        foreach (var (range, codepoints) in ranges.Span)
        {
            Buffers!.KeepTogether(range);
            var text = rubyCodepoints.Span.Slice(codepoints.start, codepoints.length);
            var first = rubyShaped.count;
            Processor.ShapeIsolatedRun(text, rubyScale, ref rubyShaped, ref rubyShapedFont, out var width);
            for (var i = first; i < rubyShaped.count; i++) Buffers.RequestVirtualGlyph(rubyShapedFont[i], (uint)rubyShaped[i].glyphId, 0);
            readings.Add(new()
            {
                baseRange = range, glyphs = new(first, rubyShaped.count - first), width = width,
                isCjk = UnicodeData.GetScript(text[0]) is UnicodeScript.Hiragana or UnicodeScript.Katakana or UnicodeScript.Bopomofo or UnicodeScript.Han,
            });
            WidenBase(range, width);
        }
    }

    /// <summary>Puts what a text lacks of a width between its characters, or around the only one.</summary>
    void WidenBase(TextRange range, float wanted)
    {
        var glyphs = Buffers!.shapedGlyphs.Span;
        var (width, clusters, first, last) = (0f, 0, -1, -1);
        for (var i = 0; i < glyphs.Length; i++)
        {
            if (!range.Contains(glyphs[i].cluster)) continue;
            width += glyphs[i].advanceX;
            if (last < 0 || glyphs[i].cluster != glyphs[last].cluster) clusters++;
            (first, last) = (first < 0 ? i : first, i);
        }
        var extra = wanted - width;
        if (width <= 0 || extra <= WidthTolerance) return;
        if (clusters == 1)
        {
            foreach (ref var glyph in glyphs[first..(last + 1)]) glyph.offsetX += extra / 2;
            glyphs[last].advanceX += extra;
            return;
        }
        for (int i = first + 1, previous = first; i <= last; i++)
        {
            if (!range.Contains(glyphs[i].cluster)) continue;
            if (glyphs[i].cluster != glyphs[previous].cluster) glyphs[previous].advanceX += extra / (clusters - 1);
            previous = i;
        }
    }

    void OnCalculateLineHeight(ref LineHeightContext line)
    {
        var largest = new LetterForm(0, 0);
        foreach (var (range, _) in ranges.Span)
        {
            var part = range.Intersect(TextRange.Between(line.startCluster, line.endCluster));
            for (var i = part.start; i < part.End; i++)
                if (!Processor.IsLeftOut(i) && FormAt(i, Owner!.FontProvider!.PrimaryFontId, line.fontSize) is var form && form.Scale > largest.Scale) largest = form;
        }
        if (largest.Scale == 0) return;
        var deficit = RubyLeadingDeficit(largest, line.fontSize, line.lineAdvance, line.lineIndex == (IsOver ? 0 : Buffers!.lines.count - 1));
        if (deficit > 0) Processor.ReserveLineSpace(line.lineIndex, IsOver ? deficit : 0, IsOver ? 0 : deficit);
    }

    LetterForm FormAt(int cluster, int fontId, float em) => LetterForm.At(cluster, Buffers!, Owner!.FontProvider!, fontId, em);

    /// <summary>How much room a line lacks for a reading.</summary>
    /// <param name="letters">The largest that have one.</param>
    /// <param name="fontSize">The text's size.</param>
    /// <param name="lineAdvance">The height of the line.</param>
    /// <param name="atBlockEdge">No line stands on the side of the reading.</param>
    float RubyLeadingDeficit(LetterForm letters, float fontSize, float lineAdvance, bool atBlockEdge)
    {
        var fonts = Owner!.FontProvider!;
        fonts.GetLineMetrics(fontSize, out var ascender, out var descender, out _);
        // Large letters make their line higher, but only half of that is on the side of the reading, and at the edge of the text nothing.
        var usual = lineAdvance / Math.Max(1, letters.Scale);
        var (room, extent) = !atBlockEdge ? ((lineAdvance + usual) / 2, ascender)
            : ((usual + (IsOver ? ascender + descender : -ascender - descender)) / 2, Extent(fonts.PrimaryFontId, fontSize, IsOver));
        return rubyScale * fontSize + Reach(letters, extent) - room;
    }

    /// <summary>How far letters reach towards their reading, which at the text's size is the extent.</summary>
    float Reach(LetterForm letters, float extent) => letters.Scale * extent + (IsOver ? letters.Rise : -letters.Rise);

    /// <summary>How much of the em lies above or below the baseline.</summary>
    float Extent(int fontId, float em, bool above)
    {
        var share = DefaultAscent;
        if (Owner!.FontProvider!.GetFont(fontId)?.FaceInfo is { } face)
        {
            var (ascent, descent) = (face.typoAscent > 0 ? face.typoAscent : face.ascentLine, face.typoDescent < 0 ? face.typoDescent : face.descentLine);
            if (ascent > descent) share = (float)ascent / (ascent - descent);
        }
        return em * (above ? share : 1 - share);
    }

    void InjectRubyGlyphs()
    {
        var em = Owner!.CurrentFontSize;
        foreach (ref var reading in readings.Span) Locate(ref reading, em);
        foreach (ref readonly var reading in readings.Span)
        {
            if (!reading.IsShown) continue;
            // All readings of a line stand equally high.
            var (baseExtent, rubyExtent) = (0f, 0f);
            foreach (ref readonly var other in readings.Span)
                if (other.IsShown && other.baseY == reading.baseY)
                    (baseExtent, rubyExtent) = (Math.Max(baseExtent, other.baseExtent), Math.Max(rubyExtent, other.rubyExtent));
            Place(reading, reading.baseY + (IsOver ? -1 : 1) * (baseExtent + rubyExtent), Buffers!.GetGlyphScale(em));
        }
    }

    /// <summary>Finds what is seen of a reading's text on the first line that has any.</summary>
    void Locate(ref ShapedReading reading, float em)
    {
        var buffers = Buffers!;
        (reading.left, reading.right, reading.baseExtent, reading.rubyExtent) = (float.PositiveInfinity, float.NegativeInfinity, 0, 0);
        foreach (ref readonly var glyph in buffers.positionedGlyphs.Span)
        {
            if (!reading.baseRange.Contains(glyph.cluster) || buffers.IsHidden(glyph.cluster)) continue;
            if (!reading.IsShown) reading.baseY = glyph.y;
            else if (glyph.y != reading.baseY) continue;
            // As it was laid out: between two pictures of one layout, shaped glyphs may get widths back that a cut had taken.
            (reading.left, reading.right) = (Math.Min(reading.left, glyph.left), Math.Max(reading.right, glyph.right));
            reading.baseExtent = Math.Max(reading.baseExtent, Reach(FormAt(glyph.cluster, glyph.fontId, em), Extent(glyph.fontId, em, IsOver)));
        }
        foreach (var fontId in rubyShapedFont.Span.Slice(reading.glyphs.start, reading.glyphs.length))
            reading.rubyExtent = Math.Max(reading.rubyExtent, Extent(fontId, em * rubyScale, !IsOver));
    }

    void Place(in ShapedReading reading, float y, float scale)
    {
        var glyphs = rubyShaped.Span.Slice(reading.glyphs.start, reading.glyphs.length);
        var clusters = 1;
        for (var i = 1; i < glyphs.Length; i++)
            if (glyphs[i].cluster != glyphs[i - 1].cluster) clusters++;
        // Letters of a word are not torn apart.
        var (lead, inner) = Distribute(
            reading.isCjk || align == RubyAlign.Start ? align : RubyAlign.Center, Math.Max(0, reading.right - reading.left - scale * reading.width), clusters);

        var pen = reading.left + lead;
        for (var i = 0; i < glyphs.Length; i++)
        {
            if (i > 0 && glyphs[i].cluster != glyphs[i - 1].cluster) pen += inner;
            var (x, advance) = (pen + scale * glyphs[i].offsetX, scale * glyphs[i].advanceX);
            Buffers!.virtualPositionedGlyphs.Add(new()
            {
                glyphId = glyphs[i].glyphId, cluster = reading.baseRange.start, x = x, y = y - scale * glyphs[i].offsetY, scale = rubyScale,
                fontId = rubyShapedFont[reading.glyphs.start + i], shapedGlyphIndex = ShapedGlyph.NoGlyph, left = x, right = x + advance, top = y, bottom = y,
            });
            pen += advance;
        }
    }

    /// <summary>The room before the first character of a reading, and between its characters.</summary>
    internal static (float Lead, float Inner) Distribute(RubyAlign align, float slack, int clusters) => align switch
    {
        RubyAlign.Start => (0, 0),
        RubyAlign.SpaceBetween when clusters > 1 => (0, slack / (clusters - 1)),
        RubyAlign.Center or RubyAlign.SpaceBetween => (slack / 2, 0),
        _ => (slack / (2 * clusters), slack / clusters),
    };
}
