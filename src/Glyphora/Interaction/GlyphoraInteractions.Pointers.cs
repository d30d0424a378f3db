/*
 * Follows each pointer over the text and turns the owner's events into hover, press, gesture and
 * click signals for the ranges. A handler finds the Pointer by its id, Track copies the event and
 * locates it, and Hit tells the fragment there. SetHover, Hold and EndPress then change what the
 * pointer holds through SetLease, which compares the signal over all pointers before and after. A
 * press is offered to recognizers by RouteGesture, and one that claims it takes away the click.
 * Listeners may call back into this code, so what a pointer holds is changed before they are told.
 */
using System.Numerics;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;

namespace Halvane;

// What each pointer hovers over and presses, and which gesture has taken it.
partial class GlyphoraInteractions
{
    readonly List<Pointer> pointers = [];
    readonly TextPointerEvent eventScratch = new();
    bool hoverTicking;

    sealed class Pointer
    {
        /// <summary>What it did last.</summary>
        public readonly TextPointerEvent input = new();
        /// <summary>
        /// localPosition is the last place that could be located, downScreenPosition the base of
        /// the drag distance, and lastGestureScreenPosition that of each gesture delta.
        /// </summary>
        public Vector2 localPosition, downScreenPosition, lastGestureScreenPosition;
        public bool inside;
        /// <summary>
        /// A change to another target has to go through SetLease, or the signal isn't switched. A
        /// direct assignment must keep the same Key, as in SetHover and ReconcilePointers.
        /// </summary>
        public InteractionFragment? hover, pressed;

        /// <summary>Where the press began, for as long as it may become a click.</summary>
        public InteractionFragment? activationOrigin;
        public RangeGestureRecognizer? gestureRecognizer;

        public bool IsTouch => input.Kind == PointerKind.Touch;
        public bool Hovers => inside && !IsTouch;

        public ref InteractionFragment? Held(RangeInteractionSignal signal) => ref signal == RangeInteractionSignal.Pressed ? ref pressed : ref hover;

        /// <summary>Makes the latest event that of a pointer at rest, for what happens without it having moved.</summary>
        public void Rest() => (input.Hit, input.Trigger) = (TextHitResult.None, PointerTrigger.Hover);
    }

    private protected override void Follow(bool on)
    {
        const int Order = GlyphoraBase.RangeInteractionEventOrder;
        if (on)
        {
            owner.PointerPressed.Subscribe(OnPointerPressed, Order);
            owner.ContextRequested.Subscribe(OnContextRequested, Order);
            owner.PointerRoutingRequested.Subscribe(OnPointerRouting, Order);
            owner.Pointers.RangeClicked += OnActivated;
            owner.PointerReleased += OnPointerReleased;
            owner.PointerMoved += OnPointerMoved;
            owner.PointerEntered += OnPointerMoved;
            owner.PointerExited += OnPointerExited;
            owner.PointerLongPressProgress += OnLongPressProgress;
            owner.RenderPositionChanged += RefreshHover;
            owner.ViewportChanged += RefreshHover;
            // Ranges may come to a text under a pointer that rests.
            foreach (var data in owner.Pointers.OnTop) OnPointerMoved(owner.Describe(data, eventScratch));
            return;
        }
        owner.PointerPressed.Unsubscribe(OnPointerPressed);
        owner.ContextRequested.Unsubscribe(OnContextRequested);
        owner.PointerRoutingRequested.Unsubscribe(OnPointerRouting);
        owner.Pointers.RangeClicked -= OnActivated;
        owner.PointerReleased -= OnPointerReleased;
        owner.PointerMoved -= OnPointerMoved;
        owner.PointerEntered -= OnPointerMoved;
        owner.PointerExited -= OnPointerExited;
        owner.PointerLongPressProgress -= OnLongPressProgress;
        owner.RenderPositionChanged -= RefreshHover;
        owner.ViewportChanged -= RefreshHover;
        // Nobody would hear of them leaving.
        CancelAllPointers();
    }

    /// <summary>Ends whatever a pointer does to the ranges. False when it did nothing.</summary>
    public bool CancelPointer(int pointerId)
    {
        if (Find(pointerId) is not { } pointer) return false;
        pointer.Rest();
        CancelPress(pointer);
        SetHover(pointer, null);
        // Removed last: IsHeld looks through this list, and a pointer already gone from it would
        // switch no signal off.
        pointers.Remove(pointer);
        return true;
    }

    /// <summary>Whether a press has begun on a range, and may become a click on that.</summary>
    internal bool IsPressing(int pointerId) => Find(pointerId)?.activationOrigin is not null;

    /// <summary>Tells whether a range wants a drag. Components that get the drags of the text ask at the start and at each step.</summary>
    public RangeGestureArbitration OnHostDrag(PointerEventData data)
    {
        if (Find(data.PointerId) is not { pressed: not null } pointer) return default;
        // Moving the press may bring a claim or cancel it, so the recognizer is read afterwards.
        if (Track(pointer, owner.Describe(data, eventScratch))) MovePress(pointer);
        return pointer.gestureRecognizer is { } recognizer ? new(true, recognizer.Compatibility) : default;
    }

    public void OnHostDragEnded(PointerEventData data)
    {
        // A press that was already released needs nothing more; one that still runs ends as
        // canceled, without a click.
        if (Find(data.PointerId) is not { pressed: not null } pointer) return;
        Track(pointer, owner.Describe(data, eventScratch));
        CancelPress(pointer);
    }

    void CancelAllPointers()
    {
        while (pointers is [.., var last]) CancelPointer(last.input.PointerId);
        SetHoverTick(false);
    }

    Pointer? Find(int pointerId)
    {
        foreach (var pointer in pointers)
            if (pointer.input.PointerId == pointerId) return pointer;
        return null;
    }

    /// <summary>Notes what a pointer does. False where that is no place in the text's plane; it stays at its last one then.</summary>
    bool Track(Pointer pointer, TextPointerEvent input)
    {
        pointer.input.Set(input.Hit, input.Trigger, input.ScreenPosition, input.EventCamera, input.Modifiers, input.Kind, input.PointerId);
        return Locate(pointer);
    }

    bool Locate(Pointer pointer)
    {
        if (!owner.TryPointerScreenToLocal(pointer.input.ScreenPosition, pointer.input.EventCamera, out var local)) return false;
        pointer.localPosition = local;
        return true;
    }

    /// <summary>The pointer of an event on the text, known from now on.</summary>
    Pointer? Enter(TextPointerEvent input)
    {
        // A new pointer joins the list once it has a place in the text's plane. Without one the
        // event is dropped, though a known pointer stays listed.
        var pointer = Find(input.PointerId) ?? new();
        if (!Track(pointer, input)) return null;
        if (!pointers.Contains(pointer)) pointers.Add(pointer);
        pointer.inside = true;
        return pointer;
    }

    /// <summary>A finger that is lifted is gone.</summary>
    void Lift(Pointer pointer)
    {
        if (pointer.IsTouch) pointers.Remove(pointer);
    }

    void OnPointerPressed(TextPointerEvent input)
    {
        if (input.Consumed || Enter(input) is not { } pointer) return;
        // Cancels a press whose release was lost.
        CancelPress(pointer);
        // Both start here, so the Pressed step has a delta of zero and the drag distance grows
        // from this point.
        pointer.downScreenPosition = pointer.lastGestureScreenPosition = input.ScreenPosition;
        // Over no range, origin and press both stay null: later moves can hover, but sliding onto
        // a range starts no press.
        if ((pointer.activationOrigin = Hit(pointer.localPosition)) is not { } hit) return;
        var isShared = hit.Target.Owner.SharesPointers;
        // The event is consumed where the range blocks the primary channel and its owner doesn't
        // share pointers.
        input.Consumed = !isShared && !hit.Target.Passes(PointerRoutingChannel.Primary);
        input.KeepsLongPress = isShared && AwaitsContext(hit.Target);
        if (input.Consumed && hit.Target.Range.Settings.Focusable && GlyphoraFocusable.OwnsFocus(owner.Node))
        {
            isFocusPressed = true;
            SetFocusedTarget(hit);
            GlyphoraFocusable.SelectPressed(owner.Node);
        }
        // Comes before the gesture, which needs pressed to be set. If a listener cancels here,
        // RouteGesture finds no press and returns.
        Hold(pointer, RangeInteractionSignal.Pressed, hit, RangeInteractionKind.Pressed);
        RouteGesture(pointer, RangeGesturePhase.Pressed);
    }

    void OnPointerMoved(TextPointerEvent input)
    {
        if (Enter(input) is not { } pointer) return;
        if (pointer.pressed is not null) MovePress(pointer);
        if (pointer.IsTouch) return;
        // There the text or its camera may move under a mouse that rests.
        if (owner.IsWorldSpace) SetHoverTick(true);
        SetHover(pointer, Hit(pointer.localPosition));
    }

    void MovePress(Pointer pointer)
    {
        // Measured straight from where the press began. With a slop of 10 pixels, a move by (6, 8)
        // is exactly 10 and no drag yet, while (6, 9) is one.
        var isDrag = Vector2.Distance(pointer.downScreenPosition, pointer.input.ScreenPosition) > GestureMetrics.SlopPx(GlyphoraSettings.DragSlopDp, owner.Canvas);
        // A drag that no recognizer takes ends the press, so no click follows it.
        if (!RouteGesture(pointer, RangeGesturePhase.Moved, isDrag) && isDrag) CancelPress(pointer);
    }

    void OnPointerExited(TextPointerEvent input)
    {
        if (Find(input.PointerId) is not { } pointer) return;
        pointer.inside = false;
        pointer.Rest();
        SetHover(pointer, null);
        // A pressed finger stays listed, so that its release can still be found.
        if (pointer.pressed is null) Lift(pointer);
    }

    void OnPointerReleased(TextPointerEvent input)
    {
        if (Find(input.PointerId) is not { } pointer) return;
        Track(pointer, input);
        if (input.Canceled || pointer.pressed is not { } pressed) CancelPress(pointer);
        else if (RouteGestureEnd(pointer))
        {
            input.Consumed = true;
            EndPress(pointer, pressed, RangeInteractionKind.Released, pressed);
        }
        else if (Hit(pointer.localPosition) is { } hit && SameActivationTarget(pressed, hit))
        {
            // The click is still to come.
            EndPress(pointer, pressed, RangeInteractionKind.Released, hit);
            // Returns without Lift: OnActivated must still find the pointer and its
            // activationOrigin, and lifts the finger itself.
            return;
        }
        else CancelPress(pointer);
        Lift(pointer);
    }

    /// <summary>
    /// Without the check on the recognizer, RouteGesture would offer the release as a fresh chance
    /// to claim, and a plain click could be lost.
    /// </summary>
    bool RouteGestureEnd(Pointer pointer) => pointer.gestureRecognizer is not null && RouteGesture(pointer, RangeGesturePhase.Released, progress: 1);

    void OnActivated(TextPointerEvent input)
    {
        if (Find(input.PointerId) is not { activationOrigin: { } origin } pointer) return;
        // Cleared at once, so one press gives at most one click.
        pointer.activationOrigin = null;
        Lift(pointer);
        if (!Track(pointer, input) || Hit(pointer.localPosition) is not { } hit || !SameActivationTarget(origin, hit)) return;
        input.Consumed |= !hit.Target.Passes(PointerRoutingChannel.Primary);
        Dispatch(RangeInteractionKind.Activated, hit, pointer);
    }

    /// <summary>
    /// The range where the press began sets the scope. Segment wants the same piece of the same
    /// modifier, Entity takes any piece with that identity, and Channel any range with an equal
    /// channel; a range with no channel matches nothing, not even itself.
    /// </summary>
    static bool SameActivationTarget(in InteractionFragment origin, in InteractionFragment current) => origin.Target.Range.Settings.ActivationScope switch
    {
        RangeInteractionScope.Segment => origin.Key == current.Key,
        RangeInteractionScope.Entity => origin.Identity == current.Identity,
        RangeInteractionScope.Channel => origin.Target.Range.Channel is { } channel && channel == current.Target.Range.Channel,
        _ => throw new ArgumentOutOfRangeException(nameof(origin)),
    };

    void OnContextRequested(TextPointerEvent input)
    {
        // A pointer unknown so far gets a passing record that isn't listed; it serves the hit test
        // and the dispatch.
        var pointer = Find(input.PointerId) ?? new();
        input.Consumed |= pointer.gestureRecognizer is not null;
        if (input.Consumed || !Track(pointer, input) || Hit(pointer.localPosition) is not { } hit) return;
        CancelPress(pointer);
        if (hit.Target.Owner.SharesPointers) owner.GetComponent<GlyphoraSelectable>()?.TryMeet(input);
        // What nobody wants of a link is for the text: its words are to be selected and copied like all others.
        var isWanted = AwaitsContext(hit.Target);
        // Listeners are told even if nobody awaits the request. Either answer lets the range
        // consume the event, provided it blocks the secondary channel.
        var isHandled = Dispatch(RangeInteractionKind.ContextRequested, hit, pointer);
        input.Consumed = (isWanted || isHandled) && !hit.Target.Passes(PointerRoutingChannel.Secondary);
        input.Link = hit.Target.Range.Segment.Range;
    }

    void OnLongPressProgress(TextPointerEvent input, float progress)
    {
        if (Find(input.PointerId) is not { pressed: { } pressed } pointer) return;
        (pointer.input.Hit, pointer.input.Trigger) = (input.Hit, input.Trigger);
        // A recognizer may claim the press here or go on with it, and that consumes the event. The
        // progress record is sent either way, to the fragment that was pressed when the event
        // came.
        input.Consumed |= RouteGesture(pointer, RangeGesturePhase.LongPressProgress, progress: progress);
        var record = Populate(RangeInteractionKind.LongPressProgress, pressed, pointer);
        record.Progress = progress;
        Route(record, pressed);
    }

    void CancelPress(Pointer pointer)
    {
        pointer.activationOrigin = null;
        if (pointer.pressed is not { } pressed) return;
        // Must come while pressed is still set, or RouteGesture returns before the recognizer
        // hears of the end.
        if (pointer.gestureRecognizer is not null) RouteGesture(pointer, RangeGesturePhase.Canceled);
        EndPress(pointer, pressed, RangeInteractionKind.Canceled, pressed);
    }

    void EndPress(Pointer pointer, in InteractionFragment pressed, RangeInteractionKind kind, in InteractionFragment at)
    {
        // The press is let go before the record is sent, so a listener finds it ended. On a
        // release without a gesture, the record names the fragment under the pointer, which may be
        // another than the pressed one.
        SetLease(pointer, RangeInteractionSignal.Pressed, pressed, held: false);
        Dispatch(kind, at, pointer);
    }

    /// <summary>Offers a step of a press to the gestures of its range. True when one has the pointer.</summary>
    bool RouteGesture(Pointer pointer, RangeGesturePhase phase, bool isDrag = false, float progress = 0)
    {
        var (input, recognizer) = (pointer.input, pointer.gestureRecognizer);
        // A range that passes the primary channel is offered no gestures. A recognizer that
        // already has the pointer keeps it even if that changes.
        if (pointer.pressed is not { } pressed || recognizer is null && pressed.Target.Passes(PointerRoutingChannel.Primary)) return false;
        var delta = input.ScreenPosition - pointer.lastGestureScreenPosition;
        pointer.lastGestureScreenPosition = input.ScreenPosition;
        // A move without distance sends nothing, but still tells whether the pointer is taken, as
        // MovePress cancels an unclaimed drag.
        if (phase == RangeGesturePhase.Moved && delta == Vector2.Zero) return recognizer is not null;

        var context = new RangeGestureContext(
            pressed.Target.Range, phase, input.Kind, input.PointerId, pointer.downScreenPosition, input.ScreenPosition, pointer.localPosition, delta,
            input.EventCamera, input.Modifiers, isDrag, progress, GameHost.Current.Time.UnscaledNow);
        // The recognizer in charge is kept up to date; its answer is ignored, as it has the press
        // until release or cancel.
        recognizer?.Evaluate(context);
        if ((recognizer ??= Arbitrate(pressed.Target.Owner.GetGestureRecognizers(), context)) is null) return false;
        // From the claim on, the press can't become a click.
        pointer.activationOrigin = null;
        // The last step frees the pointer, though the record below still names the recognizer.
        pointer.gestureRecognizer = phase is RangeGesturePhase.Released or RangeGesturePhase.Canceled ? null : recognizer;

        var record = Populate(RangeInteractionKind.Gesture, pressed, pointer);
        (record.GestureRecognizer, record.GesturePhase, record.Progress) = (recognizer, phase, progress);
        (record.Signal, record.PreviousSignalValue, record.SignalValue) = (RangeInteractionSignal.Pressed, true, true);
        Route(record, pressed);
        return true;
    }

    /// <summary>The first of the highest among those who claim the pointer.</summary>
    static RangeGestureRecognizer? Arbitrate(ReadOnlySpan<RangeGestureRecognizer?> recognizers, in RangeGestureContext context)
    {
        // Compared with a null best, <= is false, so the first claim is taken; a later one of
        // equal priority doesn't replace it. Claims of 5, 7 and 7 give the second. Past the drag
        // slop, a claim must also exceed BuiltInDragPriority.
        RangeGestureRecognizer? best = null;
        foreach (var recognizer in recognizers)
            if (recognizer?.Evaluate(context) == RangeGestureDecision.Claim && !(recognizer.Priority <= best?.Priority)
                && (!context.DragSlopExceeded || recognizer.Priority > RangeGestureRecognizer.BuiltInDragPriority)) best = recognizer;
        return best;
    }

    void SetHover(Pointer pointer, InteractionFragment? hit)
    {
        // The same target, or none before and after: the fragment is swapped for its current box
        // and nobody is told.
        if (pointer.hover?.Key == hit?.Key)
        {
            pointer.hover = hit;
            return;
        }
        if (pointer.hover is { } left)
        {
            SetLease(pointer, RangeInteractionSignal.Hovered, left, held: false);
            Dispatch(RangeInteractionKind.Exited, left, pointer);
        }
        if (hit is { } entered) Hold(pointer, RangeInteractionSignal.Hovered, entered, RangeInteractionKind.Entered);
    }

    /// <summary>Does nothing where a listener has just moved the pointer on, or taken it or the text away: nobody would hear of the end.</summary>
    void Hold(Pointer pointer, RangeInteractionSignal signal, in InteractionFragment fragment, RangeInteractionKind kind)
    {
        if (!pointers.Contains(pointer) || pointer.Held(signal) is not null) return;
        SetLease(pointer, signal, fragment, held: true);
        // Asked again, since SetLease may have told listeners of the new state, and one of them
        // may have ended the hold.
        if (pointer.Held(signal) is not null) Dispatch(kind, fragment, pointer);
    }

    /// <summary>A signal comes on with the first pointer that holds a target, and goes off with the last.</summary>
    void SetLease(Pointer pointer, RangeInteractionSignal signal, in InteractionFragment fragment, bool held)
    {
        // Read before the change, to compare with after. If pointers 1 and 2 come to hover over a
        // target, the signal comes on with 1; 2 changes nothing, nor does 1 leaving; 2 leaving
        // turns it off.
        var (before, wasHeld) = (ResolvePointerState(fragment.Key), IsHeld(fragment.Key, signal));
        pointer.Held(signal) = held ? fragment : null;
        if (IsHeld(fragment.Key, signal) != wasHeld) DispatchStateChange(fragment, pointer, signal, !wasHeld, before);
    }

    bool IsHeld(TargetKey key, RangeInteractionSignal signal)
    {
        foreach (var pointer in pointers)
            if (pointer.Held(signal)?.Key == key) return true;
        return false;
    }

    /// <summary>
    /// Pressed wins over hovered, whichever pointers hold them.
    /// </summary>
    RangeState ResolvePointerState(TargetKey key) =>
        IsHeld(key, RangeInteractionSignal.Pressed) ? RangeState.Pressed : IsHeld(key, RangeInteractionSignal.Hovered) ? RangeState.Hovered : RangeState.Normal;

    void RefreshCursor(InteractiveModifierBase modifier)
    {
        var isEngaged = false;
        foreach (var pointer in pointers) isEngaged |= pointer.pressed?.Target.Owner == modifier || pointer.hover?.Target.Owner == modifier;
        modifier.RouterRefreshCursor(isEngaged);
    }

    void ReconcilePointers()
    {
        // Counts by index, since SetHover and CancelPress tell listeners, who may change the list;
        // a foreach would throw then.
        for (var i = 0; i < pointers.Count; i++)
        {
            var pointer = pointers[i];
            pointer.Rest();
            if (pointer.hover is { } hover) SetHover(pointer, Follow(hover, pointer.localPosition));
            if (pointer.activationOrigin is { } origin) pointer.activationOrigin = Follow(origin, pointer.localPosition);
            if (pointer.pressed is not { } pressed) continue;
            // Set directly, without SetLease: Follow keeps the Key, so no signal changes.
            if (Follow(pressed, pointer.localPosition) is { } still) pointer.pressed = still;
            else CancelPress(pointer);
        }
        // A modifier that was switched off and on shows no cursor until it's told again.
        foreach (var pointer in pointers)
            if (pointer.hover is { } kept) RefreshCursor(kept.Target.Owner);
        RefreshHover();
    }

    /// <summary>The text has moved under the pointers.</summary>
    void RefreshHover()
    {
        for (var i = 0; i < pointers.Count; i++)
        {
            if (pointers[i] is not { Hovers: true } pointer || !Locate(pointer)) continue;
            pointer.Rest();
            SetHover(pointer, Hit(pointer.localPosition));
        }
        // The tick is started by moves in world space and stops here once nothing hovers.
        if (!pointers.Exists(static pointer => pointer.Hovers)) SetHoverTick(false);
    }

    void SetHoverTick(bool on)
    {
        // Keeps the subscription single: added twice, RefreshHover would run twice a frame, and
        // one removal would leave it running.
        if (on == hoverTicking) return;
        hoverTicking = on;
        if (on) owner.FrameUpdated += RefreshHover;
        else owner.FrameUpdated -= RefreshHover;
    }
}
