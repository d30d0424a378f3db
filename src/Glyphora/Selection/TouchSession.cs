using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Platform;
using DragMode = Halvane.GlyphoraSelectable.DragMode;

namespace Halvane;

/// <summary>
/// What fingers do to a text that can be selected. A tap places the caret, and on the caret opens the menu; two taps or a long press take a word, three
/// a paragraph; in an editor a swipe along the line moves the caret. Gestures only say what is wanted: <see cref="Reconcile"/> alone decides by that
/// and by the selection which handles and whether a menu are seen.
/// </summary>
sealed class TouchSession
{
    readonly GlyphoraSelectable owner;
    readonly HandlePresenter handles;
    TouchGestureRecognizer? gesture;
    bool isPointerDown, isScrolling, tapWasReTap, hasLongPress;

    /// <summary>A swipe is kept from what the text lies in, in case it moves the caret.</summary>
    bool isSwipeHeld;

    /// <summary>Where the text was on the screen, and how far it was scrolled. While that changes, the menu stays away.</summary>
    (Rect Screen, Vector2 Scroll) textPlace;
    bool textMoving;

    public TouchSession(GlyphoraSelectable owner)
    {
        this.owner = owner;
        handles = new(this);
    }

    /// <summary>The last pointer was a finger. Handles and the touch menu exist only then.</summary>
    public bool IsActive { get; private set; }

    // What gestures have asked for. It is seen when nothing speaks against it.
    public bool IsMenuWanted { get; set; }
    public bool IsCaretHandleWanted { get; set; }
    public bool IsHandleDragged { get; private set; }
    public bool AreHandlesShown => handles.IsAnyShown;
    public bool IsLongPress => gesture is { IsLongPressActive: true };

    /// <summary>The swipe that was kept doesn't move the caret: it should go on to what the text lies in.</summary>
    public bool IsSwipeReleased { get; private set; }

    /// <summary>A gesture, a handle or the menu has to follow the text or the time.</summary>
    public bool NeedsTicks => isPointerDown || handles.IsAnyShown || IsActive && IsMenuWanted || gesture is { HasPendingDispatch: true };

    bool IsTargetActive => owner.editingLayer?.IsActive ?? owner.HasFocusSession;
    bool SwipeCanMoveCaret => owner.editingLayer is { IsActive: true } && NativeSelectionUI.Platform is not PlatformKind.Ios;
    bool LongPressSelectsWord => owner.editingLayer is null || NativeSelectionUI.Platform is not PlatformKind.Ios;

    bool IsGestureInFlight => IsHandleDragged || isScrolling || isPointerDown && gesture is { IsDragging: true } or { IsLongPressActive: true };

    public void Press(Vector2 point, bool hasLongPress)
    {
        Begin();
        (isPointerDown, this.hasLongPress) = (true, hasLongPress);
        owner.EnrolFrameTick();
        gesture!.OnPointerDown(point, GlyphoraSelectable.Now);
        // The word of a double tap or a long press is dragged by that press only: the next finger scrolls again.
        if (gesture.IsFirstPressPending) owner.draggedWord = null;
    }

    public void Move(Vector2 point)
    {
        if (IsActive) gesture!.OnPointerMove(point, GlyphoraSelectable.Now);
    }

    public void Release(TextPointerEvent release)
    {
        if (!isPointerDown) return;
        // A press that was taken away is no tap.
        var isDropped = release.Canceled && !IsGestureInFlight;
        isPointerDown = false;
        if (isDropped) gesture!.Reset();
        else gesture!.OnPointerUp(release.ScreenPosition, GlyphoraSelectable.Now);
    }

    public void Begin()
    {
        if (IsActive) return;
        IsActive = true;
        gesture ??= CreateRecognizer();
        handles.Bind(owner.SelectionHandles);
    }

    public void End()
    {
        if (!IsActive) return;
        IsActive = isPointerDown = isScrolling = IsHandleDragged = IsCaretHandleWanted = textMoving = false;
        owner.Magnifier?.Hide();
        owner.DismissContextMenu();
        Reconcile();
        owner.EndDrag();
        gesture!.Reset();
    }

    /// <summary>Lets time pass for the gesture at hand.</summary>
    public void Tick() => gesture?.Update(GlyphoraSelectable.Now);

    /// <summary>Keeps handles and menu with the text, which may have moved.</summary>
    public void FollowText()
    {
        handles.Follow();
        TrackTextMotion();
    }

    public void ResetGesture() => gesture?.Reset();

    /// <summary>Keeps a swipe from what the text lies in while it may still move the caret.</summary>
    public bool TryHoldSwipe() => isSwipeHeld = SwipeCanMoveCaret && gesture is { IsFirstPressPending: true };

    public void ForgetSwipe() => isSwipeHeld = IsSwipeReleased = false;

    /// <summary>The text has other handles.</summary>
    public void BindHandles()
    {
        if (IsActive) handles.Bind(owner.SelectionHandles);
        Reconcile();
    }

    public void ReleaseHandles() => handles.Release();

    TouchGestureRecognizer CreateRecognizer() => new()
    {
        CanvasSource = () => owner.TextComponent?.Canvas,
        ThresholdsSource = static () =>
            new(GlyphoraSettings.DragSlopDp, GlyphoraSettings.MultiTapSlopDp, GlyphoraSettings.MultiTapWindow, GlyphoraSettings.LongPressDuration),
        SwipeClassifier = ClassifySwipe,
        OnTapCaret = HandleTapCaret,
        OnSingleTap = HandleSingleTap,
        OnDoubleTap = point => SelectByTap(point, owner.DispatchDoubleTap),
        OnTripleTap = point => SelectByTap(point, owner.DispatchTripleTap),
        OnLongPress = HandleLongPress,
        OnLongPressEnd = HandleLongPressEnd,
        OnDragStart = HandleDragStart,
        OnDragUpdate = point => DragHandleTo(owner.dragMode, point),
        OnDragEnd = HandleDragEnd,
        OnScrollDrag = HandleScrollDrag,
        OnScrollDragEnd = HandleTouchScrollDragEnd,
    };

    SwipeAction ClassifySwipe(Vector2 from, Vector2 to)
    {
        var way = Vector2.Abs(to - from);
        if (SwipeCanMoveCaret && way.X > way.Y)
        {
            isSwipeHeld = false;
            return SwipeAction.Drag;
        }
        IsSwipeReleased = isSwipeHeld;
        return IsSwipeReleased ? SwipeAction.Release : SwipeAction.Scroll;
    }

    void HandleTapCaret(Vector2 point)
    {
        var wasActive = IsTargetActive;
        tapWasReTap = false;
        if (!owner.TryActivate(showKeyboard: true)) return;
        owner.editingLayer?.BeginPointerGesture();
        var caret = owner.CaretAt(point);
        tapWasReTap = wasActive && owner.Selection.IsCollapsed && owner.Selection.Focus == caret.Index;
        if (tapWasReTap) return;
        owner.EndDrag();
        IsMenuWanted = false;
        owner.PlaceCaret(caret);
    }

    void HandleSingleTap(Vector2 point)
    {
        if (!IsTargetActive) return;
        if (tapWasReTap) owner.menuPoint = point;
        Latch(menu: IsMenuWanted ^ tapWasReTap, insertion: true);
    }

    void SelectByTap(Vector2 point, Action<int> select)
    {
        if (!IsTargetActive) return;
        owner.editingLayer?.BeginPointerGesture();
        select(owner.WordAt(point));
        owner.menuPoint = point;
        Latch(menu: !owner.Selection.IsCollapsed || !IsMenuWanted, insertion: owner.Selection.IsCollapsed);
    }

    void HandleLongPress(Vector2 point)
    {
        if (!hasLongPress)
        {
            ResetGesture();
            return;
        }
        if (!owner.TryActivate(showKeyboard: false)) return;
        owner.editingLayer?.BeginPointerGesture();
        Latch(menu: false, insertion: false);
        owner.Magnifier?.Show(point);

        var rendered = Math.Min(owner.RenderedCharacterAt(point), owner.RenderedCodepoints.Length - 1);
        var isOnWord = rendered >= 0 && SelectionWordBreak.Classify(owner.RenderedCodepoints[rendered]) is WordCharClass.Word;
        owner.EndDrag();
        if (isOnWord && LongPressSelectsWord) owner.DispatchDoubleTap(owner.CharacterAt(point));
        else owner.PlaceCaret(owner.CaretAt(point));
    }

    void HandleLongPressEnd(Vector2 point)
    {
        EndMagnifiedDrag();
        owner.menuPoint = point;
        Latch(menu: true, insertion: owner.Selection.IsCollapsed);
    }

    void HandleDragStart(Vector2 point)
    {
        if (!IsTargetActive) return;
        var movesCaret = gesture!.DragOriginTapCount == 1;
        if (movesCaret || !owner.IsWordDragMode) owner.editingLayer?.BeginPointerGesture();
        owner.Magnifier?.Show(point);
        if (movesCaret) IsCaretHandleWanted = true;
        else
        {
            var (index, affinity) = owner.CaretAt(point);
            owner.BeginDrag(index, extendOnly: false, affinity);
        }
        owner.RecordDrag(movesCaret ? DragMode.Caret : DragMode.Text, point);
        Reconcile();
    }

    void HandleDragEnd()
    {
        var movedCaret = owner.dragMode is DragMode.Caret;
        EndMagnifiedDrag();
        Latch(menu: !owner.Selection.IsCollapsed, insertion: movedCaret);
    }

    void HandleScrollDrag(Vector2 way)
    {
        isScrolling = true;
        owner.TextComponent!.ScrollDocumentBy(-way.X, way.Y);
        Latch(IsMenuWanted, insertion: false);
    }

    void HandleTouchScrollDragEnd()
    {
        isScrolling = false;
        Latch(menu: owner.TryGetSelectionScreenRect(out _), IsCaretHandleWanted);
    }

    void EndMagnifiedDrag()
    {
        owner.EndDrag();
        owner.Magnifier?.Hide();
    }

    public void Latch(bool menu, bool insertion)
    {
        (IsMenuWanted, IsCaretHandleWanted) = (menu, insertion);
        Reconcile();
    }

    public void Reconcile()
    {
        var (isTouched, isCaret) = (IsActive && handles.IsBound, owner.Selection.IsCollapsed);
        handles.Show(selection: isTouched && !isCaret, insertion: isTouched && isCaret && owner.HasCaret && IsCaretHandleWanted);
        if (!isTouched) return;
        handles.Follow();
        if (IsMenuWanted && !IsGestureInFlight && !textMoving) owner.PresentContextMenu();
        else owner.menu.Hide();
        if (IsMenuWanted || handles.IsAnyShown) owner.EnrolFrameTick();
    }

    public void OnAnchorHandleDragged(Vector2 point) => DragHandleTo(DragMode.AnchorHandle, IntoLine(point));
    public void OnFocusHandleDragged(Vector2 point) => DragHandleTo(DragMode.FocusHandle, IntoLine(point));
    public void OnInsertionHandleDragged(Vector2 point) => DragHandleTo(DragMode.Caret, IntoLine(point));

    /// <summary>A handle marks the foot of its line, from where the least unsteadiness would take it to the next one.</summary>
    Vector2 IntoLine(Vector2 foot) => foot + owner.LocalToScreen(new(0, owner.TextComponent!.StrutLineHeight / 2)) - owner.LocalToScreen(default);

    void DragHandleTo(DragMode mode, Vector2 point)
    {
        if (!IsTargetActive) return;
        owner.Magnifier?.UpdatePosition(point);
        owner.ApplyPointerDrag(mode, point);
    }

    public void OnInsertionHandleTapped()
    {
        if (IsTargetActive) Latch(!IsMenuWanted, IsCaretHandleWanted);
    }

    public void OnHandleDragStarted()
    {
        if (!IsTargetActive) return;
        IsHandleDragged = true;
        owner.editingLayer?.BeginPointerGesture();
        Reconcile();
    }

    public void OnHandleDragEnded()
    {
        if (!IsHandleDragged) return;
        IsHandleDragged = false;
        owner.EndDrag();
        Latch(menu: !owner.Selection.IsCollapsed, IsCaretHandleWanted);
    }

    /// <summary>A handle that is gone never tells of the end of its drag.</summary>
    public void OnHandleHidden()
    {
        if (!IsHandleDragged) return;
        IsHandleDragged = false;
        EndMagnifiedDrag();
    }

    void TrackTextMotion()
    {
        var wasMoving = textMoving;
        textMoving = IsActive && IsMenuWanted && (SampleTextPlace() || wasMoving && InputUtils.GetPointerPressed());
        if (textMoving != wasMoving) Reconcile();
    }

    /// <returns>Whether the text has moved since the last time.</returns>
    public bool SampleTextPlace()
    {
        var previous = textPlace;
        if (owner.TextComponent is { } text) textPlace = (owner.LocalRectToScreen(text.Rect.Rect), text.WindowLocalOffset);
        return textPlace != previous;
    }
}
