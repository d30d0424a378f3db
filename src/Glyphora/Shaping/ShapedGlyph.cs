namespace Halvane;

/// <summary>A glyph in the size its text was shaped at.</summary>
public struct ShapedGlyph
{
    public const int NoGlyph = -1;

    public int glyphId;
    /// <summary>Index of its character in the text.</summary>
    public int cluster;
    public float advanceX, advanceY, offsetX, offsetY;
}
