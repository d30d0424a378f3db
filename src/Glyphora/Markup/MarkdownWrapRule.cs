namespace Halvane;

/// <summary>
/// Text between two equal markers, as in «**bold**». Which markers open and close follows the rules of CommonMark, but for each marker by itself: in a row of them, the
/// others count as punctuation. A range may go over several lines, as over the items of a list, if it neither begins nor ends within a word.
/// </summary>
public sealed partial class MarkdownWrapRule : ParseRule
{
    [StateProperty(nameof(NotifyChanged))] string? marker = "**";

    /// <summary>The markers carry no value of their own.</summary>
    [StateProperty(nameof(NotifyChanged))] string? defaultParameter;

    readonly Stack<(int Start, int End, bool IsInWord)> openMarkers = new(8);

    /// <summary>Where the line begins that the walk has reached, and how far line ends were looked for.</summary>
    int lineStart, lineSearched;
    string? identityKey, identityValue, triggersKey, triggersValue;

    /// <summary>Longer markers go first.</summary>
    public override int Priority => marker?.Length ?? 0;
    public override string? Identity => CachedIdentity("marker:", marker, ref identityKey, ref identityValue);
    public override string ScanTriggers => MarkupTriggers;
    public override string TypingTriggers => marker ?? "";
    public override bool CanWrap => !string.IsNullOrEmpty(marker);

    public override string MarkupTriggers
    {
        get
        {
            if (string.IsNullOrEmpty(marker)) return "";
            if (!ReferenceEquals(triggersKey, marker)) (triggersKey, triggersValue) = (marker, marker[..1]);
            return triggersValue!;
        }
    }

    public override void Reset()
    {
        openMarkers.Clear();
        lineStart = lineSearched = 0;
    }

    /// <summary>Markers without a partner stay text.</summary>
    public override void Finalize(ReadOnlySpan<char> text, PooledList<ParsedRange> results) => openMarkers.Clear();

    public override string? Apply(string content, string? parameter) => CanWrap ? marker + content + marker : null;

    public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
    {
        if (string.IsNullOrEmpty(marker) || !text[index..].StartsWith(marker)) return index;
        var after = index + marker.Length;
        Classify(text, index, after, out var canOpen, out var canClose);
        // With nothing between them, two markers are text: "**" isn't an empty pair of "*".
        if (canClose && FindPartner(text, index) is { } open && open.End < index)
        {
            openMarkers.Pop();
            var range = new ParsedRange(open.Start, open.End, index, after);
            range.SetDefaultParameter(defaultParameter);
            results.Add(range);
            return after;
        }
        if (!canOpen) return index;
        openMarkers.Push((index, after, IsInWord(text, index)));
        return after;
    }

    /// <summary>A style may go over several lines, but the stars of "3*5" in one and "2*4" in another don't belong together.</summary>
    (int Start, int End, bool IsInWord)? FindPartner(ReadOnlySpan<char> text, int index)
    {
        if (index > lineSearched)
        {
            if (text[lineSearched..index].LastIndexOf('\n') is >= 0 and var end) lineStart = lineSearched + end + 1;
            lineSearched = index;
        }
        var start = Math.Max(lineStart, Walk?.LastParagraphStart ?? 0);
        while (openMarkers.TryPeek(out var last) && last.IsInWord && last.Start < start) openMarkers.Pop();
        return openMarkers.TryPeek(out var open) && (open.Start >= start || !IsInWord(text, index)) ? open : null;
    }

    /// <summary>Such a marker has its partner in the same line, or cell, or none. Where words have no spaces between them, it is one like any other.</summary>
    internal bool IsInWord(ReadOnlySpan<char> text, int index)
    {
        var after = index + marker!.Length;
        return index > 0 && after < text.Length && IsCased(text[index - 1]) && IsCased(text[after]);

        static bool IsCased(char c) => char.IsLower(c) || char.IsUpper(c) || char.IsDigit(c);
    }

    /// <summary>Whether a marker that is to open or close a range would do that where it stands.</summary>
    internal bool TakesEffect(ReadOnlySpan<char> text, int index, bool isOpening)
    {
        Classify(text, index, index + marker!.Length, out var canOpen, out var canClose);
        return isOpening ? canOpen : canClose;
    }

    internal override int EndBeforeMarker(ReadOnlySpan<char> text, int start, int end) =>
        openMarkers.Count > 0 && text[..end].EndsWith(marker) && TakesEffect(text, end - marker!.Length, isOpening: false)
        && FindPartner(text, end - marker.Length) is not null ? end - marker.Length : end;

    void Classify(ReadOnlySpan<char> text, int index, int after, out bool canOpen, out bool canClose)
    {
        // The ends of the text count as white space.
        var before = index > 0 ? text[index - 1] : ' ';
        var next = after < text.Length ? text[after] : ' ';
        var leftFlanking = !char.IsWhiteSpace(next) && (!IsPunct(next) || char.IsWhiteSpace(before) || IsPunct(before));
        var rightFlanking = !char.IsWhiteSpace(before) && (!IsPunct(before) || char.IsWhiteSpace(next) || IsPunct(next));
        // Underscores are part of many words and don't count inside one.
        var isUnderscore = marker![0] == '_';
        canOpen = leftFlanking && (!isUnderscore || !rightFlanking || IsPunct(before));
        canClose = rightFlanking && (!isUnderscore || !leftFlanking || IsPunct(next));
    }

    /// <summary>Between such a character and a tag, markers are text.</summary>
    internal static bool IsOfWord(char c) => !char.IsWhiteSpace(c) && !IsPunct(c);

    static bool IsPunct(char c) => char.IsPunctuation(c) || char.IsSymbol(c);
}
