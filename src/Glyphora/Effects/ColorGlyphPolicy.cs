namespace Halvane;

/// <summary>Whether an effect decorates emoji and other coloured glyphs too, along their silhouette.</summary>
public enum ColorGlyphPolicy : sbyte { Inherit = -1, Skip, Apply }
