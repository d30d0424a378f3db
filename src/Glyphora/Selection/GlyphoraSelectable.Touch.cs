/*
 * Turns a finger's press, moves and release into caret moves, selections, scrolling and the touch
 * menu. FeedTouchPress begins a session and feeds a TouchGestureRecognizer, whose callbacks are
 * wired in CreateTouchGesture. Most callbacks end in Latch, which notes whether the menu and the
 * caret's handle are wanted and has ReconcileTouchUI show or hide them. A tap takes two steps:
 * HandleTapCaret places the caret and sets tapWasReTap, which HandleSingleTap then reads.
 */
using System.Numerics;
using Zarnock.Engine.Platform;

namespace Halvane;

// What a finger does. A tap places the caret, and on the caret opens the menu; two taps or a long press take a word, three a paragraph; in an
// editor a swipe along the line moves the caret.
partial class GlyphoraSelectable
{
    /// <summary>
    /// Null until the first session and kept after it ends, so the handlers may use it without a
    /// check.
    /// </summary>
    TouchGestureRecognizer? touchGesture;

    /// <summary>The last pointer was a finger. Handles and the touch menu exist only then.</summary>
    bool touchSession;
    bool touchPointerDown, touchScrolling, tapWasReTap, swipeHeldForCaret, swipeReleased;

    bool TouchTargetActive => editingLayer?.IsActive ?? HasFocusSession;
    bool SwipeCanMoveCaret => editingLayer is { IsActive: true } && NativeSelectionUI.Platform is not PlatformKind.Ios;
    /// <summary>
    /// In an editor on iOS a long press places the caret even on a word.
    /// </summary>
    bool LongPressSelectsWord => editingLayer is null || NativeSelectionUI.Platform is not PlatformKind.Ios;

    void FeedTouchPress(Vector2 point)
    {
        BeginTouchSession();
        touchPointerDown = true;
        // A finger held still sends no moves, so TickTouch has to keep the recognizer's time
        // running.
        EnrolFrameTick();
        touchGesture!.OnPointerDown(point, Now);
        // The word of a double tap or a long press is dragged by that press only: the next finger scrolls again.
        if (touchGesture.IsFirstPressPending) draggedWord = null;
    }

    void FeedTouchMove(Vector2 point)
    {
        if (touchSession) touchGesture!.OnPointerMove(point, Now);
    }

    void OnPointerReleased(TextPointerEvent release)
    {
        // Stops releases that belong to no finger press, and those whose session has already
        // ended.
        if (!touchPointerDown) return;
        // A press that was taken away is no tap.
        var isDropped = release.Canceled && !GestureInFlight;
        // GestureInFlight reads this flag, so isDropped has to be settled first. A canceled press
        // with a gesture under way still gets its OnPointerUp.
        touchPointerDown = false;
        if (isDropped) touchGesture!.Reset();
        else touchGesture!.OnPointerUp(release.ScreenPosition, Now);
    }

    void BeginTouchSession()
    {
        if (touchSession) return;
        touchSession = true;
        touchGesture ??= CreateTouchGesture();
        handles.Bind(selectionHandles);
    }

    void EndTouchSession()
    {
        if (!touchSession) return;
        // Cleared before ReconcileTouchUI, which then sees no session and hides the handles.
        touchSession = touchPointerDown = touchScrolling = handleDragging = insertionLatched = textMoving = false;
        magnifier?.Hide();
        // ReconcileTouchUI returns before it reaches the menu once the session is off, so the menu
        // is closed here.
        DismissContextMenu();
        ReconcileTouchUI();
        EndDrag();
        touchGesture!.Reset();
    }

    /// <returns>False when the editor refuses.</returns>
    bool ActivateForTouch(bool showKeyboard)
    {
        TakeEventSystemFocus();
        return editingLayer?.Activate(showKeyboard) ?? true;
    }

    /// <summary>
    /// Canvas and thresholds are passed as functions, so the recognizer can pick up changed values
    /// without being made anew.
    /// </summary>
    TouchGestureRecognizer CreateTouchGesture() => new()
    {
        CanvasSource = () => TextComponent?.Canvas,
        ThresholdsSource = static () =>
            new(GlyphoraSettings.DragSlopDp, GlyphoraSettings.MultiTapSlopDp, GlyphoraSettings.MultiTapWindow, GlyphoraSettings.LongPressDuration),
        SwipeClassifier = ClassifySwipe,
        OnTapCaret = HandleTapCaret,
        OnSingleTap = HandleSingleTap,
        OnDoubleTap = point => SelectByTap(point, DispatchDoubleTap),
        OnTripleTap = point => SelectByTap(point, DispatchTripleTap),
        OnLongPress = HandleLongPress,
        OnLongPressEnd = HandleLongPressEnd,
        OnDragStart = HandleTouchDragStart,
        OnDragUpdate = point => DragHandleTo(dragMode, point),
        OnDragEnd = HandleTouchDragEnd,
        OnScrollDrag = HandleTouchScrollDrag,
        OnScrollDragEnd = HandleTouchScrollDragEnd,
    };

    SwipeAction ClassifySwipe(Vector2 from, Vector2 to)
    {
        // Only the larger axis counts: a way of (12, 5) can move the caret, while a tie such as
        // (5, 5) can't.
        var way = Vector2.Abs(to - from);
        if (SwipeCanMoveCaret && way.X > way.Y)
        {
            swipeHeldForCaret = false;
            return SwipeAction.Drag;
        }
        swipeReleased = swipeHeldForCaret;
        return swipeReleased ? SwipeAction.Release : SwipeAction.Scroll;
    }

    void HandleTapCaret(Vector2 point)
    {
        // Read before activation; otherwise the tap that activates the text could pass for a tap
        // on the caret.
        var wasActive = TouchTargetActive;
        tapWasReTap = false;
        if (!ActivateForTouch(showKeyboard: true)) return;
        editingLayer?.BeginPointerGesture();
        var caret = CaretAt(point);
        tapWasReTap = wasActive && Selection.IsCollapsed && Selection.Focus == caret.Index;
        if (tapWasReTap) return;
        EndDrag();
        // Makes the toggle in HandleSingleTap start from a closed menu.
        menuLatched = false;
        PlaceCaret(caret);
    }

    void HandleSingleTap(Vector2 point)
    {
        if (!TouchTargetActive) return;
        if (tapWasReTap) menuPoint = point;
        // Only a tap on the caret toggles: true ^ true closes the menu, false ^ true opens it. Any
        // other tap keeps the value.
        Latch(menu: menuLatched ^ tapWasReTap, insertion: true);
    }

    void SelectByTap(Vector2 point, Action<int> select)
    {
        if (!TouchTargetActive) return;
        editingLayer?.BeginPointerGesture();
        select(CaretAt(point).Index);
        menuPoint = point;
        // A selection always wants the menu. A double tap on an empty line leaves only a caret,
        // and there the menu toggles.
        Latch(menu: !Selection.IsCollapsed || !menuLatched, insertion: Selection.IsCollapsed);
    }

    void HandleLongPress(Vector2 point)
    {
        if (!ActivateForTouch(showKeyboard: false)) return;
        editingLayer?.BeginPointerGesture();
        // Both stay away while the finger is held; HandleLongPressEnd asks for them again.
        Latch(menu: false, insertion: false);
        magnifier?.Show(point);

        // A caret behind the last character is taken as on it: with 5 codepoints, 5 becomes 4.
        // Empty text gives -1, which is no word.
        var rendered = Math.Min(TextComponent!.HitTestCaret(point, TextCamera), RenderedCodepoints.Length - 1);
        var isOnWord = rendered >= 0 && SelectionWordBreak.Classify(RenderedCodepoints[rendered]) is WordCharClass.Word;
        EndDrag();
        if (isOnWord && LongPressSelectsWord) DispatchDoubleTap(CaretAt(point).Index);
        else PlaceCaret(CaretAt(point));
    }

    void HandleLongPressEnd(Vector2 point)
    {
        EndMagnifiedDrag();
        menuPoint = point;
        Latch(menu: true, insertion: Selection.IsCollapsed);
    }

    void HandleTouchDragStart(Vector2 point)
    {
        if (!TouchTargetActive) return;
        var movesCaret = touchGesture!.DragOriginTapCount == 1;
        // A word drag continues the gesture that its tap or long press began, so it starts no new
        // one.
        if (movesCaret || !IsWordDragMode) editingLayer?.BeginPointerGesture();
        magnifier?.Show(point);
        if (movesCaret) insertionLatched = true;
        else
        {
            var (index, affinity) = CaretAt(point);
            BeginDrag(index, extendOnly: false, affinity);
        }
        RecordDrag(movesCaret ? DragMode.Caret : DragMode.Text, point);
        ReconcileTouchUI();
    }

    void HandleTouchDragEnd()
    {
        // Read before EndMagnifiedDrag ends the drag that this mode belongs to.
        var movedCaret = dragMode is DragMode.Caret;
        EndMagnifiedDrag();
        Latch(menu: !Selection.IsCollapsed, insertion: movedCaret);
    }

    void HandleTouchScrollDrag(Vector2 way)
    {
        touchScrolling = true;
        // Only the horizontal part changes sign: a way of (10, 20) scrolls by (-10, 20).
        TextComponent!.ScrollDocumentBy(-way.X, way.Y);
        // The wish for the menu is kept, though GestureInFlight hides it until the scrolling ends.
        Latch(menuLatched, insertion: false);
    }

    void HandleTouchScrollDragEnd()
    {
        // Must come before Latch, or GestureInFlight would still hold the menu back.
        touchScrolling = false;
        Latch(menu: TryGetSelectionScreenRect(out _), insertionLatched);
    }

    void EndMagnifiedDrag()
    {
        EndDrag();
        magnifier?.Hide();
    }
}
