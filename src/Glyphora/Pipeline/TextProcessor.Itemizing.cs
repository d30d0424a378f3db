/*
 * Cuts a range of text into runs that share font, script, direction level and language.
 * ItemizeRuns walks over the grapheme clusters, asks GetFontIdForCluster for their fonts and hands
 * each finished stretch to AddRun, which may split it again around long invisible rows. Line
 * endings and collapsed text end a run and belong to none. Plain text with fonts already found
 * takes a shortcut that must give the same runs as the full comparison.
 */
using System.Runtime.InteropServices;

namespace Halvane;

// Cutting text into runs that are shaped at once.
partial class TextProcessor
{
    internal const int LongInvisibleRow = 256;

    /// <summary>
    /// Appends the runs of a range in their order in the text. The overrides are the fonts found for the characters before; without them,
    /// a space stays with the text before it.
    /// </summary>
    internal void ItemizeRuns(
        int rangeStart, int rangeEnd, ReadOnlySpan<int> cp, ReadOnlySpan<byte> levels, ReadOnlySpan<UnicodeScript> scripts,
        ReadOnlySpan<bool> graphemeBreaks, byte[]? langData, int[]? fontData, int[]? overrides, ReadOnlySpan<byte> hidden,
        ref PooledBuffer<TextRun> output, int uniformFontOverride = 0)
    {
        // The shortcuts compare neither language nor hidden bits, so they are only open when
        // neither can differ.
        var isPlain = overrides is not null && langData is null && hidden.IsEmpty;
        for (var start = rangeStart; start < rangeEnd; start++)
        {
            if (IsExcluded(cp, hidden, start)) continue;
            var run = new TextRun
            {
                bidiLevel = levels[start], language = LanguageAt(langData, start), script = scripts[start],
                fontId = FontAt(start, cp, graphemeBreaks),
            };
            var hasRealScript = IsRealScript(run.script);

            var j = start + 1;
            if (isPlain)
            {
                // Letters of ASCII need no look each.
                var length = LengthOf(cp[j..rangeEnd].IndexOfAnyExceptInRange(' ', '~'), rangeEnd - j);
                // Each search looks only within what the one before left, so length ends as the
                // stretch where all of them agree.
                length = LengthOf(overrides.AsSpan(j, length).IndexOfAnyExcept(run.fontId), length);
                length = LengthOf(levels.Slice(j, length).IndexOfAnyExcept(run.bidiLevel), length);
                // Positions found in bytes are positions in the text only as long as UnicodeScript
                // is one byte wide.
                length = LengthOf(MemoryMarshal.AsBytes(scripts.Slice(j, length)).IndexOfAnyExcept((byte)run.script), length);
                // The last one may begin an emoji.
                j += Math.Max(0, length - 1);
            }
            for (; j < rangeEnd; j++)
            {
                // Most of any text goes on as it is.
                if (isPlain && overrides![j] == run.fontId && levels[j] == run.bidiLevel && scripts[j] == run.script && graphemeBreaks[j + 1]
                    && cp[j] < UnicodeData.EmojiRangeThreshold && !UnicodeData.IsMandatoryBreakChar(cp[j])) continue;
                if (!graphemeBreaks[j])
                {
                    // Inside a cluster a run is cut only where an override names another font.
                    // Script, level and language carry over to the new piece.
                    if (overrides is null || overrides[j] == 0 || overrides[j] == run.fontId) continue;
                    AddRun(ref output, run, cp, start, j);
                    (start, run.fontId) = (j, overrides[j]);
                    continue;
                }
                if (IsExcluded(cp, hidden, j)) break;

                var (level, language, script, font) = (levels[j], LanguageAt(langData, j), scripts[j], FontAt(j, cp, graphemeBreaks));
                var isReal = IsRealScript(script);
                // Common and Inherited characters never cut a run by script. Latin, Common, Latin,
                // Greek gives one run of three and a cut before the Greek.
                var scriptBreak = script != run.script && isReal && hasRealScript;
                // A space that resolves to another font would split the words around it, so it
                // takes the run's font if nothing else differs. After an emoji font it keeps its
                // own.
                if (overrides is null && font != run.fontId && level == run.bidiLevel && !scriptBreak && language == run.language
                    && IsSpaceSeparator(cp[j]) && !EmojiFont.IsSystemEmojiFont(fontProvider.GetFont(run.fontId)))
                    font = run.fontId;

                if (scriptBreak || level != run.bidiLevel || language != run.language || font != run.fontId)
                {
                    AddRun(ref output, run, cp, start, j);
                    start = j;
                    (run.bidiLevel, run.language, run.fontId) = (level, language, font);
                    // A run that begins with a Common or Inherited character keeps the script of
                    // the run before it, until a real one comes.
                    if (isReal) (run.script, hasRealScript) = (script, true);
                }
                else if (isReal) (run.script, hasRealScript) = (script, true);
            }
            AddRun(ref output, run, cp, start, j);
            // The loop's own increment then steps past j, which is either an excluded character or
            // the end of the range.
            start = j;
        }

        static int LengthOf(int firstOther, int all) => firstOther < 0 ? all : firstOther;

        // The cluster is cut off at the end of the range. Where fontData is given, its entry
        // replaces the uniform font, even if it is 0.
        int FontAt(int at, ReadOnlySpan<int> cp, ReadOnlySpan<bool> graphemeBreaks) => GetFontIdForCluster(
            cp, at, FindNextClusterStart(graphemeBreaks, at + 1, rangeEnd), fontProvider, overrides, LanguageAt(langData, at),
            fontData is null ? uniformFontOverride : fontData[at]);
    }

    /// <summary>
    /// A 0 in the data means that no language is set there, and the one from the settings applies.
    /// </summary>
    byte LanguageAt(byte[]? langData, int index) => langData is not null && langData[index] != 0 ? langData[index] : cachedSettingsLanguageIndex;

    /// <summary>Of a long row of invisible characters only the ends are shaped: the engine takes the square of its length to drop them.</summary>
    static void AddRun(ref PooledBuffer<TextRun> output, TextRun run, ReadOnlySpan<int> cp, int start, int end)
    {
        const int Kept = LongInvisibleRow / 4;
        // Looking at every 256th character is enough, as no row of 256 fits between two probes.
        // With 1000 characters of which 100 to 899 are invisible, the probe at 255 finds the row;
        // the runs become 0 to 163 and 836 to 999, and the 672 between are left out.
        for (var probe = start + LongInvisibleRow - 1; probe < end; probe += LongInvisibleRow)
        {
            if (!UnicodeData.IsDefaultIgnorable(cp[probe])) continue;
            var (from, to) = (probe, probe + 1);
            while (from > start && UnicodeData.IsDefaultIgnorable(cp[from - 1])) from--;
            while (to < end && UnicodeData.IsDefaultIgnorable(cp[to])) to++;
            if (to - from < LongInvisibleRow) continue;
            // The next piece starts 64 characters before the row's end, and probing goes on behind
            // the row, so the kept tail isn't examined again.
            output.Add(run with { range = new(start, from + Kept - start) });
            (start, probe) = (to - Kept, to - 1);
        }
        run.range = new TextRange(start, end - start);
        output.Add(run);
    }

    static bool IsExcluded(ReadOnlySpan<int> cp, ReadOnlySpan<byte> hidden, int index) =>
        UnicodeData.IsMandatoryBreakChar(cp[index]) || IsShapingExcluded(hidden, index);

    static bool IsShapingExcluded(ReadOnlySpan<byte> hidden, int index) => HiddenClusterBits.IsHidden(hidden, index, HiddenClusterBits.Collapse);

    static bool IsRealScript(UnicodeScript script) => script is not (UnicodeScript.Common or UnicodeScript.Inherited);

    static bool IsSpaceSeparator(int cp) => UnicodeData.GetGeneralCategory(cp) == GeneralCategory.Zs;

    /// <summary>Emoji take a colour font, everything else the font found before, or one found now.</summary>
    static int GetFontIdForCluster(
        ReadOnlySpan<int> cp, int start, int end, GlyphoraFontProvider provider, int[]? resolvedOverrides, byte language, int fontOverride)
    {
        var cluster = cp[start..end];
        // Comes before the overrides, so a font found earlier doesn't keep an emoji from its
        // colour font.
        if (IsEmojiClusterForResolution(cluster)) return provider.ResolveColorClusterFontId(cluster);
        // 0 means that no font was found before; the cluster is then resolved here, with the
        // primary font as the last resort.
        if (resolvedOverrides is not null && resolvedOverrides[start] != 0) return resolvedOverrides[start];
        return provider.ResolveSequence(cluster, language, fontOverride, default, out var instance) ? instance.fontId : provider.PrimaryFontId;
    }

    static bool IsEmojiClusterForResolution(ReadOnlySpan<int> cluster)
    {
        if (cluster is [< UnicodeData.EmojiRangeThreshold]) return false;
        // The font last: the first to ask has it looked for.
        return (cluster.Length > 1 ? EmojiSequenceClassifier.IsEmojiCluster(cluster) : IsSingleCodepointEmoji(cluster[0])) && EmojiFont.IsAvailable;
    }

    /// <summary>
    /// A regional indicator alone is no emoji, since a flag takes a pair of them.
    /// </summary>
    static bool IsSingleCodepointEmoji(int cp) =>
        !UnicodeData.IsRegionalIndicator(cp) && (UnicodeData.IsEmojiPresentation(cp) || UnicodeData.IsExtendedPictographic(cp));
}
