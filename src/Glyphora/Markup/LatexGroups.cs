namespace Halvane;

/// <summary>The braces of one text, paired once: text full of open groups would otherwise be read to its end for each of them.</summary>
sealed class LatexGroups
{
    readonly Dictionary<int, int> closes = [];
    readonly Stack<int> open = [];
    bool isRead;

    public void Reset()
    {
        closes.Clear();
        isRead = false;
    }

    /// <inheritdoc cref="LatexSyntax.FindClosingBrace"/>
    public int FindClosing(ReadOnlySpan<char> text, int contentStart)
    {
        if (!isRead) PairBraces(text);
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
