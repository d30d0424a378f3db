namespace Halvane;

/// <summary>How a picture, or a gradient that isn't linear, keeps its proportions on what it paints.</summary>
public enum PaintFit : sbyte
{
    Inherit = -1,
    Stretch = 0,
    Contain = 1,
    Cover = 2,
    Tile = 3,
}
