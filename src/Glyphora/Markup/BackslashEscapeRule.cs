namespace Halvane;

/// <summary>
/// A backslash makes the punctuation character after it plain text. A text with markup and without such a rule reads a backslash that way before another one
/// and before characters that can begin its markup, and leaves all others.
/// </summary>
public sealed class BackslashEscapeRule : ParseRule
{
    static readonly string[] asciiStrings = [.. Enumerable.Range(0, 128).Select(code => ((char)code).ToString())];

    /// <summary>Before a character that isn't used by the markup of the text, a backslash is one.</summary>
    internal bool OnlyBeforeMarkup { get; init; }

    public override int Priority => int.MaxValue;
    public override bool IsStandalone => true;
    public override string MarkupTriggers => "\\";
    internal override string FarTriggers => "";
    public override string TypingTriggers => "\\";
    public override char EscapePrefix => '\\';
    public override bool IsEscapable(char c) => char.IsAscii(c) && (char.IsPunctuation(c) || char.IsSymbol(c));

    public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
    {
        if (text[index] != '\\' || index + 1 >= text.Length || !IsEscapable(text[index + 1])) return index;
        results.Add(ParsedRange.SelfClosing(index, index + 2, asciiStrings[text[index + 1]]));
        return index + 2;
    }
}
