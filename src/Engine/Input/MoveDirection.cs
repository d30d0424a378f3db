namespace Zarnock.Engine.Input;

public enum MoveDirection
{
    Left,
    Up,
    Right,
    Down,
    None,
    /// <summary>To what is read next, or was read before.</summary>
    Next,
    Previous,
}
