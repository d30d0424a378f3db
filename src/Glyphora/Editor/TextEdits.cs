namespace Halvane;

/// <summary>
/// What edits do to an editor's document. There is one way for all of them: the text is cleaned, its range is moved out of concealed markup, the filters have
/// their say, and then the document, the history and the caret follow. Places are those of the text that is edited, which may be the markup.
/// </summary>
sealed partial class TextEdits(GlyphoraEditable editor, AttributedDocument document, MarkupView view)
{
    /// <summary>Values for a caret that goes behind what was inserted, or stays where it is.</summary>
    public const int DefaultCaret = -1, KeepCaret = -2;

    static readonly CatZone log = Cat.Zone("Editing");

    readonly List<SourceAnnotation> scratch = [];

    /// <summary>Counts the edits that changed characters; and the last of them.</summary>
    int changeCount;
    (EditShape Shape, (object?, int) Stamp) lastChange;

    /// <summary>
    /// Behind a backslash that was typed in a chosen style stands another, with the tags shown: alone, it would make the end of the style text. What is typed next
    /// takes its place.
    /// </summary>
    (int Place, (object?, int) Stamp) spareEscape;

    /// <summary>What is typed is about to get its styles, which decide whether those around it can stay as they are.</summary>
    bool typingStylesFollow;

    /// <summary>Raised at once for each edit.</summary>
    public event Action<EditShape>? Applied;

    public UndoStack History { get; private set; } = new(document);

    public void SetText(string? markup, bool recordUndo, bool preserveHistory, string? reason)
    {
        editor.CancelComposition();
        var reader = editor.NoteReader();
        var wasMarkupView = view.IsShown;
        using (view.Leave())
        {
            var (before, state, selection) = recordUndo ? (document.Text.ToString(), document.CaptureState(), editor.Selection) : default;
            var shape = ReplaceAll(markup);
            if (recordUndo)
            {
                using var step = History.BeginGroup(isAlone: true);
                if (shape.ChangesText || document.Annotations.Length + state!.annotations.Length > 0)
                    History.Record(TextSplice.Between(before!, document.Text.ToString(), selection, editor.CodepointCount), state!);
            }
            else if (preserveHistory) History.Rebase(shape);
            else History.Clear();
            Announce(shape);
            editor.StoreSelection(TextSelection.Caret(editor.CodepointCount), SelectionEvents.Programmatic);
            editor.MarkDocumentChanged(reason);
        }
        if (wasMarkupView) editor.MoveCaretTo(editor.CodepointCount);
        editor.FollowReader(reader);
    }

    /// <summary>Puts a text in place of the selection, or of another range.</summary>
    /// <param name="text">The text.</param>
    /// <param name="reason">One of the <see cref="EditReasons"/>.</param>
    /// <param name="replacement">The other range; null for the selection.</param>
    /// <param name="annotations">What the text brings along, if no filter changes it.</param>
    /// <returns>Whether exactly this was done: what a keyboard that keeps its own copy of the text has to know.</returns>
    public bool Insert(string text, string reason, TextSelection? replacement, List<SourceAnnotation>? annotations = null)
    {
        if (!editor.BeginEdit()) return false;
        var selection = (replacement ?? editor.Selection).Clamp(editor.CodepointCount);
        var clean = InputCleaner.Sanitize(text, editor.LineEndsOf(reason));
        var (start, end) = ResolveRange(selection);
        // Markers like "~~" can't end behind a space: that waits behind them for the next letter.
        if (view.IsShown && selection.IsCollapsed && editor.HasPendingTypingStyles && string.IsNullOrWhiteSpace(clean))
        {
            editor.styleEdits.KeepForTyping(view.ToDocument(start));
            start = end = view.BetweenMarkup(start);
        }
        var count = changeCount;
        if (!Filter(clean, start, end, reason, out var edit)) return false;
        if (!edit.Is(text, start, end)) annotations = null;

        var isTyped = reason is EditReasons.Type or EditReasons.Compose;
        var replacedEnd = start < end && !view.IsShown ? document.Tables.FindEndOfFirstPart(start, end) : end;
        var styles = isTyped && !view.IsShown ? editor.styleEdits.FindReplaced(start, replacedEnd) : [];
        TextSelection typed;
        if (isTyped && editor.HasPendingTypingStyles && !string.IsNullOrEmpty(edit.text))
        {
            var isBehindSpare = spareEscape == (start, editor.TextStorageStamp) && editor.styleEdits.GoesOnAt(view.ToDocument(start));
            if (isBehindSpare && edit.insertCodepointIndex == start && edit.replacedCodepoints == 0) (edit.insertCodepointIndex, edit.replacedCodepoints) = (start - 1, 1);
            var endsWithEscape = view.IsShown && EndsWithEscape(edit);
            if (endsWithEscape && view.ToDocument(start) == view.ToDocument(start + 1)) edit.text += document.Escape;
            using (History.BeginGroup())
            {
                typingStylesFollow = true;
                try { typed = Apply(edit, selection, annotations); }
                finally { typingStylesFollow = false; }
                editor.styleEdits.ApplyToTyped(view.ToDocument(typed.Start), view.ToDocument(typed.End));
            }
            if (endsWithEscape && CountEscapesBefore(editor.CaretPosition) % 2 == 0) spareEscape = (editor.CaretPosition, editor.TextStorageStamp);
        }
        else typed = Apply(edit, selection, annotations);
        editor.styleEdits.KeepForTyping(styles, behind: typed.End);

        var asked = new EditShape(start, end - start, Utf16.CountCodepoints(text));
        return edit.Is(text, start, end) && (replacement is null || (start, end) == (selection.Start, selection.End))
            && changeCount == count + 1 && lastChange == (asked, editor.TextStorageStamp)
            && editor.Selection == TextSelection.Caret(start + asked.Inserted);
    }

    /// <summary>Whether the last character of an edit would escape what stands behind it.</summary>
    bool EndsWithEscape(in InputEdit edit)
    {
        if (document.Escape is not { } escape) return false;
        var escapes = edit.text!.Length - edit.text.TrimEnd(escape).Length;
        if (escapes == edit.text.Length) escapes += CountEscapesBefore(edit.insertCodepointIndex);
        return escapes % 2 == 1;
    }

    int CountEscapesBefore(int place)
    {
        var count = 0;
        while (editor.GetCodepointAt(place - count - 1) == document.Escape) count++;
        return count;
    }

    /// <param name="start">The first code point.</param>
    /// <param name="end">The code point behind the last one.</param>
    /// <param name="caretAfter">A place, or <see cref="KeepCaret"/>.</param>
    /// <param name="reason">One of the <see cref="EditReasons"/>.</param>
    public void Delete(int start, int end, int caretAfter, string reason)
    {
        if (start >= end || !Filter("", start, end, reason, out var edit)) return;
        if (edit.Is("", start, end)) DeleteWhole(start, end, caretAfter, editor.Selection, reason);
        else Apply(edit, editor.Selection);
    }

    /// <summary>Deletes what is about to be composed anew. For the user that is no step: it gets a history of its own.</summary>
    public void DeleteAside(TextSelection range, UndoStack history)
    {
        (var own, History) = (History, history);
        try
        {
            // What stands around it doesn't become markup meanwhile.
            DeleteWhole(range.Start, range.End, range.Start, range, EditReasons.Compose, []);
        }
        finally
        {
            History = own;
        }
    }

    /// <summary>An object or an escaped character goes whole.</summary>
    void DeleteWhole(int start, int end, int caretAfter, TextSelection selectionBefore, string reason, List<SourceAnnotation>? annotations = null)
    {
        foreach (ref readonly var annotation in view.IsShown ? [] : document.Annotations)
            if (annotation.IsAtomic && annotation.Overlaps(start, end)) (start, end) = (Math.Min(start, annotation.start), Math.Max(end, annotation.end));
        Apply(start, end - start, "", Math.Min(caretAfter, start), selectionBefore, reason, annotations);
    }

    /// <summary>What an edit of a selection replaces: no concealed markup at its ends.</summary>
    public (int Start, int End) ResolveRange(TextSelection selection)
    {
        if (selection.IsCollapsed)
        {
            var position = view.InsertionAt(selection.Focus);
            return (position, position);
        }
        var start = view.Snap(selection.Start, MarkupViewStick.After);
        return (start, Math.Max(start, view.Snap(selection.End, MarkupViewStick.Before)));
    }

    /// <returns>False when nothing is left to do. A filter that changed the text or the selection itself has taken the ground from under the edit.</returns>
    public bool Filter(string text, int start, int end, string reason, out InputEdit edit, List<SourceAnnotation>? annotations = null)
    {
        edit = new(editor, text, start, end - start, reason) { annotations = annotations };
        if (edit.IsEmpty) return false;
        var before = (editor.Version, editor.TextStorageStamp, editor.Selection);
        editor.InputFilter.Invoke(ref edit);
        return before == (editor.Version, editor.TextStorageStamp, editor.Selection) && !edit.Rejected && !edit.IsEmpty;
    }

    /// <summary>Does what the filters have left of an edit.</summary>
    /// <param name="edit">The edit.</param>
    /// <param name="selectionBefore">What an undo selects.</param>
    /// <param name="annotations">Those of the text. Without any, it may turn out to be markup.</param>
    /// <returns>Where the text stands now.</returns>
    public TextSelection Apply(in InputEdit edit, TextSelection selectionBefore, List<SourceAnnotation>? annotations = null)
    {
        var index = Math.Clamp(edit.insertCodepointIndex, 0, editor.CodepointCount);
        var replaced = Math.Clamp(edit.replacedCodepoints, 0, editor.CodepointCount - index);
        return Apply(index, replaced, edit.text ?? "", Math.Max(edit.caret, DefaultCaret), selectionBefore, edit.Reason, annotations);
    }

    TextSelection Apply(
        int index, int replaced, string text, int caretAfter, TextSelection selectionBefore, string reason, List<SourceAnnotation>? annotations = null)
    {
        var count = editor.CodepointCount;
        if (index < 0 || index + Math.Max(0, replaced) > count)
            log.MeowErrorFormat("[GlyphoraEditable] Edit range [{0}, +{1}) exceeds document ({2} cp), reason={3} — clamped.", index, replaced, count, reason);
        index = Math.Clamp(index, 0, count);
        if (replaced > 0 && !view.IsShown && document.Tables.FindBorders(index, index + replaced) is { Count: > 0 } borders)
            return ApplyInCells(borders, index, index + replaced, text, caretAfter, selectionBefore, reason, annotations);
        var shape = new EditShape(index, Math.Clamp(replaced, 0, count - index), Utf16.CountCodepoints(text));
        if (!shape.ChangesText) return TextSelection.Caret(index);

        var caret = caretAfter switch
        {
            KeepCaret when selectionBefore.Focus <= index => selectionBefore.Focus,
            KeepCaret => shape.MapIndex(selectionBefore.Focus),
            < 0 => index + shape.Inserted,
            _ => Math.Min(caretAfter, count + shape.Delta),
        };
        var splice = new TextSplice(index, editor.Read(index, index + shape.Removed), text, selectionBefore, caret);
        var inserted = new TextSelection(index, index + shape.Inserted);
        // Where its tags are seen, what was typed over a selection keeps its place among them.
        var joinsLines = !editor.EditsSource && (text == "" || !view.IsShown) && reason is not EditReasons.Compose && splice.Removed.Contains('\n') && !text.Contains('\n');
        using var step = joinsLines ? History.BeginGroup() : default(UndoStack.Group?);
        annotations = WithLineBreaks(annotations ?? BuildTableSigns(text, index), text, shape);
        if (view.IsShown) EditMarkup(splice, shape);
        else if ((annotations is null && CanTypeMarkup(splice, shape, reason) || (annotations is null || text != "") && ChangesLayout(splice, shape, annotations))
            && TypeMarkup(splice, shape, annotations ?? BuildLiteralAnnotations(text, index), reason) is { } typed) (inserted, caret) = typed;
        else Splice(splice, shape, annotations ?? BuildLiteralAnnotations(text, index));

        if (caretAfter != KeepCaret || caret != selectionBefore.Focus) editor.StoreSelection(TextSelection.Caret(caret), SelectionEvents.Input);
        editor.MarkDocumentChanged(reason);
        if (joinsLines && view.ToDocument(inserted) is var joined && editor.styleEdits.HasHeadingAt(joined.Start, joined.End))
            using (view.Leave()) editor.styleEdits.JoinHeadings(joined.Start, joined.End);
        return inserted;
    }

    /// <summary>Edits a selection of several cells: the text goes into the first, and the others lose theirs.</summary>
    TextSelection ApplyInCells(
        List<TextSelection> borders, int start, int end, string text, int caretAfter, TextSelection selectionBefore, string reason,
        List<SourceAnnotation>? annotations)
    {
        using var step = History.BeginGroup();
        for (var i = borders.Count - 1; i >= 0; end = borders[i--].Start) Apply(borders[i].End, end - borders[i].End, "", start, selectionBefore, reason);
        return Apply(start, end - start, text, caretAfter, selectionBefore, reason, annotations);
    }

    /// <summary>Makes one edit of several that are made in the document itself. They tell where the caret goes.</summary>
    public void ApplyTogether(string reason, Func<int> edit)
    {
        var (before, state, selection) = (document.Text.ToString(), document.CaptureState(), editor.Selection);
        var caret = edit();
        if (document.CaptureState() == state) return;
        document.SettleStyles();
        var splice = TextSplice.Between(before, document.Text.ToString(), selection, caret);
        History.Record(splice, state);
        Announce(splice.Shape);
        editor.StoreSelection(TextSelection.Caret(caret), SelectionEvents.Input);
        editor.MarkDocumentChanged(reason);
    }

    void Splice(in TextSplice splice, in EditShape shape, List<SourceAnnotation> annotations)
    {
        if (annotations.Count == 0 && !document.HasFarEffects(shape, addsLines: splice.Added.Contains('\n')))
            History.Record(splice, document.ReplaceNoting(shape, splice.Added));
        else
        {
            var state = document.CaptureState();
            document.Replace(shape.Start, shape.Removed, splice.Added, [.. annotations]);
            if (!typingStylesFollow) document.SettleStyles();
            History.Record(splice, state);
        }
        Announce(shape);
    }

    List<SourceAnnotation> BuildLiteralAnnotations(string text, int place)
    {
        scratch.Clear();
        if (editor.TypingMarkup is TypingMarkupPolicy.Literal)
            AttributedDocumentMarkup.AddLiteralAnnotations(editor.InputParser, text, scratch, document.IsWithinLine(place));
        return scratch;
    }

    /// <summary>The styles of a range were changed.</summary>
    public void RecordStyles(int start, int end, AttributedDocumentState stateBefore)
    {
        History.Record(new(start, "", "", editor.Selection, end), stateBefore);
        Announce(new(start, 0, 0));
        editor.MarkDocumentChanged(EditReasons.Style);
    }

    /// <returns>How many changes that brings to the text; null if there is nothing to replay.</returns>
    public int? Replay(UndoStack history, bool isUndo)
    {
        var count = changeCount;
        UndoEntry entry;
        using (view.Leave())
        {
            if (history.Replay(isUndo, Announce) is not { } replayed) return null;
            Restore((entry = replayed).splice);
        }
        editor.Parser?.NoteReplay();
        if (view.IsShown && entry.presentation is { } presentation) Restore(presentation);
        editor.MarkDocumentChanged(EditReasons.Restore);
        return changeCount - count;

        void Restore(in TextSplice splice) => editor.StoreSelection(
            (isUndo ? splice.SelectionBefore : TextSelection.Caret(splice.CaretAfter)).Clamp(editor.CodepointCount), SelectionEvents.Restore);
    }

    void Announce(EditShape shape) => Announce(shape, shape);

    /// <summary>After every change of the document, with what it did to the text that is edited and to the text without markup.</summary>
    void Announce(EditShape shape, EditShape documentShape)
    {
        editor.Version++;
        editor.MarkTextDirty();
        if (shape.ChangesText)
        {
            changeCount++;
            lastChange = (shape, editor.TextStorageStamp);
            if (editor.Host is not null) editor.Selectable.NotifyTextEdited();
        }
        if (editor.IsActive && shape.Start + shape.Inserted < editor.CodepointCount) editor.TextComponent?.Viewport.LetGoOfEnd();
        editor.TextComponent?.NotifyDocumentEdited(documentShape);
        Applied?.Invoke(shape);
    }
}
