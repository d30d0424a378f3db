namespace Halvane;

/// <summary>How a gradient goes on beyond its ends.</summary>
public enum PaintSpread : sbyte
{
    Inherit = -1,
    Clamp = 0,
    Repeat = 1,
    Mirror = 2,
}
