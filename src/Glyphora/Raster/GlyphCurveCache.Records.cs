namespace Halvane;

sealed partial class GlyphCurveCache
{
    /// <summary>One quadratic curve of an outline whose lower left corner is the origin and whose height is 1.</summary>
    internal struct Segment
    {
        /// <summary>The contours don't overlap: no edge lies inside the glyph.</summary>
        public const byte FlagResolved = 2;

        public float p0x, p0y, p1x, p1y, p2x, p2y;
        /// <summary>The colour channels it shows in: red 1, green 2, blue 4.</summary>
        public byte channelMask;
        public byte contourIndex;
        public byte cornerFlags;
        public byte rasterFlags;
    }

    /// <summary>What a glyph measures, in font units.</summary>
    internal struct GlyphCurveData
    {
        public float bboxMinX, bboxMinY, bboxMaxX, bboxMaxY;
        public float bearingX, bearingY, advanceX;
        public int designWidth, designHeight;
        public bool isEmpty;
    }
}
