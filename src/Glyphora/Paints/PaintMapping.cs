namespace Halvane;

/// <summary>Over what a gradient or a texture is spread.</summary>
public enum PaintMapping : byte { Inherit, Block, Line, Glyph, Range }
