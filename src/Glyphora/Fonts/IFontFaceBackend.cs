namespace Halvane;

/// <summary>A face that shapes and measures by itself, without a font file.</summary>
interface IFontFaceBackend : IDisposable
{
    string Identity { get; }
    FaceInfo FaceInfo { get; }
    int UnitsPerEm { get; }

    /// <summary>The object to keep, which is then disposed once more; null when it can't be kept.</summary>
    IFontFaceBackend? Retain();

    bool TryGetGlyph(int codePoint, out uint glyph);

    /// <summary>In font units.</summary>
    int GetGlyphAdvance(uint glyph);

    /// <summary>Writes the glyphs and returns their number, or the capacity it needs, negated.</summary>
    int Shape(ReadOnlySpan<int> context, int itemOffset, int itemLength, RawShapedGlyph[] glyphs);
}
