namespace Halvane;

/// <summary>Markup to take out of a text, and what is shown in its place.</summary>
readonly record struct MarkupEdit(int Start, int End, string? Text) : IComparable<MarkupEdit>
{
    /// <summary>At one place, a replacement goes before a removal.</summary>
    public int CompareTo(MarkupEdit other) =>
        Start != other.Start ? Start.CompareTo(other.Start) : (Text is null).CompareTo(other.Text is null);

    /// <summary>Adds what a range takes out.</summary>
    public static void Add(in ParsedRange range, List<MarkupEdit> edits)
    {
        if (!range.HasMarkup) return;
        edits.Add(new(range.openStart, range.openEnd, range.insertString));
        if (!range.IsSelfClosing && range.closeStart >= 0 && range.closeStart != range.closeEnd) edits.Add(new(range.closeStart, range.closeEnd, null));
    }
}
