namespace Halvane;

/// <summary>
/// The markup that a text has already while somebody types more of it. What is typed takes effect when it is closed itself: it never ends
/// with the end of what stands there.
/// </summary>
sealed class StandingMarkup
{
    /// <summary>Where each character of the text is written, and those of them that aren't written as text, or stand in code.</summary>
    readonly int[] places;
    readonly HashSet<int> replaced = [];
    readonly List<int> formulas = [], cellEnds = [];

    /// <summary>Where tables begin and end.</summary>
    readonly List<(int Place, int DepthChange)> tables = [];

    /// <summary>Where the content of each piece of code begins in the markup, and where it ends in the text.</summary>
    readonly List<(int Start, int End)> codes = [];
    readonly TextRange typed;
    readonly string source;

    /// <summary>Where a block of code begins that has no end yet. Looked for only if a list item is typed.</summary>
    int? openBlock;

    /// <summary>Where what was typed is written; and its line.</summary>
    readonly (int Start, int End) edit, line;

    /// <param name="annotations">Those of the text with what was typed.</param>
    /// <param name="projection">That text as markup.</param>
    /// <param name="typed">What was typed, in places of the text.</param>
    public StandingMarkup(ReadOnlySpan<SourceAnnotation> annotations, in AttributedDocumentMarkup.Projection projection, TextRange typed)
    {
        (places, this.typed) = (projection.After, typed);
        edit = (places[typed.start], Math.Max(places[typed.start], projection.Before[typed.End]));
        source = projection.Source;
        line = (source.AsSpan(0, edit.Start).LastIndexOf('\n') + 1, source.IndexOf('\n', edit.End) is >= 0 and var end ? end : source.Length);
        foreach (ref readonly var annotation in annotations)
        {
            if (annotation is { IsAtomic: true } or { IsStyle: false, ProtectsContent: true })
                replaced.UnionWith(Enumerable.Range(annotation.start, annotation.end - annotation.start));
            if (annotation.sourceRule is CodeSpanRule) codes.Add((places[annotation.start], annotation.end));
            var depthChange = TabularParseRule.DepthChange(annotation.TableMarkup);
            if (depthChange != 0) tables.Add((places[annotation.start], depthChange));
            if (TableEdits.PartsCells(annotation) || depthChange != 0) cellEnds.Add(places[annotation.start]);
            if (annotation.sourceRule is MathParseRule && !string.IsNullOrEmpty(annotation.prefix)) formulas.Add(places[annotation.start]);
        }
        formulas.Sort();
        // Before markup, a backslash is written twice.
        for (var i = 0; i + 1 < places.Length; i++)
            if (places[i] + 2 == projection.Before[i + 1] && source[places[i]] == '\\') replaced.Add(i);
    }

    /// <summary>Tells whether the marker of a list item, whose last sign stands at a place of the text, was there as text before the typing.</summary>
    public Predicate<int>? WasMarker { get; init; }

    /// <summary>Backticks can make code of the text.</summary>
    public bool HasCode { get; init; }

    /// <summary>Nothing completes any markup.</summary>
    public bool IsLiteral { get; init; }

    /// <summary>
    /// Only markup that the typing completes is new. What could be read as markup and was text, as "1. " at the start of a heading, whose own markup isn't here,
    /// stays that.
    /// </summary>
    /// <param name="range">What was found.</param>
    /// <param name="rule">The rule that found it.</param>
    /// <param name="isInTable">A table that is typed is complete only with its end: all that is in it becomes markup then.</param>
    public bool StaysText(in ParsedRange range, ParseRule rule, bool isInTable)
    {
        if (!range.HasMarkup || rule is TabularParseRule) return false;
        var isText = IsText(range.openStart);
        if (isText && IsLiteral) return true;
        // Only the backtick behind those that ended code makes a longer end of them.
        if (isText && rule is CodeSpanRule && range.closeStart < edit.Start && IsTyped(range.closeEnd - 1)) return false;
        // Code that goes on beyond its cell would take the end of that along, and of the table. So would a formula. Nor do the markers of two cells belong together.
        if (isText && rule is CodeSpanRule or MathParseRule or MarkdownWrapRule or MarkdownLinkParseRule
            && HasCellEnd(range.IsSelfClosing ? range.openStart + 1 : range.openEnd, range.closeStart)) return true;
        // Code that is read again, as a backtick behind it may make its end longer, never ends where another piece begins.
        if (rule is CodeSpanRule && HasCodeStart(range.closeEnd)) return true;
        // Nothing else that is typed begins or ends with a piece of what stands there.
        if (range.closeStart < range.closeEnd && isText != IsText(range.closeStart)) return true;
        if (!isText || isInTable && !StoodInTable(range.openStart)) return false;
        // Of a marker, the last sign counts: "2. " is the same one as "1. " with another number. Behind a block of code, its last backticks stand in the line.
        if (rule is MarkdownListParseRule)
            return StoodThere(range.openEnd - 2) && WasMarker?.Invoke(PlaceOf(range.openEnd - 2)) == true
                || HasCode && (HasCodeEnd(PlaceOf(range.openStart), PlaceOf(range.openEnd - 2)) || IsInOpenBlock(range.openStart));
        // What stands beside a marker may decide what that is, but only in its own line.
        var isBeside = line.Start <= range.openStart && range.closeEnd <= line.End;
        if (rule is MathParseRule && range.IsSelfClosing)
        {
            // Of a formula, only the signs at its ends are markup.
            var length = source.AsSpan(range.openStart) is ['$', not '$', ..] ? 1 : 2;
            return !IsEdited(range.openStart, range.openStart + length, isBeside) && !IsEdited(range.openEnd - length, range.openEnd, isBeside);
        }
        return !rule.ProvidesLiteralEscape && !IsEdited(range.openStart, range.openEnd, isBeside) && !IsEdited(range.closeStart, range.closeEnd, isBeside);
    }

    bool StoodInTable(int index) => tables.Sum(table => table.Place <= index ? table.DepthChange : 0) > 0;
    bool HasCellEnd(int from, int to) => cellEnds.Exists(end => from <= end && end <= to);
    bool HasCodeStart(int index) => codes.Exists(code => code.Start == index);
    bool HasCodeEnd(int from, int to) => codes.Exists(code => from <= code.End && code.End <= to);

    /// <summary>Whoever is writing a block of code gets no list in it: with each new line, that would write another marker.</summary>
    bool IsInOpenBlock(int index)
    {
        openBlock ??= FindOpenBlock();
        return openBlock < index;
    }

    int FindOpenBlock()
    {
        for (var i = 0; source.IndexOf("```", i, StringComparison.Ordinal) is >= 0 and var found; i = found + 3)
            if ((found == 0 || source[found - 1] == '\n') && IsText(found)) return found;
        return int.MaxValue;
    }

    bool IsEdited(int start, int end, bool orBeside) => (orBeside ? edit.Start <= end : edit.Start < end) && start < edit.End;

    /// <summary>An escape is written there for a character that is text.</summary>
    public bool IsReplaced(int index) => PlaceOf(index) is var place and >= 0 && replaced.Contains(place);

    /// <summary>No markup has begun there yet.</summary>
    public bool IsText(int index) => PlaceOf(index) is var place and >= 0 && !replaced.Contains(place);

    /// <summary>It is text that was there before the typing.</summary>
    public bool StoodThere(int index) => IsText(index) && !typed.Contains(PlaceOf(index));

    /// <summary>It is the one character that was just typed.</summary>
    public bool IsTyped(int index) => typed.length == 1 && PlaceOf(index) == typed.start;

    int PlaceOf(int index)
    {
        var place = Array.BinarySearch(places, index);
        while (place >= 0 && place + 1 < places.Length && places[place + 1] == index) place++;
        return place;
    }

    /// <summary>How far a formula or an address can reach that begins at a place: not into the next formula.</summary>
    public int EndBeforeFormula(int index, int end)
    {
        var next = formulas.BinarySearch(index + 1);
        if (next < 0) next = ~next;
        return next < formulas.Count ? Math.Min(formulas[next], end) : end;
    }
}
