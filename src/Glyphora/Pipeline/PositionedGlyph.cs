using Zarnock.Engine;

namespace Halvane;

/// <summary>A glyph where it stands in the text's box, y pointing down.</summary>
public struct PositionedGlyph
{
    public int glyphId;
    public int cluster;

    /// <summary>The pen, on the baseline.</summary>
    public float x, y;

    public int fontId;

    /// <summary>Up to 0 it counts as 1.</summary>
    public float scale;

    /// <summary>-1 for a glyph that stands for no character of the text.</summary>
    public int shapedGlyphIndex;

    public float left, top, right, bottom;

    /// <summary>The pen counts as part of the glyph, and the window's edges as part of the window; an empty window meets nothing.</summary>
    public readonly bool Overlaps(in Rect window) =>
        window is { Width: > 0, Height: > 0 }
        && Math.Max(x, Math.Max(left, right)) >= window.XMin && Math.Min(x, Math.Min(left, right)) <= window.XMax
        && Math.Max(y, Math.Max(top, bottom)) >= window.YMin && Math.Min(y, Math.Min(top, bottom)) <= window.YMax;
}
