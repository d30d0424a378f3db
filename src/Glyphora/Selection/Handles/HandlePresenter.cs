/*
 * Links one touch session to the handles it was given. Bind finds out which kinds they offer and
 * subscribes the session to their drags and taps; Show then switches each kind on or off, and
 * Follow moves the shown ones. Release undoes it all and must come before other handles can be
 * bound.
 */
namespace Halvane;

/// <summary>
/// Shows a text's handles for fingers: two at the ends of a selection, or one under a caret. The handles are shared between texts: only the active
/// one follows them.
/// </summary>
sealed class HandlePresenter(TouchSession session)
{
    ISelectionHandles? ends;
    IInsertionHandle? caret;

    public bool IsBound { get; private set; }
    public bool AreEndsShown { get; private set; }
    public bool IsCaretShown { get; private set; }
    public bool IsAnyShown => AreEndsShown || IsCaretShown;

    public void Bind(ITouchHandles? handles)
    {
        // A second subscription would report each drag twice.
        if (IsBound) return;
        IsBound = true;
        // One object may offer both kinds, one or neither; a kind it lacks stays null and is never
        // shown.
        if ((ends = handles as ISelectionHandles) is not null)
        {
            ends.AnchorDragged += session.OnAnchorHandleDragged;
            ends.FocusDragged += session.OnFocusHandleDragged;
            ends.SelectionHandleDragStarted += session.OnHandleDragStarted;
            ends.SelectionHandleDragEnded += session.OnHandleDragEnded;
        }
        if ((caret = handles as IInsertionHandle) is not null)
        {
            caret.InsertionHandleDragged += session.OnInsertionHandleDragged;
            caret.InsertionHandleTapped += session.OnInsertionHandleTapped;
            caret.InsertionHandleDragStarted += session.OnHandleDragStarted;
            caret.InsertionHandleDragEnded += session.OnHandleDragEnded;
        }
    }

    public void Release()
    {
        // Must come first, while the fields still hold what is to be hidden.
        Show(selection: false, insertion: false);
        if (ends is not null)
        {
            // The handles may go on to serve another text, whose drags must not reach this
            // session.
            ends.AnchorDragged -= session.OnAnchorHandleDragged;
            ends.FocusDragged -= session.OnFocusHandleDragged;
            ends.SelectionHandleDragStarted -= session.OnHandleDragStarted;
            ends.SelectionHandleDragEnded -= session.OnHandleDragEnded;
        }
        if (caret is not null)
        {
            caret.InsertionHandleDragged -= session.OnInsertionHandleDragged;
            caret.InsertionHandleTapped -= session.OnInsertionHandleTapped;
            caret.InsertionHandleDragStarted -= session.OnHandleDragStarted;
            caret.InsertionHandleDragEnded -= session.OnHandleDragEnded;
        }
        (IsBound, ends, caret) = (false, null, null);
    }

    public void Show(bool selection, bool insertion)
    {
        var (hadEnds, hadCaret) = (AreEndsShown, IsCaretShown);
        // True only with handles of that kind, which the calls below and in Follow rely on.
        AreEndsShown = selection && ends is not null;
        IsCaretShown = insertion && caret is not null;
        // Only changes are passed on. Going from ends to caret hides the ends, shows the caret,
        // then tells the session once, when both flags are final.
        var (hidesEnds, hidesCaret) = (hadEnds && !AreEndsShown, hadCaret && !IsCaretShown);
        if (hidesEnds) ends!.Hide();
        if (hidesCaret) caret!.Hide();
        if (AreEndsShown && !hadEnds) ends!.Show();
        if (IsCaretShown && !hadCaret) caret!.Show();
        if (hidesEnds || hidesCaret) session.OnHandleHidden();
    }

    /// <summary>Once a frame: the text may have moved.</summary>
    public void Follow()
    {
        if (AreEndsShown) ends!.UpdatePositions();
        if (IsCaretShown) caret!.UpdatePosition();
    }
}
