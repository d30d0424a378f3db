namespace Halvane;

partial class ColorFontCore
{
    /// <summary>A colour glyph as a picture, top row first, and where it stands. Without pixels there is none.</summary>
    internal struct RenderedGlyphData
    {
        public int width, height;
        public float bearingX, bearingY, advanceX;
        /// <summary>Below 1 for a picture that was made smaller to fit.</summary>
        public float renderScale;
        public bool renderedByCOLRv1, isBGRA;
        /// <summary>From the pool of byte arrays.</summary>
        public byte[]? rgbaPixels;

        public readonly bool HasPixels => rgbaPixels is not null && width > 0 && height > 0;

        public void Release()
        {
            ArrayPool<byte>.Return(rgbaPixels);
            rgbaPixels = null;
        }

        public static void Release(RenderedGlyphData[] glyphs)
        {
            foreach (ref var glyph in glyphs.AsSpan()) glyph.Release();
        }
    }
}
