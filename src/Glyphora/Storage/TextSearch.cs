/*
 * Cuts a text into pieces and feeds them in order to one SeenText, which is made from the query;
 * the matches it gives out go into the caller's span. Every piece added is followed by
 * TakeMatches, with isEnd set once the text is used up. FindAll takes code points as they are,
 * while FindAllInDocument first decodes the blocks of a Rope in rented arrays. RangeText turns a
 * range back into a string.
 */
namespace Halvane;

/// <summary>Finds a string in a text; matches are in code points and don't overlap. What looks the same is the same: see <see cref="SeenText"/>.</summary>
public static class TextSearch
{
    /// <summary>Returns how many of the results were filled; the search ends when they are full.</summary>
    public static int FindAll(ReadOnlySpan<int> text, ReadOnlySpan<char> query, StringComparison comparison, Span<TextRange> results)
    {
        if (query.IsEmpty || results.IsEmpty) return 0;
        using var seen = new SeenText(query, IsIgnoreCase(comparison));
        var count = 0;
        for (var start = 0; start < text.Length && count < results.Length; start += TextBlock.MaxChars)
        {
            // The last piece takes what is left: 2.5 times MaxChars makes three pieces, the third
            // half as long.
            var length = Math.Min(TextBlock.MaxChars, text.Length - start);
            seen.Add(text.Slice(start, length), start);
            // Only the free rest of the results is handed over, so that earlier matches stay.
            count += seen.TakeMatches(results[count..], isEnd: start + length == text.Length);
        }
        return count;
    }

    /// <summary>Reads one block after the other.</summary>
    public static int FindAllInDocument(Rope document, ReadOnlySpan<char> query, StringComparison comparison, Span<TextRange> results)
    {
        if (query.IsEmpty || results.IsEmpty) return 0;
        using var seen = new SeenText(query, IsIgnoreCase(comparison));
        var units = ArrayPool<char>.Rent(TextBlock.MaxChars);
        // One place for each UTF-16 unit is enough, as a code point takes at least one unit.
        var text = ArrayPool<int>.Rent(TextBlock.MaxChars);
        try
        {
            var count = 0;
            for (var block = 0; block < document.BlockCount && count < results.Length; block++)
            {
                var piece = (ReadOnlySpan<char>)units.AsSpan(0, document.CopyChars(document.BlockCharStart(block), document.BlockCharCount(block), units));
                var start = document.BlockCodepointStart(block);
                // Where IsAbsentFrom rules the block out, only its two ends are decoded, for
                // matches that cross into a neighbouring block. With a margin of 10 and 1000 units
                // these are units 0 to 9 and 990 to 999; the length test keeps them from
                // overlapping.
                if (piece.Length > 2 * seen.Margin && seen.IsAbsentFrom(piece))
                {
                    seen.Add(text.AsSpan(0, Decode(piece[..seen.Margin], text)), start);
                    count += seen.TakeMatches(results[count..], isEnd: false);
                    seen.Skip();
                    start += piece.Length - seen.Margin;
                    piece = piece[^seen.Margin..];
                }
                seen.Add(text.AsSpan(0, Decode(piece, text)), start);
                count += seen.TakeMatches(results[count..], isEnd: block == document.BlockCount - 1);
            }
            return count;
        }
        finally
        {
            ArrayPool<char>.Return(units);
            ArrayPool<int>.Return(text);
        }
    }

    /// <summary>The UTF-16 string of a range of code points.</summary>
    public static string RangeText(ReadOnlySpan<int> text, TextRange range)
    {
        // Subtracting avoids the overflow of start + length: with 10 code points, start 5 and
        // length int.MaxValue, the sum would turn negative and pass.
        if (range.start < 0 || range.length < 0 || range.length > text.Length - range.start)
            throw new ArgumentOutOfRangeException(nameof(range), $"Range {range.start}..{range.End} is outside 0..{text.Length}.");
        // A code point takes at most two UTF-16 units.
        var units = ArrayPool<char>.Rent(2 * range.length);
        var length = 0;
        foreach (var codePoint in text.Slice(range.start, range.length)) length += UnicodeData.EncodeUtf16(codePoint, units, length);
        var result = new string(units, 0, length);
        ArrayPool<char>.Return(units);
        return result;
    }

    /// <summary>
    /// Nothing else of the comparison counts: CurrentCulture searches just as Ordinal does.
    /// </summary>
    static bool IsIgnoreCase(StringComparison comparison) => comparison is
        StringComparison.CurrentCultureIgnoreCase or StringComparison.InvariantCultureIgnoreCase or StringComparison.OrdinalIgnoreCase;

    /// <summary>A lone surrogate becomes U+FFFD.</summary>
    internal static int Decode(ReadOnlySpan<char> text, Span<int> codePoints)
    {
        // A letter and a surrogate pair are three units but give a count of 2.
        var count = 0;
        for (var at = 0; at < text.Length;)
        {
            codePoints[count++] = (int)UnicodeData.DecodeAt(text, at, out var size);
            at += size;
        }
        return count;
    }
}
