namespace Halvane;

/// <summary>Where the lines of a range stand in the text's box, y pointing up; alignment and direction are the first line's.</summary>
public readonly record struct BaselineExtent(
    float MinX, float MaxX, float MinTop, float MaxTop, float FirstBaseline, HorizontalAlignment Alignment, bool IsRtl)
{
    public float Width => MaxX - MinX;
    public float CenterX => (MinX + MaxX) / 2;
}
