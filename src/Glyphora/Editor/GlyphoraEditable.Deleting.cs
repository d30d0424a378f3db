namespace Halvane;

partial class GlyphoraEditable
{
    /// <summary>Deletes the character before the caret, of however many code points; like all of these, the selection if there is one.</summary>
    public void DeletePrevious()
    {
        // Before the first letter of a list item stands its marker.
        if (Selection.IsCollapsed && !HasMarkupView && BeginEdit() && !IsHeadingBelowEmptyLine(CaretPosition) && styleEdits.RemoveMarker(CaretPosition)) return;
        DeleteFromCaret(caret =>
        {
            var end = markupView.Snap(caret, MarkupViewStick.Before);
            // Behind what is being typed in a style, the letter is meant and not the markup that ends there.
            if (HasPendingTypingStyles) end = markupView.BeforeMarkup(end);
            return (moves.PreviousCharacter(end), end);
        }, EditReasons.DeleteBackward);
    }

    /// <summary>There the empty line is what is to go. A list item comes out of its list first.</summary>
    bool IsHeadingBelowEmptyLine(int place)
    {
        if (place == 0 || document.Text.GetCodepointAt(place - 1) != '\n' || place > 1 && document.Text.GetCodepointAt(place - 2) != '\n') return false;
        return document.Annotations.FindAll((in one) => one.BeginsLine && one.start >= place - 1, place - 1, place) is [_, ..] marked
            && marked.TrueForAll(one => one.start == place && one.sourceRule is not MarkdownListParseRule);
    }

    public void DeleteNext() => DeleteFromCaret(caret =>
    {
        var start = markupView.Snap(caret, MarkupViewStick.After);
        return (start, moves.NextCharacter(start));
    }, EditReasons.DeleteForward);

    /// <summary>Deletes back to the start of a word, but none of the line above: beside a line end, this does what <see cref="DeletePrevious"/> does.</summary>
    public void DeleteWordPrevious()
    {
        if (IsBesideLineEnd(static (caret, line) => caret <= line.Start)) DeletePrevious();
        else DeleteByLayout(caret => (Math.Max(moves.PreviousWord(caret), moves.Paragraph(caret).Start), caret), EditReasons.DeleteBackward);
    }

    /// <summary>Deletes up to the next word, but none of the line below: beside a line end, this does what <see cref="DeleteNext"/> does.</summary>
    public void DeleteWordNext()
    {
        if (IsBesideLineEnd(static (caret, line) => caret >= line.End)) DeleteNext();
        else DeleteByLayout(caret => (caret, Math.Min(moves.NextWord(caret), moves.Paragraph(caret).End)), EditReasons.DeleteForward);
    }

    public void DeleteToLineStart() => DeleteByLayout(caret => (moves.LineStart(caret, Selection.Affinity), caret), EditReasons.DeleteBackward);
    public void DeleteToLineEnd() => DeleteByLayout(caret => (caret, moves.LineEnd(caret, Selection.Affinity)), EditReasons.DeleteForward);

    public void DeleteSelection(string reason = EditReasons.Delete)
    {
        if (!BeginEdit() || !Selection.IsCollapsed && DeleteEmptyRows(reason)) return;
        var (start, end) = edits.ResolveRange(Selection);
        Delete(start, end, caretAfter: start, reason);
    }

    /// <summary>Who has deleted the words of a table's row may go on with the row. Backspace leads to the one before it.</summary>
    bool DeleteEmptyRows(string reason)
    {
        if (HasMarkupView || !document.HasTables) return false;
        if (document.Tables.FindEmptyRows(SelectionStart, SelectionEnd) is not var (rows, _, _)) return false;
        var isBack = reason is EditReasons.DeleteBackward && document.Tables.FindRowEdge(rows.Start - 1) is { IsStart: false };
        Delete(rows.Start, rows.End, isBack ? rows.Start - 1 : rows.Start, reason);
        return true;
    }

    /// <summary>Swaps the characters on both sides of the caret; at the end of the text, the last two.</summary>
    public void TransposeCharacters()
    {
        if (!BeginEdit()) return;
        // Where markup only comes out around the caret, letters are meant.
        using var hidden = EditsSource ? default(MarkupView.Pause?) : markupView.Leave();
        if (!Selection.IsCollapsed) StoreSelection(TextSelection.Caret(SelectionEnd), SelectionEvents.Input);
        var (middle, end) = (CaretPosition, moves.NextCharacter(CaretPosition));
        if (middle == end) middle = moves.PreviousCharacter(end);
        var start = moves.PreviousCharacter(middle);
        if (start < middle && edits.Filter(this.Read(middle, end) + this.Read(start, middle), start, end, EditReasons.Type, out var edit)) edits.Apply(edit, Selection);
    }

    /// <summary>False in a text that can't be changed. Otherwise what is being composed makes way.</summary>
    internal bool BeginEdit()
    {
        if (ReadOnly) return false;
        if (!document.IsInitialized) edits.FollowStyles(TextComponent?.Text ?? "");
        CancelComposition();
        // Tags that a new selection brings out are a part of it already, and not only from the next frame on.
        if (HasMarkupView && MarkupVisibility is MarkupVisibility.RevealActiveRange) frame.LayOutCaret();
        return true;
    }

    bool IsBesideLineEnd(Func<int, (int Start, int End), bool> isBeside) =>
        Selection.IsCollapsed && moves.KnowsLines && BeginEdit() && frame.LayOutCaret() && isBeside(CaretPosition, moves.Paragraph(CaretPosition));

    void DeleteByLayout(Func<int, (int Start, int End)> findRange, string reason)
    {
        if (!Selection.IsCollapsed || moves.KnowsLines && frame.LayOutCaret()) DeleteFromCaret(findRange, reason);
    }

    void DeleteFromCaret(Func<int, (int Start, int End)> findRange, string reason)
    {
        if (!BeginEdit()) return;
        if (!Selection.IsCollapsed)
        {
            DeleteSelection();
            return;
        }
        if (DeleteEmptyRows(reason)) return;
        var (start, end) = findRange(CaretPosition);
        Delete(start, Math.Min(end, CodepointCount), reason is EditReasons.DeleteForward ? TextEdits.KeepCaret : start, reason);
    }

    /// <summary>Who deletes the last letter of a styled word is about to correct it: what is typed there next has its styles.</summary>
    void Delete(int start, int end, int caretAfter, string reason)
    {
        var styles = HasMarkupView ? [] : styleEdits.FindEnding(start, end);
        edits.Delete(start, end, caretAfter, reason);
        if (Selection == TextSelection.Caret(start)) styleEdits.KeepForTyping(styles);
    }
}
