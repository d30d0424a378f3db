namespace Zarnock.Engine.Drawing;

/// <summary>The numbers that "_ColorMask" holds: the channels that a draw writes.</summary>
[Flags]
public enum ColorMask
{
    None = 0,
    Alpha = 1,
    Blue = 2,
    Green = 4,
    Red = 8,
    All = 15,
}
