namespace Halvane;

partial class GlyphoraEditable
{
    /// <summary>Deletes the character before the caret, of however many code points; like all of these, the selection if there is one.</summary>
    public void DeletePrevious() => DeleteFromCaret(caret =>
    {
        var end = markupView.Snap(caret, MarkupViewStick.Before);
        return (PreviousCharacter(end), end);
    }, EditReasons.DeleteBackward);

    public void DeleteNext() => DeleteFromCaret(caret =>
    {
        var start = markupView.Snap(caret, MarkupViewStick.After);
        return (start, NextCharacter(start));
    }, EditReasons.DeleteForward);

    public void DeleteWordPrevious() => DeleteFromCaret(caret => (FindWordBoundaryPrevious(caret), caret), EditReasons.DeleteBackward);
    public void DeleteWordNext() => DeleteFromCaret(caret => (caret, FindWordBoundaryNext(caret)), EditReasons.DeleteForward);
    public void DeleteToLineStart() => DeleteFromCaret(caret => (FindLineStart(caret, Selection.Affinity), caret), EditReasons.DeleteBackward);
    public void DeleteToLineEnd() => DeleteFromCaret(caret => (caret, FindLineEnd(caret, Selection.Affinity)), EditReasons.DeleteForward);

    public void DeleteSelection(string reason = EditReasons.Delete)
    {
        if (!BeginEdit()) return;
        var (start, end) = ResolveRange(Selection);
        DeleteRange(start, end, caretAfter: start, reason);
    }

    /// <summary>Swaps the characters on both sides of the caret; at the end of the text, the last two.</summary>
    public void TransposeCharacters()
    {
        if (!BeginEdit()) return;
        if (!Selection.IsCollapsed) StoreSelection(TextSelection.Caret(SelectionEnd), SelectionEvents.Input);
        var caret = CaretPosition;
        var (middle, end) = (markupView.Snap(caret, MarkupViewStick.Before), markupView.Snap(caret, MarkupViewStick.After));
        if (end < CodepointCount) end = markupView.Snap(NextCharacter(end), MarkupViewStick.After);
        else middle = PreviousCharacter(middle);
        var start = markupView.Snap(PreviousCharacter(middle), MarkupViewStick.Before);
        if (start < middle && middle < end && RunFilteredEdit(ViewRange(middle, end) + ViewRange(start, middle), start, end, EditReasons.Type, out var edit))
            ApplyReplace(edit, Selection);
    }

    /// <summary>False in a text that can't be changed. Otherwise what is being composed makes way.</summary>
    bool BeginEdit()
    {
        if (!ReadOnly) CancelComposition();
        return !ReadOnly;
    }

    void DeleteFromCaret(Func<int, (int Start, int End)> findRange, string reason)
    {
        if (!BeginEdit()) return;
        if (!Selection.IsCollapsed)
        {
            DeleteSelection();
            return;
        }
        var (start, end) = findRange(CaretPosition);
        DeleteRange(start, Math.Min(end, CodepointCount), reason is EditReasons.DeleteForward ? KeepCaret : start, reason);
    }

    void DeleteRange(int start, int end, int caretAfter, string reason)
    {
        if (start >= end || !RunFilteredEdit("", start, end, reason, out var edit)) return;
        if (edit.Is("", start, end)) DeleteRangeUnfiltered(start, end, caretAfter, Selection, reason);
        else ApplyReplace(edit, Selection);
    }

    /// <summary>Deletes what is about to be composed anew. For the user that is no step: it gets a history of its own.</summary>
    internal void DeleteAside(TextSelection range, UndoStack history)
    {
        (var own, undoStack) = (undoStack, history);
        try
        {
            DeleteRangeUnfiltered(range.Start, range.End, range.Start, range, EditReasons.Compose);
        }
        finally
        {
            undoStack = own;
        }
    }

    /// <summary>An object or an escaped character goes whole.</summary>
    void DeleteRangeUnfiltered(int start, int end, int caretAfter, TextSelection selectionBefore, string reason)
    {
        foreach (ref readonly var annotation in HasMarkupView ? [] : document.Annotations)
            if (annotation.IsAtomic && annotation.Overlaps(start, end)) (start, end) = (Math.Min(start, annotation.start), Math.Max(end, annotation.end));
        ApplyEdit(start, end - start, "", Math.Min(caretAfter, start), selectionBefore, reason);
    }

    int PreviousCharacter(int position) => markupView.SnapOutOfConcealed(GraphemeNavigator.Previous(this, position), backward: true);
    int NextCharacter(int position) => markupView.SnapOutOfConcealed(GraphemeNavigator.Next(this, position), backward: false);

    int FindWordBoundaryPrevious(int position) =>
        RenderedToDocument(SelectionWordBreak.FindWordBoundaryPrevious(TextComponent, DocumentToRendered(position)), MarkupViewStick.Before);

    int FindWordBoundaryNext(int position) =>
        RenderedToDocument(SelectionWordBreak.FindWordBoundaryNext(TextComponent, DocumentToRendered(position)), MarkupViewStick.After);

    int FindLineStart(int position, CaretAffinity affinity) =>
        FindLine(position, affinity) is >= 0 and var line ? RenderedToDocument(Lines[line].range.start, MarkupViewStick.Before) : 0;

    int FindLineEnd(int position, CaretAffinity affinity)
    {
        if (FindLine(position, affinity) is not (>= 0 and var index)) return CodepointCount;
        ref readonly var line = ref Lines[index];
        var end = SelectionHitTest.LineCaretEnd(line, TextComponent!.Buffers);
        return RenderedToDocument(end, line.range.length > 0 && end == line.range.End ? MarkupViewStick.After : MarkupViewStick.Before);
    }
}
