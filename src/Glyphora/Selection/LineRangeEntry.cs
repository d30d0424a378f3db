namespace Halvane;

/// <summary>A piece of a range on one line, in the text's box with y pointing down. Its glyphs stand side by side and have one direction.</summary>
public readonly record struct LineRangeEntry(int LineIndex, int FirstGlyphIndex, int LastGlyphIndex, float MinX, float MaxX, float MinY, float MaxY);
