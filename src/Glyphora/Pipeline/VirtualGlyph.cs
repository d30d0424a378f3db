namespace Halvane;

/// <summary>A glyph that is in no text and yet needs a place in the atlas.</summary>
public struct VirtualGlyph
{
    public int fontId;
    public uint glyphId;

    /// <summary>How much room around it its distance field needs.</summary>
    public byte fieldExtent;
}
