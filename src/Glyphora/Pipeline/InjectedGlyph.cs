namespace Halvane;

/// <summary>A glyph that is drawn without a character of its own: a bullet, the dots of a cut text.</summary>
public readonly struct InjectedGlyph(int fontId, uint glyphIndex, float advance)
{
    public readonly int FontId = fontId;
    public readonly uint GlyphIndex = glyphIndex;

    /// <summary>At the size that was asked for.</summary>
    public readonly float Advance = advance;
}
