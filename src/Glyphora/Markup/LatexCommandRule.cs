namespace Halvane;

/// <summary>A LaTeX command around a text, as «\textbf{…}» or, with a parameter, «\textcolor{red}{…}».</summary>
public sealed partial class LatexCommandRule : ParseRule
{
    /// <summary>Without the backslash.</summary>
    [StateProperty(nameof(NotifyChanged))] string? command = "textbf";

    /// <summary>The first group is the parameter.</summary>
    [StateProperty(nameof(NotifyChanged))] bool takesParameter;

    readonly LatexGroups groups = new();
    string? identityKey, identityValue;

    public override int Priority => 25;
    public override bool CanWrap => !string.IsNullOrEmpty(command);
    public override string? SourceToken => command;
    public override string? Identity => CachedIdentity("latex:", command, ref identityKey, ref identityValue);
    public override string MarkupTriggers => "\\{}";
    public override string ScanTriggers => "\\";
    public override string TypingTriggers => "\\{}";
    internal override bool IsKeptOffAt(ReadOnlySpan<char> text, int backslash) => text[backslash + 1] is '{' or '}';

    public override void Reset() => groups.Reset();

    public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
    {
        if (!LatexSyntax.IsCommand(text, index, command, out var next)) return index;
        string? parameter = null;
        if (takesParameter)
        {
            var isHex = groups.TryReadOptional(text, next, out var start, out var end, out next) && text[start..end].Trim() is "HTML";
            if (!groups.TryRead(text, next, out start, out end, out next)) return index;
            parameter = (isHex ? "#" : "") + text[start..end].Trim().ToString();
        }
        if (!groups.TryRead(text, next, out var contentStart, out var contentEnd, out next)) return index;
        results.Add(new(index, contentStart, contentEnd, next, parameter));
        return contentStart;
    }

    public override string Apply(string content, string? parameter) =>
        takesParameter ? $@"\{command}{{{parameter}}}{{{content}}}" : $@"\{command}{{{content}}}";

    public override string ToString() => CanWrap ? $@"LaTeX command [\{command}]" : "LaTeX command";
}
