using System.Numerics;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;

namespace Halvane;

// Drags by any pointer: whom they are for, and what they do to the selection.
partial class GlyphoraSelectable : IPotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    /// <summary>A drag is for this text, for what it lies in, or for one of its interactive ranges.</summary>
    enum DragRoute : byte { None, Local, Parent, Gesture }

    internal enum DragMode { None, Text, AnchorHandle, FocusHandle, Caret }

    /// <summary>Units in a second, reached half a viewport outside of it.</summary>
    const float AutoScrollSpeed = 1500;

    TextPointerEvent? dragEventScratch;
    Node? parentDragReceiver;
    PointerEventData? forwardedDrag;
    DragRoute dragRoute;
    internal DragMode dragMode;
    PointerKind dragPointerKind;
    bool frameTickEnrolled;
    Vector2 dragScreenPosition;

    /// <summary>The word that stays selected while a drag goes on from word to word.</summary>
    internal (int Start, int End)? draggedWord;

    /// <summary>Raised for drags that select in this text. The event is used again: don't keep it.</summary>
    public event Action<TextPointerEvent>? SelectionDragStarted, SelectionDragUpdated, SelectionDragEnded;

    public bool IsDragging { get; private set; }
    public bool IsWordDragMode => draggedWord is not null;

    GlyphoraInteractions? Interactions => TextComponent is { } text && GlyphoraInteractions.TryGet(text, out var found) && found.HasTargets ? found : null;

    /// <param name="index">Where the selection begins anew.</param>
    /// <param name="extendOnly">Goes on from the selection that there is, as a drag by words does anyway.</param>
    /// <param name="affinity">The side of the caret.</param>
    public void BeginDrag(int index, bool extendOnly = false, CaretAffinity affinity = CaretAffinity.Downstream)
    {
        IsDragging = true;
        if (!extendOnly && !IsWordDragMode) PlaceCaret((index, affinity));
    }

    /// <param name="index">A place for the caret; in a drag by words, a character.</param>
    /// <param name="affinity">The side of the caret.</param>
    public void UpdateDrag(int index, CaretAffinity affinity = CaretAffinity.Downstream)
    {
        if (!IsDragging) return;
        if (draggedWord is not { } kept)
        {
            ExtendSelection(index, affinity, SelectionEvents.Extend);
            return;
        }
        var rendered = SelectionWordBreak.GetWordRange(TextComponent, ToVisiblePos(index));
        // Beside a line the pointer is at its end, which is no word.
        if (IsLineEnd(rendered.Start)) rendered.End = rendered.Start;
        var word = ToSourceRange(rendered);
        if (index < kept.Start) SetSelection(kept.End, word.Start, userEvent: SelectionEvents.Extend);
        else SetSelection(kept.Start, index < kept.End ? kept.End : word.End, userEvent: SelectionEvents.Extend);
    }

    public void EndDrag() => (IsDragging, draggedWord, dragMode) = (false, null, DragMode.None);

    void IPotentialDragHandler.OnPotentialDrag(PointerEventData data)
    {
        if (IsSelectingWithAnother(data)) return;
        (dragRoute, dragPointerKind) = (DragRoute.None, HalvaneCore.GetPointerKind(data));
        touch.ForgetSwipe();
        parentDragReceiver = EventSystem.FindHandler(Node.Parent, EventKind.BeginDrag);
        ForwardDrag(data, EventKind.PotentialDrag);
        // Half a letter must select. Other buttons keep the threshold, or an unsteady hand would get no menu, and so do links: it couldn't follow them.
        if (dragPointerKind is not PointerKind.Touch && data.Button is PointerButton.Primary && Interactions?.IsPressing(data.PointerId) != true)
            data.UsesDragThreshold = false;
    }

    void IBeginDragHandler.OnBeginDrag(PointerEventData data)
    {
        if (IsSelectingWithAnother(data)) return;
        dragRoute = TextComponent is null ? DragRoute.Parent : ResolveDragRoute(data);
        var own = dragRoute is DragRoute.Local ? RangeGestureCompatibility.TextSelection : RangeGestureCompatibility.ParentScroll;
        if (Interactions?.OnHostDrag(data).Excludes(own) == true) dragRoute = DragRoute.Gesture;
        else if (dragRoute is DragRoute.Local) BeginLocalDrag(data);
        else
        {
            touch.ResetGesture();
            ForwardDrag(data, EventKind.BeginDrag);
        }
    }

    void IDragHandler.OnDrag(PointerEventData data)
    {
        if (IsSelectingWithAnother(data)) return;
        Interactions?.OnHostDrag(data);
        if (dragRoute is DragRoute.Parent) ForwardDrag(data, EventKind.Drag);
        if (dragRoute is not DragRoute.Local) return;

        SelectionDragUpdated?.Invoke(BuildDragEvent(data.Position, data));
        if (dragPointerKind is PointerKind.Touch) touch.Move(data.Position);
        else ApplyPointerDrag(DragMode.Text, data.Position);
        if (touch.IsSwipeReleased) ReturnSwipeToParent(data);
    }

    void IEndDragHandler.OnEndDrag(PointerEventData data)
    {
        if (IsSelectingWithAnother(data)) return;
        Interactions?.OnHostDragEnded(data);
        var route = dragRoute;
        dragRoute = DragRoute.None;
        if (route is DragRoute.Parent) ForwardDrag(data, EventKind.EndDrag);
        parentDragReceiver = null;
        if (route is not DragRoute.Local) return;
        SelectionDragEnded?.Invoke(BuildDragEvent(data.Position, data));
        // That of a finger is ended by the recogniser.
        if (dragPointerKind is not PointerKind.Touch) EndDrag();
    }

    /// <summary>A second button must not take over in the middle of a selection, which would then never end.</summary>
    bool IsSelectingWithAnother(PointerEventData data) => dragRoute is DragRoute.Local && data.Button is not PointerButton.Primary;

    /// <summary>A finger scrolls what the text lies in, unless it has asked for more by a long press or a double tap.</summary>
    DragRoute ResolveDragRoute(PointerEventData data)
    {
        if (data.Button is not PointerButton.Primary) return DragRoute.Parent;
        if (dragPointerKind is not PointerKind.Touch || IsWordDragMode || touch.IsLongPress || editingLayer is { ScrollsOnTouchDrag: true })
            return DragRoute.Local;
        return touch.TryHoldSwipe() ? DragRoute.Local : DragRoute.Parent;
    }

    void BeginLocalDrag(PointerEventData data)
    {
        var start = BuildDragEvent(data.PressPosition, data);
        SelectionDragStarted?.Invoke(start);
        if (dragPointerKind is PointerKind.Touch) return;
        DismissContextMenu();
        editingLayer?.BeginPointerGesture();
        var (index, affinity) = CaretAt(data.PressPosition);
        BeginDrag(index, extendOnly: (start.Modifiers & PointerModifiers.Shift) != 0, affinity);
        RecordDrag(DragMode.Text, data.Position);
    }

    /// <summary>The swipe was held back in case it moved the caret, and doesn't.</summary>
    void ReturnSwipeToParent(PointerEventData data)
    {
        touch.ForgetSwipe();
        dragRoute = DragRoute.Parent;
        SelectionDragEnded?.Invoke(BuildDragEvent(data.Position, data));
        ForwardDrag(data, EventKind.BeginDrag);
    }

    void ForwardDrag(PointerEventData data, EventKind kind)
    {
        forwardedDrag = data;
        PointerForward.To(parentDragReceiver, data, kind);
    }

    TextPointerEvent BuildDragEvent(Vector2 point, PointerEventData data) => (dragEventScratch ??= new()).Set(
        TextHitResult.None, PointerTrigger.PrimaryClick, point, TextComponent!.EventCameraOf(data), (PointerModifiers)InputState.Current.Modifiers, dragPointerKind);

    void ArmWordDrag() => draggedWord = (Selection.Start, Selection.End);

    internal void RecordDrag(DragMode mode, Vector2 point)
    {
        (dragMode, IsDragging, dragScreenPosition) = (mode, true, point);
        EnrolFrameTick();
    }

    internal void ApplyPointerDrag(DragMode mode, Vector2 point)
    {
        RecordDrag(mode, point);
        var caret = CaretAt(point);
        if (mode is DragMode.AnchorHandle) DragSelectionHandle(draggingAnchor: true, caret.Index, Selection.Affinity);
        else if (mode is DragMode.FocusHandle) DragSelectionHandle(draggingAnchor: false, caret.Index, caret.Affinity);
        else if (mode is DragMode.Caret) PlaceCaret(caret);
        else UpdateDrag(IsWordDragMode ? CharacterAt(point) : caret.Index, caret.Affinity);
    }

    /// <summary>Scrolls toward a pointer outside the viewport, the faster the farther out it is.</summary>
    bool ScrollBeyondViewport(Vector2 screenPoint)
    {
        var text = TextComponent!;
        if (text.ViewportRect is not { Width: > 0, Height: > 0 } viewport || !text.TryPointerScreenToLocal(screenPoint, TextCamera, out var local)) return false;
        var overshoot = local - Vector2.Clamp(local, viewport.Position, viewport.Position + viewport.Size);
        if (overshoot == default) return false;
        var step = Vector2.Clamp(overshoot / (viewport.Size / 2), -Vector2.One, Vector2.One) * AutoScrollSpeed * GameHost.Current.Time.UnscaledDelta;
        text.ScrollDocumentBy(step.X, -step.Y);
        return true;
    }

    internal void EnrolFrameTick()
    {
        if (frameTickEnrolled || subscribed is null) return;
        frameTickEnrolled = true;
        subscribed.FrameUpdated += OnFrame;
    }

    void ReleaseFrameTick()
    {
        if (frameTickEnrolled) subscribed!.FrameUpdated -= OnFrame;
        frameTickEnrolled = false;
    }

    /// <summary>Runs only while a drag, a gesture, a handle or the touch menu needs it.</summary>
    void OnFrame()
    {
        touch.Tick();
        // The text moves under the pointer.
        if (IsDragging && dragMode is not DragMode.None && ScrollBeyondViewport(dragScreenPosition))
        {
            ApplyPointerDrag(dragMode, dragScreenPosition);
            magnifier?.UpdatePosition(dragScreenPosition);
        }
        touch.FollowText();
        if (!IsDragging && !touch.NeedsTicks) ReleaseFrameTick();
    }
}
