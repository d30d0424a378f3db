using System.Runtime.InteropServices;

namespace Halvane;

/// <summary>Copies a part of a document with its styles and its tables.</summary>
static class DocumentCopy
{
    /// <summary>Text without styles is only copied as such; and for our own fields as it is written, if that isn't the same.</summary>
    public static void Write(ClipboardCopyContext copy)
    {
        var plain = PlainTextClipboardAdapter.Instance.SerializeCopy(copy);
        if (copy.IsStyled) ClipboardAdapterDefaults.Write(copy);
        else if (copy.HasOwnMarkup && GlyphoraSourceClipboardAdapter.Instance.SerializeCopy(copy) is { } own)
            GlyphoraClipboard.Write([new(ClipboardFormat.PlainText, plain!), new(ClipboardFormat.GlyphoraSource, own)]);
        else GlyphoraClipboard.SetText(plain);
    }

    /// <param name="document">The document.</param>
    /// <param name="selection">A part of it, or of the markup where the editor shows that.</param>
    /// <param name="component">Shows it.</param>
    /// <param name="editor">Null for a text that can only be selected.</param>
    public static ClipboardCopyContext Take(AttributedDocument document, TextSelection selection, GlyphoraBase? component, GlyphoraEditable? editor)
    {
        var place = editor?.markupView.ToDocument(selection) ?? selection;
        var (start, end) = (place.Start, place.End);
        var (text, offset) = (document.Text, document.Text.CodepointToCharIndex(start));
        var (spans, copied) = (new List<ClipboardSpan>(), new List<SourceAnnotation>());
        document.CollectAnnotations(start, end, copied);
        // What is copied from a single line among others is text, also if it is all of that, and so is the rest of an item.
        var isWithinLine = end - start < text.CodepointCount && !text.GetCodepointRange(start, end - start).Contains('\n');
        copied.RemoveAll(one => one.BeginsLine && (isWithinLine || one.start < start));
        // A part of a bare address is another one, but one of a coloured line has its colour.
        copied.RemoveAll(one => (one.start < start || one.end > end) && (one.IsAtomic
            || one is { prefix: "", suffix: "" } && CompositeModifier.FindLeaf(one.modifier, typeof(InteractiveModifierBase)) is not null));
        var separators = copied.FindAll(static annotation => annotation.IsOfTable && annotation.replacement == "\u2029");
        // Where no cell ends, a line end in one is as good as any, and so is that beside a formula.
        var parting = copied.FindAll(one => one.IsAtomic && one.replacement == (one.IsOfTable && separators.Count > 0 ? "\u2029" : "\u2028"));
        var covered = FindCoveredCells();
        // Of a table that is only touched, the text is copied.
        var tables = document.Tables.FindWhole(start, end);
        copied.RemoveAll(static annotation => annotation.IsOfTable);
        if (tables.Count > 0) copied.AddRange(document.Annotations.FindAll((in one) => one.IsOfTable && start <= one.start && one.end <= end && IsOfWholeTable(one)));
        copied.Sort(SourceAnnotation.CompareAnnotations);
        foreach (ref var annotation in CollectionsMarshal.AsSpan(copied))
        {
            var (from, to) = (Math.Max(annotation.start, start), Math.Min(annotation.end, end));
            if (annotation.IsCopiedAsSpan)
                spans.Add(new(
                    CharAt(from), CharAt(to) - CharAt(from), annotation.modifier!, annotation.rule!, annotation.parameter, annotation.IsObject, annotation.sourceRule?.SourceToken)
                {
                    Label = annotation.Label, IsPart = (from, to) != (annotation.start, annotation.end),
                });
            // The line end behind a table is the text's.
            if (to == end && annotation.TableMarkup?.EndsWith('\n') == true) annotation.prefix = annotation.prefix!.TrimEnd('\n');
            (annotation.start, annotation.end) = (from - start, to - start);
        }

        // What the text is by itself isn't written.
        copied.RemoveAll(static one => one is { IsAtomic: false, prefix: "", suffix: "" });
        // Beyond its table, a separator is a character that nobody has typed.
        var visible = WithCellsApart(text.GetCodepointRange(start, end - start), parting.Where(one => !IsOfWholeTable(one)));
        var written = AttributedDocumentMarkup.WithNeededEscapes(document.Parser, visible, CollectionsMarshal.AsSpan(copied), document.Escape, document.OpenTags);
        var source = AttributedDocumentMarkup.Export(visible, written, document.Escape);
        ClipboardSpan[] sorted = [.. spans.Order(Comparer<ClipboardSpan>.Create(ClipboardAdapterDefaults.SpanOrder))];
        return new(component, editor, source, WithCoveredCells(WithCellsApart(visible, separators)), WithCoveredCells(visible), sorted, selection.Start, selection.Length)
        {
            HasTables = tables.Count > 0, HasOwnMarkup = separators.Count == 0 && PasteAnnotations.Write(new(visible, sorted), document) != source,
            Tables = document.Tables.FindTouched(start, end).FindAll(HasPlainCells)
                .ConvertAll(table => new ClipboardTable(CharAt(table.Start), CharAt(table.End), table.Table.HasLines, table.Table.AlignmentFrom(table.Start, table.End))),
            IsOfRows = tables.Count == 0 && separators.Count > 0 && !text.GetCodepointRange(start, end - start).AsSpan().ContainsAny('\t', '\n')
                && document.Tables.AreRows(start, end),
        };

        // With lines in a cell, nobody could tell them from the rows.
        bool HasPlainCells((int Start, int End, TableScope) table) =>
            tables.Exists(whole => whole.Start == table.Start) || !text.GetCodepointRange(table.Start, table.End - table.Start).AsSpan().ContainsAny('\t', '\n', '\u2028');

        // Empty cells keep what stands behind a merged one in its column. At the end of a row, nothing does.
        List<(int Place, int Count)> FindCoveredCells()
        {
            var found = new List<(int, int)>();
            foreach (ref readonly var one in document.Annotations)
            {
                if (one.start < start || one.end > end || TableScope.CountColumns(one.TableMarkup ?? "") is not (> 1 and var columns)) continue;
                var cell = one.end;
                if (separators.Find(border => border.start >= cell) is { TableMarkup: { } markup } next && markup.Contains('&'))
                    found.Add((text.CodepointToCharIndex(next.start) - offset, columns - 1));
            }
            return found;
        }

        string WithCoveredCells(string copy)
        {
            for (var i = covered.Count - 1; i >= 0; i--) copy = copy.Insert(covered[i].Place, new('\t', covered[i].Count));
            return copy;
        }

        int CharAt(int codepoint)
        {
            var place = text.CodepointToCharIndex(codepoint) - offset;
            return place + covered.Where(cells => cells.Place < place).Sum(static cells => cells.Count);
        }

        // Outside of a table, a row is a line.
        string WithCellsApart(string copy, IEnumerable<SourceAnnotation> separators)
        {
            var parted = copy.ToCharArray();
            foreach (var one in separators) parted[text.CodepointToCharIndex(one.start) - offset] = one.TableMarkup?.Contains('&') == true ? '\t' : '\n';
            return new(parted);
        }

        // Before and behind a table is a line end that belongs to it.
        bool IsOfWholeTable(SourceAnnotation one) => tables.Exists(table => table.Has(one) || one.start < one.end && (one.end == table.Start || one.start == table.End));
    }
}
