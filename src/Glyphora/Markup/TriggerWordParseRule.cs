namespace Halvane;

/// <summary>Words marked by a character in plain text, as «@anna» or «#news». They stay as they are written; the word is the first parameter.</summary>
public sealed partial class TriggerWordParseRule : ParseRule
{
    /// <summary>Only its first character counts.</summary>
    [StateProperty(nameof(NotifyChanged))] string? trigger = "@";

    /// <summary>Belong to a word besides letters, digits and the underscore.</summary>
    [StateProperty(nameof(ApplyExtraWordCharsChange))] string? extraWordChars = "";

    /// <summary>Follows the word.</summary>
    [StateProperty(nameof(NotifyChanged))] string? defaultParameter;

    string? identityKey, identityValue;

    public TriggerWordParseRule() { }
    public TriggerWordParseRule(string? trigger) => this.trigger = trigger;

    public override string? Identity => CachedIdentity("trigger-word:", trigger, ref identityKey, ref identityValue);
    public override int Priority => -100;
    public override string MarkupTriggers => "";
    public override string TypingTriggers => "";
    public override string? ScanTriggers => trigger;

    public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
    {
        if (string.IsNullOrEmpty(trigger) || text[index] != trigger[0]) return index;
        if (index > 0 && (IsWordChar(text[index - 1]) || text[index - 1] == trigger[0])) return index;
        var end = index + 1;
        while (end < text.Length && IsWordChar(text[end])) end++;
        if (end == index + 1) return index;

        var range = new ParsedRange(index, end, text[(index + 1)..end].ToString());
        range.SetOpaquePrimary(defaultParameter);
        results.Add(range);
        return end;
    }

    internal override bool IsKeptOffAt(ReadOnlySpan<char> text, int backslash) =>
        text[(backslash + 1)..] is [var sign, var next, ..] && trigger is [var first, ..] && sign == first && IsWordChar(next);

    bool IsWordChar(char c) => char.IsLetterOrDigit(c) || c == '_' || extraWordChars?.Contains(c) == true;

    void ApplyExtraWordCharsChange(string? previous, ref string? current)
    {
        current ??= "";
        if (current != previous) NotifyChanged();
    }
}
