namespace Halvane;

/// <summary>The one-to-one case mappings of a character; one that it lacks is the character itself.</summary>
public readonly record struct CaseMappingEntry(int CodePoint, int SimpleUppercase, int SimpleLowercase, int SimpleTitlecase) : ICodePointRange
{
    public int First => CodePoint;
    public int Last => CodePoint;
}
