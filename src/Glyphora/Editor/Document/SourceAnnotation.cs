namespace Halvane;

/// <summary>A piece of markup: the code points of the shown text that it covers, and how it is written.</summary>
public struct SourceAnnotation
{
    public int start;
    public int end;
    public BaseModifier? modifier;
    public ParseRule? rule;

    /// <summary>The rule whose syntax this is, where <see cref="rule"/> consists of several.</summary>
    public ParseRule? sourceRule;

    public string? parameter;

    /// <summary>The opening markup as it was written; all of it for a replacement. Null for a style that a command added.</summary>
    public string? prefix;

    /// <summary>The closing markup as it was written; null where there is none.</summary>
    public string? suffix;

    /// <summary>What a replacement shows.</summary>
    public string? replacement;

    public SourceAnnotationKind kind;

    /// <summary>Greater for newer ones. The pieces of a style that was cut keep theirs.</summary>
    public long order;

    public readonly bool IsAtomic => kind is SourceAnnotationKind.Replacement;

    internal readonly bool IsStyle => kind is SourceAnnotationKind.Style;

    /// <summary>Its markup can be written around each of several pieces.</summary>
    internal readonly bool CanSplit => prefix is null ? rule is { CanWrap: true } : suffix is not null;

    internal readonly bool Overlaps(int from, int to) => from < end && start < to;

    /// <summary>The order of a document: by start; at one start the outer before the inner, and over one range the newer is the outer.</summary>
    public static int CompareAnnotations(SourceAnnotation a, SourceAnnotation b) =>
        a.start != b.start ? a.start.CompareTo(b.start) : a.end != b.end ? b.end.CompareTo(a.end) : b.order.CompareTo(a.order);

    /// <summary>Follows an edit of the text; false when nothing is left of it. What is typed at an edge stays outside.</summary>
    internal bool TryRemap(in EditShape edit)
    {
        var editEnd = edit.Start + edit.Removed;
        if (edit.Start >= end) return true;
        if (start >= editEnd)
        {
            (start, end) = (start + edit.Delta, end + edit.Delta);
            return true;
        }
        // The markup of a replacement can't say that something was put into its text or taken out of it.
        if (IsAtomic) return false;
        // What replaces a whole paragraph doesn't get every style that some word in it had.
        if (start > edit.Start && end <= editEnd) return false;
        (start, end) = (Math.Min(start, edit.Start), end > editEnd ? end + edit.Delta : edit.Start + edit.Inserted);
        return start < end;
    }
}
