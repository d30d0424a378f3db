namespace Halvane;

/// <summary>A line across a quad, upright or slanted: x = at + slope · y. At infinity it bounds nothing.</summary>
public readonly struct ClipLine(float at, float slope)
{
    public readonly float at = at;
    public readonly float slope = slope;

    public static ClipLine OpenLeft => new(float.NegativeInfinity, 0);
    public static ClipLine OpenRight => new(float.PositiveInfinity, 0);

    public bool Bounds => float.IsFinite(at);

    public static ClipLine Upright(float x) => new(x, 0);

    /// <summary>The line through a point of a stroke that cuts it straight across, by the stroke's normal.</summary>
    public static ClipLine Across(float x, float y, float normalX, float normalY)
    {
        var slope = normalY == 0 ? 0 : normalX / normalY;
        return new(x - slope * y, slope);
    }

    public float At(float across) => at + slope * across;
}
