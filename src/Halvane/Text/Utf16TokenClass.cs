namespace Halvane;

public enum Utf16TokenClass : byte
{
    /// <summary>Separators and other characters, or nothing.</summary>
    Mixed,
    Word,
    /// <summary>White space and punctuation only.</summary>
    Separator,
}
