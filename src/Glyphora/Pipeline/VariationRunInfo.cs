namespace Halvane;

/// <summary>Which instance of a variable font stands behind a font id of a text.</summary>
struct VariationRunInfo
{
    public int baseFontHash;
    public long varHash48;
    public HB.hb_variation_t[]? hbVariations;
    public int[]? ftCoords;
}
