namespace Halvane;

// How large a tile a glyph needs, and how much room around it. Pads count in glyph heights; none is larger than half an em.
partial class GlyphAtlas
{
    const float Pad = 0.5f;
    const byte PadTierMax = 3;
    const float TileFitPad = 0.06f;
    const float TierRim1 = 0.15f;
    const float TierRim2 = 0.3f;
    /// <summary>What the mesh adds to the pad it needs before it asks for a tier.</summary>
    public const float TierSeamMarginNorm = 0.05f;

    static readonly int[] defaultTileSizes = [64, 128, 256];

    public static int LargestTileSize => defaultTileSizes[^1];

    static float PadCap(float glyphH) => Pad / Math.Max(glyphH, 1e-6f);

    public static float PadTierToNorm(int tier, float glyphH)
    {
        var cap = PadCap(glyphH);
        return Math.Min(tier switch { <= 0 => TileFitPad, 1 => TierRim1, 2 => TierRim2, _ => cap }, cap);
    }

    /// <summary>The lowest tier that pads at least this much.</summary>
    public static byte PadTierForExtent(float requiredNorm, float glyphH)
    {
        for (byte tier = 0; tier < PadTierMax; tier++)
            if (PadTierToNorm(tier, glyphH) >= requiredNorm) return tier;
        return PadTierMax;
    }

    /// <summary>Busy outlines get larger tiles, and so do glyphs whose short side would shrink to less than three texels.</summary>
    internal static int ClassifyTileSize(ReadOnlySpan<GlyphCurveCache.Segment> segments, float aspect, float glyphH, float detailMultiplier)
    {
        var size = 0;
        if (segments.Length >= 9)
        {
            float length = 0;
            foreach (ref readonly var segment in segments)
            {
                var (x, y) = (segment.p2x - segment.p0x, segment.p2y - segment.p0y);
                length += x * x + y * y;
            }
            var detail = length * segments.Length / Math.Max(aspect, 0.01f) * detailMultiplier;
            size = detail < 100 ? 0 : detail < 500 ? 1 : 2;
        }
        var texelShare = Math.Min(aspect, 1) / (Math.Max(aspect, 1) + 2 * PadCap(glyphH));
        while (size < defaultTileSizes.Length - 1 && defaultTileSizes[size] * texelShare < 3) size++;
        return defaultTileSizes[size];
    }

    public static int ClassifyPixelTileSize(int side) => defaultTileSizes[ClassOf(side)];

    public static int ClassifyFieldTileSize(int width, int height) => ClassifyPixelTileSize(Math.Max(width, height));

    /// <summary>The tile size so many classes above or below that of a size.</summary>
    public static int OffsetTileSize(int tileSize, int offset) =>
        defaultTileSizes[Math.Clamp(ClassOf(tileSize) + offset, 0, defaultTileSizes.Length - 1)];

    static int ClassOf(int side)
    {
        var size = 0;
        while (size < defaultTileSizes.Length - 1 && defaultTileSizes[size] < side) size++;
        return size;
    }

    /// <summary>Width over height of what a glyph draws.</summary>
    internal static float ComputeAspect(in GlyphCurveCache.GlyphCurveData data)
    {
        var height = data.bboxMaxY - data.bboxMinY;
        return height < 1e-6f ? 1 : (data.bboxMaxX - data.bboxMinX) / height;
    }
}
