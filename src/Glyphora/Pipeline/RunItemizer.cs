using System.Runtime.InteropServices;

namespace Halvane;

/// <summary>Cuts text into runs that are shaped at once: of one direction, language, script and font.</summary>
readonly ref struct RunItemizer
{
    public const int LongInvisibleRow = 256;

    public required CharacterFonts Fonts { get; init; }
    public required ReadOnlySpan<int> Codepoints { get; init; }
    public required ReadOnlySpan<byte> Levels { get; init; }
    public required ReadOnlySpan<UnicodeScript> Scripts { get; init; }
    public required ReadOnlySpan<bool> GraphemeBreaks { get; init; }
    public ReadOnlySpan<byte> Hidden { get; init; }

    /// <summary>The fonts found for the characters before. Without them, a space stays with the text before it.</summary>
    public int[]? FoundFonts { get; init; }

    // What the text asks for at each character; null where it asks for nothing.
    public byte[]? Languages { get; init; }
    public int[]? AskedFonts { get; init; }

    /// <summary>The font asked for all characters alike, without <see cref="AskedFonts"/>.</summary>
    public int AskedFont { get; init; }

    /// <summary>Appends the runs of a range in their order in the text.</summary>
    public void Itemize(int rangeStart, int rangeEnd, ref PooledBuffer<TextRun> output)
    {
        // The loops go faster over locals.
        var (fonts, foundFonts, languages) = (Fonts, FoundFonts, Languages);
        var cp = Codepoints;
        var levels = Levels;
        var scripts = Scripts;
        var graphemeBreaks = GraphemeBreaks;
        var hidden = Hidden;
        var isPlain = foundFonts is not null && languages is null && hidden.IsEmpty;
        for (var start = rangeStart; start < rangeEnd; start++)
        {
            if (IsExcluded(cp, hidden, start)) continue;
            var run = new TextRun
            {
                bidiLevel = levels[start], language = fonts.LanguageAt(languages, start), script = scripts[start],
                fontId = FontAt(start, rangeEnd),
            };
            var hasRealScript = IsRealScript(run.script);

            var j = start + 1;
            if (isPlain)
            {
                // Letters of ASCII need no look each.
                var length = LengthOf(cp[j..rangeEnd].IndexOfAnyExceptInRange(' ', '~'), rangeEnd - j);
                length = LengthOf(foundFonts.AsSpan(j, length).IndexOfAnyExcept(run.fontId), length);
                length = LengthOf(levels.Slice(j, length).IndexOfAnyExcept(run.bidiLevel), length);
                length = LengthOf(MemoryMarshal.AsBytes(scripts.Slice(j, length)).IndexOfAnyExcept((byte)run.script), length);
                // The last one may begin an emoji.
                j += Math.Max(0, length - 1);
            }
            for (; j < rangeEnd; j++)
            {
                // Most of any text goes on as it is.
                if (isPlain && foundFonts![j] == run.fontId && levels[j] == run.bidiLevel && scripts[j] == run.script && graphemeBreaks[j + 1]
                    && cp[j] < UnicodeData.EmojiRangeThreshold && !UnicodeData.IsMandatoryBreakChar(cp[j])) continue;
                if (!graphemeBreaks[j])
                {
                    if (foundFonts is null || foundFonts[j] == 0 || foundFonts[j] == run.fontId) continue;
                    AddRun(ref output, run, cp, start, j);
                    (start, run.fontId) = (j, foundFonts[j]);
                    continue;
                }
                if (IsExcluded(cp, hidden, j)) break;

                var (level, language, script, font) = (levels[j], fonts.LanguageAt(languages, j), scripts[j], FontAt(j, rangeEnd));
                var isReal = IsRealScript(script);
                var scriptBreak = script != run.script && isReal && hasRealScript;
                if (foundFonts is null && font != run.fontId && level == run.bidiLevel && !scriptBreak && language == run.language
                    && IsSpace(cp[j]) && !IsBehindSymbol(cp, graphemeBreaks, j) && !EmojiFont.IsSystemEmojiFont(fonts.Provider.GetFont(run.fontId)))
                    font = run.fontId;

                if (scriptBreak || level != run.bidiLevel || language != run.language || font != run.fontId)
                {
                    AddRun(ref output, run, cp, start, j);
                    start = j;
                    (run.bidiLevel, run.language, run.fontId) = (level, language, font);
                    if (isReal) (run.script, hasRealScript) = (script, true);
                }
                else if (isReal) (run.script, hasRealScript) = (script, true);
            }
            AddRun(ref output, run, cp, start, j);
            start = j;
        }

        static int LengthOf(int firstOther, int all) => firstOther < 0 ? all : firstOther;
    }

    /// <summary>Emoji take a colour font, everything else the font found before, or one found now.</summary>
    int FontAt(int start, int rangeEnd)
    {
        var cluster = Codepoints[start..NextClusterStart(GraphemeBreaks, start + 1, rangeEnd)];
        if (IsEmoji(cluster)) return Fonts.Provider.ResolveColorClusterFontId(cluster);
        if (FoundFonts is { } found && found[start] != 0) return found[start];
        return Fonts.Provider.ResolveSequence(cluster, Fonts.LanguageAt(Languages, start), AskedFonts?[start] ?? AskedFont, default, out var instance)
            ? instance.fontId : Fonts.Provider.PrimaryFontId;
    }

    /// <summary>Of a long row of invisible characters only the ends are shaped: the engine takes the square of its length to drop them.</summary>
    static void AddRun(ref PooledBuffer<TextRun> output, TextRun run, ReadOnlySpan<int> cp, int start, int end)
    {
        const int Kept = LongInvisibleRow / 4;
        for (var probe = start + LongInvisibleRow - 1; probe < end; probe += LongInvisibleRow)
        {
            if (!UnicodeData.IsDefaultIgnorable(cp[probe])) continue;
            var (from, to) = (probe, probe + 1);
            while (from > start && UnicodeData.IsDefaultIgnorable(cp[from - 1])) from--;
            while (to < end && UnicodeData.IsDefaultIgnorable(cp[to])) to++;
            if (to - from < LongInvisibleRow) continue;
            output.Add(run with { range = new(start, from + Kept - start) });
            (start, probe) = (to - Kept, to - 1);
        }
        run.range = new TextRange(start, end - start);
        output.Add(run);
    }

    public static int NextClusterStart(ReadOnlySpan<bool> graphemeBreaks, int from, int end)
    {
        while (from < end && !graphemeBreaks[from]) from++;
        return Math.Min(from, end);
    }

    /// <summary>Nothing is shaped for line ends and collapsed text.</summary>
    public static bool IsExcluded(ReadOnlySpan<int> cp, ReadOnlySpan<byte> hidden, int index) =>
        UnicodeData.IsMandatoryBreakChar(cp[index]) || HiddenClusterBits.IsHidden(hidden, index, HiddenClusterBits.Collapse);

    public static bool IsSpace(int cp) => UnicodeData.GetGeneralCategory(cp) == GeneralCategory.Zs;

    /// <summary>A sign, an icon of a font of its own, or a character that a picture or a formula stands for.</summary>
    public static bool IsSymbol(int cp) =>
        UnicodeData.GetGeneralCategory(cp) is GeneralCategory.So or GeneralCategory.Sm or GeneralCategory.Sc or GeneralCategory.Sk or GeneralCategory.Co;

    public static bool IsBehindSymbol(ReadOnlySpan<int> cp, ReadOnlySpan<bool> graphemeBreaks, int index)
    {
        do index--;
        while (index > 0 && !graphemeBreaks[index]);
        return IsSymbol(cp[index]);
    }

    public static bool IsEmoji(ReadOnlySpan<int> cluster)
    {
        if (cluster is [< UnicodeData.EmojiRangeThreshold]) return false;
        // The font last: the first to ask has it looked for.
        return (cluster.Length > 1 ? EmojiSequenceClassifier.IsEmojiCluster(cluster) : IsSingleCodepointEmoji(cluster[0])) && EmojiFont.IsAvailable;
    }

    static bool IsSingleCodepointEmoji(int cp) =>
        !UnicodeData.IsRegionalIndicator(cp) && (UnicodeData.IsEmojiPresentation(cp) || UnicodeData.IsExtendedPictographic(cp));

    static bool IsRealScript(UnicodeScript script) => script is not (UnicodeScript.Common or UnicodeScript.Inherited);
}
