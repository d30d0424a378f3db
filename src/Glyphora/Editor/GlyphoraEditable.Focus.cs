using Zarnock.Engine.Input;

namespace Halvane;

public enum EditingEndReason { Dismissed, Committed, Cancelled }

// One editor at a time is active. It gives up that place only when the platform has let go of it, which may take a while; who wants to be
// active meanwhile waits in a slot for one. Any handler may activate or deactivate anybody at any moment.
partial class GlyphoraEditable : ITextEditingLayer, ISelectHandler, IDeselectHandler, ISubmitHandler, ICancelHandler, IUpdateSelectedHandler
{
    static (GlyphoraEditable? Editor, bool ShowKeyboard) pendingActivation;

    /// <summary>Above 0 while somebody is being deactivated.</summary>
    static int activationDeferralDepth;

    int activationGeneration;
    bool keyboardRequested, releasePending, reclaimFocusPending, defocusAfterSubmit, cellDetached;

    /// <summary>Why editing would end if it did now, and why it is ending.</summary>
    EditingEndReason pendingEndReason, endReason;

    Action? cellDetachCompletions;

    public static event Action? ActiveEditorChanged;

    /// <summary>An editor wants the keyboard's input; with whether a keyboard is to be shown.</summary>
    internal static event Action<GlyphoraEditable, bool>? EditingSessionRequested;

    public event Action? Focused;
    public event Action<EditingEndReason>? Defocused;

    /// <summary>With the <see cref="Text"/>.</summary>
    public event Action<string>? Submitted;

    /// <summary>Without a handler, cancelling does nothing.</summary>
    public event Action? Cancelled;

    public static GlyphoraEditable? ActiveEditor { get; private set; }

    /// <summary>Takes the input away from an editor and then calls back, at once or later.</summary>
    internal static Action<GlyphoraEditable, Action>? EditingSessionReleaseRequested { get; set; }

    /// <summary>The same for an editor that can't wait.</summary>
    internal static Action<GlyphoraEditable>? EditingSessionAbortRequested { get; set; }

    public bool IsActive => ReferenceEquals(ActiveEditor, this);

    /// <summary>Another one each time that editing begins.</summary>
    internal int EditingSession => activationGeneration;

    bool IsEditing => IsActive && !releasePending;

    bool ITextEditingLayer.ScrollsOnTouchDrag => HasScrollableOverflow;

    /// <summary>Begins editing, as soon as the editor that is active now has ended.</summary>
    public void Activate(bool showKeyboard = true)
    {
        if (cellDetached) return;
        if (IsEditing)
        {
            keyboardRequested |= showKeyboard;
            EditingSessionRequested?.Invoke(this, showKeyboard);
        }
        else if (IsActive || activationDeferralDepth > 0) pendingActivation = (this, showKeyboard);
        else if (host is null || !IsActiveAndEnabled) return;
        else if (ActiveEditor is { } current)
        {
            pendingActivation = (this, showKeyboard);
            current.Deactivate();
        }
        else BeginEditing(showKeyboard);
    }

    public void Deactivate()
    {
        if (!IsEditing) return;
        (releasePending, endReason) = (true, pendingEndReason);
        var steps = new Cleanup(this);
        activationDeferralDepth++;
        if (EditingSessionReleaseRequested is not { } release || !steps.Run(() => release(this, CompleteDeactivation))) steps.Run(CompleteDeactivation);
        activationDeferralDepth--;
        steps.Run(TryActivatePending);
        steps.Finish();
    }

    /// <summary>Ends editing, and is no longer what the event system has selected.</summary>
    public void Defocus()
    {
        if (EventSystem.Current is { } events && events.SelectedNode == Node) events.Select(null);
        // Also with the pointer over something that otherwise leaves the focus where it is.
        Deactivate();
    }

    /// <summary>For a handler of <see cref="Submitted"/>: editing ends when all of them have run.</summary>
    public void RequestDefocusAfterSubmit() => defocusAfterSubmit = true;

    /// <summary>For a list that uses its cells again: this one shows something once more.</summary>
    public void OnAttachedToCell()
    {
        cellDetached = false;
        MarkTextDirty();
    }

    /// <summary>Ends editing for good, and calls back when all that was typed is in the text.</summary>
    public void OnDetachedFromCell(Action completion)
    {
        ArgumentNullException.ThrowIfNull(completion);
        cellDetached = true;
        CancelPendingActivation();
        if (!IsActive)
        {
            RequestCompositionCommit(completion);
            return;
        }
        cellDetachCompletions += completion;
        Deactivate();
    }

    bool ITextEditingLayer.Activate(bool showKeyboard)
    {
        Activate(showKeyboard);
        return IsActive;
    }

    void ITextEditingLayer.BeginPointerGesture()
    {
        CommitCompositionLocally();
        desiredX = float.NaN;
        if (MarkupVisibility is not MarkupVisibility.RevealActiveRange) return;
        revealHeldUntil = Now + GlyphoraSettings.MultiClickInterval;
        Enroll();
    }

    void ISelectHandler.OnSelect(EventData data)
    {
        // A finger may be about to scroll: the selectable waits for its tap.
        if (data is not PointerEventData { PointerId: >= 0 }) Activate(!IsEditing || keyboardRequested);
    }

    void IDeselectHandler.OnDeselect(EventData data)
    {
        if (!IsActive) return;
        CommitCompositionLocally();
        reclaimFocusPending = FocusGuard.PointerIsOverGuarded();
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

    static void TryActivatePending()
    {
        if (ActiveEditor is not null || activationDeferralDepth > 0) return;
        var (editor, showKeyboard) = pendingActivation;
        pendingActivation = default;
        if (Exists(editor)) editor.Activate(showKeyboard);
    }

    void CancelPendingActivation()
    {
        if (pendingActivation.Editor == this) pendingActivation = default;
    }

    void BeginEditing(bool showKeyboard)
    {
        (pendingActivation, ActiveEditor, keyboardRequested, endReason) = (default, this, showKeyboard, EditingEndReason.Dismissed);
        var generation = ++activationGeneration;
        try
        {
            EnsureCaretRenderer();
            RequestSelectionUpdate();
            UpdateCaretAndSelection(forcesReveal: true);
            undoStack.BreakCoalescing();
            EditingSessionRequested?.Invoke(this, showKeyboard);
            if (generation != activationGeneration || !IsEditing) return;
            Focused?.Invoke();
            if (IsActive) ActiveEditorChanged?.Invoke();
        }
        catch
        {
            if (generation == activationGeneration) Cleanup.Logged(Deactivate, this);
            throw;
        }
    }

    /// <summary>The platform has let go. A second call does nothing.</summary>
    void CompleteDeactivation()
    {
        if (!releasePending) return;
        (releasePending, reclaimFocusPending, ActiveEditor, desiredX) = (false, false, null, float.NaN);
        var steps = new Cleanup(this);
        activationDeferralDepth++;
        if (composition.IsCommitPending || IsComposing) steps.Run(composition.CompleteCommit);
        steps.Run(() => caretRenderer?.Enabled = false);
        steps.Run(() => Selectable.ClearSelection(SelectionEvents.Defocus));
        steps.Run(ResetScrollOnDefocus);
        steps.Run(Selectable.ResetGestureState);
        steps.Run(Selectable.DismissContextMenu);
        steps.Run(() => Defocused?.Invoke(endReason));
        steps.Run(ActiveEditorChanged);
        if (disablePending)
        {
            disablePending = false;
            steps.Run(CompleteDisable);
        }
        steps.RunAll(ref cellDetachCompletions);
        activationDeferralDepth--;
        steps.Run(TryActivatePending);
        steps.Finish();
    }

    void ReclaimFocus()
    {
        if (!reclaimFocusPending || InputUtils.GetPointerPressed()) return;
        reclaimFocusPending = false;
        if (IsActive) EventSystem.Current?.Select(Node);
    }

    void SubmitField()
    {
        defocusAfterSubmit = false;
        Submitted?.Invoke(Text);
        if (defocusAfterSubmit) EndEditingWithReason(EditingEndReason.Committed, Defocus);
    }

    void CancelField()
    {
        if (Cancelled is { } cancelled) EndEditingWithReason(EditingEndReason.Cancelled, cancelled);
    }

    /// <summary>If editing ends in the course of a call, this is why.</summary>
    void EndEditingWithReason(EditingEndReason reason, Action dispatch)
    {
        (var previous, pendingEndReason) = (pendingEndReason, reason);
        try
        {
            dispatch();
        }
        finally
        {
            pendingEndReason = previous;
        }
    }
}
