namespace Halvane;

/// <summary>Keys that are held with a pointer.</summary>
[Flags]
public enum PointerModifiers
{
    None = 0,
    Shift = 1,
    Control = 2,
    Alt = 4,
    Meta = 8,
}
