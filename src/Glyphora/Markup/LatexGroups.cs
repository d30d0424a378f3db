/*
 * Answers where a brace group or a bracket option ends in one text, from tables that are filled at
 * the first question. FindClosing and TryRead use the brace table, TryReadOptional the bracket
 * table, and one pass over the whole text builds either. The tables hold bare positions, so the
 * same text has to be passed until Reset is called; with another text, the old positions would be
 * returned.
 */
namespace Halvane;

/// <summary>The braces and brackets of one text, paired once: text full of open groups would otherwise be read to its end for each of them.</summary>
sealed class LatexGroups
{
    readonly Dictionary<int, int> closes = [];
    readonly Stack<int> open = [];

    /// <summary>Brackets that wait for their ends, those deepest in braces first.</summary>
    readonly PriorityQueue<int, int> openBrackets = new();
    readonly Dictionary<int, int> bracketCloses = [];
    bool isRead, areBracketsRead;

    /// <summary>
    /// The waiting openings need no clearing here, since both pairing methods empty them before
    /// they start.
    /// </summary>
    public void Reset()
    {
        closes.Clear();
        bracketCloses.Clear();
        isRead = areBracketsRead = false;
    }

    /// <inheritdoc cref="LatexSyntax.FindClosingBrace"/>
    public int FindClosing(ReadOnlySpan<char> text, int contentStart)
    {
        if (!isRead) PairBraces(text);
        // The key is the brace itself, one before the content. A brace that stays open has no
        // entry: in «a{b{c}» the one at 3 leads to 5, the one at 1 gives -1.
        return closes.TryGetValue(contentStart - 1, out var close) ? close : -1;
    }

    /// <inheritdoc cref="LatexSyntax.TryReadGroup"/>
    public bool TryRead(ReadOnlySpan<char> text, int index, out int contentStart, out int contentEnd, out int next)
    {
        contentStart = contentEnd = next = LatexSyntax.SkipWhitespace(text, index);
        if (next >= text.Length || text[next] != '{' || FindClosing(text, next + 1) is not (>= 0 and var close)) return false;
        (contentStart, contentEnd, next) = (next + 1, close, close + 1);
        return true;
    }

    /// <inheritdoc cref="LatexSyntax.TryReadOptional"/>
    public bool TryReadOptional(ReadOnlySpan<char> text, int index, out int contentStart, out int contentEnd, out int next)
    {
        // Without an option, next stays at index, so a caller can read on from there whatever the
        // result.
        contentStart = contentEnd = next = index;
        var open = LatexSyntax.SkipSpaces(text, index);
        if (open >= text.Length || text[open] != '[') return false;
        if (!areBracketsRead) PairBrackets(text);
        if (!bracketCloses.TryGetValue(open, out var close) || IsLink(text, open + 1, close)) return false;
        (contentStart, contentEnd, next) = (open + 1, close, close + 1);
        return true;
    }

    /// <summary>«[net](sea)» behind a command is a link in the text that follows, «[2pt](lr)» an option.</summary>
    static bool IsLink(ReadOnlySpan<char> text, int start, int close) =>
        text[(close + 1)..] is ['(', ..] && text[start] != '\\' && !LatexSyntax.TryParseLength(text[start..close], out _);

    void PairBrackets(ReadOnlySpan<char> text)
    {
        areBracketsRead = true;
        openBrackets.Clear();
        var depth = 0;
        for (var i = 0; i < text.Length; i++)
            switch (text[i])
            {
                case '{': depth++; break;
                case '}': depth--; break;
                case '[': openBrackets.Enqueue(i, -depth); break;
                case ']':
                    // Closes the brackets opened at this brace depth or deeper, so several may
                    // share one end. In «[a{]}b]» the end at 3 has depth 1 and leaves the bracket
                    // from depth 0 waiting; the end at 6 closes it.
                    while (openBrackets.TryPeek(out var start, out var place) && -place >= depth)
                    {
                        openBrackets.Dequeue();
                        bracketCloses[start] = i;
                    }
                    break;
            }
    }

    void PairBraces(ReadOnlySpan<char> text)
    {
        isRead = true;
        open.Clear();
        for (var i = 0; i < text.Length; i++)
            switch (text[i])
            {
                case '\\': i++; break;
                case '{': open.Push(i); break;
                case '}' when open.TryPop(out var start): closes[start] = i; break;
            }
    }
}
