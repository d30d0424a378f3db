namespace Halvane;

// What the platform's keyboard sends.
partial class GlyphoraEditable
{
    /// <summary>Composing has begun (true) or ended.</summary>
    public event Action<bool>? CompositionStateChanged;

    /// <summary>Raised before <see cref="CompositionStateChanged"/>, for the input session, which has to know first.</summary>
    internal event Action<bool>? CompositionStateTransitioning;

    /// <summary>Has the platform finish its composition, and then calls back.</summary>
    internal static Action<GlyphoraEditable, Action>? CompositionCommitRequested { get; set; }

    public bool IsComposing => composition.IsActive;

    /// <summary>What is drawn of the composition.</summary>
    internal CompositionOverlay CompositionOverlay => composition.Overlay;

    internal void HandleCompositionChanged(CompositionData data)
    {
        if (!ReadOnly) composition.Change(data);
    }

    internal void HandleCompositionEnded() => composition.Cancel();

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
    public void CancelComposition() => composition.Cancel();

    /// <summary>Takes what is being composed as it stands, without asking the platform.</summary>
    internal void CommitCompositionLocally() => composition.CommitAsItIs();

    /// <summary>Has the platform finish what is being composed, and calls back when that is in the document.</summary>
    internal void RequestCompositionCommit(Action? completion) => composition.RequestCommit(CompositionCommitRequested, completion);

    internal void NotifyCompositionStateChanged(bool isComposing)
    {
        CompositionStateTransitioning?.Invoke(isComposing);
        CompositionStateChanged?.Invoke(isComposing);
    }

    bool HandleTextInput(string text, (int Start, int Length)? replacement)
    {
        if (ReadOnly) return false;
        if (IsComposing) return composition.Commit(text, replacement);
        if (Selectable.MenuHoldsKeyboard) return false;
        if (replacement is var (start, length)) return PlaceText(text, EditReasons.Type, CharRangeToSelection(start, length));
        if (text is " " && RenewMarker()) return false;
        if (text is not ("\n" or "\r")) return edits.Insert(text, EditReasons.Type, null);
        Watch(HandleKeyDown(NativeKeyCode.Return));
        return false;
    }

    /// <summary>A keyboard often sends a word once more as it is. That is no edit.</summary>
    internal bool PlaceText(string text, string reason, TextSelection range)
    {
        if (range.IsCollapsed || this.Read(range.Start, range.End) != text) return edits.Insert(text, reason, range);
        StoreSelection(TextSelection.Caret(range.End), SelectionEvents.Input);
        return true;
    }
}
