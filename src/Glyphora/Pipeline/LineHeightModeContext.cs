namespace Halvane;

/// <summary>By which rule a line is about to get its height.</summary>
public struct LineHeightModeContext
{
    public int lineIndex, startCluster, endCluster;
    public LineHeightMode mode;
    public float scale;
}
