namespace Halvane;

/// <summary>The height that a line is about to get.</summary>
public struct LineHeightContext
{
    public int lineIndex, startCluster, endCluster;
    public float fontSize;
    public float lineAdvance;
}
