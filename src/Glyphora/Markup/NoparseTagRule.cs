/*
 * Turns a whole noparse section into one range and returns the place behind it, so that the walk
 * asks no other rule about what lies between.
 */
namespace Halvane;

/// <summary>Between «&lt;noparse&gt;» and «&lt;/noparse&gt;», or to the end of the text, nothing is markup.</summary>
public sealed class NoparseTagRule : ParseRule
{
    const string Name = "noparse";

    public override int Priority => int.MaxValue;
    public override bool IsStandalone => true;
    public override bool ProtectsContent => true;
    public override string MarkupTriggers => "<";
    public override string TypingTriggers => ">";
    public override bool IsCompleteMatch(in ParsedRange range) => true;

    public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
    {
        var from = index + Name.Length + 2;
        if (text[index] != '<' || from > text.Length || text[from - 1] != '>' || !TagParseRule.NameMatches(text, index + 1, Name)) return index;
        var close = TagParseRule.FindCloseTag(text, from, Name);
        // Without a closing tag, an opening one that is standing text matches nothing.
        if (close < 0 && Standing?.IsText(index) == true) return index;
        // A closing tag has three characters besides the name; without one, the closing markup is
        // empty at the end of the text.
        var end = close < 0 ? text.Length : close + Name.Length + 3;
        results.Add(new(index, from, close < 0 ? end : close, end));
        return end;
    }
}
