using System.Runtime.InteropServices;
using System.Text;
using System.Text.Json.Serialization;

namespace Halvane;

/// <summary>Cells in a text, with tabs and line ends between them; and whether there are lines, too.</summary>
readonly record struct ClipboardTable(
    int Start, int End, bool HasLines, [property: JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)] string? Alignment = null);

/// <summary>Turns the styles that come with pasted text into annotations, whose places count from its start.</summary>
static class PasteAnnotations
{
    /// <param name="content">What the clipboard has.</param>
    /// <param name="skipped">So many units at its start are left out.</param>
    /// <param name="parser">Reads the markup of the text that they are pasted into.</param>
    /// <param name="listBefore">The items of the list that they go on with.</param>
    public static List<SourceAnnotation> Build(ClipboardPasteContent content, int skipped, AttributeParser? parser, List<SourceAnnotation>? listBefore = null)
    {
        var annotations = new List<SourceAnnotation>();
        if (content.Spans.Count == 0) return annotations;
        using var text = Rope.FromChars(content.Text.AsSpan(skipped));
        foreach (var span in content.Spans)
        {
            if (span.End <= skipped || span.IsAtomic && span.Offset < skipped) continue;
            var code = CompositeParseRule.FindLeaf<CodeSpanRule>(span.Rule) is null ? null : CodeSpanRule.MarkerAround(content.Text.AsSpan(span.Offset, span.Length));
            // What nothing closes begins a line.
            var marker = CompositeParseRule.FindLeaf<MarkdownListParseRule>(span.Rule)?.MarkerOf(span.Parameter)
                ?? (AttributedDocumentMarkup.TryGetExportSyntax(span.Rule, span.Parameter, out var opening, out var closing)
                    && (opening, closing) is (not "", "") ? opening : null);
            var annotation = new SourceAnnotation
            {
                start = text.CharToCodepointIndex(Math.Max(0, span.Offset - skipped)), end = text.CharToCodepointIndex(span.End - skipped),
                modifier = span.Modifier, rule = span.Rule, sourceRule = span.Rule, parameter = span.Parameter,
                prefix = code ?? marker, suffix = code, isPart = span.IsPart,
            };
            if (!span.IsAtomic)
            {
                // What a tag says by itself isn't written into it.
                var isDefault = parser?.ReadBack(span.Rule, null) is { Value: var defaults } && defaults.ResolvedValue == span.Parameter;
                var parameter = isDefault ? null : span.Parameter;
                annotations.Add((annotation with { parameter = parameter, fullParameters = parser?.ReadBack(span.Rule, parameter) }).WithLabel(span.Label));
            }
            else if (RuleForObjects(span.Rule) is { } rule && rule.SelfClosing(span.Parameter) is { } markup)
                annotations.Add((annotation with
                {
                    kind = SourceAnnotationKind.Replacement, sourceRule = rule, prefix = markup, replacement = content.Text[span.Offset..span.End],
                }).WithLabel(span.Label));
        }
        IndentItems(annotations, listBefore ?? []);
        return annotations;
    }

    /// <summary>Has each item begin below the words of the one that it belongs to.</summary>
    static void IndentItems(List<SourceAnnotation> annotations, List<SourceAnnotation> listBefore)
    {
        var around = new Stack<SourceAnnotation>(listBefore);
        foreach (var i in Enumerable.Range(0, annotations.Count).OrderBy(i => annotations[i].start))
        {
            if (CompositeParseRule.FindLeaf<MarkdownListParseRule>(annotations[i].rule) is not { SpacesPerLevel: > 0 } rule) continue;
            var level = MarkdownListParseRule.LevelOf(annotations[i].parameter);
            while (around.TryPeek(out var last) && MarkdownListParseRule.LevelOf(last.parameter) >= level) around.Pop();
            var above = around.TryPeek(out var item) ? item.prefix : null;
            around.Push(annotations[i] = annotations[i] with { prefix = rule.IndentBelow(above, level) + annotations[i].prefix!.TrimStart() });
        }
    }

    /// <summary>What a document would be saved as, were this pasted into it while it is empty. Null where a parameter would be another one.</summary>
    public static string? Write(ClipboardPasteContent content, AttributedDocument document)
    {
        if (content.Spans.Any(static span => SourceMarkup.SanitizeParameter(span.Parameter) != span.Parameter)) return null;
        var annotations = Build(content, skipped: 0, document.Parser);
        AddEscapes(document.Parser, content.Text, annotations);
        annotations.Sort(SourceAnnotation.CompareAnnotations);
        return AttributedDocumentMarkup.Export(content.Text, CollectionsMarshal.AsSpan(annotations), document.Escape);
    }

    /// <summary>What is pasted has the styles that it comes with, and no others.</summary>
    public static void AddEscapes(AttributeParser? parser, string text, List<SourceAnnotation> annotations, bool isWithinLine = false, string? signs = null)
    {
        var (objects, escapes) = (new CoveredRanges(CollectionsMarshal.AsSpan(annotations), static one => one.IsAtomic), new List<SourceAnnotation>());
        AttributedDocumentMarkup.AddLiteralAnnotations(parser, text, escapes, isWithinLine);
        annotations.AddRange(escapes.FindAll(escape => signs?.Contains(escape.replacement!) != false && !objects.Contain(escape.start)));
    }

    /// <summary>
    /// Puts cells, with tabs and line ends between them, into a table. At the start or the end of a row they are rows of their own, and so they are over whole ones.
    /// Anywhere else, and where rows are empty, they fill the cells from that of the caret on, to the right and down, and make new rows below the last. So does a single
    /// column everywhere. Null outside of a table.
    /// </summary>
    public static ClipboardPasteContent? IntoTable(ClipboardPasteContent content, GlyphoraEditable? editor)
    {
        if (editor is null) return null;
        var (tables, selection) = (editor.Document.Tables, editor.markupView.ToDocument(editor.Selection));
        if (tables.FindAround(selection) is not { } around) return null;
        var cells = Cut(content, content.Text.Length - content.Text.TrimStart('\n').Length, content.Text.TrimEnd('\n').Length);
        var isColumn = around.Columns > 1 && cells.Text.Contains('\n') && !cells.Text.Contains('\t');
        if (isColumn || tables.FindRowEdge(selection.Start) is not var (table, isStart)) return OverCells(cells, tables, selection, editor.InputParser);
        var (parting, before, behind) = (@"\\" + table.Line, default(string?), default(string?));
        var replaced = selection.IsCollapsed ? tables.FindEmptyRows(selection.Start, selection.End) : tables.FindRows(selection.Start, selection.End);
        if (selection.IsCollapsed && table.HasEmptyRows(selection.Start, cells.Text.AsSpan().Count('\n') + 1))
            return OverCells(cells, tables, selection, editor.InputParser, column: 0);
        if (replaced is null && selection.IsCollapsed && !isStart && tables.EndsNames(selection.Start))
            replaced = (TextSelection.Caret(selection.Start + 1), null, parting);
        if (replaced is var (_, first, last)) (before, behind) = (first, last);
        else if (!selection.IsCollapsed) return OverCells(cells, tables, selection, editor.InputParser);
        else if (isStart) behind = parting;
        else before = parting;
        return WithBorders(cells, table, editor.InputParser, replaced?.Rows, parting, before, behind, goesOn: before is not null);
    }

    /// <param name="cells">What is pasted.</param>
    /// <param name="tables">Those of the text.</param>
    /// <param name="selection">The first of the cells that are filled is there.</param>
    /// <param name="parser">Reads the markup of the text.</param>
    /// <param name="column">The first that is filled; null for that of the selection.</param>
    static ClipboardPasteContent? OverCells(ClipboardPasteContent cells, TableMap tables, TextSelection selection, AttributeParser? parser, int? column = null)
    {
        if (tables.FindRuleOfCell(selection.Start, selection.Length, "") is null || tables.FindAround(selection) is not { } table) return null;
        var (rows, parting, parts, place) = (table.Rows, @"\\" + table.Line, new List<ClipboardPasteContent>(), 0);
        var row = rows.FindLastIndex(row => row.Start <= selection.Start);
        var left = column ?? table.CellsOf(row).Last(cell => cell.Place.Start <= selection.Start).First;
        var values = WithTabs(cells, [.. LineStarts(cells.Text).Select(start => (start, left))]);
        foreach (var line in values.Text.Split('\n'))
        {
            if (row == rows.Count)
            {
                Add(TextSelection.Caret(rows[^1].End), place, values.Text.Length, before: parting);
                break;
            }
            List<int> starts = [place, .. Enumerable.Range(place, line.Length).Where(i => values.Text[i] == '\t').Select(static tab => tab + 1), place + line.Length + 1];
            var width = 0;
            foreach (var (cell, first, end) in table.CellsOf(row))
            {
                var (from, to) = (Math.Max(first, left), Math.Min(width = end, starts.Count - 1));
                if (from < to) Add(cell, starts[from], starts[to] - 1);
            }
            if (width < starts.Count - 1) Add(TextSelection.Caret(rows[row].End), starts[width], place + line.Length, before: "&");
            (place, row) = (place + line.Length + 1, row + 1);
        }
        return new(cells.Text) { Parts = parts };

        void Add(TextSelection replaced, int start, int end, string? before = null)
        {
            var part = Cut(values, start, end);
            // A cell over several columns takes all that is pasted there.
            if (before is null) part = new(part.Text.Replace('\t', ' '), part.Spans);
            parts.Add(WithBorders(part, table, parser, replaced, parting, before, behind: null, goesOn: true));
        }
    }

    /// <summary>Writes what parts cells and rows as a table does, and gives each new row all of its cells.</summary>
    static ClipboardPasteContent WithBorders(
        ClipboardPasteContent cells, TableScope table, AttributeParser? parser, TextSelection? replaced, string parting, string? before, string? behind, bool goesOn)
    {
        var (annotations, place) = (Build(cells, skipped: 0, parser), 0);
        if (before is not null)
        {
            foreach (ref var one in CollectionsMarshal.AsSpan(annotations)) (one.start, one.end) = (one.start + 1, one.end + 1);
            Part(before);
        }
        foreach (var rune in cells.Text.EnumerateRunes())
            if (rune.Value == '\t') Part("&");
            else if (rune.Value == '\n') Part(parting);
            else if (rune.Value == '\u2028') Part(TabularParseRule.CellLineBreak, "\u2028");
            else place++;
        var caret = place;
        if (behind is not null) Part(behind);
        var text = (before is null ? "" : "\u2029") + cells.Text.Replace('\t', '\u2029').Replace('\n', '\u2029') + (behind is null ? "" : "\u2029");
        text = TableEdits.FillRows(table, text, annotations, goesOn, leadsOn: behind is not null, ref caret);
        return new(text) { Annotations = annotations, Replaced = replaced, Caret = caret };

        void Part(string markup, string shown = "\u2029") => annotations.Add(TableEdits.Border(table.Rule, place++, markup) with { replacement = shown });
    }

    static ClipboardPasteContent Cut(ClipboardPasteContent content, int start, int end)
    {
        if (start >= end) return new("");
        return new(content.Text[start..end], [.. from span in content.Spans where span.Offset < end && start < span.End
            select span.At(Math.Max(span.Offset, start) - start, Math.Min(span.End, end) - start)]);
    }

    /// <summary>Adds tabs at some places, in their order: empty cells.</summary>
    static ClipboardPasteContent WithTabs(ClipboardPasteContent content, IReadOnlyList<(int Place, int Count)> added)
    {
        var (text, next, moved) = (new StringBuilder(), 0, new int[content.Text.Length + 1]);
        foreach (var (place, count) in added)
        {
            text.Append(content.Text, next, place - next).Append('\t', count);
            (next, moved[place]) = (place, moved[place] + count);
        }
        text.Append(content.Text, next, content.Text.Length - next);
        for (var i = 1; i < moved.Length; i++) moved[i] += moved[i - 1];
        return new(text.ToString(), [.. content.Spans.Select(span => span.At(span.Offset + moved[span.Offset], span.End + moved[span.End - 1]))]);
    }

    static IEnumerable<int> LineStarts(string text) => Enumerable.Range(0, text.Length + 1).Where(i => i == 0 || text[i - 1] == '\n');

    /// <summary>Whether a text has tabs between cells, as many in each line.</summary>
    public static bool AreRows(string text) => text.Contains('\t') && text.Split('\n').Select(static row => row.Count(static c => c == '\t')).Distinct().Count() == 1;

    /// <summary>Gives empty cells to rows that have fewer than others. One that was copied from its midst on would lack its border.</summary>
    public static (ClipboardPasteContent Content, List<(ClipboardTable Place, int Columns)> Tables) FillRows(ClipboardPasteContent content, IReadOnlyList<ClipboardTable> tables)
    {
        var (missing, moved, added) = (new List<(int Place, int Count)>(), new List<(ClipboardTable, int)>(), 0);
        foreach (var table in tables)
        {
            var rows = content.Text[table.Start..Math.Min(table.End, content.Text.Length)].Split('\n');
            var (columns, start, end) = (rows.Max(CountCells), table.Start + added, table.Start - 1);
            foreach (var row in rows)
            {
                missing.Add((end += row.Length + 1, columns - CountCells(row)));
                added += missing[^1].Count;
            }
            moved.Add((table with { Start = start, End = end + added }, columns));
        }
        return (WithTabs(content, missing), moved);

        static int CountCells(string row) => row.Count(static c => c == '\t') + 1;
    }

    /// <summary>Makes tables of the cells in a text.</summary>
    public static ClipboardPasteContent WithTables(
        ClipboardPasteContent content, IReadOnlyList<ClipboardTable> tables, TabularParseRule rule, AttributeParser? parser)
    {
        (content, var filled) = FillRows(content, tables);
        var (text, annotations) = (content.Text.ToCharArray(), Build(content, skipped: 0, parser));
        var (counted, codepoint) = (0, 0);
        foreach (var ((start, end, hasLines, alignment), columns) in filled)
        {
            var letters = Enumerable.Range(0, columns).Select(i => alignment?.ElementAtOrDefault(i) is 'c' or 'r' ? alignment[i] : 'l');
            var (specification, line) = hasLines ? ($"|{string.Join('|', letters)}|", @"\hline ") : (string.Concat(letters), "");
            Add(start, $@"\begin{{tabular}}{{{specification}}}{line}");
            for (var i = start; i < end; i++)
            {
                if (text[i] is not ('\t' or '\n')) continue;
                Add(i, text[i] == '\t' ? "&" : @"\\" + line, "\u2029");
                text[i] = '\u2029';
            }
            if (hasLines) Add(end, @"\\\hline");
            Add(end, @"\end{tabular}");
        }
        return new(new(text)) { Annotations = annotations };

        void Add(int index, string markup, string replacement = "")
        {
            (codepoint, counted) = (codepoint + Utf16.CountCodepoints(text.AsSpan(counted..index)), index);
            annotations.Add(SourceAnnotation.Replacing(codepoint, codepoint + replacement.Length, rule, markup, replacement));
        }
    }

    static ParseRule RuleForObjects(ParseRule rule) =>
        CompositeParseRule.FindLeaf<TagParseRule>(rule) ?? CompositeParseRule.FindLeaf<MathParseRule>(rule) ?? rule;

    /// <summary>The styles still fit a text that a filter changed letter by letter, or cut short. Of any other they are dropped.</summary>
    public static void Remap(List<SourceAnnotation> annotations, string original, string filtered, bool isMoved)
    {
        var count = Utf16.CountCodepoints(filtered);
        var isCut = count != Utf16.CountCodepoints(original);
        if (isMoved || isCut && !original.StartsWith(filtered, StringComparison.Ordinal)) annotations.Clear();
        // Without its end, a table would go on with what stands behind it.
        annotations.RemoveAll(annotation => annotation.end > count && (annotation.IsAtomic || annotation.start >= count) || isCut && annotation.IsOfTable);
        foreach (ref var annotation in CollectionsMarshal.AsSpan(annotations)) annotation.end = Math.Min(annotation.end, count);
    }
}
