namespace Halvane;

/// <summary>A face that draws its colour glyphs by itself.</summary>
interface IColorGlyphBackend : IFontFaceBackend
{
    /// <summary>Several threads may ask at once. The pixels must come from the pool of byte arrays.</summary>
    bool TryRenderGlyph(uint glyph, int pixelSize, out ColorFontCore.RenderedGlyphData rendered);
}
