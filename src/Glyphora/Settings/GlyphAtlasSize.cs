namespace Halvane;

/// <summary>The side of an atlas page in texels. Glyphs look the same on either; smaller pages take memory in smaller steps.</summary>
public enum GlyphAtlasSize
{
    Size1024 = 1024,
    Size2048 = 2048,
}
