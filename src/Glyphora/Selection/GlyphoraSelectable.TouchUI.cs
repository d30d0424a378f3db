using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

// Gestures only say what is wanted; from that and the selection follows, in one place, which handles and whether a menu are seen.
partial class GlyphoraSelectable
{
    readonly HandlePresenter handles;
    bool handleDragging, frameTickEnrolled;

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
        var isTouched = touchSession && handles.IsBound;
        handles.Show(selection: isTouched && !Selection.IsCollapsed, insertion: isTouched && Selection.IsCollapsed && HasCaret && insertionLatched);
        if (!isTouched) return;
        handles.Follow();
        if (menuLatched && !GestureInFlight && !textMoving) PresentContextMenu();
        else menu.Hide();
        if (menuLatched || handles.IsAnyShown) EnrolFrameTick();
    }

    internal void OnAnchorHandleDragged(Vector2 point) => DragHandleTo(DragMode.AnchorHandle, IntoLine(point));
    internal void OnFocusHandleDragged(Vector2 point) => DragHandleTo(DragMode.FocusHandle, IntoLine(point));
    internal void OnInsertionHandleDragged(Vector2 point) => DragHandleTo(DragMode.Caret, IntoLine(point));

    /// <summary>A handle marks the foot of its line, from where the least unsteadiness would take it to the next one.</summary>
    Vector2 IntoLine(Vector2 foot) => foot + LocalToScreen(new(0, TextComponent!.StrutLineHeight / 2)) - LocalToScreen(default);

    void DragHandleTo(DragMode mode, Vector2 point)
    {
        if (!TouchTargetActive) return;
        magnifier?.UpdatePosition(point);
        ApplyPointerDrag(mode, point);
    }

    internal void OnInsertionHandleTapped()
    {
        if (TouchTargetActive) Latch(!menuLatched, insertionLatched);
    }

    internal void OnHandleDragStarted()
    {
        if (!TouchTargetActive) return;
        handleDragging = true;
        editingLayer?.BeginPointerGesture();
        ReconcileTouchUI();
    }

    internal void OnHandleDragEnded()
    {
        if (!handleDragging) return;
        handleDragging = false;
        EndDrag();
        Latch(menu: !Selection.IsCollapsed, insertionLatched);
    }

    /// <summary>A handle that is gone never tells of the end of its drag.</summary>
    internal void OnHandleHidden()
    {
        if (!handleDragging) return;
        handleDragging = false;
        EndMagnifiedDrag();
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
        handles.Follow();
        TrackTextMotion();
        if (!touchPointerDown && !IsDragging && !handles.IsAnyShown && !(touchSession && menuLatched)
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
