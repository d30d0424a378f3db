namespace Halvane;

/// <summary>The part that a character plays in an Indic conjunct. Stored in the property data: the order stays.</summary>
public enum IndicConjunctBreak : byte
{
    None, Linker, Consonant, Extend,
}
