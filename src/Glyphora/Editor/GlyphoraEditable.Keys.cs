using static Halvane.EditAction;

namespace Halvane;

// From a key to an action, and the moves of the caret.
partial class GlyphoraEditable
{
    /// <summary>Where the caret wants to be while it goes up and down through shorter lines; NaN for where it is.</summary>
    float desiredX = float.NaN;

    /// <summary>At the edge of a style that typing would go on with, an arrow first leaves the style and only then moves.</summary>
    public bool ArrowKeyEscapesFormatting { get; set; }

    public static bool IsNonMutatingAction(EditAction action) =>
        action is (>= FirstMove and <= LastSelect) or EditAction.Copy or Submit or Cancel or OpenContextMenu;

    /// <returns>Done at once, unless it is a paste that has to wait for the clipboard.</returns>
    public Task HandleKeyDown(NativeKeyCode key, NativeModifiers modifiers = NativeModifiers.None)
    {
        if (Selectable.RouteKeyToMenu(key, modifiers)) return Task.CompletedTask;
        var resolve = new KeyResolve(key, modifiers);
        if (resolve.IsEnter && !AcceptsNewlines) return ExecuteWithCompletion(Submit);
        KeyResolver.Invoke(ref resolve);
        if (resolve.action is None) resolve.action = InputPlatformKeyMap.Instance.Resolve(key, modifiers);
        if (resolve.action is None && key is NativeKeyCode.Tab && (modifiers & ~NativeModifiers.Shift) == 0)
            return NativeInputSession.ExecuteAction(this, modifiers == 0 ? NativeEditorAction.Next : NativeEditorAction.Previous, modifiers);
        return ExecuteWithCompletion(resolve.action);
    }

    public void Execute(EditAction action) => Watch(ExecuteWithCompletion(action));

    /// <summary>While something is being composed, the keys are the input method's.</summary>
    public Task ExecuteWithCompletion(EditAction action)
    {
        if (IsComposing || ReadOnly && !IsNonMutatingAction(action)) return Task.CompletedTask;
        switch (action)
        {
            case >= FirstMove and < EditAction.SelectAll: Move(action.Moving(), extend: action >= FirstSelect); break;
            case EditAction.SelectAll: SelectAll(); break;
            case InsertNewline: InsertText("\n"); break;
            case InsertTab: InsertText("\t"); break;
            case DeletePrev: DeletePrevious(); break;
            case EditAction.DeleteNext: DeleteNext(); break;
            case DeleteWordPrev: DeleteWordPrevious(); break;
            case EditAction.DeleteWordNext: DeleteWordNext(); break;
            case DeleteLineStart: DeleteToLineStart(); break;
            case DeleteLineEnd: DeleteToLineEnd(); break;
            case TransposeChars: TransposeCharacters(); break;
            case EditAction.Copy: Copy(); break;
            case EditAction.Cut: Cut(); break;
            case EditAction.Paste: return PasteAsync();
            case PasteAsPlain: return PastePlainAsync();
            case EditAction.Undo: Undo(); break;
            case EditAction.Redo: Redo(); break;
            case Submit: SubmitField(); break;
            case Cancel: CancelField(); break;
            case OpenContextMenu: Selectable.OpenContextMenuFromKeyboard(); break;
        }
        return Task.CompletedTask;
    }

    void Move(EditAction move, bool extend)
    {
        undoStack.BreakCoalescing();
        if (move is not (MoveUp or MoveDown or MovePageUp or MovePageDown)) desiredX = float.NaN;
        var (focus, affinity) = (CaretPosition, Selection.Affinity);
        var target = move switch
        {
            MoveLeft or MoveRight => StepAside(isLeft: move is MoveLeft, byWord: false, extend),
            MoveWordLeft or MoveWordRight => StepAside(isLeft: move is MoveWordLeft, byWord: true, extend),
            MoveUp or MoveDown => StepLines(move is MoveUp ? -1 : 1),
            MovePageUp or MovePageDown => StepLines(move is MovePageUp ? -PageLineCount : PageLineCount),
            MoveLineStart => TextSelection.Caret(FindLineStart(focus, affinity)),
            MoveLineEnd => CaretAtLineEnd(FindLineEnd(focus, affinity), FindLine(focus, affinity)),
            _ => TextSelection.Caret(move is MoveDocStart ? 0 : CodepointCount),
        };
        if (target is { } caret)
        {
            if (extend) Selectable.ExtendSelection(caret.Focus, caret.Affinity, SelectionEvents.Extend);
            else Selectable.SetCaret(markupView.InsertionAt(caret.Focus), caret.Affinity, SelectionEvents.Move);
        }
        MarkSelectionDirty();
    }

    /// <summary>In a paragraph that runs from right to left, left is onwards.</summary>
    TextSelection? StepAside(bool isLeft, bool byWord, bool extend)
    {
        var selection = Selection;
        var isBack = isLeft != (FindLine(selection.Focus, selection.Affinity) is >= 0 and var line && Lines[line].IsRtl);
        if (!extend && !selection.IsCollapsed) return TextSelection.Caret(isBack ? selection.Start : selection.End);
        if (byWord) return TextSelection.Caret(isBack ? FindWordBoundaryPrevious(selection.Focus) : FindWordBoundaryNext(selection.Focus));
        if (!extend && TryConsumeFormattingEscape(isBack)) return null;

        var stick = isBack ? MarkupViewStick.Before : MarkupViewStick.After;
        var from = markupView.Snap(selection.Focus, stick);
        return TextSelection.Caret(markupView.Snap(isBack ? PreviousCharacter(from) : NextCharacter(from), stick));
    }

    /// <summary>Beyond the first line lies the start of the text, beyond the last its end.</summary>
    TextSelection? StepLines(int count)
    {
        var line = FindLine(CaretPosition, Selection.Affinity);
        if (line < 0) return null;
        var target = Math.Clamp(line + count, 0, Lines.Length - 1);
        if (target == line)
            return TextSelection.Caret(count < 0 ? RenderedToDocument(0, MarkupViewStick.Before) : RenderedToDocument(markupView.RenderedCount, MarkupViewStick.After));

        if (float.IsNaN(desiredX)) desiredX = CaretRectAt(CaretPosition).X - caretView.Geometry.TextRect.X;
        return CaretAtLineEnd(RenderedToDocument(SelectionHitTest.FindCodepointAtX(TextComponent!, target, desiredX, Lines), MarkupViewStick.Before), target);
    }

    /// <summary>Where a line was wrapped, its end is also the start of the next: the caret stays with the one it came to.</summary>
    TextSelection CaretAtLineEnd(int position, int line) =>
        TextSelection.Caret(position, FindLine(position, CaretAffinity.Downstream) > line ? CaretAffinity.Upstream : CaretAffinity.Downstream);

    /// <summary>One line of the old page stays in view.</summary>
    int PageLineCount => TextComponent is { } text && CaretRectAt(CaretPosition).Height is > 0 and var height
        ? (int)Math.Clamp(text.ViewportRect.Height / height - 1, 1, Math.Max(1, Lines.Length))
        : 1;

    bool TryConsumeFormattingEscape(bool towardPrevious)
    {
        if (!ArrowKeyEscapesFormatting || ReadOnly || HasMarkupView) return false;
        foreach (ref readonly var style in document.Annotations)
        {
            if (!style.IsStyle || (towardPrevious ? style.start : style.end) != CaretPosition || styleEdits.FindForTyping(style.modifier)?.Apply != true) continue;
            ClearTypingStyles();
            return true;
        }
        return false;
    }
}
