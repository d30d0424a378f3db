/*
 * Matches «<br>» and «<br/>», with spaces or tabs allowed after the name, and puts a line
 * separator in place of the tag.
 */
namespace Halvane;

/// <summary>«&lt;br&gt;» ends the line but not the paragraph.</summary>
public sealed class LineBreakParseRule : ParseRule
{
    const string Tag = "br";
    const string SoftLineBreak = "\u2028";

    public override int Priority => 1;
    public override bool IsStandalone => true;
    public override string SourceToken => Tag;
    public override string MarkupTriggers => "<";
    public override string TypingTriggers => ">";

    public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
    {
        if (text[index] != '<' || !TagParseRule.NameMatches(text, index + 1, Tag)) return index;
        var rest = text[(index + 1 + Tag.Length)..].TrimStart(" \t");
        // What is left behind the blanks tells where the tag ends. In «a<br />b», 3 of 8
        // characters remain, so the slash is at 5 and the end at 7. The value counts only once the
        // next line has found the closing sign.
        var end = text.Length - rest.Length + (rest.StartsWith("/") ? 2 : 1);
        if (!rest.StartsWith(">") && !rest.StartsWith("/>")) return index;
        results.Add(ParsedRange.SelfClosing(index, end, SoftLineBreak));
        return end;
    }
}
