namespace Halvane;

/// <summary>How exactly distance fields are kept, in bits a channel.</summary>
public enum GlyphAtlasPrecision
{
    Bits8 = 8,
    Bits16 = 16,
}
