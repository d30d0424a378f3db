using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

public enum RangeInteractionKind : byte
{
    Activated, ContextRequested, Entered, Exited, StateChanged, LongPressProgress, Pressed, Released, Canceled, Focused, Blurred, Gesture,
}

/// <summary>Who is being told: those who listen to the whole text first, the range's channel and modifier, the whole text again.</summary>
public enum RangeInteractionRoute : byte { Capture, Target, Bubble }

public enum RangeInteractionSignal : byte { Hovered, Pressed, Focused, Disabled }

public enum RangeState : byte { Normal, Hovered, Pressed, Disabled }

public delegate void RangeInteractionHandler(RangeInteraction interaction);

/// <summary>Something that happens to an interactive range. The object is used again for the next one: don't keep it.</summary>
public sealed class RangeInteraction
{
    public RangeInteractionKind Kind { get; set; }
    public RangeInteractionRoute Route { get; set; }
    public InteractiveRange Range { get; set; }
    public TextHitResult TextHit { get; set; }
    public PointerTrigger Trigger { get; set; }

    /// <summary>False for keys; what follows is empty then.</summary>
    public bool HasPointer { get; set; }
    public PointerKind PointerKind { get; set; }
    public int PointerId { get; set; }
    public Vector2 ScreenPosition { get; set; }
    public Camera? EventCamera { get; set; }
    public PointerModifiers Modifiers { get; set; }

    /// <summary>The pointer, or the middle of the range, in the text's own space.</summary>
    public Vector2 LocalPosition { get; set; }

    /// <summary>
    /// The box around the range, for a list or a hint beside it. It is in the text's own space: <see cref="Node.TransformPoint"/> of the text's node takes
    /// a corner to where other nodes are placed.
    /// </summary>
    public Rect AnchorRect { get; set; }

    // For a change of state.
    public RangeState PreviousState { get; set; }
    public RangeState State { get; set; }
    public RangeInteractionSignal Signal { get; set; }
    public bool PreviousSignalValue { get; set; }
    public bool SignalValue { get; set; }

    // For long presses and gestures.
    public float Progress { get; set; }
    public RangeGestureRecognizer? GestureRecognizer { get; set; }
    public RangeGesturePhase GesturePhase { get; set; }

    /// <summary>Those further along the route are not told. The modifier still does what it does by default.</summary>
    public bool Handled { get; set; }
    public bool DefaultPrevented { get; set; }

    /// <summary>Somebody listens to what happens here, whether he has handled it or not.</summary>
    internal bool IsHeard { get; set; }

    public RangeChannel? Channel => Range.Channel;
    public RangeSource? Source => Range.Source;
    public RangeIdentity Entity => Range.Identity;
    public RangeSegment HitSegment => Range.Segment;
    public RangePayloadView Payload => Range.Payload;
    public TextRevision Revision => Range.Revision;

    public void Handle() => Handled = true;
    public void PreventDefault() => DefaultPrevented = true;

    public void ResetRouting()
    {
        (Route, Progress, GestureRecognizer, GesturePhase, Signal) = (default, 0, null, default, default);
        PreviousState = State = RangeState.Normal;
        PreviousSignalValue = SignalValue = Handled = DefaultPrevented = IsHeard = false;
    }
}
