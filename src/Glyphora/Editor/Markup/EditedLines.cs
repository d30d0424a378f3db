namespace Halvane;

/// <summary>
/// Finds the lines that have to be read anew after an edit. Whatever stands further up or down means the same as before, so that a long text needn't be read for
/// each letter, or for each of a thousand words that are replaced.
/// </summary>
static class EditedLines
{
    /// <summary>Begins what changes the meaning of all lines below it, up to its end: of a table, or of code.</summary>
    static readonly string[] endless = [@"\begin{", "```"];

    /// <param name="parser">Reads the markup.</param>
    /// <param name="document">The document as it is before the edit.</param>
    /// <param name="splice">The edit.</param>
    /// <param name="inserted">The annotations that come with its text.</param>
    /// <returns>Whole lines, with everything that stands in them; all of the text where markup could begin in one line and end in a distant one.</returns>
    public static TextRange Find(AttributeParser? parser, AttributedDocument document, in TextSplice splice, List<SourceAnnotation> inserted)
    {
        var (text, edit) = (document.Text.ToString(), splice.Shape);
        var whole = new TextRange(0, document.Text.CodepointCount);
        if (Array.Exists(endless, text.Contains) || inserted.Exists(static one => one.IsOfTable && one.start == one.end)) return whole;

        // The lines above and below tell whether the edited ones go on with a list item, or stand beside a table.
        var start = document.Text.CodepointToCharIndex(edit.Start);
        var end = start + splice.Removed.Length;
        (start, end) = (StartOfLine(text, StartOfLine(text, start) - 1), EndOfLine(text, EndOfLine(text, end)));
        for (var step = 1; !IsBetweenLines(document, text, start); step *= 2)
            for (var i = 0; i < step; i++) start = StartOfLine(text, start - 1);
        for (var step = 1; !IsBetweenLines(document, text, end) || IsIndented(document, text, end); step *= 2)
            for (var i = 0; i < step; i++) end = EndOfLine(text, end);
        if (parser?.CanReach(string.Concat(text.AsSpan(start..end), splice.Added), text.AsSpan(0, start), text.AsSpan(end)) != false) return whole;
        var lines = TextRange.Between(document.Text.CharToCodepointIndex(start), document.Text.CharToCodepointIndex(end));
        // The captions of all tables are numbered.
        return document.Tables.Scopes.Any(scope => (scope.IsCaption || scope.IsFloat) && scope.Start < lines.End && lines.start <= scope.End) ? whole : lines;
    }

    /// <summary>The lines with tables, or with commands for them, and those above and below, which tell how a table stands between them.</summary>
    public static List<TextRange> FindTables(AttributedDocument document)
    {
        var (text, found, read) = (document.Text.ToString(), new List<TextRange>(), -1);
        var places = document.Tables.Scopes.Select(static scope => (scope.Start, scope.End)).ToList();
        foreach (ref readonly var one in document.Annotations)
            if (one.IsOfTable) places.Add((one.start, one.end));
        places.Sort();
        foreach (var place in places)
        {
            if (place.End <= read) continue;
            read = place.End;
            var start = StartOfLine(text, document.Text.CodepointToCharIndex(place.Start));
            var end = EndOfLine(text, document.Text.CodepointToCharIndex(Math.Min(place.End, document.Text.CodepointCount)));
            var lines = TextRange.Between(
                document.Text.CharToCodepointIndex(StartOfLine(text, start - 1)), document.Text.CharToCodepointIndex(EndOfLine(text, end)));
            if (found is [.., var before] && lines.start <= before.End) found[^1] = TextRange.Between(before.start, Math.Max(before.End, lines.End));
            else found.Add(lines);
        }
        return found;
    }

    static int StartOfLine(string text, int index) => index <= 0 ? 0 : text.LastIndexOf('\n', index - 1) + 1;

    /// <summary>Behind its line end.</summary>
    static int EndOfLine(string text, int index) => text.IndexOf('\n', index) is >= 0 and var end ? end + 1 : text.Length;

    /// <summary>Nothing goes on from one line to the next there, as a style, or a table with all its rows.</summary>
    static bool IsBetweenLines(AttributedDocument document, string text, int index)
    {
        if (index == 0 || index == text.Length) return true;
        var place = document.Text.CharToCodepointIndex(index);
        // Whether a formula needs a line end depends on what stands beside it.
        return !document.Annotations.Exists((in one) =>
                one.start < place && place < one.end || one is { IsThing: true, IsOfTable: false }, place, place)
            && !document.Tables.Scopes.Any(scope => scope.Start < place && place <= scope.End);
    }

    /// <summary>The line belongs to the item above it, if there is one.</summary>
    static bool IsIndented(AttributedDocument document, string text, int index) => index < text.Length
        && (text[index] is ' ' or '\t' || document.FindItemAt(document.Text.CharToCodepointIndex(index)) is { prefix: [' ' or '\t', ..] });
}
