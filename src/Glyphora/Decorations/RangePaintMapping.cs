namespace Halvane;

/// <summary>Where the gradient or texture of a highlight starts anew.</summary>
public enum RangePaintMapping : byte { InheritGeometry, Glyph, Line, Range, TextBlock }
