namespace Halvane;

/// <summary>The shape of a gradient.</summary>
public enum PaintProjectionKind : sbyte
{
    Inherit = -1,
    Linear = 0,
    Radial = 1,
    Angular = 2,
    Pattern = 6,
}
