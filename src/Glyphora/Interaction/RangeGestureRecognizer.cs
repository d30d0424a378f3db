using System.Numerics;
using Zarnock.Engine.Drawing;

namespace Halvane;

public enum RangeGesturePhase : byte { Pressed, Moved, LongPressProgress, Released, Canceled }

public enum RangeGestureDecision : byte { Pending, Reject, Claim }

/// <summary>What may go on beside a gesture.</summary>
public enum RangeGestureCompatibility : byte { None, TextSelection, ParentScroll }

/// <summary>One step of a press on a range.</summary>
public readonly record struct RangeGestureContext(
    InteractiveRange Range, RangeGesturePhase Phase, PointerKind PointerKind, int PointerId, Vector2 StartScreenPosition, Vector2 ScreenPosition,
    Vector2 LocalPosition, Vector2 Delta, Camera? EventCamera, PointerModifiers Modifiers, bool DragSlopExceeded, float Progress, double Timestamp);

/// <summary>Tells who else drags whether a range has taken the pointer.</summary>
public readonly record struct RangeGestureArbitration(bool claimed, RangeGestureCompatibility compatibility);

/// <summary>Watches presses on ranges, and may take one for itself; that press is no click any more.</summary>
public abstract class RangeGestureRecognizer
{
    /// <summary>It takes more to get a pointer that is already being dragged.</summary>
    public const int BuiltInDragPriority = 0;

    public int Priority { get; set; } = 1;
    public RangeGestureCompatibility Compatibility { get; set; }

    public abstract RangeGestureDecision Evaluate(in RangeGestureContext context);
}

public sealed class DragRangeGestureRecognizer : RangeGestureRecognizer
{
    public override RangeGestureDecision Evaluate(in RangeGestureContext context) =>
        context is { Phase: RangeGesturePhase.Moved, DragSlopExceeded: true } ? RangeGestureDecision.Claim : RangeGestureDecision.Pending;
}
