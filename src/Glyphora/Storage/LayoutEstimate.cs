namespace Halvane;

/// <summary>What text takes up before it is measured.</summary>
public struct LayoutEstimate()
{
    public float lineHeight = 16;

    /// <summary>Infinite where lines don't wrap.</summary>
    public float codepointsPerLine = float.PositiveInfinity;
    public float codepointWidth = 8;
}
