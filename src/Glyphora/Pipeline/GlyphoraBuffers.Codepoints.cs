namespace Halvane;

// What modifiers and layout write for each code point, and questions about single places.
partial class GlyphoraBuffers
{
    /// <summary>Makes room for so many code points, with some to spare.</summary>
    public void EnsureCodepointCapacity(int required)
    {
        if (codepoints.Capacity < required) codepoints.EnsureCapacity(Math.Max(required, 2 * codepoints.Capacity));
    }

    // The first call of a pass gives zeros, later ones what was written since.
    public Span<byte> PrepareHiddenClusters() => Prepare(ref hiddenClusters);
    public Span<byte> PreparePaintOrders() => Prepare(ref paintOrders);
    public Span<byte> PrepareUnitedGlyphs() => Prepare(ref unitedGlyphs);
    public void PrepareStartMargins() => Prepare(ref startMargins);

    Span<T> Prepare<T>(ref PooledBuffer<T> buffer)
    {
        var known = buffer.count;
        buffer.EnsureCount(codepoints.count);
        buffer.Span[known..].Clear();
        return buffer.Span[..codepoints.count];
    }

    /// <summary>Holds what was there before: the caller writes all of it.</summary>
    public Span<float> PrepareGlyphXScales()
    {
        glyphXScales.SetCount(codepoints.count);
        return glyphXScales.Span;
    }

    public void ClearHiddenBits(int start, int end, byte bits)
    {
        end = Math.Min(end, hiddenClusters.count);
        for (var i = Math.Max(0, start); i < end; i++) hiddenClusters.data[i] &= (byte)~bits;
    }

    public bool IsWhiteSpaceAt(int cluster) => (uint)cluster < (uint)codepoints.count && UnicodeData.IsWhiteSpace(codepoints[cluster]);

    /// <summary>Whether a character is hidden, for whatever reason. One that a formula stands for is not.</summary>
    public bool IsHidden(int cluster) => HiddenClusterBits.IsHidden(hiddenClusters.Span, cluster, byte.MaxValue ^ HiddenClusterBits.Replacement);

    /// <summary>Whether nothing is seen of a character, not even another one in its place.</summary>
    public bool IsAbsent(int cluster) => HiddenClusterBits.IsHidden(hiddenClusters.Span, cluster, HiddenClusterBits.Absent);

    /// <summary>An empty line is as large as the line feed that ends it, else as the one before it: so will be the next letter that is typed there.</summary>
    public float SizeOfEmptyLine(int start, float[] sizes) =>
        Math.Min(start, Math.Min(codepoints.count, sizes.Length) - 1) is >= 0 and var end && sizes[end] is > 0 and var size ? size : 1;

    /// <summary>What the text has of a range.</summary>
    public TextRange Clip(TextRange range) => range.ClipTo(codepoints.count);

    /// <summary>No line ends inside a range, unless it must.</summary>
    public void KeepTogether(TextRange range)
    {
        for (var i = range.start + 1; i < range.End; i++)
            if (breakOpportunities[i] == LineBreakType.Optional) breakOpportunities[i] = LineBreakType.None;
    }

    public bool IsRtlLevelAt(int codepointIndex) => codepointIndex < bidiLevels.count && (bidiLevels.data[codepointIndex] & 1) != 0;

    /// <summary>From the size of the shaped text to another.</summary>
    public float GetGlyphScale(float targetFontSize) => shapingFontSize > 0 ? targetFontSize / shapingFontSize : 1;

    /// <summary>The font of the character; 0 when nothing was shaped there.</summary>
    public int FontIdForCluster(int cluster) => FindRun(cluster) is >= 0 and var run ? shapedRuns[run].fontId : 0;

    /// <summary>The shaped run that holds a character; -1 when none does.</summary>
    public int FindRun(int cluster)
    {
        var (low, high) = (0, shapedRuns.count);
        while (low < high)
        {
            var middle = (low + high) >> 1;
            if (shapedRuns[middle].range.End <= cluster) low = middle + 1;
            else high = middle;
        }
        return low < shapedRuns.count && shapedRuns[low].range.Contains(cluster) ? low : -1;
    }

    /// <summary>The letter of the cluster that holds a character, or what the cluster has instead; -1 when it has no glyph.</summary>
    public int FindGlyph(int codepoint, out int fontId)
    {
        fontId = 0;
        if (FindRun(codepoint) is not (>= 0 and var index)) return -1;
        ref readonly var run = ref shapedRuns[index];
        fontId = run.fontId;
        var glyphs = shapedGlyphs.Span.Slice(run.glyphStart, run.glyphCount);
        var isRtl = run.direction == TextDirection.RightToLeft;
        var first = LineWriter.CountLeading(glyphs, isRtl, codepoint + 1);
        if (!isRtl)
            for (first--; first > 0 && glyphs[first - 1].cluster == glyphs[first].cluster;) first--;
        if ((uint)first >= (uint)glyphs.Length) return -1;
        // From right to left the marks on a letter come first. They take no room.
        for (var letter = first; letter < glyphs.Length && glyphs[letter].cluster == glyphs[first].cluster; letter++)
            if (glyphs[letter].advanceX != 0) return run.glyphStart + letter;
        return run.glyphStart + first;
    }

    /// <summary>The characters that are drawn together with one, as in a ligature.</summary>
    public TextRange ClusterAt(int codepoint)
    {
        if (FindRun(codepoint) is not (>= 0 and var index)) return new(codepoint, 1);
        ref readonly var run = ref shapedRuns[index];
        var glyphs = shapedGlyphs.Span.Slice(run.glyphStart, run.glyphCount);
        var isRtl = run.direction == TextDirection.RightToLeft;
        var split = LineWriter.CountLeading(glyphs, isRtl, codepoint + 1);
        var (own, next) = isRtl ? (split, split - 1) : (split - 1, split);
        if ((uint)own >= (uint)glyphs.Length) return new(codepoint, 1);
        return TextRange.Between(glyphs[own].cluster, (uint)next < (uint)glyphs.Length ? glyphs[next].cluster : run.range.End);
    }

    /// <summary>Gives a letter another width and moves it. The marks on it, which take no room, go along.</summary>
    public void SetAdvance(int glyph, float advance, float shift = 0)
    {
        var glyphs = shapedGlyphs.Span;
        ref var letter = ref glyphs[glyph];
        // From left to right they follow their letter and are placed from its end, from right to left they stand before it.
        var (step, move) = IsRtlLevelAt(letter.cluster) ? (-1, shift) : (1, shift + letter.advanceX - advance);
        letter.advanceX = advance;
        letter.offsetX += shift;
        for (var mark = glyph + step; (uint)mark < (uint)glyphs.Length && glyphs[mark].advanceX == 0 && glyphs[mark].cluster == letter.cluster; mark += step)
            glyphs[mark].offsetX += move;
    }

    /// <summary>The paragraph that holds a character; -1 outside the text.</summary>
    public int ParagraphAt(int cp)
    {
        if ((uint)cp >= (uint)codepoints.count) return -1;
        var (low, high) = (0, paragraphs.count - 1);
        while (low < high)
        {
            var middle = (low + high + 1) >> 1;
            if (paragraphs[middle].cpStart <= cp) low = middle;
            else high = middle - 1;
        }
        return low;
    }

    public bool IsParagraphStart(int cp) => ParagraphAt(cp) is >= 0 and var paragraph && paragraphs[paragraph].cpStart == cp;
    public bool IsParagraphEnd(int cp) => ParagraphAt(cp - 1) is >= 0 and var paragraph && paragraphs[paragraph].CpEnd == cp;

    /// <summary>A box inside the text begins or ends here, and its lines with it.</summary>
    public bool IsFrameEdge(int cp)
    {
        foreach (ref readonly var frame in layoutFrames.Span)
            if (frame.cpStart == cp || frame.cpEnd == cp) return true;
        return false;
    }

    /// <summary>The first line that begins at a character or behind it.</summary>
    public int FirstLineFrom(int cp)
    {
        var (low, high) = (0, lines.count);
        while (low < high)
        {
            var middle = (low + high) >> 1;
            if (lines[middle].range.start < cp) low = middle + 1;
            else high = middle;
        }
        return low;
    }

    /// <summary>What tells the instance of a variable font behind an id from the others of the font.</summary>
    public long ResolveVarHash48(int fontId, GlyphoraFont.Core font) =>
        variationMap is not null && variationMap.TryGetValue(fontId, out var instance) ? instance.varHash48 : GlyphAtlas.DefaultVarHash(font.FontDataHash);

    /// <summary>Where the font behind an id stands on its axes; null for one without any.</summary>
    public HB.hb_variation_t[]? VariationsOf(int fontId, GlyphoraFont.Core? font) =>
        variationMap is not null && variationMap.TryGetValue(fontId, out var instance) ? instance.hbVariations : font?.DefaultHbVariations;

    /// <summary>The instance of another font that stands on its axes as the one behind an id does; 0 when the text has none.</summary>
    public long FindCompanionVarHash(int sourceFontId, int targetBaseFontHash)
    {
        if (variationMap is null || !variationMap.TryGetValue(sourceFontId, out var source) || source.hbVariations is not { } wanted) return 0;
        foreach (var instance in variationMap.Values)
            if (instance.baseFontHash == targetBaseFontHash && instance.hbVariations is { } own && HaveSameValues(own, wanted)) return instance.varHash48;
        return 0;
    }

    static bool HaveSameValues(HB.hb_variation_t[] a, HB.hb_variation_t[] b)
    {
        if (a.Length != b.Length) return false;
        for (var i = 0; i < a.Length; i++)
            if (a[i].tag != b[i].tag || a[i].value != b[i].value) return false;
        return true;
    }

    /// <summary>Sums the glyphs of each run up again after their advances were changed.</summary>
    public void RecomputeRunWidths()
    {
        SumRunWidths(shapedRuns.Span);
        SumRunWidths(orderedRuns.Span);
    }

    public void SumRunWidths(Span<ShapedRun> runs)
    {
        foreach (ref var run in runs)
        {
            var width = 0f;
            foreach (ref readonly var glyph in shapedGlyphs.Span.Slice(run.glyphStart, run.glyphCount)) width += glyph.advanceX;
            run.width = width;
        }
    }
}
