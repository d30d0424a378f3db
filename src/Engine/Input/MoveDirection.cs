namespace Zarnock.Engine.Input;

public enum MoveDirection
{
    Left,
    Up,
    Right,
    Down,
    None,
}
