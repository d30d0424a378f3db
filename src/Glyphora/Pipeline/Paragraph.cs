namespace Halvane;

/// <summary>One paragraph of an analysed text, in code points.</summary>
public struct Paragraph
{
    public int cpStart;
    public int cpCount;

    /// <summary>Odd when the paragraph reads from right to left.</summary>
    public byte baseLevel;

    public ulong shapeHash;
    public ulong analysisHash;

    public readonly int CpEnd => cpStart + cpCount;
}
