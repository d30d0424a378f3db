using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;

namespace Halvane;

/// <summary>
/// What pointers do to a text, and who hears of it. A text keeps nothing from what it lies on: presses go on to its parents, and a button gets its
/// click unless a listener took it.
/// </summary>
sealed class TextPointers(GlyphoraBase text)
{
    /// <summary>A click so near to a glyph is meant for it.</summary>
    public const float MaxClickDistance = 20;

    static readonly List<PointerSession> heldSessions = [];

    TextPointerRoutingQuery? routingQuery;
    TextPointerEvent? pointerEvent;

    readonly List<PointerSession> sessions = [];

    readonly List<PointerEventData> onTop = [];

    public OrderedValueEvent<TextPointerEvent> Pressed { get; } = new();
    public OrderedValueEvent<TextPointerEvent> ContextRequested { get; } = new();
    public OrderedValueEvent<TextPointerRoutingQuery> RoutingRequested { get; } = new();

    public event Action<TextPointerEvent>? Released, Clicked, Entered, Exited, Moved;

    /// <summary>For the ranges of the text, before all who hear of <see cref="Clicked"/>: those are told whether a range has taken the click.</summary>
    public event Action<TextPointerEvent>? RangeClicked;
    public event Action<TextPointerEvent, float>? LongPressProgress;
    public event Action<TextHitResult>? HoverChanged;

    /// <summary>A long press by touch is for the one who set this, most often to select text.</summary>
    public bool IsLongPressClaimed { get; set; }

    public TextHitResult LastHoverResult { get; private set; }

    /// <summary>A pointer is held down on the text, or was in the last frame.</summary>
    public bool HasSessions => sessions.Count > 0;

    /// <summary>The pointers that have the text as the topmost thing under them, each with its last event.</summary>
    public IReadOnlyList<PointerEventData> OnTop => onTop;

    /// <summary>Lets listeners say how the text takes part in what a pointer does.</summary>
    public PointerRoutingProfileRef Route(PointerEventData data, PointerRoutingProfileRef profile)
    {
        if (!RoutingRequested.HasSubscribers) return profile;
        var query = routingQuery ??= new();
        (query.Pointer, query.Profile) = (data, profile);
        try
        {
            RoutingRequested.Invoke(query);
            return query.Profile;
        }
        finally
        {
            query.Pointer = null;
        }
    }

    public void Press(PointerEventData data)
    {
        var session = FindSession(data.PointerId);
        if (session is null)
        {
            sessions.Add(session = new(data.PointerId));
            if (sessions.Count == 1) text.RefreshTicker();
        }
        (session.pressPosition, session.pressCamera, session.pressTime) = (data.Position, text.EventCameraOf(data), Now);
        (session.button, session.kind) = (data.Button, HalvaneCore.GetPointerKind(data));
        session.clickTarget = EventSystem.FindHandler(text.Node, EventKind.PointerClick);
        (session.isHeld, session.releaseFrame) = (true, -1);
        session.isLongPress = session.isPressConsumed = session.isClickSuppressed = session.isContextSuppressed = false;
        session.pressHit = null;

        if (data.Button is PointerButton.Primary && Pressed.HasSubscribers)
        {
            Pressed.Invoke(Tell(session, PointerTrigger.PrimaryClick));
            session.isPressConsumed = pointerEvent!.Consumed || pointerEvent.KeepsLongPress;
        }
        PointerForward.ToParent(text, data, EventKind.PointerDown);
    }

    public void Release(PointerEventData data)
    {
        var session = FindSession(data.PointerId);
        if (session is not null) (session.isHeld, session.releaseFrame) = (false, GameHost.Current.Time.Frame);

        var isConsumed = false;
        if (data.Button is PointerButton.Primary && Released is { } released)
        {
            var release = Tell(data, PointerTrigger.PrimaryClick, MaxClickDistance);
            release.Canceled = data is HalvanePointerEventData { Canceled: true };
            released(release);
            isConsumed = release.Consumed;
        }
        PointerForward.ToParent(text, data, EventKind.PointerUp);
        if (session is not null) ResolveClick(session, data, isConsumed);
    }

    public void Enter(PointerEventData data)
    {
        UpdateTopmost(data);
        TrackMove(data);
    }

    public void Move(PointerEventData data)
    {
        if (FindSession(data.PointerId) is { isHeld: true, isLongPress: false } session
            && Vector2.Distance(data.Position, session.pressPosition) >= GestureMetrics.SlopPx(GlyphoraSettings.DragSlopDp, text.Canvas))
            (session.isHeld, session.isClickSuppressed) = (false, true);
        UpdateTopmost(data);
        TrackMove(data);
    }

    public void Exit(PointerEventData data)
    {
        if (Forget(data)) Exited?.Invoke(TellHover(data));
        if (!LastHoverResult.hit) return;
        LastHoverResult = TextHitResult.None;
        HoverChanged?.Invoke(LastHoverResult);
    }

    static double Now => GameHost.Current.Time.UnscaledNow;

    PointerSession? FindSession(int pointerId)
    {
        foreach (var session in sessions)
            if (session.pointerId == pointerId) return session;
        return null;
    }

    /// <summary>Gives a click on the text to its listeners or to what the text lies on, but not to both.</summary>
    void ResolveClick(PointerSession session, PointerEventData data, bool isReleaseConsumed)
    {
        var isClick = data is { IsEligibleForClick: true, IsDragging: false } && !session.isLongPress && !isReleaseConsumed;
        var under = data.CurrentRaycast.Node;
        if (isClick && !session.isClickSuppressed && under == text.Node && EmitClick(data)) isClick = false;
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
        if (data.Button is PointerButton.Secondary && ContextRequested.HasSubscribers)
            ContextRequested.Invoke(Tell(data, PointerTrigger.SecondaryClick, MaxClickDistance));
        else if (data.Button is PointerButton.Primary && (RangeClicked ?? Clicked) is not null)
        {
            var click = Tell(data, PointerTrigger.PrimaryClick, MaxClickDistance);
            RangeClicked?.Invoke(click);
            Clicked?.Invoke(click);
        }
        else return false;
        return pointerEvent!.Consumed;
    }

    /// <summary>Once a frame, while there are sessions.</summary>
    public void Tick()
    {
        if (!HasSessions) return;
        var frame = GameHost.Current.Time.Frame;
        for (var i = sessions.Count - 1; i >= 0; i--)
            if (sessions[i] is { isHeld: false } session && session.releaseFrame is >= 0 and var released && released < frame) sessions.RemoveAt(i);
        if (!HasSessions) text.RefreshTicker();
        if (!IsLongPressClaimed && LongPressProgress is null && !ContextRequested.HasSubscribers) return;

        // Listeners may disable the text, which ends the sessions.
        foreach (var session in sessions)
            if (session is { isHeld: true, isLongPress: false, button: PointerButton.Primary, kind: not PointerKind.Mouse }) heldSessions.Add(session);
        try
        {
            foreach (var session in heldSessions)
                if (sessions.Contains(session)) TickLongPress(session);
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
        var (held, duration) = ((float)(Now - session.pressTime), GlyphoraSettings.LongPressDuration);
        session.isLongPress = held >= duration;
        if (IsLongPressClaimed && session is { kind: PointerKind.Touch, isPressConsumed: false }) return;
        if (LongPressProgress is { } listeners)
        {
            listeners(Tell(session, PointerTrigger.LongPress), session.isLongPress ? 1 : held / duration);
            session.isContextSuppressed |= pointerEvent!.Consumed;
        }
        if (session is { isLongPress: true, isContextSuppressed: false } && ContextRequested.HasSubscribers)
            ContextRequested.Invoke(Tell(session, PointerTrigger.LongPress));
    }

    void UpdateTopmost(PointerEventData data)
    {
        var isOnTop = data.CurrentRaycast.Node == text.Node;
        var wasOnTop = Forget(data);
        if (isOnTop) onTop.Add(data);
        if (isOnTop != wasOnTop) (isOnTop ? Entered : Exited)?.Invoke(TellHover(data));
    }

    /// <summary>Returns whether the pointer had the text as the topmost thing under it.</summary>
    bool Forget(PointerEventData data)
    {
        for (var i = 0; i < onTop.Count; i++)
            if (onTop[i].PointerId == data.PointerId)
            {
                onTop.RemoveAt(i);
                return true;
            }
        return false;
    }

    void TrackMove(PointerEventData data)
    {
        var isTracking = HoverChanged is not null || LastHoverResult.hit;
        if (!isTracking && Moved is null) return;
        var hit = text.HitTestRange(data.Position, text.EventCameraOf(data), maxDistance: 0);
        if (isTracking)
        {
            var isOther = hit.hit != LastHoverResult.hit || hit.cluster != LastHoverResult.cluster;
            LastHoverResult = hit;
            if (isOther) HoverChanged?.Invoke(hit);
        }
        Moved?.Invoke(Tell(data, PointerTrigger.Hover, hit));
    }

    /// <summary>Forgets all pointers: the text is gone from under them.</summary>
    public void Reset()
    {
        LastHoverResult = TextHitResult.None;
        onTop.Clear();
        if (!HasSessions) return;
        sessions.Clear();
        text.RefreshTicker();
    }

    TextPointerEvent TellHover(PointerEventData data) => Tell(data, PointerTrigger.Hover, TextHitResult.None);

    TextPointerEvent Tell(PointerEventData data, PointerTrigger trigger, float maxDistance) =>
        Tell(data, trigger, text.HitTestRange(data.Position, text.EventCameraOf(data), maxDistance));

    TextPointerEvent Tell(PointerEventData data, PointerTrigger trigger, in TextHitResult hit) => (pointerEvent ??= new()).Set(
        hit, trigger, data.Position, text.EventCameraOf(data), HeldModifiers, HalvaneCore.GetPointerKind(data), data.PointerId);

    TextPointerEvent Tell(PointerSession session, PointerTrigger trigger)
    {
        var hit = session.pressHit ??= text.HitTestRange(session.pressPosition, session.pressCamera, MaxClickDistance);
        return (pointerEvent ??= new()).Set(hit, trigger, session.pressPosition, session.pressCamera, HeldModifiers, session.kind, session.pointerId);
    }

    public static PointerModifiers HeldModifiers => (PointerModifiers)InputState.Current.Modifiers;
}
