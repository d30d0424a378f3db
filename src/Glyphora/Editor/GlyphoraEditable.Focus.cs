using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;

namespace Halvane;

public enum EditingEndReason { Dismissed, Committed, Cancelled }

// When editing begins and ends, and who hears of it.
partial class GlyphoraEditable : ITextEditingLayer, ISelectHandler, IDeselectHandler, ISubmitHandler, ICancelHandler, IUpdateSelectedHandler
{
    bool reclaimFocusPending, defocusAfterSubmit;

    /// <summary>A handler of <see cref="Submitted"/> has given the editor the focus anew.</summary>
    bool isWantedAgain;

    public static event Action? ActiveEditorChanged;

    /// <summary>An editor wants the keyboard's input; with whether a keyboard is to be shown.</summary>
    internal static event Action<GlyphoraEditable, bool>? EditingSessionRequested;

    public event Action? Focused;
    public event Action<EditingEndReason>? Defocused;

    /// <summary>
    /// The user has finished the field, most often by Enter. Carries the <see cref="Text"/>. A handler that selects or activates the editor, to have
    /// an error corrected, keeps it in use.
    /// </summary>
    public event Action<string>? Submitted;

    /// <summary>Comes before <see cref="Submitted"/>, whose handlers may put another text in place of what was sent.</summary>
    internal event Action? Submitting;

    /// <summary>The user wants to leave the field as it was. Without a handler, nothing happens.</summary>
    public event Action? Cancelled;

    public static GlyphoraEditable? ActiveEditor => EditingTurn.ActiveEditor;

    /// <summary>Takes the input away from an editor and then calls back, at once or later.</summary>
    internal static Action<GlyphoraEditable, Action>? EditingSessionReleaseRequested { get; set; }

    /// <summary>Takes the input away at once, from an editor that is being destroyed.</summary>
    internal static Action<GlyphoraEditable>? EditingSessionAbortRequested { get; set; }

    public bool IsActive => turn.IsActive;

    /// <summary>Another one each time that editing begins.</summary>
    internal int EditingSession => turn.Session;

    internal bool CanBeEdited => Host is not null && IsActiveAndEnabled;

    bool IsEditing => IsActive && !turn.IsEnding;

    bool ITextEditingLayer.ScrollsOnTouchDrag => HasScrollableOverflow;

    /// <summary>Begins editing, as soon as the editor that is active now has ended.</summary>
    public void Activate(bool showKeyboard = true)
    {
        isWantedAgain = true;
        turn.Begin(showKeyboard);
    }

    public void Deactivate() => turn.End();

    /// <summary>Ends editing, and is no longer what the event system has selected.</summary>
    public void Defocus()
    {
        if (EventSystem.Current is { } events && events.SelectedNode == Node) events.Select(null);
        // Also when it was activated without being selected.
        Deactivate();
    }

    /// <summary>Ends editing when all handlers of <see cref="Submitted"/> have run, unless one wants it to go on: one of them calls this.</summary>
    public void RequestDefocusAfterSubmit() => defocusAfterSubmit = true;

    /// <summary>A list that uses its cells again calls this when the editor's cell shows something once more.</summary>
    public void OnAttachedToCell()
    {
        turn.Allow();
        MarkTextDirty();
    }

    /// <summary>Ends editing for good, and calls back when all that was typed is in the text.</summary>
    public void OnDetachedFromCell(Action completion)
    {
        ArgumentNullException.ThrowIfNull(completion);
        turn.Forbid(completion);
    }

    bool ITextEditingLayer.Activate(bool showKeyboard)
    {
        Activate(showKeyboard);
        return IsActive;
    }

    void ITextEditingLayer.BeginPointerGesture()
    {
        CommitCompositionLocally();
        moves.ForgetColumn();
        History.BreakCoalescing();
        if (MarkupVisibility is not MarkupVisibility.RevealActiveRange) return;
        markupReveal.Hold();
        frame.Enroll();
    }

    void ISelectHandler.OnSelect(EventData data)
    {
        // A finger may be about to scroll: the selectable waits for its tap.
        if (data is PointerEventData { PointerId: >= 0 }) return;
        var isPressed = data is PointerEventData && !IsActive;
        Activate(!IsEditing || turn.IsKeyboardWanted);
        // Who presses sees the place. A link leads elsewhere, and leaves the caret where it was.
        if (isPressed) caretView.Stay();
    }

    void IDeselectHandler.OnDeselect(EventData data)
    {
        if (!IsActive) return;
        CommitCompositionLocally();
        reclaimFocusPending = GlyphoraSelectable.IsGuardedPress(data);
        if (!reclaimFocusPending) Deactivate();
    }

    void ISubmitHandler.OnSubmit(EventData data)
    {
        if (IsActive) SubmitField();
        else Activate();
    }

    void ICancelHandler.OnCancel(EventData data)
    {
        if (IsActive) CancelField();
    }

    void IUpdateSelectedHandler.OnUpdateSelected(EventData data)
    {
        if (!IsActive) return;
        // The keys are the editor's: they don't also move the focus or submit a second time.
        data.Use();
        GlyphoraNativeInput.FlushPendingInput();
    }

    internal void RequestEditingSession(bool showKeyboard) => EditingSessionRequested?.Invoke(this, showKeyboard);

    internal void ShowCaret()
    {
        EnsureCaretRenderer();
        // Scrolled to in the frame's turn only: the press that begins editing still has to find what it was aimed at.
        caretView.Forget();
        RequestSelectionUpdate();
        History.BreakCoalescing();
    }

    internal void TellFocused()
    {
        Focused?.Invoke();
        if (IsActive) ActiveEditorChanged?.Invoke();
    }

    internal void FinishEditing(Cleanup steps, EditingEndReason reason)
    {
        reclaimFocusPending = false;
        moves.ForgetColumn();
        if (composition.IsCommitPending || IsComposing) steps.Run(composition.CompleteCommit);
        steps.Run(() => caretRenderer?.Enabled = false);
        steps.Run(() => Selectable.ClearSelection(SelectionEvents.Defocus));
        steps.Run(ResetScrollOnDefocus);
        steps.Run(Selectable.ResetGestureState);
        steps.Run(Selectable.DismissContextMenu);
        steps.Run(() => Defocused?.Invoke(reason));
        steps.Run(ActiveEditorChanged);
        if (disablePending)
        {
            disablePending = false;
            steps.Run(CompleteDisable);
        }
    }

    internal void ReclaimFocus()
    {
        if (!reclaimFocusPending || InputUtils.GetPointerPressed()) return;
        reclaimFocusPending = false;
        if (!IsActive) return;
        if (GlyphoraSelectable.HasFocusMovedOn(Node)) Deactivate();
        else GlyphoraFocusable.SelectPressed(Node);
    }

    void SubmitField()
    {
        // Enter may come in the same frame as the last letters.
        Cleanup.Logged(frame.TellChange, this);
        bool endsEditing;
        var events = EventSystem.Current;
        isWantedAgain = false;
        events?.SelectedAgain += OnSelectedAgain;
        try
        {
            Cleanup.Logged(() => Submitting?.Invoke(), this);
            // A handler may lead to the next field by itself.
            turn.EndWithReason(EditingEndReason.Committed, () => Submitted?.Invoke(Text));
        }
        finally
        {
            events?.SelectedAgain -= OnSelectedAgain;
            (endsEditing, defocusAfterSubmit) = (defocusAfterSubmit && !isWantedAgain, false);
        }
        if (endsEditing) turn.EndWithReason(EditingEndReason.Committed, Defocus);
    }

    void OnSelectedAgain(Node node) => isWantedAgain |= node == Node;

    void CancelField()
    {
        if (Cancelled is { } cancelled) turn.EndWithReason(EditingEndReason.Cancelled, cancelled);
    }
}
