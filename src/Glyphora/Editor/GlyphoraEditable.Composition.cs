namespace Halvane;

// What the platform's keyboard sends. Text that is being composed is drawn at the caret, but gets into the document only when it is committed,
// as one edit. A selection that it replaces is gone meanwhile, and comes back if nothing comes of it.
partial class GlyphoraEditable
{
    CompositionOverlay compositionOverlay = CompositionOverlay.None;

    /// <summary>What was selected when composing began.</summary>
    TextSelection compositionInputSelection;

    /// <summary>The keyboard has taken up a word that is in the document already, and hasn't changed it yet.</summary>
    bool compositionMirrorsRange;

    /// <summary>Holds the deletion of the selection, which is no step for the user to undo.</summary>
    UndoStack? compositionReplacementUndo;

    bool compositionCommitPending;
    int compositionCommitGeneration;
    Action? compositionCommitCompletions;

    /// <summary>With whether something is being composed now.</summary>
    public event Action<bool>? CompositionStateChanged;

    /// <summary>The same, for those who have to know first.</summary>
    internal event Action<bool>? CompositionStateTransitioning;

    /// <summary>Has the platform finish its composition, and then calls back.</summary>
    internal static Action<GlyphoraEditable, Action>? CompositionCommitRequested { get; set; }

    public bool IsComposing { get; private set; }

    internal void HandleCompositionChanged(CompositionData data)
    {
        if (ReadOnly) return;
        var text = data.text.ToString();
        if (text.Length == 0)
        {
            CancelComposition();
            return;
        }
        var isNew = !IsComposing;
        if (isNew && !BeginComposition(text)) return;

        var range = compositionInputSelection;
        if (compositionMirrorsRange && ViewRange(range.Start, range.End) == text)
        {
            var cursor = new CompositionOverlay(text, range.Start, data.cursorPosition).Caret;
            StoreSelection(TextSelection.Caret(cursor), SelectionEvents.Input);
            return;
        }
        if (isNew || compositionMirrorsRange)
        {
            compositionMirrorsRange = false;
            if (!range.IsCollapsed) TakeCompositionRange(range);
            if (!IsComposing) return;
            compositionOverlay = CompositionOverlay.None with { InsertionCodepoint = CaretPosition };
        }
        compositionChanged |= text != compositionOverlay.Text;
        compositionOverlay = new(text, compositionOverlay.InsertionCodepoint, data.cursorPosition);
        Selectable.NotifyTextEdited();
        MarkTextDirty();
    }

    internal void HandleCompositionEnded() => CancelComposition();

    /// <summary>Text that the keyboard is done with, in place of the selection or of what was being composed.</summary>
    /// <returns>Whether it is in the document exactly as it was sent.</returns>
    internal bool HandleTextInput(string? text) => HandleTextInput(text ?? "", replacement: null);

    internal bool HandleTextInput(string? text, int charStart, int charLength) => HandleTextInput(text ?? "", (charStart, charLength));

    internal void HandleSelectionInput(int charStart, int charEnd)
    {
        if (!IsComposing) StoreSelection(CharsToSelection(charStart, charEnd), SelectionEvents.Input);
    }

    internal void HandleDeleteBack()
    {
        if (!IsComposing && !Selectable.MenuHoldsKeyboard) DeletePrevious();
    }

    /// <summary>Drops what is being composed.</summary>
    public void CancelComposition()
    {
        if (!IsComposing) return;
        try
        {
            RestoreCompositionReplacement();
        }
        finally
        {
            if (IsComposing) EndComposition();
        }
    }

    /// <summary>Takes what is being composed as it stands, without asking the platform.</summary>
    internal void CommitCompositionLocally()
    {
        if (compositionMirrorsRange) EndComposition();
        else if (IsComposing) CommitComposition(compositionOverlay.Text, null);
        undoStack.BreakCoalescing();
    }

    /// <summary>Has the platform finish what is being composed, and calls back when that is in the document.</summary>
    internal void RequestCompositionCommit(Action? completion)
    {
        compositionCommitCompletions += completion;
        if (compositionCommitPending) return;
        compositionCommitPending = true;
        var token = ++compositionCommitGeneration;
        try
        {
            if (IsComposing && CompositionCommitRequested is { } request) request(this, Complete);
            else Complete();
        }
        catch when (IsWaiting())
        {
            (compositionCommitPending, compositionCommitCompletions) = (false, null);
            throw;
        }

        bool IsWaiting() => compositionCommitPending && token == compositionCommitGeneration;

        void Complete()
        {
            if (IsWaiting()) CompleteCompositionCommitLocally();
        }
    }

    void CompleteCompositionCommitLocally()
    {
        compositionCommitPending = false;
        var steps = new Cleanup(this);
        steps.Run(CommitCompositionLocally);
        RunAll(ref compositionCommitCompletions, steps);
        steps.Finish();
    }

    bool HandleTextInput(string text, (int Start, int Length)? replacement)
    {
        if (ReadOnly) return false;
        if (IsComposing) return CommitComposition(text, replacement);
        if (Selectable.MenuHoldsKeyboard) return false;
        if (replacement is var (start, length)) return PlaceText(text, EditReasons.Type, CharRangeToSelection(start, length));
        if (text is not ("\n" or "\r")) return InsertTextCore(text, EditReasons.Type, null);
        Watch(HandleKeyDown(NativeKeyCode.Return));
        return false;
    }

    /// <summary>A keyboard often sends a word once more as it is. That is no edit.</summary>
    bool PlaceText(string text, string reason, TextSelection range)
    {
        if (range.IsCollapsed || ViewRange(range.Start, range.End) != text) return InsertTextCore(text, reason, range);
        StoreSelection(TextSelection.Caret(range.End), SelectionEvents.Input);
        return true;
    }

    /// <returns>False when a handler has ended it again.</returns>
    bool BeginComposition(string text)
    {
        if (Selectable.MenuHoldsKeyboard) Selectable.DismissContextMenu();
        undoStack.BreakCoalescing();
        (IsComposing, compositionInputSelection, compositionMirrorsRange) = (true, Selection, SelectedText == text);
        try
        {
            NotifyCompositionStateChanged(true);
        }
        catch
        {
            Cleanup.Logged(CancelComposition, this);
            throw;
        }
        return IsComposing;
    }

    void TakeCompositionRange(TextSelection range)
    {
        var history = undoStack;
        undoStack = compositionReplacementUndo = new(document);
        var steps = new Cleanup(this);
        var isTaken = steps.Run(() => DeleteRangeUnfiltered(range.Start, range.End, range.Start, range, EditReasons.Compose));
        undoStack = history;
        if (!isTaken) steps.Run(CancelComposition);
        steps.Finish();
    }

    /// <returns>False when somebody has changed the document on top of that, so that the old range means nothing.</returns>
    bool RestoreCompositionReplacement()
    {
        (var deletion, compositionReplacementUndo) = (compositionReplacementUndo, null);
        if (deletion is not { CanUndo: true }) return true;
        var version = document.Version;
        if (!Replay(deletion, isUndo: true)) throw new InvalidOperationException("The composition replacement transaction cannot be restored.");
        return document.Version == version + 1;
    }

    bool CommitComposition(string text, (int Start, int Length)? replacement)
    {
        var (steps, range, isPlaced, isOpen) = (new Cleanup(this), compositionInputSelection, false, true);
        steps.Run(() =>
        {
            var isRestored = RestoreCompositionReplacement();
            (isOpen, IsComposing) = (IsComposing, false);
            if (isRestored && isOpen)
                isPlaced = PlaceText(text, EditReasons.Compose, replacement is var (start, length) ? CharRangeToSelection(start, length) : range);
        });
        if (isOpen) steps.Run(EndComposition);
        steps.Finish();
        return isPlaced;
    }

    void EndComposition()
    {
        compositionChanged |= compositionOverlay.IsActive;
        (IsComposing, compositionMirrorsRange, compositionOverlay) = (false, false, CompositionOverlay.None);
        MarkTextDirty();
        undoStack.BreakCoalescing();
        NotifyCompositionStateChanged(false);
    }

    void NotifyCompositionStateChanged(bool isComposing)
    {
        CompositionStateTransitioning?.Invoke(isComposing);
        CompositionStateChanged?.Invoke(isComposing);
    }

    /// <param name="Text">What is being composed.</param>
    /// <param name="InsertionCodepoint">It is drawn before this place.</param>
    /// <param name="CursorCharOffset">The input method's cursor in it; negative when it shows none.</param>
    readonly record struct CompositionOverlay(string Text, int InsertionCodepoint, int CursorCharOffset)
    {
        public static CompositionOverlay None => new("", 0, 0);

        public bool IsActive => Text.Length > 0;
        public bool HasCursor => CursorCharOffset >= 0;
        public int CodepointCount => Utf16.CountCodepoints(Text);
        public int CursorCodepointOffset => HasCursor ? Utf16.CountCodepoints(Text.AsSpan(0, Math.Min(CursorCharOffset, Text.Length))) : CodepointCount;
        public int Caret => InsertionCodepoint + CursorCodepointOffset;
    }
}
