/*
 * Answers questions about code points and converts between UTF-16 indexes and code-point indexes.
 * Lookups that need the data go through Provider, which reads it from an embedded resource on
 * first use; the tests against constants and the UTF-16 helpers work without it. In counting and
 * mapping, a lone surrogate is one code point of one unit. SizeAt sets that rule for decoding and
 * for both mappings, so their results agree.
 */
using System.Runtime.CompilerServices;
using static Halvane.GeneralCategory;

namespace Halvane;

/// <summary>The way to character properties and to the small steps between UTF-16 and code points.</summary>
public static partial class UnicodeData
{
    static UnicodeDataProvider? provider;

    /// <summary>
    /// Takes no lock; Load settles the race between threads. If loading throws, the field stays
    /// null and the next access tries again.
    /// </summary>
    public static UnicodeDataProvider Provider => provider ?? Load();

    public static bool IsInitialized => provider is not null;

    /// <summary>
    /// Brings the cost of loading, or its failure, forward to a moment that the caller chooses.
    /// </summary>
    public static void EnsureInitialized() => _ = Provider;

    static UnicodeDataProvider Load()
    {
        using var stream = typeof(UnicodeData).Assembly.GetManifestResourceStream("UnicodeData")
            ?? throw new InvalidOperationException("UnicodeData not found at Resources/UnicodeData.bytes.");
        var data = new byte[stream.Length];
        // Throws when the stream ends early, so a provider is never built from half-filled data.
        stream.ReadExactly(data);
        // Two threads may both come here first; one of the two equal providers stays.
        return Interlocked.CompareExchange(ref provider, new(data), null) ?? provider;
    }

    public static int GetSimpleUppercase(int codePoint) => Provider.GetSimpleUppercase(codePoint);
    public static int GetSimpleLowercase(int codePoint) => Provider.GetSimpleLowercase(codePoint);
    public static int GetSimpleTitlecase(int codePoint) => Provider.GetSimpleTitlecase(codePoint);
    public static GeneralCategory GetGeneralCategory(int codePoint) => Provider.GetGeneralCategory(codePoint);
    public static UnicodeScript GetScript(int codePoint) => Provider.GetScript(codePoint);
    public static bool IsExtendedPictographic(int codePoint) => Provider.IsExtendedPictographic(codePoint);
    public static bool IsEmojiPresentation(int codePoint) => Provider.IsEmojiPresentation(codePoint);
    public static bool IsEmojiModifierBase(int codePoint) => Provider.IsEmojiModifierBase(codePoint);
    public static bool IsDefaultIgnorable(int codePoint) => Provider.IsDefaultIgnorable(codePoint);
    public static bool IsLetter(int codePoint) => GetGeneralCategory(codePoint) is Lu or Ll or Lt or Lm or Lo;

    /// <summary>Line ends, control and format characters have no glyph and miss none.</summary>
    public static bool HasNoGlyph(int codePoint) => GetGeneralCategory(codePoint) is Zl or Zp or Cc or Cf;

    /// <summary>
    /// Narrower than IsMandatoryBreakChar: carriage return, vertical tab, form feed and next line
    /// don't count here.
    /// </summary>
    public static bool IsLineBreak(int codePoint) => codePoint is LineFeed or LineSeparator or ParagraphSeparator;
    /// <summary>
    /// Must accept the same characters as MandatoryBreaks, because StripMandatoryBreaks searches
    /// with the one and filters with the other.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static bool IsMandatoryBreakChar(int codePoint) =>
        codePoint is >= LineFeed and <= CarriageReturn or NextLine or LineSeparator or ParagraphSeparator;
    public static bool IsC0ControlOrDelete(int codePoint) => codePoint is < Space or Delete;
    public static bool IsRegionalIndicator(int codePoint) => codePoint is >= RegionalIndicatorStart and <= RegionalIndicatorEnd;
    public static bool IsKeycapBase(int codePoint) => codePoint is NumberSign or Asterisk or >= DigitZero and <= DigitNine;
    public static bool IsEmojiModifier(int codePoint) => codePoint is >= EmojiModifierStart and <= EmojiModifierEnd;
    public static bool IsTagSequenceCodepoint(int codePoint) => codePoint is >= TagSequenceStart and <= TagSequenceEnd;
    /// <summary>
    /// A code point below the start wraps to a huge unsigned number, so one comparison checks both
    /// ends.
    /// </summary>
    public static bool IsInCommonEmojiRange(int codePoint) => (uint)(codePoint - CommonEmojiRangeStart) < CommonEmojiRangeSize;
    /// <summary>
    /// The range check comes before the cast, which would otherwise cut 0x10020 down to a space.
    /// </summary>
    public static bool IsWhiteSpace(int codePoint) => (uint)codePoint <= MaxBmp && char.IsWhiteSpace((char)codePoint);

    public static bool IsCrlfAt(ReadOnlySpan<char> text, int index) => index + 1 < text.Length && text[index] == '\r' && text[index + 1] == '\n';
    public static bool IsCrlfAt(ReadOnlySpan<int> codePoints, int index) =>
        index + 1 < codePoints.Length && codePoints[index] == CarriageReturn && codePoints[index + 1] == LineFeed;

    /// <summary>A space that justified text may widen.</summary>
    public static bool IsJustifiableWordSeparator(int codePoint) => codePoint switch
    {
        Tab or Space or 0x3000 => true,
        NoBreakSpace or 0x2007 or 0x202F => false,
        _ => GetGeneralCategory(codePoint) == Zs,
    };

    /// <summary>A surrogate pair counts once, and so does a surrogate that lacks its other half.</summary>
    public static int CountCodepoints(ReadOnlySpan<char> text)
    {
        // Starts from the number of units and takes one off for each whole pair, so four units
        // with one pair make three code points.
        var count = text.Length;
        while (text.IndexOfAnyInRange('\uD800', '\uDBFF') is >= 0 and var high)
        {
            text = text[(high + 1)..];
            // Only the high surrogate has been passed here, because the unit after it may be
            // another high surrogate that starts a real pair.
            if (text.IsEmpty || !char.IsLowSurrogate(text[0])) continue;
            text = text[1..];
            count--;
        }
        return count;
    }

    /// <summary>Units that the code point at an index takes: 2 for a whole surrogate pair, else 1.</summary>
    public static int SizeAt(ReadOnlySpan<char> text, int index) =>
        index + 1 < text.Length && char.IsSurrogatePair(text[index], text[index + 1]) ? 2 : 1;

    /// <summary>
    /// A lone surrogate comes back as the replacement character with size 1, so a loop that adds
    /// size always moves on.
    /// </summary>
    public static uint DecodeAt(ReadOnlySpan<char> text, int index, out int size)
    {
        size = SizeAt(text, index);
        return (uint)(size == 2 ? char.ConvertToUtf32(text[index], text[index + 1])
            : char.IsSurrogate(text[index]) ? ReplacementCharacter
            : text[index]);
    }

    public static int EncodeUtf16(int codePoint, out char high, out char low)
    {
        if (codePoint <= MaxBmp)
        {
            (high, low) = ((char)codePoint, '\0');
            return 1;
        }
        (high, low) = ((char)((codePoint >> 10) + 0xD7C0), (char)(0xDC00 | codePoint & 0x3FF));
        // 0xD7C0 is 0xD800 less 0x40, which takes off the 0x10000 that surrogate pairs don't
        // encode. U+1F600 gives 0x7D + 0xD7C0 = 0xD83D and 0xDC00 | 0x200 = 0xDE00.
        return 2;
    }

    public static int EncodeUtf16(int codePoint, Span<char> destination, int at)
    {
        // The first unit goes straight into the destination, so a code point above the BMP needs
        // room for two units from at on.
        var size = EncodeUtf16(codePoint, out destination[at], out var low);
        if (size == 2) destination[at + 1] = low;
        return size;
    }

    /// <summary>For ascending UTF-16 indexes: how many code points begin before each.</summary>
    public static void MapCharsToCodepoints(ReadOnlySpan<char> text, ReadOnlySpan<int> charIndices, Span<int> codepoints)
    {
        // Both counters run on from one index to the next, which makes this a single pass but
        // requires ascending input. With a pair at units 1 and 2, the indexes 0 1 2 3 map to 0 1 2
        // 2: an index inside the pair already counts it.
        var (at, count) = (0, 0);
        for (var i = 0; i < charIndices.Length; i++)
        {
            for (var end = Math.Min(charIndices[i], text.Length); at < end; count++) at += SizeAt(text, at);
            codepoints[i] = count;
        }
    }

    /// <summary>For ascending code-point indexes: where each begins in the UTF-16 text.</summary>
    public static void MapCodepointsToChars(ReadOnlySpan<char> text, ReadOnlySpan<int> codepoints, Span<int> charIndices)
    {
        var (at, count) = (0, 0);
        for (var i = 0; i < codepoints.Length; i++)
        {
            // Stops at the text's end, so a target beyond the last code point maps to the text's
            // length.
            for (var target = codepoints[i]; count < target && at < text.Length; count++) at += SizeAt(text, at);
            charIndices[i] = at;
        }
    }

    /// <summary>
    /// CR LF must be replaced before the lone CR, or each pair would become two line feeds. Text
    /// without a CR comes back as the same string.
    /// </summary>
    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(text))]
    public static string? NormalizeNewlines(string? text) =>
        text is null || !text.Contains('\r') ? text : text.Replace("\r\n", "\n").Replace('\r', '\n');

    /// <summary>Writes the text with every CR LF and every lone CR as one LF; returns the units written.</summary>
    public static int NormalizeNewlines(ReadOnlySpan<char> source, Span<char> destination)
    {
        // The output is never longer than the source, so a destination of the source's length is
        // enough.
        var written = 0;
        for (var i = 0; i < source.Length; i++)
        {
            // Steps over the CR of a pair, so that the line below writes its LF once.
            if (IsCrlfAt(source, i)) i++;
            destination[written++] = source[i] == '\r' ? '\n' : source[i];
        }
        return written;
    }

    /// <summary>
    /// Each of these characters is a single UTF-16 unit outside the surrogates, so filtering by
    /// unit can't tear a pair apart. Text without any is returned as it is, and null stays null.
    /// </summary>
    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(text))]
    public static string? StripMandatoryBreaks(string? text) =>
        text is null || text.AsSpan().IndexOfAny(MandatoryBreaks) < 0 ? text : string.Concat(text.Where(unit => !IsMandatoryBreakChar(unit)));

    static readonly System.Buffers.SearchValues<char> MandatoryBreaks = System.Buffers.SearchValues.Create("\n\v\f\r\u0085\u2028\u2029");
}
