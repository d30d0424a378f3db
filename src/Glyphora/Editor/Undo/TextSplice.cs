namespace Halvane;

enum EditOpType : byte { Insert, Delete, Replace }

/// <summary>One replacement of text, with what it takes to do it again and to take it back.</summary>
/// <param name="Index">Where, in code points of the shown text.</param>
/// <param name="Removed">What stood there.</param>
/// <param name="Added">What stands there since.</param>
/// <param name="SelectionBefore">Comes back with an undo.</param>
/// <param name="CaretAfter">Comes back with a redo.</param>
record struct TextSplice(int Index, string Removed, string Added, TextSelection SelectionBefore, int CaretAfter)
{
    public readonly EditOpType Operation => (Removed.Length, Added.Length) switch
    {
        (0, > 0) => EditOpType.Insert,
        ( > 0, 0) => EditOpType.Delete,
        _ => EditOpType.Replace,
    };

    public readonly EditShape Shape => new(Index, Utf16.CountCodepoints(Removed), Utf16.CountCodepoints(Added));

    public readonly bool ChangesLines => Added.Contains('\n') || Removed.Contains('\n');

    /// <summary>Beside what stands on lines of its own, as a formula, a line end comes and goes with the first letter. Nobody has typed that.</summary>
    public readonly Utf16TokenClass TokenClass => Utf16.ClassifyToken((Added.Length > 0 ? Added : Removed).AsSpan().Trim("\u2028\u2029"));

    /// <summary>The least that turns one text into another.</summary>
    public static TextSplice Between(string before, string after, TextSelection selectionBefore, int caretAfter)
    {
        Utf16.GetChangedRange(before, after, out var start, out var removed, out var added);
        var index = Utf16.CountCodepoints(before.AsSpan(0, start));
        return new(index, before.Substring(start, removed), after.Substring(start, added), selectionBefore, caretAfter);
    }

    /// <summary>Whether this goes on where another left off: typing behind it, also where that began over a selection, or deleting to either side of it.</summary>
    public readonly bool Continues(in TextSplice previous) => Operation switch
    {
        EditOpType.Insert => previous.Operation is not EditOpType.Delete && Index == previous.CaretAfter,
        EditOpType.Delete => previous.Operation is EditOpType.Delete && Index <= previous.Index && previous.Index <= Index + Utf16.CountCodepoints(Removed),
        _ => false,
    };

    /// <summary>Both as one edit; null where they leave something between them, or undo parts of each other.</summary>
    public readonly TextSplice? Then(in TextSplice next)
    {
        if (next is { Removed: "", Added: "" }) return this with { CaretAfter = next.CaretAfter };
        if (next.Operation != Operation && (Operation, next.Operation) is not (EditOpType.Replace, EditOpType.Insert)) return null;
        var offset = next.Index - Index;
        return next.Operation switch
        {
            EditOpType.Insert when offset >= 0 && offset <= Utf16.CountCodepoints(Added) => this with { Added = Insert(Added, offset, next.Added), CaretAfter = next.CaretAfter },
            EditOpType.Delete when offset <= 0 && -offset <= Utf16.CountCodepoints(next.Removed) =>
                this with { Index = next.Index, Removed = Insert(next.Removed, -offset, Removed), CaretAfter = next.CaretAfter },
            _ => null,
        };

        static string Insert(string text, int place, string inserted) => text.Insert(Utf16.IndexOfCodepoint(text, place), inserted);
    }
}
