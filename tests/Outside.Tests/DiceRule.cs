using Halvane;

namespace Outside;

/// <summary>A rule: «3d6» in plain text is a throw of dice. How many dice there are is its parameter.</summary>
public sealed class DiceRule : ParseRule
{
    public override string Identity => "dice";
    public override string MarkupTriggers => "";
    public override string ScanTriggers => "123456789";

    public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
    {
        var end = index + 1;
        if (index > 0 && char.IsLetterOrDigit(text[index - 1]) || end >= text.Length || text[end] != 'd') return index;
        do end++;
        while (end < text.Length && char.IsAsciiDigit(text[end]));
        if (end == index + 2) return index;
        results.Add(new ParsedRange(index, end, text[index..(index + 1)].ToString()));
        return end;
    }
}
