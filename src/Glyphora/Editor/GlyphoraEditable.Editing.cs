namespace Halvane;

// The one way of every edit: it is cleaned, its range is moved out of concealed markup, the filters have their say, and then the document,
// the history and the caret follow.
partial class GlyphoraEditable
{
    /// <summary>Values for a caret that goes behind what was inserted, or stays where it is.</summary>
    const int DefaultCaret = -1, KeepCaret = -2;

    readonly List<SourceAnnotation> annotationScratch = [];

    /// <summary>Counts the edits that changed characters; and the last of them.</summary>
    int textMutationVersion;
    (EditShape Shape, (object?, int) Stamp) lastTextMutation;

    /// <summary>What is typed is about to get its styles, which decide whether those around it can stay as they are.</summary>
    bool typingStylesFollow;

    public TypingMarkupPolicy TypingMarkup { get; set; }

    public bool CanUndo => undoStack.CanUndo;
    public bool CanRedo => undoStack.CanRedo;

    /// <summary>Reads what is typed or pasted; null for a secret, in which nothing is markup.</summary>
    AttributeParser? InputParser => IsMasked || SecureInput ? null : Parser;

    public void SetText(string? value) => SetTextProgrammatic(value);

    /// <summary>What somebody inserts as it will be seen: where markup is edited, that may be less than what is inserted.</summary>
    internal string SeenOf(string inserted) => HasMarkupView ? AttributedDocumentMarkup.Import(InputParser, inserted, []) : inserted;

    /// <summary>Takes other markup, past the filters, and puts the caret at its end.</summary>
    /// <param name="value">The markup.</param>
    /// <param name="recordUndo">The user can take it back.</param>
    /// <param name="preserveHistory">If he can't, he can still undo what he did to other parts of the text.</param>
    /// <param name="reason">For <see cref="DocumentChanged"/>.</param>
    public void SetTextProgrammatic(string? value, bool recordUndo = false, bool preserveHistory = false, string? reason = null)
    {
        CancelComposition();
        var wasMarkupView = HasMarkupView;
        using (LeaveMarkupView())
        {
            var (before, state, selection) = recordUndo ? (document.Text.ToString(), document.CaptureState(), Selection) : default;
            var shape = ReplaceAllText(value);
            if (recordUndo) RecordAlone(TextSplice.Between(before!, document.Text.ToString(), selection, CodepointCount), state!);
            else if (preserveHistory) undoStack.Rebase(shape);
            else undoStack.Clear();
            ApplyShapeToDerivedState(shape);
            StoreSelection(TextSelection.Caret(CodepointCount), SelectionEvents.Programmatic);
            MarkDocumentChanged(reason);
        }
        if (wasMarkupView) MoveCaretTo(CodepointCount);

        void RecordAlone(in TextSplice splice, AttributedDocumentState state)
        {
            if (splice is { Removed: "", Added: "" } && state.annotations.Length + document.Annotations.Length == 0) return;
            undoStack.BreakCoalescing();
            undoStack.Record(splice, state);
            undoStack.BreakCoalescing();
        }
    }

    /// <summary>Puts a text in place of the selection, as if it had been typed.</summary>
    public void InsertText(string? text, string reason = EditReasons.Type)
    {
        if (!string.IsNullOrEmpty(text)) InsertTextCore(text, reason, null);
    }

    public void InsertText(ReadOnlySpan<char> text, string reason = EditReasons.Type) => InsertText(text.ToString(), reason);

    public void Undo() => Replay(isUndo: true);
    public void Redo() => Replay(isUndo: false);
    public void ClearUndoHistory() => undoStack.Clear();

    /// <returns>Whether exactly this was done: what a keyboard that keeps its own copy of the text has to know.</returns>
    bool InsertTextCore(string text, string reason, TextSelection? replacement)
    {
        if (ReadOnly) return false;
        CancelComposition();
        var selection = (replacement ?? Selection).Clamp(CodepointCount);
        var clean = InputCleaner.Sanitize(text, AcceptsNewlines);
        var (start, end) = ResolveRange(selection);
        var version = textMutationVersion;
        if (!RunFilteredEdit(clean, start, end, reason, out var edit)) return false;

        if (reason is EditReasons.Type or EditReasons.Compose && HasPendingTypingStyles && !string.IsNullOrEmpty(edit.text))
        {
            using (undoStack.BeginGroup(coalesces: HasMarkupView))
            {
                TextSelection typed;
                typingStylesFollow = true;
                try { typed = ApplyReplace(edit, selection); }
                finally { typingStylesFollow = false; }
                styleEdits.ApplyToTyped(markupView.ToDocument(typed.Start), markupView.ToDocument(typed.End));
            }
        }
        else ApplyReplace(edit, selection);

        var asked = new EditShape(start, end - start, Utf16.CountCodepoints(text));
        return edit.Is(text, start, end) && (replacement is null || (start, end) == (selection.Start, selection.End))
            && textMutationVersion == version + 1 && lastTextMutation == (asked, TextStorageStamp)
            && Selection == TextSelection.Caret(start + asked.Inserted);
    }

    /// <summary>What an edit of a selection replaces: no concealed markup at its ends.</summary>
    (int Start, int End) ResolveRange(TextSelection selection)
    {
        if (selection.IsCollapsed)
        {
            var position = markupView.InsertionAt(selection.Focus);
            return (position, position);
        }
        var start = markupView.Snap(selection.Start, MarkupViewStick.After);
        return (start, Math.Max(start, markupView.Snap(selection.End, MarkupViewStick.Before)));
    }

    /// <returns>False when nothing is left to do. A filter that changed the text or the selection itself has taken the ground from under the edit.</returns>
    bool RunFilteredEdit(string text, int start, int end, string reason, out InputEdit edit, List<SourceAnnotation>? annotations = null)
    {
        edit = new(this, text, start, end - start, reason) { annotations = annotations };
        if (edit.IsEmpty) return false;
        var before = (Version, TextStorageStamp, Selection);
        InputFilter.Invoke(ref edit);
        return before == (Version, TextStorageStamp, Selection) && !edit.Rejected && !edit.IsEmpty;
    }

    TextSelection ApplyReplace(in InputEdit edit, TextSelection selectionBefore, List<SourceAnnotation>? annotations = null)
    {
        var index = Math.Clamp(edit.insertCodepointIndex, 0, CodepointCount);
        var replaced = Math.Clamp(edit.replacedCodepoints, 0, CodepointCount - index);
        return ApplyEdit(index, replaced, edit.text ?? "", Math.Max(edit.caret, DefaultCaret), selectionBefore, edit.Reason, annotations);
    }

    /// <param name="index">Where.</param>
    /// <param name="replaced">So many code points go.</param>
    /// <param name="text">This comes.</param>
    /// <param name="caretAfter">A place, <see cref="DefaultCaret"/> or <see cref="KeepCaret"/>.</param>
    /// <param name="selectionBefore">What an undo selects.</param>
    /// <param name="reason">One of the <see cref="EditReasons"/>.</param>
    /// <param name="annotations">Those of the text. Without any, it may turn out to be markup.</param>
    /// <returns>Where the text stands now.</returns>
    internal TextSelection ApplyEdit(
        int index, int replaced, string text, int caretAfter, TextSelection selectionBefore, string reason, List<SourceAnnotation>? annotations = null)
    {
        if (index < 0 || index + Math.Max(0, replaced) > CodepointCount)
            log.MeowErrorFormat("[GlyphoraEditable] Edit range [{0}, +{1}) exceeds document ({2} cp), reason={3} — clamped.",
                index, replaced, CodepointCount, reason);
        index = Math.Clamp(index, 0, CodepointCount);
        var shape = new EditShape(index, Math.Clamp(replaced, 0, CodepointCount - index), Utf16.CountCodepoints(text));
        if (!shape.ChangesText) return TextSelection.Caret(index);

        var caret = caretAfter switch
        {
            KeepCaret when selectionBefore.Focus <= index => selectionBefore.Focus,
            KeepCaret => shape.MapIndex(selectionBefore.Focus),
            < 0 => index + shape.Inserted,
            _ => Math.Min(caretAfter, CodepointCount + shape.Delta),
        };
        var splice = new TextSplice(index, ViewRange(index, index + shape.Removed), text, selectionBefore, caret);
        var inserted = new TextSelection(index, index + shape.Inserted);
        if (HasMarkupView) ApplyMarkupViewEdit(splice, shape);
        else if (annotations is null && CanTypeMarkup(splice, shape, reason)) (inserted, caret) = ApplyTypedMarkupEdit(splice, shape);
        else ApplySplice(splice, shape, annotations ?? BuildLiteralAnnotations(text));

        if (caretAfter != KeepCaret || caret != selectionBefore.Focus) StoreSelection(TextSelection.Caret(caret), SelectionEvents.Input);
        MarkDocumentChanged(reason);
        return inserted;
    }

    void ApplySplice(in TextSplice splice, in EditShape shape, List<SourceAnnotation> annotations)
    {
        var needsSnapshot = annotations.Count > 0 || document.HasMarkers || document.EditNeedsAnnotationSnapshot(shape.Start, shape.Start + shape.Removed);
        var state = needsSnapshot ? document.CaptureState() : null;
        document.Replace(shape.Start, shape.Removed, splice.Added, [.. annotations]);
        if (needsSnapshot && !typingStylesFollow) document.SettleStyles();
        undoStack.Record(splice, state);
        ApplyShapeToDerivedState(shape);
    }

    List<SourceAnnotation> BuildLiteralAnnotations(string text)
    {
        annotationScratch.Clear();
        if (TypingMarkup is TypingMarkupPolicy.Literal) AttributedDocumentMarkup.AddLiteralAnnotations(InputParser, text, annotationScratch);
        return annotationScratch;
    }

    void ApplyShapeToDerivedState(EditShape shape) => ApplyShapeToDerivedState(shape, shape);

    /// <summary>After every change of the document, with what it did to <see cref="ViewText"/> and to the text without markup.</summary>
    void ApplyShapeToDerivedState(EditShape shape, EditShape documentShape)
    {
        Version++;
        if (shape.ChangesText)
        {
            textMutationVersion++;
            lastTextMutation = (shape, TextStorageStamp);
            if (host is not null) Selectable.NotifyTextEdited();
        }
        TextComponent?.NotifyDocumentEdited(documentShape);
        EditApplied?.Invoke(shape);
    }

    EditShape ReplaceAllText(string? source)
    {
        styleEdits.DiscardForTyping();
        return ImportMarkup(UnicodeData.NormalizeNewlines(source) ?? "");
    }

    void Replay(bool isUndo)
    {
        if (ReadOnly) return;
        CancelComposition();
        if (isUndo ? CanUndo : CanRedo) Replay(undoStack, isUndo);
    }

    /// <returns>Whether the document changed.</returns>
    internal bool Replay(UndoStack history, bool isUndo)
    {
        UndoEntry entry;
        using (LeaveMarkupView())
        {
            if ((isUndo ? history.Undo(ApplyShapeToDerivedState) : history.Redo(ApplyShapeToDerivedState)) is not { } replayed) return false;
            Restore((entry = replayed).splice);
        }
        if (HasMarkupView && entry.presentation is { } presentation) Restore(presentation);
        MarkDocumentChanged(EditReasons.Restore);
        return true;

        void Restore(in TextSplice splice) =>
            StoreSelection((isUndo ? splice.SelectionBefore : TextSelection.Caret(splice.CaretAfter)).Clamp(CodepointCount), SelectionEvents.Restore);
    }
}
