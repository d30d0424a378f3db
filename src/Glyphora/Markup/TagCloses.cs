namespace Halvane;

/// <summary>Where the tags of one text end, looked for once: text full of open quotes would otherwise be read to its end for each tag.</summary>
sealed class TagCloses
{
    const int None = -1;

    /// <summary>The end of a tag by the first quotation mark in it.</summary>
    readonly Dictionary<int, int> known = [];
    readonly List<int> passed = [];

    /// <summary>The last bracket or quotation mark that was looked for, and from where.</summary>
    (int From, int At) mark = (0, None);
    int? lastBracket;

    public void Reset()
    {
        known.Clear();
        (mark, lastBracket) = ((0, None), null);
    }

    /// <summary>The bracket that ends a tag, not counting those in quotes; -1 without one.</summary>
    public int Find(ReadOnlySpan<char> text, int start)
    {
        if ((lastBracket ??= text.LastIndexOf('>')) < start) return None;
        passed.Clear();
        var close = None;
        for (var at = NextMark(text, start); at < text.Length;)
        {
            if (text[at] == '>') close = at;
            if (text[at] == '>' || known.TryGetValue(at, out close)) break;
            passed.Add(at);
            close = None;
            if (text[(at + 1)..].IndexOf(text[at]) is not (>= 0 and var quoted)) break;
            at = NextMark(text, at + 2 + quoted);
        }
        foreach (var quote in passed) known[quote] = close;
        return close;
    }

    int NextMark(ReadOnlySpan<char> text, int from)
    {
        if (from < mark.From || from > mark.At) mark = (from, text[from..].IndexOfAny('>', '"', '\'') is >= 0 and var next ? from + next : text.Length);
        return mark.At;
    }
}
