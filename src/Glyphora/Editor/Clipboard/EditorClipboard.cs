using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using System.Text.RegularExpressions;
using Zarnock.Engine.Input;

namespace Halvane;

/// <summary>Copies from an editor, and pastes into it what lies on the clipboard or is dropped: text with its styles, as far as both sides know them.</summary>
sealed partial class EditorClipboard(GlyphoraEditable editor, AttributedDocument document, MarkupView view)
{
    /// <summary>Marks that other programs leave at the start of what they copy.</summary>
    const string LeadingMarks = "\u200B\uFEFF\uFFFE";

    /// <summary>Not one in an address.</summary>
    [GeneratedRegex(@"(?<!\\)%(?!\w)")] private static partial Regex PercentSign { get; }

    [GeneratedRegex(@"\\\\\s*(\\hline\s*)*$")] private static partial Regex RowEnd { get; }
    [GeneratedRegex(@"^\s*\\\\\s*(\\hline\s*)*")] private static partial Regex RowStart { get; }

    /// <summary>Raised with what lies on the clipboard or is dropped, before it is pasted as text: a listener may take it.</summary>
    public event MediaReceivedHook? MediaReceived;

    /// <summary>The formats that a paste tries, in turn.</summary>
    IReadOnlyList<IClipboardAdapter> ActiveAdapters => editor.IsSecret ? PlainOnly : ClipboardAdapterDefaults.ByPriority;

    static IReadOnlyList<IClipboardAdapter> PlainOnly => [PlainTextClipboardAdapter.Instance];

    /// <summary>Text with styles is copied in all formats. Where all markup is shown it is text, and so is a part of some markup anywhere.</summary>
    public void Copy()
    {
        var selection = editor.Selection.Clamp(editor.CodepointCount);
        if (selection.IsCollapsed || editor.CopyBlocked) return;
        if (SelectsMarkup(selection)) GlyphoraClipboard.SetText(editor.Read(selection.Start, selection.End));
        else DocumentCopy.Write(DocumentCopy.Take(document, selection, editor.TextComponent, editor));
    }

    public void Cut()
    {
        if (!editor.BeginEdit() || editor.CopyBlocked) return;
        Copy();
        // The markup goes with the text that it was copied with.
        using var hidden = SelectsMarkup(editor.Selection) ? default(MarkupView.Pause?) : view.Leave();
        editor.DeleteSelection(EditReasons.Cut);
    }

    public void Paste() => PasteFirst(ChooseAdapters(), ReadClipboard);
    public void PastePlain() => PasteFirst(PlainOnly, ReadClipboard);

    /// <summary>Pastes from a clipboard that may take a while to answer.</summary>
    public async Task PasteAsync() => await PasteFirstAsync(ChooseAdapters());
    public Task PastePlainAsync() => PasteFirstAsync(PlainOnly);

    /// <summary>None if somebody has taken what lies there.</summary>
    IReadOnlyList<IClipboardAdapter> ChooseAdapters() => !editor.RichPaste ? PlainOnly : editor.ReadOnly || OfferMedia() ? [] : ActiveAdapters;

    /// <summary>Pastes the richest of several forms of one thing.</summary>
    public void PasteFromItems(IReadOnlyList<ClipboardItem>? items) => PasteFirst(ActiveAdapters, format => FindItemText(items, format));

    /// <summary>Takes what was let go at a point of the screen: files if somebody wants them, or else the text.</summary>
    public void ReceiveDrop(Vector2 screenPoint, string[] files, string text)
    {
        if (editor.ReadOnly) return;
        GlyphoraFocusable.SelectPressed(editor.Node);
        editor.Activate();
        editor.Selectable.PlaceCaretAt(screenPoint);
        var data = new Dictionary<string, byte[]>();
        if (text.Length > 0) data[ClipboardFormat.PlainText.Identifier] = Encoding.UTF8.GetBytes(text);
        var media = new MediaContent(editor, MediaSource.Drop, data, files);
        MediaReceived?.Invoke(ref media);
        if (!media.Handled && text.Length > 0) PasteFromItems([new(ClipboardFormat.PlainText, text)]);
    }

    /// <summary>Whether pasting as plain text would be something else than pasting.</summary>
    public bool OffersFormatting() => editor.RichPaste && GlyphoraClipboard.Provider.HasFormat(ClipboardFormat.PlainText)
        && ActiveAdapters.Any(adapter => adapter.Format != ClipboardFormat.PlainText && GlyphoraClipboard.Provider.HasFormat(adapter.Format));

    /// <summary>Puts markup in place of the selection.</summary>
    public void InsertMarkup(string source, string reason)
    {
        if (!editor.BeginEdit()) return;
        using var hidden = AddsRows(source) ? view.Leave() : default;
        if (view.IsShown || editor.InputParser is not { } parser)
        {
            editor.InsertText(source, reason);
            return;
        }
        var (annotations, (start, end)) = (new List<SourceAnnotation>(), editor.edits.ResolveRange(editor.Selection));
        (source, (start, end), var table, var leavesLineAbove) = PlaceRows(source, new(start, end));
        var isInCell = document.Tables.FindRuleOfCell(start, end - start, source.Contains(@"\\") ? "" : source) is not null;
        if (!isInCell && source.StartsWith(@"\begin{") && document.EndsHeading(start)) source = "\n" + source;
        var read = isInCell ? ReadInCell(parser, source, annotations) : AttributedDocumentMarkup.Import(parser, source, annotations);
        if (read == "" && annotations is [{ BeginsLine: true }])
        {
            // The item is what stands on the line.
            editor.InsertMarker(source);
            return;
        }
        if (table is { Line: not "" and var line }) TableEdits.AddLines(annotations, line);
        var text = InputCleaner.Sanitize(read, editor.LineEndsOf(reason), annotations);
        var caret = Utf16.CountCodepoints(text) - (leavesLineAbove ? 1 : 0);
        if (table is not null)
        {
            var rows = source.AsSpan().TrimStart();
            var goesOn = !leavesLineAbove && rows.StartsWith(@"\\");
            text = TableEdits.FillRows(table, text, annotations, goesOn, leadsOn: RowEnd.IsMatch(goesOn ? rows[2..] : rows), ref caret);
        }
        if (!editor.edits.Filter(text, start, end, reason, out var edit)) return;
        var isAsked = edit.Is(text, start, end);
        if (isAsked) edit.caret = start + caret;
        // An item that is there keeps its marker, and needs no other.
        if (document.FindItemAt(start)?.start == start) annotations.RemoveAll(one => one is { BeginsLine: true, start: 0 } && !BeginsLine(0, edit));
        editor.edits.Apply(edit, editor.Selection, isAsked ? annotations : null);
    }

    /// <summary>Where only the markup around the caret is shown, a row is one all the same.</summary>
    bool AddsRows(string source) => view.IsShown && !editor.EditsSource && (RowStart.IsMatch(source) || RowEnd.IsMatch(source))
        && !IsInsideMarkup(editor.CaretPosition) && document.Tables.FindAround(view.ToDocument(editor.Selection)) is not null;

    /// <summary>
    /// Whoever adds rows to a table from the midst of one means no row to be parted, and none of its words to be replaced, which Tab selects: they go behind it, or
    /// before it if they end with the end of a row.
    /// </summary>
    (string Source, (int Start, int End) Place, TableScope? Table, bool LeavesLineAbove) PlaceRows(string source, TextSelection place)
    {
        var (begin, end) = (source.Length - source.AsSpan().TrimStart().Length, RowEnd.Match(source));
        var isBehind = source.AsSpan(begin).StartsWith(@"\\");
        if (!isBehind && !end.Success || document.Tables.FindAround(place) is not { } table || document.Tables.BordersIn(place.Start, place.End).Count > 0)
            return (source, (place.Start, place.End), null, false);
        var row = table.Rows.FindLast(row => row.Start <= place.Start);
        if (!isBehind) return (source, (row.Start, row.Start), table, false);
        // The row's own end stands behind them.
        if (end.Success && end.Index > begin && TableEdits.HasEndOfRow(document.Annotations, row.End)) source = source[..end.Index];
        // The line below the names of the columns stays there.
        return !document.Tables.EndsNames(row.End) ? (source, (row.End, row.End), table, false)
            : (RowStart.Replace(source, "").TrimEnd() + @"\\", (row.End + 1, row.End + 1), table, true);
    }

    /// <summary>In a table, two backslashes end a row. A percent sign would hide the rest of it.</summary>
    static string ReadInCell(AttributeParser parser, string source, List<SourceAnnotation> annotations)
    {
        if (source.Contains(@"\\"))
        {
            // The full stops keep the spaces at both ends. A command at the end needs one, or goes on with what stands there.
            var space = LatexSyntax.CommandName(source, Math.Max(0, source.LastIndexOf('\\'))) is { Length: > 0 } name && source.EndsWith(name) ? " " : "";
            var text = AttributedDocumentMarkup.Import(parser, $@"\begin{{tabular}}{{l}}.{PercentSign.Replace(source, @"\%")}{space}.\end{{tabular}}", annotations);
            var last = Utf16.CountCodepoints(text) - 1;
            if (text is ['.', .. var inner, '.'])
            {
                annotations.RemoveAll(one => one.start < 1 || one.end > last);
                foreach (ref var one in CollectionsMarshal.AsSpan(annotations)) (one.start, one.end) = (one.start - 1, one.end - 1);
                return inner;
            }
            annotations.Clear();
        }
        var read = AttributedDocumentMarkup.Import(parser, source, annotations);
        PasteAnnotations.AddEscapes(parser, read, annotations, signs: "%");
        return read;
    }

    static string? ReadClipboard(ClipboardFormat format) =>
        GlyphoraClipboard.Provider is var provider && provider.HasFormat(format) && provider.TryGetText(format, out var text) ? text : null;

    static string? FindItemText(IReadOnlyList<ClipboardItem>? items, ClipboardFormat format) => items?.FirstOrDefault(item => item.Format == format).Text;

    /// <returns>Whether somebody has taken it.</returns>
    bool OfferMedia()
    {
        var media = new MediaContent(editor, GlyphoraClipboard.Provider, MediaSource.Paste);
        MediaReceived?.Invoke(ref media);
        return media.Handled;
    }

    async Task PasteFirstAsync(IReadOnlyList<IClipboardAdapter> adapters)
    {
        if (editor.ReadOnly || adapters is [] || GlyphoraClipboard.Provider is not IAsyncClipboardProvider provider)
        {
            PasteFirst(adapters, ReadClipboard);
            return;
        }
        var items = await provider.GetItemsAsync([.. adapters.Select(adapter => adapter.Format)]);
        if (!editor.IsDestroyed) PasteFirst(adapters, format => FindItemText(items, format));
    }

    void PasteFirst(IReadOnlyList<IClipboardAdapter> adapters, Func<ClipboardFormat, string?> read)
    {
        if (editor.ReadOnly) return;
        var (context, place) = (new ClipboardPasteContext(editor), view.ToDocument(editor.Selection));
        var isInText = document.Annotations.Exists((in one) => one.IsTextOnly && one.start < place.Start && place.End < one.end);
        foreach (var adapter in adapters)
        {
            if (adapter.DeserializePaste(read(adapter.Format), context) is not { Text.Length: > 0 } content) continue;
            // In code, a table would be its markup.
            if (isInText && content.Annotations?.Exists(static one => one.IsOfTable) == true) continue;
            var skipped = content.Annotations is null ? content.Text.AsSpan().IndexOfAnyExcept(LeadingMarks) : 0;
            if (skipped < 0) return;

            using var step = editor.History.BeginGroup(isAlone: true);
            var isPlain = adapter.Format == ClipboardFormat.PlainText && content.Annotations is null;
            using var hidden = isPlain && FillsItem(content.Text) ? view.Leave() : default(MarkupView.Pause?);
            if (hidden is not null || isPlain && editor.ReadsAsMarkup(content.Text)) InsertMarkup(content.Text[skipped..], EditReasons.Paste);
            else
            {
                var annotations = content.Annotations ?? PasteAnnotations.Build(content, skipped, editor.InputParser, document.FindListBefore(place.Start));
                InsertPasteContent(content.Text[skipped..], annotations, content);
            }
            return;
        }
    }

    /// <summary>Whether a plain text consists of list items and is pasted into an empty one, which has a marker already.</summary>
    bool FillsItem(string text)
    {
        if (editor.PlainTextPaste is not PlainTextPastePolicy.Auto || editor.EditsSource || editor.InputParser is not { } parser) return false;
        var place = view.ToDocument(editor.Selection);
        if (document.FindItemAt(place.Start)?.start != place.Start || document.Text.GetCodepointAt(place.End) is not (0 or '\n')) return false;
        var items = new List<SourceAnnotation>();
        AttributedDocumentMarkup.Import(parser, UnicodeData.NormalizeNewlines(text)!.TrimEnd('\n'), items);
        return items.TrueForAll(static one => one is { BeginsLine: true, sourceRule: MarkdownListParseRule })
            && items.Count == text.TrimEnd('\r', '\n').AsSpan().Count('\n') + 1;
    }

    /// <summary>The text has the styles that it comes with, and never turns into markup by itself.</summary>
    void InsertPasteContent(string pasted, List<SourceAnnotation> annotations, ClipboardPasteContent content)
    {
        editor.CancelComposition();
        if (IsInsideMarkup(editor.SelectionStart) && IsInsideMarkup(editor.SelectionEnd))
        {
            editor.InsertText(pasted, EditReasons.Paste);
            return;
        }
        if (content.Parts is { } parts)
        {
            InsertParts(parts);
            return;
        }
        var text = InputCleaner.Sanitize(pasted, editor.LineEndsOf(EditReasons.Paste), annotations);
        var continuesLists = !view.IsShown;
        using (view.Leave())
        {
            var (start, end) = editor.edits.ResolveRange(content.Replaced ?? editor.Selection);
            // Behind a table that ends the text, nobody could write.
            if (end == document.Text.CodepointCount && editor.AcceptsNewlines && EndOfTable(annotations, Utf16.CountCodepoints(text)) >= 0
                && document.Tables.FindRuleOfCell(start, end - start, text) is null) text += "\n";
            if (!editor.edits.Filter(text, start, end, EditReasons.Paste, out var edit, annotations)) return;
            if (content.Caret is { } caret && edit.Is(text, start, end)) edit.caret = start + caret;
            Remap(annotations, text, edit, start, end);
            if (continuesLists) AddItems(edit, annotations);
            var isInCell = document.Tables.FindRuleOfCell(edit.insertCodepointIndex, edit.replacedCodepoints, edit.text ?? "") is not null;
            annotations.RemoveAll(annotation => annotation.BeginsLine && (isInCell || !BeginsLine(annotation.start, edit)));
            // What comes as it was written has the escapes of a line. A cell needs more.
            var isWritten = content.HasEscapes && edit.Is(text, start, end);
            KeepAsText(edit, annotations, !isWritten ? null : document.Tables.HasInside(start, end) ? TabularParseRule.Signs : "");
            if (document.Text.GetCodepointAt(edit.insertCodepointIndex + edit.replacedCodepoints) is ' ') EndLineOfTable(annotations, Utf16.CountCodepoints(edit.text));
            editor.edits.Apply(edit, editor.Selection, annotations);
        }
    }

    static void Remap(List<SourceAnnotation> annotations, string text, in InputEdit edit, int start, int end) =>
        PasteAnnotations.Remap(annotations, text, edit.text ?? "", isMoved: (edit.insertCodepointIndex, edit.replacedCodepoints) != (start, end - start));

    /// <param name="edit">What is pasted.</param>
    /// <param name="annotations">Its annotations.</param>
    /// <param name="signs">The characters that may need an escape; null for all of them.</param>
    void KeepAsText(in InputEdit edit, List<SourceAnnotation> annotations, string? signs = null)
    {
        DropTakenLabels(edit, annotations);
        PasteAnnotations.AddEscapes(editor.InputParser, edit.text ?? "", annotations, document.IsWithinLine(edit.insertCodepointIndex), signs);
    }

    /// <summary>All at once: for each cell by itself, the whole table would be read anew.</summary>
    void InsertParts(List<ClipboardPasteContent> parts)
    {
        using var hidden = view.Leave();
        var count = document.Text.CodepointCount;
        editor.edits.ApplyTogether(EditReasons.Paste, () =>
        {
            var caret = 0;
            foreach (var part in parts)
            {
                var (place, moved) = (part.Replaced!.Value, document.Text.CodepointCount - count);
                var (start, end, annotations) = (place.Start + moved, place.End + moved, part.Annotations!);
                var text = InputCleaner.Sanitize(part.Text, editor.LineEndsOf(EditReasons.Paste), annotations);
                if (!editor.edits.Filter(text, start, end, EditReasons.Paste, out var edit, annotations)) continue;
                if (edit.Is(text, start, end)) edit.caret = start + part.Caret!.Value;
                Remap(annotations, text, edit, start, end);
                KeepAsText(edit, annotations);
                var shape = document.Replace(edit.insertCodepointIndex, edit.replacedCodepoints, edit.text, [.. annotations]);
                caret = edit.caret >= 0 ? edit.caret : shape.Start + shape.Inserted;
            }
            return caret;
        });
    }

    /// <summary>A table takes the spaces behind it along, up to its line end. Before those of the text, it needs one.</summary>
    static void EndLineOfTable(List<SourceAnnotation> annotations, int end)
    {
        var last = EndOfTable(annotations, end);
        if (last >= 0) annotations[last] = annotations[last] with { prefix = annotations[last].prefix!.TrimEnd() + "\n" };
    }

    static int EndOfTable(List<SourceAnnotation> annotations, int end) =>
        annotations.FindLastIndex(one => one.start == end && one.TableMarkup?.StartsWith(@"\end{") == true);

    /// <summary>What is moved keeps its label. A copy beside the original has none, or links might lead to either.</summary>
    void DropTakenLabels(in InputEdit edit, List<SourceAnnotation> annotations)
    {
        if (!annotations.Exists(static one => one.Label is not null)) return;
        var (start, end, taken) = (edit.insertCodepointIndex, edit.insertCodepointIndex + edit.replacedCodepoints, new HashSet<string>());
        foreach (ref readonly var one in document.Annotations)
            if ((one.start < start || one.end > end) && one.Label is { } label) taken.Add(label);
        foreach (ref var one in CollectionsMarshal.AsSpan(annotations))
            if (one.Label is { } label && !taken.Add(label)) one = one.WithLabel(null);
    }

    /// <summary>
    /// As each Enter that is typed in a list begins another item, so does each line that is pasted there, unless it brings a list or a table of its own. But what is left of
    /// the line behind that is one.
    /// </summary>
    void AddItems(in InputEdit edit, List<SourceAnnotation> annotations)
    {
        if (edit.text?.Contains('\n') != true || annotations.Exists(static one => one.IsOfBlock)) return;
        if (document.FindItemAt(edit.insertCodepointIndex) is not { } item) return;
        var (place, lines, bringsList) = (0, edit.text.Split('\n'), annotations.Exists(static one => one.BeginsLine));
        var isParted = document.Text.GetCodepointAt(edit.insertCodepointIndex + edit.replacedCodepoints) is not (0 or '\n');
        for (var i = 0; i < lines.Length; i++)
        {
            var end = place + Utf16.CountCodepoints(lines[i]);
            // Blank lines part paragraphs; but behind the last line end, somebody goes on writing.
            if (bringsList ? isParted && i == lines.Length - 1 && lines[i] == ""
                : i == 0 ? item.start == edit.insertCodepointIndex : lines[i] != "" || i == lines.Length - 1) annotations.Add(item with { start = place, end = end });
            place = end + 1;
        }
    }

    /// <summary>Whether a place in what is pasted will begin a line that has no marker yet: the last line goes on with what is left there.</summary>
    bool BeginsLine(int place, in InputEdit edit)
    {
        var (text, start, i) = (edit.text!, edit.insertCodepointIndex, Utf16.IndexOfCodepoint(edit.text, place));
        if ((i > 0 ? text[i - 1] : start > 0 ? document.Text.GetCodepointAt(start - 1) : '\n') != '\n') return false;
        if (text.IndexOf('\n', i) >= 0 || i > 0 && document.Text.GetCodepointAt(start + edit.replacedCodepoints) is 0 or '\n') return true;
        return !document.Annotations.Exists((in one) => one.BeginsLine && one.start == start, start, start);
    }

    int PlainLength(TextSelection selection) => view.ToDocument(selection.End) - view.ToDocument(selection.Start);

    /// <summary>Whether it is markup that is selected, and not the text that it shows.</summary>
    bool SelectsMarkup(TextSelection selection) => view.IsShown
        && (editor.MarkupVisibility is MarkupVisibility.Raw || PlainLength(selection) == 0 || IsInsideMarkup(selection.Start) || IsInsideMarkup(selection.End));

    /// <summary>Whether a place parts a piece of markup, as the middle of a tag does.</summary>
    bool IsInsideMarkup(int position)
    {
        if (!view.IsShown || editor.Parser is not { } parser) return false;
        var (place, matches) = (editor.CharAt(position), new List<AttributeParser.MarkupMatch>());
        parser.CollectMarkupMatches(view.Text.ToString(), matches, includeSelfClosing: true);
        return matches.Exists(match => match is { IsComplete: true, range: var range }
            && (range.openStart < place && place < range.openEnd || range.closeStart < place && place < range.closeEnd));
    }
}
