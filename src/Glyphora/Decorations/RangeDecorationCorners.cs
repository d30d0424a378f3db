namespace Halvane;

/// <summary>The corners of a box that are round.</summary>
[Flags]
public enum RangeDecorationCorners : byte
{
    None = 0,
    TopLeft = 1,
    TopRight = 2,
    BottomRight = 4,
    BottomLeft = 8,
    Left = TopLeft | BottomLeft,
    Right = TopRight | BottomRight,
    All = Left | Right,
}
