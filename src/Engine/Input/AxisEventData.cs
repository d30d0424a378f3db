using System.Numerics;

namespace Zarnock.Engine.Input;

/// <summary>A step from the selected control to a neighbour.</summary>
public sealed class AxisEventData(EventSystem? eventSystem) : EventData(eventSystem)
{
    public Vector2 Move { get; set; }
    public MoveDirection Direction { get; set; } = MoveDirection.None;

    /// <summary>The direction that a stick or keys point to, none within the dead zone.</summary>
    public static MoveDirection DirectionOf(Vector2 move, float deadZone)
    {
        if (move.LengthSquared() < deadZone * deadZone) return MoveDirection.None;
        if (MathF.Abs(move.X) > MathF.Abs(move.Y)) return move.X > 0 ? MoveDirection.Right : MoveDirection.Left;
        return move.Y > 0 ? MoveDirection.Up : MoveDirection.Down;
    }
}
