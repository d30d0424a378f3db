/*
 * Turns ruby elements into ranges, one for each base. TryMatch tells the two forms apart by the
 * character behind the tag's name, and both get the closing tag from FindEnd. The element form
 * then alternates between NextAnnotationMarker, which finds where a base ends, and
 * ConsumeAnnotations, which passes its annotations and picks the reading. What closes and
 * unclosedFrom hold is true of one text, so Reset has to come before the next.
 */
namespace Halvane;

/// <summary>
/// Readings above a text: «&lt;ruby&gt;漢&lt;rt&gt;かん&lt;/rt&gt;&lt;/ruby&gt;» or «&lt;ruby=かん&gt;漢&lt;/ruby&gt;». Each base is a range with its reading
/// as the parameter. Nothing inside is other markup.
/// </summary>
public sealed partial class RubyParseRule : ParseRule
{
    [StateProperty(nameof(NotifyChanged))] string? rubyTag = "ruby";
    [StateProperty(nameof(NotifyChanged))] string? textTag = "rt";

    /// <summary>Holds parentheses for readers that can't show readings.</summary>
    [StateProperty(nameof(NotifyChanged))] string? parenTag = "rp";
    readonly TagCloses closes = new();
    string? identityKey, identityValue;

    /// <summary>From here on no ruby is closed any more.</summary>
    int unclosedFrom = int.MaxValue;

    public override string? Identity => CachedIdentity("ruby:", rubyTag, ref identityKey, ref identityValue);
    public override bool ProtectsContent => true;
    public override string MarkupTriggers => "<";
    public override string TypingTriggers => ">";

    public override void Reset()
    {
        // Kept for another text, it would hide rubies that are closed there.
        unclosedFrom = int.MaxValue;
        closes.Reset();
    }

    public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
    {
        if (text[index] != '<' || string.IsNullOrEmpty(rubyTag) || !TagParseRule.NameMatches(text, index + 1, rubyTag)) return index;
        var after = index + 1 + rubyTag.Length;
        if (after >= text.Length) return index;
        return text[after] switch
        {
            '=' => ParseAttributeForm(text, index, after + 1, results),
            '>' => ParseElementForm(text, index, after + 1, results),
            _ => index,
        };
    }

    /// <summary>
    /// Without a parameter the annotation is empty, and is read back as no reading.
    /// </summary>
    public override string? Apply(string content, string? parameter) => string.IsNullOrEmpty(rubyTag) || string.IsNullOrEmpty(textTag) ? null
        : $"<{rubyTag}>{content}<{textTag}>{parameter}</{textTag}></{rubyTag}>";

    /// <summary>The markup of one base. Of several in one element, each gets an element of its own: the others may go.</summary>
    internal (string Before, string Behind) WrittenAlone(string before, string behind)
    {
        // In an element with bases A and B, A has no closing tag of the ruby behind it and B no
        // opening tag before it; each gets what it lacks.
        var close = $"</{rubyTag}>";
        return (before == "" ? $"<{rubyTag}>" : before, behind.EndsWith(close, StringComparison.OrdinalIgnoreCase) ? behind : behind + close);
    }

    int FindEnd(ReadOnlySpan<char> text, int from)
    {
        // A search that failed from an earlier place fails from here, too. Without this, many
        // unclosed rubies would each scan the text to its end.
        if (from >= unclosedFrom) return -1;
        var end = TagParseRule.FindCloseTag(text, from, rubyTag);
        if (end < 0) unclosedFrom = from;
        return end;
    }

    int ParseAttributeForm(ReadOnlySpan<char> text, int index, int paramStart, PooledList<ParsedRange> results)
    {
        var tagClose = closes.Find(text, paramStart);
        if (tagClose < 0) return index;
        // With a slash at its end, the tag is passed but gives no range.
        if (tagClose > paramStart && text[tagClose - 1] == '/') return tagClose + 1;
        var close = FindEnd(text, tagClose + 1);
        if (close < 0) return index;
        // The 3 are the characters around the name in a closing tag, '<', '/' and '>': «ruby»
        // makes 7.
        var end = close + rubyTag!.Length + 3;
        results.Add(new(index, tagClose + 1, close, end, TagParseRule.ExtractParameter(text, paramStart, tagClose)));
        return end;
    }

    int ParseElementForm(ReadOnlySpan<char> text, int index, int contentStart, PooledList<ParsedRange> results)
    {
        var limit = FindEnd(text, contentStart);
        if (limit < 0) return index;
        var end = limit + rubyTag!.Length + 3;
        var openStart = index;
        // An empty ruby still gets one range. Each round passes base text or at least one
        // annotation, so the loop ends.
        do
        {
            var baseEnd = NextAnnotationMarker(text, contentStart, limit);
            var next = ConsumeAnnotations(text, baseEnd, limit, out var reading);
            // The annotations are the closing markup of their base, and the last base takes the
            // ruby's closing tag as well. With bases A and B, each with a closed rt of one letter,
            // A opens at 0 to 6 and closes at 7 to 17; B opens empty at 17 and closes at 18 to 35.
            results.Add(new(openStart, contentStart, baseEnd, next < limit ? next : end, reading));
            openStart = contentStart = next;
        }
        while (contentStart < limit);
        return end;
    }

    int NextAnnotationMarker(ReadOnlySpan<char> text, int from, int limit)
    {
        while (from < limit && !IsAnnotationAt(text, from, limit)) from++;
        return from;
    }

    bool IsAnnotationAt(ReadOnlySpan<char> text, int index, int limit) => IsOpenTag(text, index, textTag, limit) || IsOpenTag(text, index, parenTag, limit);

    /// <summary>
    /// The length is checked before the '&gt;' is read, so a tag that the limit cuts off is none,
    /// and nothing behind the text is touched.
    /// </summary>
    static bool IsOpenTag(ReadOnlySpan<char> text, int index, string? name, int limit) =>
        !string.IsNullOrEmpty(name) && text[index] == '<' && index + name.Length + 2 <= limit
        && text[index + name.Length + 1] == '>' && TagParseRule.NameMatches(text, index + 1, name);

    /// <summary>Passes the annotations that stand here; the first that isn't empty is the reading.</summary>
    int ConsumeAnnotations(ReadOnlySpan<char> text, int position, int limit, out string? reading)
    {
        reading = null;
        while (position < limit && IsAnnotationAt(text, position, limit))
        {
            var isText = IsOpenTag(text, position, textTag, limit);
            var name = isText ? textTag! : parenTag!;
            var start = position + name.Length + 2;
            position = AnnotationEnd(text, start, name, limit, out var contentEnd);
            if (isText && reading is null && contentEnd > start) reading = text[start..contentEnd].ToString();
        }
        return position;
    }

    /// <summary>An annotation ends with its closing tag, else where the next one begins or with the ruby.</summary>
    int AnnotationEnd(ReadOnlySpan<char> text, int start, string name, int limit, out int contentEnd)
    {
        for (contentEnd = start; contentEnd < limit; contentEnd++)
        {
            if (text[contentEnd] != '<') continue;
            // Cut at the limit, so that a closing tag behind this ruby can't end the annotation.
            if (TagParseRule.TryScanCloseTag(text[..limit], contentEnd, name, out var closeEnd)) return closeEnd;
            // It is not passed here: the caller's loop goes on with it, so an rt left open keeps
            // only its own text.
            if (IsAnnotationAt(text, contentEnd, limit)) return contentEnd;
        }
        return limit;
    }
}
