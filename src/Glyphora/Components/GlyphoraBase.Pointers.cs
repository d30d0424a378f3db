using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;

namespace Halvane;

// What pointers do to the text. A text keeps nothing from what it lies on: presses go on to its parents, and a button gets its click unless a
// listener took it.
partial class GlyphoraBase : IPointerDownHandler, IPointerUpHandler, IPointerEnterHandler, IPointerExitHandler, IPointerMoveHandler, IPointerRoutingTarget
{
    /// <summary>Where ranges of a text stand among the listeners of its events, and where components do.</summary>
    public const int RangeInteractionEventOrder = -1000, ComponentDefaultEventOrder = 1000;

    /// <summary>A click so near to a glyph is meant for it.</summary>
    const float MaxClickDistance = 20;

    static readonly List<PointerSession> heldSessions = [];

    [StatePassive] PointerRoutingProfileRef pointerRoutingProfile;
    TextPointerRoutingQuery? routingQuery;
    TextPointerEvent? pointerEvent;

    List<PointerSession>? pointerSessions;
    List<int>? pointersOnTop;
    OrderedValueEvent<TextPointerEvent>? pointerPressed, contextRequested;
    OrderedValueEvent<TextPointerRoutingQuery>? pointerRoutingRequested;

    /// <summary>A long press by touch is for the one who set this, most often to select text.</summary>
    internal bool longPressClaimed;

    public event Action<TextPointerEvent>? PointerReleased, TextClicked;

    /// <summary>Raised in every frame of a touch that may become a long press, from 0 to 1.</summary>
    public event Action<TextPointerEvent, float>? PointerLongPressProgress;

    /// <summary>The pointer is on another glyph, or on none.</summary>
    public event Action<TextHitResult>? HoverChanged;

    /// <summary>The text is, or is no more, the topmost thing under the pointer.</summary>
    public event Action<TextPointerEvent>? PointerEntered, PointerExited;
    public event Action<TextPointerEvent>? PointerMoved;

    /// <summary>An animation has set the text's properties.</summary>
    public event Action? Animated;

    public OrderedValueEvent<TextPointerEvent> PointerPressed => pointerPressed ??= new();

    /// <summary>A secondary click or a long press.</summary>
    public OrderedValueEvent<TextPointerEvent> ContextRequested => contextRequested ??= new();

    /// <summary>Raised when the input asks how the text takes part in what a pointer does.</summary>
    public OrderedValueEvent<TextPointerRoutingQuery> PointerRoutingRequested => pointerRoutingRequested ??= new();

    public PointerRoutingProfileRef PointerRoutingProfile { get => pointerRoutingProfile; set => pointerRoutingProfile = value; }

    public TextHitResult LastHoverResult { get; private set; }

    bool HasPointerSessions => pointerSessions is { Count: > 0 };

    private protected abstract Camera? ResolveEventCamera(PointerEventData eventData);

    internal Camera? EventCameraOf(PointerEventData eventData) => ResolveEventCamera(eventData);

    public override bool IsHit(Vector2 screen) => IsVisible && base.IsHit(screen);

    public PointerRoutingProfileRef GetPointerRoutingProfile(PointerEventData eventData)
    {
        var profile = pointerRoutingProfile.IsAssigned ? pointerRoutingProfile : PointerRoutingProfileRef.Observe;
        if (pointerRoutingRequested is not { HasSubscribers: true } requested) return profile;
        var query = routingQuery ??= new();
        (query.Pointer, query.Profile) = (eventData, profile);
        try
        {
            requested.Invoke(query);
            return query.Profile;
        }
        finally
        {
            query.Pointer = null;
        }
    }

    void IPointerDownHandler.OnPointerDown(PointerEventData data)
    {
        var session = FindSession(data.PointerId);
        if (session is null)
        {
            (pointerSessions ??= []).Add(session = new(data.PointerId));
            if (pointerSessions.Count == 1) RefreshFrameTick();
        }
        (session.pressPosition, session.pressCamera, session.pressTime) = (data.Position, ResolveEventCamera(data), Now);
        (session.button, session.kind) = (data.Button, HalvaneCore.GetPointerKind(data));
        session.clickTarget = EventSystem.FindHandler(Node, EventKind.PointerClick);
        (session.isHeld, session.releaseFrame) = (true, -1);
        session.isLongPress = session.isPressConsumed = session.isClickSuppressed = session.isContextSuppressed = false;
        session.pressHit = null;

        if (data.Button is PointerButton.Primary && pointerPressed is { HasSubscribers: true })
        {
            pointerPressed.Invoke(Tell(session, PointerTrigger.PrimaryClick));
            session.isPressConsumed = pointerEvent!.Consumed;
        }
        PointerForward.ToParent(this, data, EventKind.PointerDown);
    }

    void IPointerUpHandler.OnPointerUp(PointerEventData data)
    {
        var session = FindSession(data.PointerId);
        if (session is not null) (session.isHeld, session.releaseFrame) = (false, GameHost.Current.Time.Frame);

        var isConsumed = false;
        if (data.Button is PointerButton.Primary && PointerReleased is { } released)
        {
            var release = Tell(data, PointerTrigger.PrimaryClick, MaxClickDistance);
            release.Canceled = data is HalvanePointerEventData { Canceled: true };
            released(release);
            isConsumed = release.Consumed;
        }
        PointerForward.ToParent(this, data, EventKind.PointerUp);
        if (session is not null) ResolveClick(session, data, isConsumed);
    }

    void IPointerEnterHandler.OnPointerEnter(PointerEventData data)
    {
        UpdateTopmost(data);
        TrackMove(data);
    }

    void IPointerMoveHandler.OnPointerMove(PointerEventData data)
    {
        if (FindSession(data.PointerId) is { isHeld: true, isLongPress: false } session
            && Vector2.Distance(data.Position, session.pressPosition) >= GestureMetrics.SlopPx(GlyphoraSettings.DragSlopDp, Canvas))
            (session.isHeld, session.isClickSuppressed) = (false, true);
        UpdateTopmost(data);
        TrackMove(data);
    }

    void IPointerExitHandler.OnPointerExit(PointerEventData data)
    {
        if (pointersOnTop?.Remove(data.PointerId) == true) PointerExited?.Invoke(TellHover(data));
        if (!LastHoverResult.hit) return;
        LastHoverResult = TextHitResult.None;
        HoverChanged?.Invoke(LastHoverResult);
    }

    protected override void OnAnimationApplied()
    {
        base.OnAnimationApplied();
        Animated?.Invoke();
    }

    static float Now => (float)GameHost.Current.Time.UnscaledNow;

    PointerSession? FindSession(int pointerId)
    {
        for (var i = 0; i < pointerSessions?.Count; i++)
            if (pointerSessions[i].pointerId == pointerId) return pointerSessions[i];
        return null;
    }

    /// <summary>Gives a click on the text to its listeners or to what the text lies on, but not to both.</summary>
    void ResolveClick(PointerSession session, PointerEventData data, bool isReleaseConsumed)
    {
        var isClick = data is { IsEligibleForClick: true, IsDragging: false } && !session.isLongPress && !isReleaseConsumed;
        var under = data.CurrentRaycast.Node;
        if (isClick && !session.isClickSuppressed && under == Node && EmitClick(data)) isClick = false;
        if (isClick && session.clickTarget is { } target && target == EventSystem.FindHandler(under, EventKind.PointerClick))
        {
            // Else the input module clicks on it once this is over.
            if (data.ClickNode is null) EventSystem.Execute(target, data, EventKind.PointerClick);
        }
        else data.ClickNode = null;
    }

    /// <returns>Whether a listener took the click.</returns>
    bool EmitClick(PointerEventData data)
    {
        if (data.Button is PointerButton.Secondary && contextRequested is { HasSubscribers: true })
            contextRequested.Invoke(Tell(data, PointerTrigger.SecondaryClick, MaxClickDistance));
        else if (data.Button is PointerButton.Primary && TextClicked is { } clicked) clicked(Tell(data, PointerTrigger.PrimaryClick, MaxClickDistance));
        else return false;
        return pointerEvent!.Consumed;
    }

    void TickPointers()
    {
        if (!HasPointerSessions) return;
        var frame = GameHost.Current.Time.Frame;
        for (var i = pointerSessions!.Count - 1; i >= 0; i--)
            if (pointerSessions[i] is { isHeld: false } session && session.releaseFrame is >= 0 and var released && released < frame) pointerSessions.RemoveAt(i);
        if (!HasPointerSessions) RefreshFrameTick();
        if (!longPressClaimed && PointerLongPressProgress is null && contextRequested is not { HasSubscribers: true }) return;

        // Listeners may disable the text, which ends the sessions.
        foreach (var session in pointerSessions)
            if (session is { isHeld: true, isLongPress: false, button: PointerButton.Primary, kind: not PointerKind.Mouse }) heldSessions.Add(session);
        try
        {
            foreach (var session in heldSessions)
                if (pointerSessions.Contains(session)) TickLongPress(session);
        }
        finally
        {
            heldSessions.Clear();
        }
    }

    void TickLongPress(PointerSession session)
    {
        if (session.pressCamera is { IsDestroyed: true })
        {
            (session.isHeld, session.isClickSuppressed) = (false, true);
            return;
        }
        var (held, duration) = (Now - session.pressTime, GlyphoraSettings.LongPressDuration);
        session.isLongPress = held >= duration;
        if (longPressClaimed && session is { kind: PointerKind.Touch, isPressConsumed: false }) return;
        if (PointerLongPressProgress is { } listeners)
        {
            listeners(Tell(session, PointerTrigger.LongPress), session.isLongPress ? 1 : held / duration);
            session.isContextSuppressed |= pointerEvent!.Consumed;
        }
        if (session is { isLongPress: true, isContextSuppressed: false } && contextRequested is { HasSubscribers: true })
            contextRequested.Invoke(Tell(session, PointerTrigger.LongPress));
    }

    void UpdateTopmost(PointerEventData data)
    {
        var isOnTop = data.CurrentRaycast.Node == Node;
        if (isOnTop == (pointersOnTop?.Contains(data.PointerId) == true)) return;
        if (isOnTop) (pointersOnTop ??= []).Add(data.PointerId);
        else pointersOnTop!.Remove(data.PointerId);
        (isOnTop ? PointerEntered : PointerExited)?.Invoke(TellHover(data));
    }

    void TrackMove(PointerEventData data)
    {
        var isTracking = HoverChanged is not null || LastHoverResult.hit;
        if (!isTracking && PointerMoved is null) return;
        var hit = HitTestRange(data.Position, ResolveEventCamera(data), maxDistance: 0);
        if (isTracking)
        {
            var isOther = hit.hit != LastHoverResult.hit || hit.cluster != LastHoverResult.cluster;
            LastHoverResult = hit;
            if (isOther) HoverChanged?.Invoke(hit);
        }
        PointerMoved?.Invoke(Tell(data, PointerTrigger.Hover, hit));
    }

    void ResetPointers()
    {
        LastHoverResult = TextHitResult.None;
        pointersOnTop?.Clear();
        if (!HasPointerSessions) return;
        pointerSessions!.Clear();
        RefreshFrameTick();
    }

    /// <summary>For those who get pointer events that the text doesn't, such as drags.</summary>
    internal TextPointerEvent Describe(PointerEventData data, TextPointerEvent into) => into.Set(
        TextHitResult.None, PointerTrigger.PrimaryClick, data.Position, ResolveEventCamera(data), HeldModifiers, HalvaneCore.GetPointerKind(data), data.PointerId);

    TextPointerEvent TellHover(PointerEventData data) => Tell(data, PointerTrigger.Hover, TextHitResult.None);

    TextPointerEvent Tell(PointerEventData data, PointerTrigger trigger, float maxDistance) =>
        Tell(data, trigger, HitTestRange(data.Position, ResolveEventCamera(data), maxDistance));

    TextPointerEvent Tell(PointerEventData data, PointerTrigger trigger, in TextHitResult hit) => (pointerEvent ??= new()).Set(
        hit, trigger, data.Position, ResolveEventCamera(data), HeldModifiers, HalvaneCore.GetPointerKind(data), data.PointerId);

    TextPointerEvent Tell(PointerSession session, PointerTrigger trigger)
    {
        var hit = session.pressHit ??= HitTestRange(session.pressPosition, session.pressCamera, MaxClickDistance);
        return (pointerEvent ??= new()).Set(hit, trigger, session.pressPosition, session.pressCamera, HeldModifiers, session.kind, session.pointerId);
    }

    static PointerModifiers HeldModifiers => (PointerModifiers)InputState.Current.Modifiers;
}
