using Zarnock.Engine;

namespace Halvane;

/// <summary>A rectangle around a piece of a range. The line of an empty one has no glyphs: their indices are -1.</summary>
public readonly record struct RangeBoundsEntry(Rect Rect, int LineIndex, int FirstGlyphIndex, int LastGlyphIndex);
