namespace Halvane;

/// <summary>Finds a string in a text; matches are in code points and don't overlap.</summary>
public static class TextSearch
{
    const int StackQueryChars = 64;

    /// <summary>Returns how many of the results were filled; the search ends when they are full.</summary>
    public static int FindAll(ReadOnlySpan<int> text, ReadOnlySpan<char> query, StringComparison comparison, Span<TextRange> results)
    {
        Span<int> buffer = query.Length <= StackQueryChars ? stackalloc int[query.Length] : new int[query.Length];
        var ignoreCase = IsIgnoreCase(comparison);
        var count = 0;
        Scan(text, 0, DecodeQuery(query, buffer, ignoreCase), ignoreCase, results, ref count);
        return count;
    }

    /// <summary>Reads one block after the other.</summary>
    public static int FindAllInDocument(Rope document, ReadOnlySpan<char> query, StringComparison comparison, Span<TextRange> results)
    {
        if (query.IsEmpty || results.IsEmpty) return 0;
        Span<int> buffer = query.Length <= StackQueryChars ? stackalloc int[query.Length] : new int[query.Length];
        var ignoreCase = IsIgnoreCase(comparison);
        var wanted = DecodeQuery(query, buffer, ignoreCase);

        var units = ArrayPool<char>.Rent(2 * query.Length + 2 * TextBlock.MaxChars);
        var text = ArrayPool<int>.Rent(units.Length);
        try
        {
            // The end of each block is searched again with the next one.
            var (carried, count) = (0, 0);
            for (var block = 0; block < document.BlockCount && count < results.Length; block++)
            {
                var start = document.BlockCodepointStart(block) - carried;
                var length = document.CopyChars(document.BlockCharStart(block), document.BlockCharCount(block), units);
                length = carried + Decode(units.AsSpan(0, length), text.AsSpan(carried));
                Scan(text.AsSpan(0, length), start, wanted, ignoreCase, results, ref count);

                // What was found isn't searched again.
                var rest = count > 0 ? start + length - results[count - 1].End : length;
                carried = Math.Min(wanted.Length - 1, Math.Min(rest, length));
                text.AsSpan(length - carried, carried).CopyTo(text);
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
        if (range.start < 0 || range.length < 0 || range.length > text.Length - range.start)
            throw new ArgumentOutOfRangeException(nameof(range), $"Range {range.start}..{range.End} is outside 0..{text.Length}.");
        var units = ArrayPool<char>.Rent(2 * range.length);
        var length = 0;
        foreach (var codePoint in text.Slice(range.start, range.length)) length += UnicodeData.EncodeUtf16(codePoint, units, length);
        var result = new string(units, 0, length);
        ArrayPool<char>.Return(units);
        return result;
    }

    static bool IsIgnoreCase(StringComparison comparison) => comparison is
        StringComparison.CurrentCultureIgnoreCase or StringComparison.InvariantCultureIgnoreCase or StringComparison.OrdinalIgnoreCase;

    static ReadOnlySpan<int> DecodeQuery(ReadOnlySpan<char> query, Span<int> buffer, bool ignoreCase)
    {
        var codePoints = buffer[..Decode(query, buffer)];
        if (ignoreCase)
            foreach (ref var codePoint in codePoints) codePoint = UnicodeData.GetSimpleLowercase(codePoint);
        return codePoints;
    }

    /// <summary>A lone surrogate becomes U+FFFD.</summary>
    static int Decode(ReadOnlySpan<char> text, Span<int> codePoints)
    {
        var count = 0;
        for (var at = 0; at < text.Length;)
        {
            codePoints[count++] = (int)UnicodeData.DecodeAt(text, at, out var size);
            at += size;
        }
        return count;
    }

    static void Scan(ReadOnlySpan<int> text, int offset, ReadOnlySpan<int> query, bool ignoreCase, Span<TextRange> results, ref int count)
    {
        if (query.IsEmpty) return;
        for (var at = 0; at + query.Length <= text.Length && count < results.Length;)
        {
            if (MatchesAt(text, at, query, ignoreCase))
            {
                results[count++] = new(offset + at, query.Length);
                at += query.Length;
            }
            else at++;
        }
    }

    static bool MatchesAt(ReadOnlySpan<int> text, int at, ReadOnlySpan<int> query, bool ignoreCase)
    {
        if (!ignoreCase) return text.Slice(at, query.Length).SequenceEqual(query);
        for (var i = 0; i < query.Length; i++)
            if (text[at + i] != query[i] && UnicodeData.GetSimpleLowercase(text[at + i]) != query[i]) return false;
        return true;
    }
}
