using Zarnock.Engine.Input;

namespace Zarnock.Engine.UI;

public enum NavigationMode
{
    None,
    /// <summary>To whatever control lies in the direction.</summary>
    Automatic,
    /// <summary>Only to the neighbours that are set.</summary>
    Explicit,
}

/// <summary>Where the arrow keys lead from a control.</summary>
public readonly record struct Navigation(
    NavigationMode Mode, Selectable? Up = null, Selectable? Down = null, Selectable? Left = null, Selectable? Right = null)
{
    public Selectable? Neighbour(MoveDirection direction) => direction switch
    {
        MoveDirection.Up => Up,
        MoveDirection.Down => Down,
        MoveDirection.Left => Left,
        MoveDirection.Right => Right,
        _ => null,
    };
}
