using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

// Gestures only say what is wanted; from that and the selection follows, in one place, which handles and whether a menu are seen.
partial class GlyphoraSelectable
{
    ISelectionHandles? selectionHandlesImpl;
    IInsertionHandle? insertionHandleImpl;
    bool touchUIBound, selectionHandlesShown, insertionHandleShown, handleDragging, frameTickEnrolled;

    /// <summary>The touch menu and the handle of the caret are wanted.</summary>
    bool menuLatched, insertionLatched;

    /// <summary>Where the text was on the screen, and how far it was scrolled. While that changes, the menu stays away.</summary>
    (Rect Screen, Vector2 Scroll) textPlace;
    bool textMoving;

    bool GestureInFlight => handleDragging || touchScrolling || touchPointerDown && touchGesture is { IsDragging: true } or { IsLongPressActive: true };

    void Latch(bool menu, bool insertion)
    {
        (menuLatched, insertionLatched) = (menu, insertion);
        ReconcileTouchUI();
    }

    void ReconcileTouchUI()
    {
        var isTouched = touchSession && touchUIBound;
        ShowHandles(selection: isTouched && !Selection.IsCollapsed, insertion: isTouched && Selection.IsCollapsed && HasCaret && insertionLatched);
        if (!isTouched) return;
        FollowTouchUI();
        if (menuLatched && !GestureInFlight && !textMoving) PresentContextMenu();
        else HideMenu();
        if (menuLatched || selectionHandlesShown || insertionHandleShown) EnrolFrameTick();
    }

    void ShowHandles(bool selection, bool insertion)
    {
        var (hadSelection, hadInsertion) = (selectionHandlesShown, insertionHandleShown);
        selectionHandlesShown = selection && selectionHandlesImpl is not null;
        insertionHandleShown = insertion && insertionHandleImpl is not null;
        var (hidesSelection, hidesInsertion) = (hadSelection && !selectionHandlesShown, hadInsertion && !insertionHandleShown);
        if (hidesSelection) selectionHandlesImpl!.Hide();
        if (hidesInsertion) insertionHandleImpl!.Hide();
        if (selectionHandlesShown && !hadSelection) selectionHandlesImpl!.Show();
        if (insertionHandleShown && !hadInsertion) insertionHandleImpl!.Show();

        // A handle that is gone never tells of the end of its drag.
        if (!handleDragging || !hidesSelection && !hidesInsertion) return;
        handleDragging = false;
        EndMagnifiedDrag();
    }

    void FollowTouchUI()
    {
        if (selectionHandlesShown) selectionHandlesImpl!.UpdatePositions();
        if (insertionHandleShown) insertionHandleImpl!.UpdatePosition();
    }

    void BindTouchUI()
    {
        if (touchUIBound) return;
        touchUIBound = true;
        if ((selectionHandlesImpl = selectionHandles as ISelectionHandles) is { } ends)
        {
            ends.AnchorDragged += OnAnchorHandleDragged;
            ends.FocusDragged += OnFocusHandleDragged;
            ends.SelectionHandleDragStarted += OnHandleDragStarted;
            ends.SelectionHandleDragEnded += OnHandleDragEnded;
        }
        if ((insertionHandleImpl = selectionHandles as IInsertionHandle) is { } caret)
        {
            caret.InsertionHandleDragged += OnInsertionHandleDragged;
            caret.InsertionHandleTapped += OnInsertionHandleTapped;
            caret.InsertionHandleDragStarted += OnHandleDragStarted;
            caret.InsertionHandleDragEnded += OnHandleDragEnded;
        }
    }

    void ReleaseTouchUI()
    {
        ShowHandles(selection: false, insertion: false);
        if (selectionHandlesImpl is { } ends)
        {
            ends.AnchorDragged -= OnAnchorHandleDragged;
            ends.FocusDragged -= OnFocusHandleDragged;
            ends.SelectionHandleDragStarted -= OnHandleDragStarted;
            ends.SelectionHandleDragEnded -= OnHandleDragEnded;
        }
        if (insertionHandleImpl is { } caret)
        {
            caret.InsertionHandleDragged -= OnInsertionHandleDragged;
            caret.InsertionHandleTapped -= OnInsertionHandleTapped;
            caret.InsertionHandleDragStarted -= OnHandleDragStarted;
            caret.InsertionHandleDragEnded -= OnHandleDragEnded;
        }
        (touchUIBound, selectionHandlesImpl, insertionHandleImpl) = (false, null, null);
    }

    // The handles are shared between texts: only the active one follows them.

    void OnAnchorHandleDragged(Vector2 point) => DragHandleTo(DragMode.AnchorHandle, IntoLine(point));
    void OnFocusHandleDragged(Vector2 point) => DragHandleTo(DragMode.FocusHandle, IntoLine(point));
    void OnInsertionHandleDragged(Vector2 point) => DragHandleTo(DragMode.Caret, IntoLine(point));

    /// <summary>A handle marks the foot of its line, from where the least unsteadiness would take it to the next one.</summary>
    Vector2 IntoLine(Vector2 foot) => foot + LocalToScreen(new(0, TextComponent!.StrutLineHeight / 2)) - LocalToScreen(default);

    void DragHandleTo(DragMode mode, Vector2 point)
    {
        if (!TouchTargetActive) return;
        magnifier?.UpdatePosition(point);
        ApplyPointerDrag(mode, point);
    }

    void OnInsertionHandleTapped()
    {
        if (TouchTargetActive) Latch(!menuLatched, insertionLatched);
    }

    void OnHandleDragStarted()
    {
        if (!TouchTargetActive) return;
        handleDragging = true;
        editingLayer?.BeginPointerGesture();
        ReconcileTouchUI();
    }

    void OnHandleDragEnded()
    {
        if (!handleDragging) return;
        handleDragging = false;
        EndDrag();
        Latch(menu: !Selection.IsCollapsed, insertionLatched);
    }

    void EnrolFrameTick()
    {
        if (frameTickEnrolled || subscribed is null) return;
        frameTickEnrolled = true;
        subscribed.FrameUpdated += TickTouch;
    }

    void ReleaseFrameTick()
    {
        if (frameTickEnrolled) subscribed!.FrameUpdated -= TickTouch;
        frameTickEnrolled = false;
    }

    /// <summary>Runs only while a gesture, a handle or the touch menu needs it.</summary>
    void TickTouch()
    {
        touchGesture?.Update(Now);
        // The text moves under the pointer.
        if (IsDragging && dragMode is not DragMode.None && ScrollBeyondViewport(dragScreenPosition))
        {
            ApplyPointerDrag(dragMode, dragScreenPosition);
            magnifier?.UpdatePosition(dragScreenPosition);
        }
        FollowTouchUI();
        TrackTextMotion();
        if (!touchPointerDown && !IsDragging && !selectionHandlesShown && !insertionHandleShown && !(touchSession && menuLatched)
            && touchGesture is not { HasPendingDispatch: true }) ReleaseFrameTick();
    }

    void TrackTextMotion()
    {
        var wasMoving = textMoving;
        textMoving = touchSession && menuLatched && (SampleTextPlace() || wasMoving && InputUtils.GetPointerPressed());
        if (textMoving != wasMoving) ReconcileTouchUI();
    }

    /// <returns>Whether the text has moved since the last time.</returns>
    bool SampleTextPlace()
    {
        var previous = textPlace;
        if (TextComponent is { } text) textPlace = (LocalRectToScreen(text.Rect.Rect), text.WindowLocalOffset);
        return textPlace != previous;
    }
}
