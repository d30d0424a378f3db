namespace Halvane;

/// <summary>Whether a character opens or closes a bracket pair. Stored in the property data: the order stays.</summary>
public enum BidiPairedBracketType : byte
{
    None, Open, Close,
}
