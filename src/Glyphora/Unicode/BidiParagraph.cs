namespace Halvane;

/// <summary>A paragraph, from its first character to the separator that ends it.</summary>
public readonly struct BidiParagraph(int startIndex, int endIndex, byte baseLevel)
{
    public readonly int startIndex = startIndex;
    public readonly int endIndex = endIndex;
    public readonly byte baseLevel = baseLevel;

    public BidiDirection Direction => (BidiDirection)(baseLevel & 1);
    public int Length => endIndex - startIndex + 1;
}
