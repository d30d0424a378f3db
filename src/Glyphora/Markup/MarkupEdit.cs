namespace Halvane;

/// <summary>Where a table, or a displayed formula, needs a line end to stand on lines of its own, unless there is one already.</summary>
enum BlockEdge : byte { None, Start, End, FormulaStart, FormulaEnd }

/// <summary>Markup to take out of a text, and what is shown in its place.</summary>
readonly record struct MarkupEdit(int Start, int End, string? Text, BlockEdge Edge = BlockEdge.None) : IComparable<MarkupEdit>
{
    /// <summary>At one place, a replacement goes before a removal, and what takes out more before its parts.</summary>
    public int CompareTo(MarkupEdit other)
    {
        if (Start != other.Start) return Start.CompareTo(other.Start);
        return Text is null == other.Text is null ? other.End.CompareTo(End) : (Text is null).CompareTo(other.Text is null);
    }

    /// <summary>Adds what a range takes out.</summary>
    public static void Add(in ParsedRange range, List<MarkupEdit> edits)
    {
        if (!range.HasMarkup) return;
        edits.Add(new(range.openStart, range.openEnd, range.insertString, range.edge));
        if (!range.IsSelfClosing && range.closeStart >= 0 && range.closeStart != range.closeEnd) edits.Add(new(range.closeStart, range.closeEnd, null));
    }
}
