namespace Halvane;

/// <summary>The way from points to paint coordinates: the middle of the painted bounds, the paint's axes, half its size along them, its shift.</summary>
public struct PaintFrame
{
    public float centerX, centerY, cosA, sinA, halfU, halfV, offsetX, offsetY;
}
