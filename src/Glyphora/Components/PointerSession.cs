using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>One pointer from its press on a text to the frame after its release.</summary>
sealed class PointerSession(int pointerId)
{
    public readonly int pointerId = pointerId;
    public PointerKind kind;
    public PointerButton button;
    public Vector2 pressPosition;
    public Camera? pressCamera;
    public double pressTime;

    /// <summary>Who would get a click on the text if it weren't there.</summary>
    public Node? clickTarget;

    public bool isHeld, isLongPress, isPressConsumed, isClickSuppressed, isContextSuppressed;
    public int releaseFrame;

    /// <summary>Looked for when a long press first needs it.</summary>
    public TextHitResult? pressHit;
}
