using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;

namespace Halvane;

// What pointers do to the text: TextPointers finds out.
partial class GlyphoraBase : IPointerDownHandler, IPointerUpHandler, IPointerEnterHandler, IPointerExitHandler, IPointerMoveHandler, IPointerRoutingTarget
{
    /// <summary>Where ranges of a text stand among the listeners of its events, and where components do.</summary>
    public const int RangeInteractionEventOrder = -1000, ComponentDefaultEventOrder = 1000;

    [StatePassive] PointerRoutingProfileRef pointerRoutingProfile;

    public event Action<TextPointerEvent> PointerReleased { add => Pointers.Released += value; remove => Pointers.Released -= value; }

    /// <summary>
    /// Any click on the text. One on a link, or on another word with an <see cref="InteractiveModifierBase"/>, comes with <see cref="TextPointerEvent.Consumed"/>
    /// set, when the word's own listeners have been told: who skips a line or closes a bubble by a click leaves that alone.
    /// </summary>
    public event Action<TextPointerEvent> TextClicked { add => Pointers.Clicked += value; remove => Pointers.Clicked -= value; }

    /// <summary>Raised in every frame of a touch that may become a long press, from 0 to 1.</summary>
    public event Action<TextPointerEvent, float> PointerLongPressProgress
    {
        add => Pointers.LongPressProgress += value;
        remove => Pointers.LongPressProgress -= value;
    }

    /// <summary>The pointer is on another glyph, or on none.</summary>
    public event Action<TextHitResult> HoverChanged { add => Pointers.HoverChanged += value; remove => Pointers.HoverChanged -= value; }

    /// <summary>The text is the topmost thing under the pointer.</summary>
    public event Action<TextPointerEvent> PointerEntered { add => Pointers.Entered += value; remove => Pointers.Entered -= value; }

    /// <summary>The text is no longer the topmost thing under the pointer.</summary>
    public event Action<TextPointerEvent> PointerExited { add => Pointers.Exited += value; remove => Pointers.Exited -= value; }
    public event Action<TextPointerEvent> PointerMoved { add => Pointers.Moved += value; remove => Pointers.Moved -= value; }

    /// <summary>An animation has set the text's properties.</summary>
    public event Action? Animated;

    public OrderedValueEvent<TextPointerEvent> PointerPressed => Pointers.Pressed;

    /// <summary>A secondary click or a long press.</summary>
    public OrderedValueEvent<TextPointerEvent> ContextRequested => Pointers.ContextRequested;

    /// <summary>Raised when the input asks how the text takes part in what a pointer does.</summary>
    public OrderedValueEvent<TextPointerRoutingQuery> PointerRoutingRequested => Pointers.RoutingRequested;

    public PointerRoutingProfileRef PointerRoutingProfile { get => pointerRoutingProfile; set => pointerRoutingProfile = value; }

    public TextHitResult LastHoverResult => pointers?.LastHoverResult ?? TextHitResult.None;

    internal TextPointers Pointers => pointers ??= new(this);

    private protected abstract Camera? ResolveEventCamera(PointerEventData eventData);

    internal Camera? EventCameraOf(PointerEventData eventData) => ResolveEventCamera(eventData);

    public override bool IsHit(Vector2 screen) => IsVisible && base.IsHit(screen);

    public PointerRoutingProfileRef GetPointerRoutingProfile(PointerEventData eventData)
    {
        var profile = pointerRoutingProfile.IsAssigned ? pointerRoutingProfile : PointerRoutingProfileRef.Observe;
        return pointers?.Route(eventData, profile) ?? profile;
    }

    void IPointerDownHandler.OnPointerDown(PointerEventData data) => Pointers.Press(data);
    void IPointerUpHandler.OnPointerUp(PointerEventData data) => Pointers.Release(data);
    void IPointerEnterHandler.OnPointerEnter(PointerEventData data) => Pointers.Enter(data);
    void IPointerMoveHandler.OnPointerMove(PointerEventData data) => Pointers.Move(data);
    void IPointerExitHandler.OnPointerExit(PointerEventData data) => pointers?.Exit(data);

    protected override void OnAnimationApplied()
    {
        base.OnAnimationApplied();
        Animated?.Invoke();
    }

    /// <summary>Describes an event that the text doesn't get itself, such as a drag.</summary>
    internal TextPointerEvent Describe(PointerEventData data, TextPointerEvent into) => into.Set(
        TextHitResult.None, PointerTrigger.PrimaryClick, data.Position, ResolveEventCamera(data), TextPointers.HeldModifiers, HalvaneCore.GetPointerKind(data),
        data.PointerId);
}
