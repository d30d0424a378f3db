using System.Numerics;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>
/// Lets the player scroll a long text: by dragging, by the wheel and with scroll bars. The text fills the view, and its content moves in it. At its
/// ends it gives way a little and springs back, and the wheel goes on with what the view lies in.
/// </summary>
public sealed partial class GlyphoraDocumentView : UiComponent, IPotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler, IScrollHandler
{
    /// <summary>A slower text, in units a second, has come to rest.</summary>
    const float RestSpeed = 1;

    /// <summary>Shorter ways beyond an end are none.</summary>
    const float LeastOvershoot = 0.001f;

    /// <summary>A text that fits but for so much needs no scroll bar.</summary>
    const float LeastHidden = 0.5f;

    /// <summary>Null takes the text on the same node or below it.</summary>
    [StateProperty(nameof(ApplyTextChange))] Glyphora? text;
    [StateProperty(nameof(ApplyVerticalScrollbarChange))] Scrollbar? verticalScrollbar;
    [StateProperty(nameof(ApplyHorizontalScrollbarChange))] Scrollbar? horizontalScrollbar;

    /// <summary>
    /// Where a new text is opened. One opened at its end stays there while it grows. An editor that is being written in shows its caret, which another
    /// <see cref="GlyphoraEditable.Text"/> puts at its end: see <see cref="GlyphoraEditable.MoveCaretTo"/>.
    /// </summary>
    [StateProperty(nameof(ApplyStartAtChange))] StartEdge startAt;

    /// <summary>Hides a scroll bar while there is nothing to scroll.</summary>
    [StatePassive] bool autoHideScrollbars = true;
    [StatePassive] bool elastic = true;

    /// <summary>Seconds that the text takes, about, to come back from beyond an end.</summary>
    [StatePassive] float elasticity = 0.1f;
    [StatePassive] bool inertia = true;

    /// <summary>The share of its speed that the text keeps in a second.</summary>
    [StatePassive] float decelerationRate = 0.135f;

    /// <summary>How far a notch of the wheel moves the text.</summary>
    [StatePassive] float scrollSensitivity = 120;

    Glyphora? attached;
    Action<double, double>? scrollOwner;

    /// <summary>Where to open the text, if somebody has said so before there was one.</summary>
    ScrollGoal? opening;

    Vector2 lastPointer;

    /// <summary>How far the text is beyond its ends: as the player wants it, and as it gives way.</summary>
    Vector2 rawOvershoot, overshoot;

    /// <summary>In units a second, and the way of this frame. X counts to the right of the text, y down.</summary>
    Vector2 velocity, dragTravel;
    bool isScrolling, areBarsChanging, wasWhole;
    /// <summary>The pointer that drags: another finger doesn't.</summary>
    int? dragPointer;

    public enum StartEdge { Top, Bottom }

    public bool AutoHideScrollbars { get => autoHideScrollbars; set => autoHideScrollbars = value; }
    public bool Elastic { get => elastic; set => elastic = value; }
    public float Elasticity { get => elasticity; set => elasticity = Math.Max(value, 0); }
    public bool Inertia { get => inertia; set => inertia = value; }
    public float DecelerationRate { get => decelerationRate; set => decelerationRate = Math.Clamp(value, 0, 1); }
    public float ScrollSensitivity { get => scrollSensitivity; set => scrollSensitivity = Math.Max(value, 0); }

    /// <summary>
    /// How far down the text is scrolled; infinity is its end. Of a long text, what was never in view has a guessed height: to open it again where it was read, keep
    /// <see cref="TopCodepoint"/>.
    /// </summary>
    public double Position
    {
        get => opening is { Kind: ScrollGoalKind.Top } goal ? goal.Value : text?.Viewport.WantedTop ?? 0;
        set => Open(new(ScrollGoalKind.Top, value));
    }

    /// <summary>The code point that the line at the top of the view begins with, as for <see cref="GlyphoraBase.ScrollToCodepoint"/>. A text that opens
    /// there stays there until the caret of its editor moves. Later, who is writing sees the caret again when the view gets another size. A long text that is only
    /// read counts its markup, and an editor doesn't: from one to the other, take <see cref="Position"/> along.</summary>
    public int TopCodepoint
    {
        get => opening is { Kind: ScrollGoalKind.Line } goal ? (int)goal.Value : text?.Viewport.TopCodepoint ?? 0;
        set => Open(new(ScrollGoalKind.Line, value));
    }

    public void ScrollToStart() => Position = 0;
    public void ScrollToEnd() => Position = double.PositiveInfinity;
    public void StopMovement() => velocity = default;

    /// <summary>Scrolls at once, or as soon as there is a text.</summary>
    void Open(ScrollGoal goal)
    {
        opening = goal;
        if (!Exists(text)) return;
        opening = null;
        StopMovement();
        text.Viewport.Seek(goal);
    }

    protected override void OnEnabled()
    {
        if (Exists(verticalScrollbar)) verticalScrollbar.ValueChanged += OnVerticalScrollbar;
        if (Exists(horizontalScrollbar)) horizontalScrollbar.ValueChanged += OnHorizontalScrollbar;
        if (!Exists(text) && Node.FindBelow<Glyphora>(inactive: true) is { } found) Text = found;
        else Attach(text);
    }

    protected override void OnDisabled()
    {
        dragPointer = null;
        velocity = default;
        if (Exists(verticalScrollbar)) verticalScrollbar.ValueChanged -= OnVerticalScrollbar;
        if (Exists(horizontalScrollbar)) horizontalScrollbar.ValueChanged -= OnHorizontalScrollbar;
        Detach();
    }

    protected override void OnRectSizeChanged()
    {
        DeclareViewport();
        SyncScrollbars();
    }

    protected override void OnLateUpdate()
    {
        if (!Exists(attached)) return;
        var delta = GameHost.Current.Time.UnscaledDelta;
        if (delta > 0 && dragPointer is not null)
        {
            if (inertia) velocity += (dragTravel / delta - velocity) * Math.Clamp(delta * 10, 0, 1);
        }
        else if (delta > 0 && overshoot.LengthSquared() + velocity.LengthSquared() >= GlyphoraBase.NoDistance)
        {
            var (top, left) = (attached.DocumentTop + overshoot.Y, attached.DocumentLeft - overshoot.X);
            Advance(ref top, ref velocity.Y, attached.MaxDocumentTop, delta);
            if (attached.WordWrap) velocity.X = 0;
            else Advance(ref left, ref velocity.X, attached.MaxDocumentLeft, delta);
            MoveTo(top, left, givesWay: false);
        }
        dragTravel = default;
        if (autoHideScrollbars)
        {
            Show(verticalScrollbar, attached.MaxDocumentTop);
            Show(horizontalScrollbar, attached.MaxDocumentLeft);
        }
        isScrolling = false;

        static void Show(Scrollbar? bar, double hidden)
        {
            if (Exists(bar)) bar.Node.ActiveSelf = hidden > LeastHidden;
        }
    }

    void IPotentialDragHandler.OnPotentialDrag(PointerEventData data)
    {
        if (data.Button != PointerButton.Primary) return;
        // Nobody can aim at a link that flies past.
        if (velocity.Length() > ScrollRect.Flight) data.IsEligibleForClick = false;
        StopMovement();
    }

    void IBeginDragHandler.OnBeginDrag(PointerEventData data)
    {
        if (data.Button != PointerButton.Primary || dragPointer is not null || !Exists(attached)
            || !attached.Rect.TryGetLocalPoint(data.Position, out lastPointer)) return;
        dragPointer = data.PointerId;
        dragTravel = default;
    }

    void IDragHandler.OnDrag(PointerEventData data)
    {
        if (data.PointerId != dragPointer || !Exists(attached) || !attached.Rect.TryGetLocalPoint(data.Position, out var point)) return;
        var travel = new Vector2(lastPointer.X - point.X, point.Y - lastPointer.Y);
        lastPointer = point;
        // On the node of the text, both are told of a drag. The mouse selects by it.
        if (GetComponent<GlyphoraSelectable>() is { IsDragging: true }) return;
        dragTravel += travel;
        MoveTo(attached.DocumentTop + rawOvershoot.Y + travel.Y, attached.DocumentLeft - rawOvershoot.X + travel.X, givesWay: true);
    }

    void IEndDragHandler.OnEndDrag(PointerEventData data)
    {
        if (data.PointerId == dragPointer) dragPointer = null;
    }

    void IScrollHandler.OnScroll(PointerEventData data)
    {
        if (!Exists(attached)) return;
        var (x, y) = (-data.ScrollDelta.X, -data.ScrollDelta.Y);
        // A text that wraps has nothing to its sides.
        if (attached.WordWrap && Math.Abs(x) > Math.Abs(y)) (x, y) = (0, -x);
        if (!attached.Viewport.GoesOn(x, y) && EventSystem.FindHandler(Node.Parent, EventKind.Scroll) is { } outer)
        {
            PointerForward.To(outer, data, EventKind.Scroll);
            return;
        }
        isScrolling = true;
        MoveTo(attached.DocumentTop + overshoot.Y + y * scrollSensitivity, attached.DocumentLeft - overshoot.X + x * scrollSensitivity, givesWay: false);
    }

    void Attach(Glyphora? target)
    {
        if (!Exists(target) || target == attached) return;
        Detach();
        target.ViewportScroll = scrollOwner ??= OnScrollRequested;
        attached = target;
        target.DocumentPositionChanged += SyncScrollbars;
        target.DocumentGeometryChanged += OnGeometryChanged;
        target.ViewportChanged += SyncScrollbars;
        target.DocumentChanged += OnDocumentChanged;
        target.PivotChanged += DeclareViewport;
        target.Rect.Stretch();
        rawOvershoot = overshoot = velocity = default;
        DeclareViewport();
        if (opening is { } goal) Open(goal);
        else ApplyStart();
        SyncScrollbars();
    }

    void Detach()
    {
        if (attached is not { } left) return;
        attached = null;
        if (!Exists(left)) return;
        left.DocumentPositionChanged -= SyncScrollbars;
        left.DocumentGeometryChanged -= OnGeometryChanged;
        left.ViewportChanged -= SyncScrollbars;
        left.DocumentChanged -= OnDocumentChanged;
        left.PivotChanged -= DeclareViewport;
        left.ViewportScroll = null;
        left.ReleaseDeclaredWindow();
        left.ScrollDisplacement = default;
    }

    void ApplyTextChange()
    {
        if (!IsActiveAndEnabled) return;
        Detach();
        Attach(text);
    }

    void ApplyVerticalScrollbarChange(Scrollbar? previous, Scrollbar? current) => Replace(previous, current, OnVerticalScrollbar);
    void ApplyHorizontalScrollbarChange(Scrollbar? previous, Scrollbar? current) => Replace(previous, current, OnHorizontalScrollbar);

    void Replace(Scrollbar? previous, Scrollbar? current, Action<float> listener)
    {
        if (Exists(previous)) previous.ValueChanged -= listener;
        if (Exists(current) && IsActiveAndEnabled) current.ValueChanged += listener;
        SyncScrollbars();
    }

    void ApplyStartAtChange()
    {
        if (Exists(text)) text.ScrollDocumentTo(startAt is StartEdge.Bottom ? double.PositiveInfinity : 0);
    }

    void DeclareViewport()
    {
        if (Exists(attached)) attached.DeclareVisibleWindow(ImageBounds.Transform(Node, Rect.Rect, attached.Node));
    }

    void ApplyStart()
    {
        if (attached is { HasViewPosition: false }) ApplyStartAtChange();
    }

    void OnDocumentChanged()
    {
        velocity = rawOvershoot = default;
        SetOvershoot(default);
        ApplyStart();
        SyncScrollbars();
    }

    void OnGeometryChanged()
    {
        // One that was seen as a whole, or was empty, opens as it outgrows the view.
        var isWhole = attached!.MaxDocumentTop <= 0;
        if (isWhole || wasWhole) ApplyStart();
        wasWhole = isWhole;
        SyncScrollbars();
    }

    /// <summary>The text wants to show some place of it.</summary>
    void OnScrollRequested(double x, double y)
    {
        velocity = rawOvershoot = default;
        SetOvershoot(default);
        attached?.MoveDocumentViewport(x, y);
    }

    void SetOvershoot(Vector2 value)
    {
        if (Vector2.DistanceSquared(value, overshoot) < GlyphoraBase.NoDistance) return;
        overshoot = value;
        attached!.ScrollDisplacement = value;
    }

    /// <param name="top">The place of the text to have at the top. It may lie beyond the ends.</param>
    /// <param name="left">The same for the left edge.</param>
    /// <param name="givesWay">The text follows ever less beyond its ends.</param>
    void MoveTo(double top, double left, bool givesWay)
    {
        var target = attached!;
        if (target.WordWrap) left = 0;
        var (innerTop, innerLeft) = (Math.Clamp(top, 0, target.MaxDocumentTop), Math.Clamp(left, 0, target.MaxDocumentLeft));
        target.MoveDocumentViewport(innerLeft - target.DocumentLeft, innerTop - target.DocumentTop);
        rawOvershoot = elastic ? new((float)(innerLeft - left), (float)(top - innerTop)) : default;
        var size = target.ViewportSize;
        SetOvershoot(givesWay ? new(Stretched(rawOvershoot.X, size.X), Stretched(rawOvershoot.Y, size.Y)) : rawOvershoot);

        // A whole view is never reached.
        static float Stretched(float beyond, float view) => view > 0 ? MathF.Sign(beyond) * view * (1 - 1 / (MathF.Abs(beyond) * 0.55f / view + 1)) : 0;
    }

    void Advance(ref double position, ref float speed, double max, float delta)
    {
        var inner = Math.Clamp(position, 0, max);
        if (elastic && Math.Abs(position - inner) > LeastOvershoot)
        {
            // A spring that comes to rest without swinging.
            var (pull, distance) = (2 / Math.Max(isScrolling ? 3 * elasticity : elasticity, 0.0001f), (float)(position - inner));
            var (way, decay) = ((speed + pull * distance) * delta, MathF.Exp(-pull * delta));
            position = inner + (distance + way) * decay;
            speed = AtRest((speed - pull * way) * decay);
            return;
        }
        speed = inertia ? AtRest(speed * MathF.Pow(decelerationRate, delta)) : 0;
        position += speed * delta;

        static float AtRest(float speed) => Math.Abs(speed) < RestSpeed ? 0 : speed;
    }

    void SyncScrollbars()
    {
        if (areBarsChanging || !Exists(attached)) return;
        areBarsChanging = true;
        try
        {
            Sync(verticalScrollbar, attached.DocumentTop, attached.MaxDocumentTop, attached.ViewportSize.Y, isVertical: true);
            Sync(horizontalScrollbar, attached.DocumentLeft, attached.MaxDocumentLeft, attached.ViewportSize.X, isVertical: false);
        }
        finally
        {
            areBarsChanging = false;
        }

        static void Sync(Scrollbar? bar, double position, double max, double view, bool isVertical)
        {
            if (!Exists(bar)) return;
            var share = max > 0 ? (float)Math.Clamp(position / max, 0, 1) : 0;
            bar.Size = max > 0 ? (float)(view / (max + view)) : 1;
            bar.Value = bar.Turn(isVertical ? 1 - share : share);
        }
    }

    void OnVerticalScrollbar(float value)
    {
        if (!areBarsChanging) Position = (1 - verticalScrollbar!.Turn(value)) * (attached?.MaxDocumentTop ?? 0);
    }

    void OnHorizontalScrollbar(float value)
    {
        if (areBarsChanging || !Exists(attached)) return;
        StopMovement();
        attached.ScrollDocumentBy(attached.MaxDocumentLeft * horizontalScrollbar!.Turn(value) - attached.DocumentLeft, 0);
    }
}
