/*
 * Replaces a tag by a text: the one written in it, else the rule's own separator, else nothing.
 * TryMatch tries the closing tag first, then the opening one; closes serves that second scan and
 * is reset with each text.
 */
namespace Halvane;

/// <summary>«&lt;sep&gt;» puts a separator between two segments of a line, its own or the one written in the tag.</summary>
public sealed partial class SeparatorParseRule : ParseRule
{
    [StateProperty(nameof(NotifyChanged))] string? tagName = "sep";
    [StateProperty(nameof(NotifyChanged))] string? separator = " | ";
    readonly TagCloses closes = new();
    string? identityKey, identityValue;

    public SeparatorParseRule() { }
    public SeparatorParseRule(string? tagName, string? separator) => (this.tagName, this.separator) = (tagName, separator);

    public override string? Identity => CachedIdentity("tag:", tagName, ref identityKey, ref identityValue);
    public override int Priority => 1;
    public override string MarkupTriggers => "<";
    public override string TypingTriggers => ">";

    public override void Reset() => closes.Reset();

    public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
    {
        if (text[index] != '<' || string.IsNullOrEmpty(tagName)) return index;
        // A closing tag separates nothing, so it is taken out and leaves an empty range at its
        // place.
        if (TagParseRule.TryScanCloseTag(text, index, tagName, out var end))
        {
            results.Add(ParsedRange.SelfClosing(index, end, ""));
            return end;
        }
        // A tag with a label is no match here.
        if (!TagParseRule.TryScanOpenTag(text, index, tagName, closes, out end, out var written, out var label, out _) || label is not null) return index;

        // The range covers what takes the tag's place.
        var inserted = string.IsNullOrEmpty(written) ? separator ?? "" : written;
        // SelfClosing sets both ends to the index, which would leave the range empty.
        results.Add(ParsedRange.SelfClosing(index, end, inserted) with { start = index, end = end });
        return end;
    }
}
