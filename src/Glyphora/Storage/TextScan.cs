/*
 * Turns UTF-16 or UTF-8 into code points and gathers from them the counts, flags and end
 * characters that a text block keeps as its summary. Both Summarize methods run a loop in which a
 * private decoder moves the position on, Classify adds the code point, and Finish completes the
 * flags. The UTF-8 methods share one decoder, so the lengths they count agree with the units that
 * decoding writes, also for malformed bytes. No state outlives a call: each starts at the first
 * byte, so reaching a late place costs a pass over what precedes it.
 */
namespace Halvane;

/// <summary>
/// Reads UTF-16 and UTF-8 text in one pass. A lone surrogate in UTF-16 is itself; a byte that UTF-8 doesn't allow is one U+FFFD.
/// </summary>
public static class TextScan
{
    const int Replacement = UnicodeData.ReplacementCharacter;

    public static TextScanResult Summarize(ReadOnlySpan<char> text, ScanProfile profile)
    {
        var result = new TextScanResult();
        for (var position = 0; position < text.Length;) Classify(ref result, DecodeUtf16(text, ref position), profile);
        return Finish(result, profile);
    }

    public static TextScanResult Summarize(ReadOnlySpan<byte> utf8, ScanProfile profile)
    {
        var result = new TextScanResult();
        for (var position = 0; position < utf8.Length;) Classify(ref result, DecodeUtf8(utf8, ref position), profile);
        return Finish(result, profile);
    }

    /// <summary>Decodes as much as fits, after leaving out so many UTF-16 units; returns the units written.</summary>
    public static int DecodeUtf8(ReadOnlySpan<byte> utf8, int skipChars, Span<char> destination)
    {
        var written = 0;
        for (var position = 0; position < utf8.Length && written < destination.Length;)
        {
            var size = UnicodeData.EncodeUtf16(DecodeUtf8(utf8, ref position), out var high, out var low);
            // The skip counts units, not code points: with 1 to skip before a pair, the high half
            // uses it up and the low half is written first. A destination with one place left gets
            // only the high half.
            if (skipChars-- <= 0) destination[written++] = high;
            if (size == 2 && skipChars-- <= 0 && written < destination.Length) destination[written++] = low;
            skipChars = Math.Max(skipChars, 0);
        }
        return written;
    }

    /// <summary>The length in UTF-16 of the first so many code points.</summary>
    public static int Utf8CharsForCodepoints(ReadOnlySpan<byte> utf8, int codepoints)
    {
        var chars = 0;
        for (var position = 0; position < utf8.Length && codepoints > 0; codepoints--) chars += SizeOf(DecodeUtf8(utf8, ref position));
        return chars;
    }

    /// <summary>How many code points it takes to reach so many UTF-16 units.</summary>
    public static int Utf8CodepointsForChars(ReadOnlySpan<byte> utf8, int chars)
    {
        var codepoints = 0;
        // A count that ends inside a pair takes in the whole pair: 1 unit of a pair gives 1 code
        // point.
        for (var position = 0; position < utf8.Length && chars > 0; codepoints++) chars -= SizeOf(DecodeUtf8(utf8, ref position));
        return codepoints;
    }

    /// <summary>LF, CR, the information separators, NEL and the paragraph separator; of CR LF only the LF counts.</summary>
    internal static bool IsSeparator(int codepoint) => codepoint is '\n' or '\r' or >= 0x1C and <= 0x1E or UnicodeData.NextLine or UnicodeData.ParagraphSeparator;

    internal static bool IsPair(int high, int low) => high is >= 0xD800 and <= 0xDBFF && low is >= 0xDC00 and <= 0xDFFF;

    static int SizeOf(int codepoint) => codepoint > UnicodeData.MaxBmp ? 2 : 1;

    static void Classify(ref TextScanResult result, int codepoint, ScanProfile profile)
    {
        result.chars += SizeOf(codepoint);
        result.codepoints++;
        result.flags |= codepoint < 128 ? profile.AsciiFlags[codepoint] : TextBlockFlags.NonAscii;
        // CR LF adds one: the CR counts when it is read, the LF after it doesn't. This needs
        // lastCodepoint to hold the previous character still, so it is set last.
        if (IsSeparator(codepoint) && !(codepoint == '\n' && result.lastCodepoint == '\r')) result.separators++;
        if (result.firstCodepoint < 0) result.firstCodepoint = codepoint;
        result.lastCodepoint = codepoint;
    }

    /// <summary>
    /// The table covers ASCII only, so whether NonAscii also means ParseTriggers is settled here,
    /// once for the whole text.
    /// </summary>
    static TextScanResult Finish(TextScanResult result, ScanProfile profile) => result with { flags = profile.EffectiveFlags(result.flags) };

    static int DecodeUtf16(ReadOnlySpan<char> text, ref int position)
    {
        var unit = text[position++];
        return position < text.Length && IsPair(unit, text[position]) ? char.ConvertToUtf32(unit, text[position++]) : unit;
    }

    static int DecodeUtf8(ReadOnlySpan<byte> text, ref int position)
    {
        var lead = text[position++];
        if (lead < 0x80) return lead;
        // How many bytes must follow, and the least value that needs so many.
        var (length, least) = lead switch
        {
            >= 0xC2 and <= 0xDF => (1, 0x80),
            >= 0xE0 and <= 0xEF => (2, 0x800),
            >= 0xF0 and <= 0xF4 => (3, 0x10000),
            _ => (0, 0),
        };
        // From here on, failure leaves the position just after the lead, so the next bytes are
        // read afresh: E2 82 41 gives U+FFFD twice, then 'A'.
        if (length == 0 || position + length > text.Length) return Replacement;

        // The shift binds before the mask: E2 keeps 0x2 under 0x0F, and 82 AC make it 0x82, then
        // 0x20AC.
        var codepoint = lead & 0x3F >> length;
        foreach (var next in text.Slice(position, length))
        {
            if ((next & 0xC0) != 0x80) return Replacement;
            codepoint = codepoint << 6 | next & 0x3F;
        }
        // Refuses longer forms than needed, such as E0 80 80 for 0, and encoded surrogates.
        if (codepoint < least || codepoint is >= 0xD800 and <= 0xDFFF or > UnicodeData.MaxCodepoint) return Replacement;
        position += length;
        return codepoint;
    }
}
