using System.Numerics;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>What a first press becomes when it moves.</summary>
public enum SwipeAction
{
    Scroll,
    Drag,
    /// <summary>Nothing: the gesture is somebody else's.</summary>
    Release,
}

/// <summary>
/// Makes taps, long presses, drags and scrolls of what one finger does. It reads no input itself: its owner tells it of the finger, in pixels and
/// unscaled seconds, and calls <see cref="Update"/> in every frame.
/// </summary>
public sealed class TouchGestureRecognizer
{
    enum GestureState { Idle, PointerDown, LongPress, Dragging, Scrolling }

    /// <summary>For a screen that doesn't know its density.</summary>
    public Func<Canvas?>? CanvasSource;
    public Func<GestureThresholds>? ThresholdsSource;

    /// <summary>Gets where the press began and where the finger is. Without it a swipe scrolls.</summary>
    public Func<Vector2, Vector2, SwipeAction>? SwipeClassifier;

    /// <summary>A first tap, at once.</summary>
    public Action<Vector2>? OnTapCaret;

    /// <summary>The same tap, when no second one has followed.</summary>
    public Action<Vector2>? OnSingleTap;
    public Action<Vector2>? OnDoubleTap, OnTripleTap, OnLongPress, OnLongPressEnd, OnDragStart, OnDragUpdate;

    /// <summary>Gets the way since the last call.</summary>
    public Action<Vector2>? OnScrollDrag;
    public Action? OnDragEnd, OnScrollDragEnd;

    GestureState state;
    TapChain tapChain;
    Vector2 downPosition, lastScrollPosition;
    double downTime;
    bool longPressDragStarted;
    (Vector2 Position, double Time)? pendingSingleTap;

    public GestureThresholds Thresholds => ThresholdsSource?.Invoke() ?? GestureThresholds.Default;
    public float DragThresholdPx => GestureMetrics.SlopPx(Thresholds.DragSlopDp, CanvasSource?.Invoke());
    public float MultiTapSlopPx => GestureMetrics.SlopPx(Thresholds.MultiTapSlopDp, CanvasSource?.Invoke());

    /// <summary>Which press of its chain the drag grew out of; 0 without a drag.</summary>
    public int DragOriginTapCount => IsDragging ? tapChain.Count : 0;
    public bool IsFirstPressPending => state is GestureState.PointerDown && tapChain.Count == 1;
    public bool IsLongPressActive => state is GestureState.LongPress;
    public bool IsDragging => state is GestureState.Dragging;

    /// <summary>A single tap is still to be told.</summary>
    public bool HasPendingDispatch => pendingSingleTap is not null;

    /// <summary>Begins anew, whatever was going on.</summary>
    public void OnPointerDown(Vector2 position, double time)
    {
        (state, downPosition, downTime, pendingSingleTap) = (GestureState.PointerDown, position, time, null);
        tapChain.Advance(position, time, Thresholds.MultiTapWindow, MultiTapSlopPx);
    }

    public void OnPointerMove(Vector2 position, double time)
    {
        switch (state)
        {
            case GestureState.PointerDown when HasLeft(position):
                BeginSwipe(position);
                break;
            case GestureState.LongPress when !longPressDragStarted && HasLeft(position):
                longPressDragStarted = true;
                OnDragStart?.Invoke(position);
                OnDragUpdate?.Invoke(position);
                break;
            case GestureState.LongPress or GestureState.Dragging:
                OnDragUpdate?.Invoke(position);
                break;
            case GestureState.Scrolling:
                Scroll(position);
                break;
        }
    }

    public void OnPointerUp(Vector2 position, double time)
    {
        var ended = state;
        if (ended is GestureState.Idle) return;
        state = GestureState.Idle;
        if (ended is GestureState.PointerDown && !HasLeft(position))
        {
            DispatchTap(position, time);
            return;
        }
        tapChain.Reset();
        if (ended is GestureState.LongPress) OnLongPressEnd?.Invoke(position);
        else if (ended is GestureState.Dragging) OnDragEnd?.Invoke();
        else if (ended is GestureState.Scrolling) OnScrollDragEnd?.Invoke();
    }

    public void Update(double time)
    {
        if (pendingSingleTap is { } tap && time - tap.Time >= Thresholds.MultiTapWindow)
        {
            pendingSingleTap = null;
            OnSingleTap?.Invoke(tap.Position);
        }
        if (state is not GestureState.PointerDown || time - downTime < Thresholds.LongPressDuration) return;
        (state, longPressDragStarted) = (GestureState.LongPress, false);
        OnLongPress?.Invoke(downPosition);
    }

    /// <summary>Forgets the gesture without telling anybody.</summary>
    public void Reset() => (state, pendingSingleTap, tapChain) = (GestureState.Idle, null, default);

    bool HasLeft(Vector2 position) => Vector2.Distance(downPosition, position) >= DragThresholdPx;

    void BeginSwipe(Vector2 position)
    {
        switch (tapChain.Count >= 2 ? SwipeAction.Drag : SwipeClassifier?.Invoke(downPosition, position))
        {
            case SwipeAction.Drag:
                state = GestureState.Dragging;
                OnDragStart?.Invoke(downPosition);
                OnDragUpdate?.Invoke(position);
                break;
            case SwipeAction.Release:
                Reset();
                break;
            default:
                (state, lastScrollPosition) = (GestureState.Scrolling, downPosition);
                Scroll(position);
                break;
        }
    }

    void Scroll(Vector2 position)
    {
        var way = position - lastScrollPosition;
        lastScrollPosition = position;
        OnScrollDrag?.Invoke(way);
    }

    void DispatchTap(Vector2 position, double time)
    {
        tapChain.Stamp(position, time);
        switch (tapChain.Count)
        {
            case 1:
                pendingSingleTap = (position, time);
                OnTapCaret?.Invoke(position);
                break;
            case 2:
                OnDoubleTap?.Invoke(position);
                break;
            default:
                tapChain.Reset();
                OnTripleTap?.Invoke(position);
                break;
        }
    }
}
