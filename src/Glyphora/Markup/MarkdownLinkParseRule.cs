namespace Halvane;

/// <summary>«[text](url)»: the address is the first parameter, whatever characters it holds. Nothing inside is other markup.</summary>
public sealed partial class MarkdownLinkParseRule : ParseRule
{
    /// <summary>Follows the address.</summary>
    [StateProperty(nameof(NotifyChanged))] string? defaultParameter;

    /// <summary>For the brackets of one line, where each is closed: looking for every one by itself would read the line once for each.</summary>
    readonly Dictionary<int, int> closes = [];
    readonly Stack<int> brackets = [], parentheses = [];
    int lineEnd;

    public override string MarkupTriggers => "[";
    internal override string FarTriggers => "";
    public override string TypingTriggers => "[]()";
    public override bool CanWrap => true;
    public override bool ProtectsContent => true;

    public override string? Apply(string content, string? parameter) => string.IsNullOrEmpty(parameter) ? null : $"[{content}]({Written(parameter)})";

    internal override (ModifierParameters Parameters, object? Payload) Recall(string? parameter) =>
        (ModifierParameters.OpaquePrimary(parameter, defaultParameter), null);

    /// <summary>Parentheses that don't pair up would end the address somewhere else.</summary>
    static string Written(string url)
    {
        var depth = 0;
        foreach (var c in url)
            if (c == '(') depth++;
            else if (c == ')' && --depth < 0) break;
        return depth == 0 ? url : url.Replace("(", "%28").Replace(")", "%29");
    }

    public override void Reset() => lineEnd = 0;

    public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
    {
        if (text[index] != '[') return index;
        if (index >= lineEnd) MatchBrackets(text, index);
        if (!closes.TryGetValue(index, out var close) || close + 1 >= text.Length || text[close + 1] != '('
            || !closes.TryGetValue(close + 1, out var end)) return index;
        var url = text[(close + 2)..end].Trim();
        if (url.IsEmpty) return index;

        var range = new ParsedRange(index, index + 1, close, end + 1, url.ToString());
        range.SetOpaquePrimary(defaultParameter);
        results.Add(range);
        return end + 1;
    }

    /// <summary>Square brackets and parentheses are counted apart, up to the end of the line.</summary>
    void MatchBrackets(ReadOnlySpan<char> text, int from)
    {
        closes.Clear();
        brackets.Clear();
        parentheses.Clear();
        for (lineEnd = from; lineEnd < text.Length && text[lineEnd] is not ('\n' or '\r'); lineEnd++)
            switch (text[lineEnd])
            {
                case '[': brackets.Push(lineEnd); break;
                case '(': parentheses.Push(lineEnd); break;
                case ']' when brackets.TryPop(out var open): closes[open] = lineEnd; break;
                case ')' when parentheses.TryPop(out var open): closes[open] = lineEnd; break;
            }
    }
}
