namespace Halvane;

/// <summary>
/// What is being composed in an editor, as with a keyboard for Japanese. It is drawn at the caret, but gets into the document only when it is
/// committed, as one edit. A selection that it replaces is gone meanwhile, and comes back if nothing comes of it.
/// </summary>
sealed class TextComposition(GlyphoraEditable editor)
{
    /// <summary>What was selected when composing began.</summary>
    TextSelection selectionBefore;

    /// <summary>The keyboard has taken up a word that is in the document already, and hasn't changed it yet.</summary>
    bool mirrorsRange;

    /// <summary>Holds the deletion of the selection, which is no step for the user to undo.</summary>
    UndoStack? deletion;

    int commitGeneration;
    Action? commitCompletions;
    bool hasChanged;

    public bool IsActive { get; private set; }

    /// <summary>What is drawn of it. Nothing, while it mirrors a word of the document.</summary>
    public CompositionOverlay Overlay { get; private set; } = CompositionOverlay.None;

    /// <summary>The platform was asked to finish it, and hasn't answered yet.</summary>
    public bool IsCommitPending { get; private set; }

    /// <summary>Whether another text was seen since the last call.</summary>
    public bool TakeChange()
    {
        (var changed, hasChanged) = (hasChanged, false);
        return changed;
    }

    /// <summary>The platform composes something else now; an empty text ends it.</summary>
    public void Change(in CompositionData data)
    {
        var text = data.text.ToString();
        if (text.Length == 0)
        {
            Cancel();
            return;
        }
        var isNew = !IsActive;
        if (isNew && !Begin(text)) return;

        var range = selectionBefore;
        if (mirrorsRange && editor.Read(range.Start, range.End) == text)
        {
            var cursor = new CompositionOverlay(text, range.Start, data.cursorPosition).Caret;
            editor.StoreSelection(TextSelection.Caret(cursor), SelectionEvents.Input);
            return;
        }
        if (isNew || mirrorsRange)
        {
            mirrorsRange = false;
            if (!range.IsCollapsed) TakeRange(range);
            if (!IsActive) return;
            Overlay = CompositionOverlay.None with { InsertionCodepoint = editor.CaretPosition };
        }
        hasChanged |= text != Overlay.Text;
        Overlay = new(text, Overlay.InsertionCodepoint, data.cursorPosition);
        editor.Selectable.NotifyTextEdited();
        editor.MarkTextDirty();
    }

    /// <summary>Drops what is being composed, and puts back what it had replaced.</summary>
    public void Cancel()
    {
        if (!IsActive) return;
        try
        {
            RestoreRange();
        }
        finally
        {
            if (IsActive) End();
        }
    }

    /// <summary>Puts a text into the document in place of the composition.</summary>
    /// <param name="text">What the keyboard made of it.</param>
    /// <param name="replacement">The chars that it replaces, if not those that were selected.</param>
    /// <returns>Whether exactly this is there now.</returns>
    public bool Commit(string text, (int Start, int Length)? replacement)
    {
        var (steps, range, isPlaced, isOpen) = (new Cleanup(editor), selectionBefore, false, true);
        steps.Run(() =>
        {
            var isRestored = RestoreRange();
            (isOpen, IsActive) = (IsActive, false);
            if (isRestored && isOpen)
                isPlaced = editor.PlaceText(text, EditReasons.Compose, replacement is var (start, length) ? editor.CharRangeToSelection(start, length) : range);
        });
        if (isOpen) steps.Run(End);
        steps.Finish();
        return isPlaced;
    }

    /// <summary>Takes it as it stands, without asking the platform.</summary>
    public void CommitAsItIs()
    {
        if (mirrorsRange) End();
        else if (IsActive) Commit(Overlay.Text, null);
        editor.History.BreakCoalescing();
    }

    /// <summary>Has the platform finish it, and calls back when it is in the document.</summary>
    /// <param name="request">Asks the platform, which then calls the action; null when there is none to ask.</param>
    /// <param name="completion">Runs at the end.</param>
    public void RequestCommit(Action<GlyphoraEditable, Action>? request, Action? completion)
    {
        commitCompletions += completion;
        if (IsCommitPending) return;
        IsCommitPending = true;
        var token = ++commitGeneration;
        try
        {
            if (IsActive && request is not null) request(editor, Complete);
            else Complete();
        }
        catch when (IsWaiting())
        {
            (IsCommitPending, commitCompletions) = (false, null);
            throw;
        }

        bool IsWaiting() => IsCommitPending && token == commitGeneration;

        void Complete()
        {
            if (IsWaiting()) CompleteCommit();
        }
    }

    /// <summary>Ends the wait for the platform.</summary>
    public void CompleteCommit()
    {
        IsCommitPending = false;
        var steps = new Cleanup(editor);
        steps.Run(CommitAsItIs);
        steps.RunAll(ref commitCompletions);
        steps.Finish();
    }

    /// <returns>False when a handler has ended it again.</returns>
    bool Begin(string text)
    {
        if (editor.Selectable.MenuHoldsKeyboard) editor.Selectable.DismissContextMenu();
        editor.History.BreakCoalescing();
        (IsActive, selectionBefore, mirrorsRange) = (true, editor.Selection, editor.SelectedText == text);
        try
        {
            editor.NotifyCompositionStateChanged(true);
        }
        catch
        {
            Cleanup.Logged(Cancel, editor);
            throw;
        }
        return IsActive;
    }

    void End()
    {
        hasChanged |= Overlay.IsActive;
        (IsActive, mirrorsRange, Overlay) = (false, false, CompositionOverlay.None);
        editor.MarkTextDirty();
        editor.History.BreakCoalescing();
        editor.NotifyCompositionStateChanged(false);
    }

    void TakeRange(TextSelection range)
    {
        var steps = new Cleanup(editor);
        if (!steps.Run(() => editor.edits.DeleteAside(range, deletion = new(editor.Document)))) steps.Run(Cancel);
        steps.Finish();
    }

    /// <returns>False when somebody has changed the document on top of that, so that the old range means nothing.</returns>
    bool RestoreRange()
    {
        (var taken, deletion) = (deletion, null);
        if (taken is not { CanUndo: true }) return true;
        var version = editor.Document.Version;
        if (editor.edits.Replay(taken, isUndo: true) is null) throw new InvalidOperationException("The composition replacement transaction cannot be restored.");
        return editor.Document.Version == version + 1;
    }
}
