namespace Halvane;

// A run is cut into words and spaces. When every one was seen before, it is put together without the shaping engine.
static partial class Shaper
{
    struct WordTok
    {
        public int start, len;
        public long key;
        public RawShapedGlyph[]? glyphs;
        public int count;
        public bool hit, cacheable;

        /// <summary>Its glyphs in the run, and whether the run can be cut where it begins.</summary>
        public int firstGlyph;
        public bool isSafeToCut;
    }

    [ThreadStatic] static WordTok[]? tokScratch;

    /// <summary>
    /// As <see cref="ShapeInto"/>, for a run inside a whole text that is shaped in the context from <paramref name="ctxStart"/> to
    /// <paramref name="ctxEnd"/>.
    /// </summary>
    public static int ShapeWordCachedRun(
        ref PooledBuffer<ShapedGlyph> output, ReadOnlySpan<int> cp, int runStart, int runLength, int ctxStart, int ctxEnd,
        GlyphoraFontProvider fontProvider, int fontId, UnicodeScript script, TextDirection direction, float scale, int spacingOffsetUnits,
        float fakeBoldAdvancePx, byte language, HB.hb_variation_t[]? variations, byte[]? featureIds, HB.hb_feature_t[]? features, int featureCount,
        out float totalAdvance)
    {
        totalAdvance = 0;
        if (runLength == 0) return 0;
        var runEnd = runStart + runLength;
        // A mark with nothing to stand on is shown on a circle, but only where the whole text begins.
        var leftFree = IsContextFreeEdge(cp, runStart, -1, runStart, runEnd, ctxStart, ctxEnd) && !IsMark(cp[runStart]);
        var rightFree = IsContextFreeEdge(cp, runEnd, 1, runStart, runEnd, ctxStart, ctxEnd);
        var variationHash = variations is { Length: > 0 } ? HashVariations(variations) : 0;

        var tokens = EnsureTokScratch(runLength);
        var tokenCount = 0;
        var allHit = true;
        var knownSpace = -1;
        for (var position = runStart; position < runEnd;)
        {
            var length = 1;
            ref var token = ref tokens[tokenCount++];
            if (cp[position] != ' ')
            {
                length = cp[position..runEnd].IndexOf(' ');
                if (length < 0) length = runEnd - position;
            }
            else if (knownSpace >= 0 && featureIds is null)
            {
                // Every other token is a space, and one is like the other.
                token = tokens[knownSpace];
                token.start = position++;
                continue;
            }
            token = new WordTok { start = position, len = length };
            var featureSet = UniformFeatureSet(featureIds, position, position + length);
            token.cacheable = featureSet >= 0 && WordShapeCache.IsCacheableLength(length)
                && (position != runStart || leftFree) && (position + length != runEnd || rightFree);
            if (token.cacheable)
            {
                var neighbours = cp[position] == ' ' ? 0
                    : NeighbourAt(position - 1, runStart, runEnd, featureIds) | NeighbourAt(position + length, runStart, runEnd, featureIds) << 9;
                token.key = WordShapeCache.ComputeKey(
                    cp.Slice(position, length), fontId, variationHash, (byte)script, (byte)direction, language, (byte)featureSet, neighbours);
                // After one miss the run is shaped anyway.
                token.hit = (allHit || cp[position] == ' ') && WordShapeCache.TryGet(token.key, out token.glyphs, out token.count);
                if (token.hit && cp[position] == ' ') knownSpace = tokenCount - 1;
            }
            allHit &= token.hit;
            position += length;
        }

        if (allHit)
        {
            var raw = JoinWords(tokens.AsSpan(0, tokenCount), direction == TextDirection.RightToLeft);
            ApplyReadback(raw, ref output, cp, runEnd, scale, spacingOffsetUnits, fakeBoldAdvancePx, ResolveFont(fontProvider, fontId), 0, out totalAdvance);
            return raw.Length;
        }

        var count = ShapeInto(
            ref output, cp[ctxStart..ctxEnd], runStart - ctxStart, runLength, fontProvider, fontId, script, direction, scale, spacingOffsetUnits,
            fakeBoldAdvancePx, out totalAdvance, variations, features, featureCount, LanguageRegistry.GetHandle(language), ctxStart);
        if (count > 0) CacheSafeWords(tokens.AsSpan(0, tokenCount), rawScratch.AsSpan(0, count), ctxStart, direction == TextDirection.RightToLeft);
        return count;
    }

    /// <summary>The feature set of the space beside a word, or that the run ends there.</summary>
    static int NeighbourAt(int place, int runStart, int runEnd, byte[]? featureIds) =>
        place < runStart || place >= runEnd ? 1 << 8 : featureIds is null ? 0 : featureIds[place];

    /// <summary>The glyphs that the engine would give for the words together, their clusters counted in the text.</summary>
    static Span<RawShapedGlyph> JoinWords(ReadOnlySpan<WordTok> tokens, bool isRightToLeft)
    {
        var count = 0;
        foreach (ref readonly var token in tokens) count += token.count;
        var raw = EnsureRawScratch(count).AsSpan(0, count);
        var next = 0;
        for (var i = 0; i < tokens.Length; i++)
        {
            ref readonly var token = ref tokens[isRightToLeft ? tokens.Length - 1 - i : i];
            foreach (ref readonly var glyph in token.glyphs.AsSpan(0, token.count))
            {
                raw[next] = glyph;
                raw[next++].cluster += token.start;
            }
        }
        return raw;
    }

    /// <summary>Keeps the words of the run just shaped that can be cut out of it, once they are seen a second time.</summary>
    static void CacheSafeWords(Span<WordTok> tokens, ReadOnlySpan<RawShapedGlyph> raw, int ctxStart, bool isRightToLeft)
    {
        // The glyphs stand as they are seen: those of each word side by side, the words of a right-to-left run from the last to the first.
        var next = 0;
        for (var i = 0; i < tokens.Length; i++)
        {
            ref var token = ref tokens[isRightToLeft ? tokens.Length - 1 - i : i];
            var start = token.start - ctxStart;
            token.firstGlyph = next;
            token.isSafeToCut = false;
            for (; next < raw.Length && raw[next].cluster >= start && raw[next].cluster < start + token.len; next++)
                if (raw[next].cluster == start) token.isSafeToCut = (raw[next].flags & (int)HB.GLYPH_FLAG_UNSAFE_TO_BREAK) == 0;
            if (!token.hit) token.count = next - token.firstGlyph;
        }

        for (var i = 0; i < tokens.Length; i++)
        {
            ref readonly var token = ref tokens[i];
            if (!token.cacheable || token.hit || i > 0 && !token.isSafeToCut || i + 1 < tokens.Length && !tokens[i + 1].isSafeToCut) continue;
            if (!WordShapeCache.Admit(token.key) || WordShapeCache.TryGet(token.key, out _, out _)) continue;
            var word = raw.Slice(token.firstGlyph, token.count).ToArray();
            foreach (ref var glyph in word.AsSpan()) glyph.cluster -= token.start - ctxStart;
            WordShapeCache.Store(token.key, word, word.Length);
        }
    }

    /// <summary>Whether the letters on both sides of a run's edge are such that they never join.</summary>
    static bool IsContextFreeEdge(ReadOnlySpan<int> cp, int edge, int outward, int runStart, int runEnd, int ctxStart, int ctxEnd)
    {
        var (outside, inside) = outward < 0 ? (edge - 1, edge) : (edge, edge - 1);
        return !NearestJoins(cp, outside, outward, ctxStart, ctxEnd) || !NearestJoins(cp, inside, -outward, runStart, runEnd);
    }

    static bool IsMark(int codepoint) =>
        UnicodeData.Provider.GetGeneralCategory(codepoint) is GeneralCategory.Mn or GeneralCategory.Mc or GeneralCategory.Me;

    static bool NearestJoins(ReadOnlySpan<int> cp, int from, int step, int start, int end)
    {
        for (var i = from; i >= start && i < end; i += step)
        {
            var type = UnicodeData.Provider.GetJoiningType(cp[i]);
            if (type != JoiningType.Transparent) return type != JoiningType.NonJoining;
        }
        return false;
    }

    /// <summary>The one feature set of a range; -1 when there are several.</summary>
    static int UniformFeatureSet(byte[]? featureIds, int start, int end)
    {
        if (featureIds is null) return 0;
        var first = featureIds[start];
        return featureIds.AsSpan(start, end - start).ContainsAnyExcept(first) ? -1 : first;
    }

    static int HashVariations(HB.hb_variation_t[] variations)
    {
        var hash = 17;
        foreach (ref readonly var variation in variations.AsSpan())
        {
            hash = hash * 31 + (int)variation.tag;
            hash = hash * 31 + BitConverter.SingleToInt32Bits(variation.value);
        }
        return hash & int.MaxValue;
    }

    static WordTok[] EnsureTokScratch(int count) =>
        tokScratch is { } scratch && scratch.Length >= count ? scratch : tokScratch = new WordTok[Math.Max(count, 32)];
}
