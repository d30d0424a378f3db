using System.Runtime.InteropServices;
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
    public static List<SourceAnnotation> Build(ClipboardPasteContent content, int skipped, AttributeParser? parser)
    {
        var annotations = new List<SourceAnnotation>();
        if (content.Spans.Count == 0) return annotations;
        using var text = Rope.FromChars(content.Text.AsSpan(skipped));
        foreach (var span in content.Spans)
        {
            if (span.End <= skipped || span.IsAtomic && span.Offset < skipped) continue;
            var code = CompositeParseRule.FindLeaf<CodeSpanRule>(span.Rule) is null ? null : CodeSpanRule.MarkerFor(content.Text.AsSpan(span.Offset, span.Length));
            var annotation = new SourceAnnotation
            {
                start = text.CharToCodepointIndex(Math.Max(0, span.Offset - skipped)), end = text.CharToCodepointIndex(span.End - skipped),
                modifier = span.Modifier, rule = span.Rule, sourceRule = span.Rule, parameter = span.Parameter,
                prefix = code ?? CompositeParseRule.FindLeaf<MarkdownListParseRule>(span.Rule)?.MarkerOf(span.Parameter), suffix = code,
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
        return annotations;
    }

    /// <summary>
    /// Makes rows of the lines in a text, for somebody who pastes them at the start or the end of a row in a table, or over whole rows. They take the place of an empty
    /// one. Null for other places.
    /// </summary>
    public static ClipboardPasteContent? WithRows(ClipboardPasteContent content, GlyphoraEditable? editor)
    {
        if (editor is null) return null;
        var tables = editor.Document.Tables;
        var selection = editor.markupView.ToDocument(editor.Selection);
        if (tables.FindRowEdge(selection.Start) is not var (table, isStart)) return null;
        var (parting, before, behind) = (@"\\" + table.Line, default(string?), default(string?));
        var replaced = selection.IsCollapsed ? tables.FindEmptyRows(selection.Start, selection.End) : tables.FindRows(selection.Start, selection.End);
        if (replaced is null && selection.IsCollapsed && !isStart && tables.EndsNames(selection.Start))
            replaced = (TextSelection.Caret(selection.Start + 1), null, parting);
        if (replaced is var (_, first, last)) (before, behind) = (first, last);
        else if (!selection.IsCollapsed) return null;
        else if (isStart) behind = parting;
        else before = parting;

        var (cells, skipped, place) = (content.Text.Trim('\n'), content.Text.Length - content.Text.TrimStart('\n').Length, 0);
        var annotations = Build(content, skipped, editor.InputParser);
        annotations.RemoveAll(one => one.start >= Utf16.CountCodepoints(cells));
        if (before is not null)
            foreach (ref var one in CollectionsMarshal.AsSpan(annotations)) (one.start, one.end) = (one.start + 1, one.end + 1);
        if (before is not null) Part(before);
        foreach (var rune in cells.EnumerateRunes())
            if (rune.Value == '\t') Part("&");
            else if (rune.Value == '\n') Part(parting);
            else if (rune.Value == '\u2028') Part(TabularParseRule.CellLineBreak, "\u2028");
            else place++;
        if (behind is not null) Part(behind);
        var text = (before is null ? "" : "\u2029") + cells.Replace('\t', '\u2029').Replace('\n', '\u2029') + (behind is null ? "" : "\u2029");
        text = TableEdits.FillRows(table, text, annotations, goesOn: before is not null, leadsOn: behind is not null, ref place);
        return new(text) { Annotations = annotations, Replaced = replaced?.Rows, Caret = place };

        void Part(string markup, string shown = "\u2029") => annotations.Add(TableEdits.Border(table.Rule, place++, markup) with { replacement = shown });
    }

    /// <summary>Whether a text has tabs between cells, as many in each line.</summary>
    public static bool AreRows(string text) => text.Contains('\t') && text.Split('\n').Select(static row => row.Count(static c => c == '\t')).Distinct().Count() == 1;

    /// <summary>Makes tables of the cells in a text.</summary>
    public static ClipboardPasteContent WithTables(
        ClipboardPasteContent content, IReadOnlyList<ClipboardTable> tables, TabularParseRule rule, AttributeParser? parser)
    {
        var (text, annotations) = (content.Text.ToCharArray(), Build(content, skipped: 0, parser));
        var (counted, codepoint) = (0, 0);
        foreach (var (start, last, hasLines, alignment) in tables)
        {
            var end = Math.Min(last, text.Length);
            var columns = new string(text, start, end - start).Split('\n').Max(static row => row.Count(static c => c == '\t') + 1);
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
            annotations.Add(new()
            {
                start = codepoint, end = codepoint + replacement.Length, kind = SourceAnnotationKind.Replacement, sourceRule = rule, prefix = markup, replacement = replacement,
            });
        }
    }

    static ParseRule? RuleForObjects(ParseRule rule) =>
        CompositeParseRule.FindLeaf<TagParseRule>(rule) ?? (ParseRule?)CompositeParseRule.FindLeaf<MathParseRule>(rule);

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
