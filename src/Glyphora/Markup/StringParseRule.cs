namespace Halvane;

/// <summary>Takes given strings out of the text, or puts another in their place. The first that matches wins, not the longest.</summary>
public sealed partial class StringParseRule : ParseRule
{
    [StateList(nameof(NotifyChanged)), EscapeTextArea] string[]? patterns;
    [StateProperty(nameof(NotifyChanged))] bool hasReplacement;
    [StateProperty(nameof(NotifyChanged)), EscapeTextArea] string? replacement;

    /// <summary>None: it equals no other rule.</summary>
    public override string? Identity => null;
    public override string MarkupTriggers => BuildTriggers(allCharacters: false);
    public override string ScanTriggers => MarkupTriggers;
    public override string TypingTriggers => BuildTriggers(allCharacters: true);

    string BuildTriggers(bool allCharacters) =>
        string.Concat((patterns ?? []).Where(pattern => !string.IsNullOrEmpty(pattern)).SelectMany(pattern => allCharacters ? pattern : pattern[..1]).Distinct());

    public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
    {
        foreach (var pattern in patterns ?? [])
        {
            if (string.IsNullOrEmpty(pattern) || !text[index..].StartsWith(pattern)) continue;
            results.Add(ParsedRange.SelfClosing(index, index + pattern.Length, hasReplacement ? replacement ?? "" : ""));
            return index + pattern.Length;
        }
        return index;
    }
}
