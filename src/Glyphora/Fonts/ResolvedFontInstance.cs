namespace Halvane;

/// <summary>How a requested weight and slant were met.</summary>
[Flags]
public enum FontStyleRealization : byte { None = 0, RealWeight = 1, RealSlant = 2, SyntheticWeight = 4, SyntheticSlant = 8 }

/// <summary>What shapes and draws a piece of text: a font, and for a variable one the position on its axes.</summary>
struct ResolvedFontInstance
{
    public GlyphoraFont.Core? font;
    public int fontId;
    /// <summary>Tells the instances of a variable font apart; 0 for the font as it is.</summary>
    public long varHash48;
    public HB.hb_variation_t[]? hbVariations;
    public int[]? ftCoords;
    public FontStyleRealization realization;
    public ushort effectiveWeight;

    public readonly bool IsVariableInstance => varHash48 != 0;
}
