namespace Halvane;

/// <summary>A bracket and the one that it pairs with.</summary>
public readonly record struct BracketEntry(int CodePoint, int PairedCodePoint, BidiPairedBracketType BracketType) : ICodePointRange
{
    public int First => CodePoint;
    public int Last => CodePoint;
}
