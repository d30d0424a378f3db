using System.Numerics;
using System.Runtime.CompilerServices;

namespace Halvane;

/// <summary>
/// What both distance-field jobs are made of. A glyph stands in its tile with its lower left corner at the offset; a texel's centre lies at
/// half a texel. Only the band around the glyph is computed: everything else is far outside.
/// </summary>
static unsafe partial class SdfCore
{
    /// <summary>Edges of pixel fonts lie between texels; this moves them off the tie, in grid pixels.</summary>
    const float PixelTieBias = 0.05f;

    /// <summary>Half a pixel of small print, in em.</summary>
    const float SmallPixel = 0.06f;

    /// <summary>As the bits of a float.</summary>
    const int SmallestNormalHalf = 0x38800000;

    /// <summary>One raster. With an alpha mask it is a silhouette, else an outline.</summary>
    public struct GlyphTask
    {
        public int segmentOffset, segmentCount;
        public int tileSize;
        /// <summary>Width over height.</summary>
        public float aspect;
        /// <summary>Height in em.</summary>
        public float glyphH;
        public int pageIndex, tileX, tileY;
        /// <summary>Room around the glyph, in its heights.</summary>
        public float padNorm;
        /// <summary>The grid of a pixel font's glyph, in texels; 0 for others.</summary>
        public int gridHeight, gridRim;
        public int alphaOffset, alphaWidth, alphaHeight;
    }

    /// <summary>The part of a tile that is computed, both ends included.</summary>
    public readonly record struct Band(int XMin, int YMin, int XMax, int YMax);

    /// <summary>From glyph heights to texels.</summary>
    public readonly record struct Transform(float Scale, float OffsetX, float OffsetY)
    {
        readonly float texel = 1 / Scale;

        public float CenterX(int x) => (x + 0.5f) * texel - OffsetX;
        public Vector<float> CentersFrom(int x) => (Vector<float>.Indices + new Vector<float>(x + 0.5f)) * texel - new Vector<float>(OffsetX);
        public float CenterY(int y) => (y + 0.5f) * texel - OffsetY;
    }

    public static Transform TileTransform(in GlyphTask task) =>
        TileTransform(task.tileSize, task.aspect, task.padNorm, task.gridHeight, task.gridRim);

    /// <summary>The longer side fills the tile but for the pad and one texel; a pixel font's squares are texels.</summary>
    public static Transform TileTransform(int tileSize, float aspect, float padNorm, int gridHeight, int gridRim)
    {
        if (gridHeight >= 1) return new(gridHeight, (float)gridRim / gridHeight, (float)gridRim / gridHeight);
        var side = Math.Max(aspect, 1);
        var padded = side + 2 * padNorm;
        var texel = padded / tileSize;
        return new(tileSize / (padded + 2 * texel), texel + ((side - aspect) * 0.5f + padNorm), texel + ((side - 1) * 0.5f + padNorm));
    }

    public static float TieBiasEm(in GlyphTask task) => task.gridHeight < 1 ? 0 : task.glyphH * PixelTieBias / task.gridHeight;

    public static Band ComputeBand(in GlyphTask task, in Transform transform)
    {
        var (scale, last) = (transform.Scale, task.tileSize - 1);
        var margin = (int)MathF.Ceiling(scale * task.padNorm);
        // Above and below a dash there is room in the tile, and small print needs it: between two rows of pixels the dash would vanish.
        var upright = Math.Max(margin, (int)MathF.Ceiling(scale * SmallPixel / task.glyphH));
        return new(
            Math.Max(0, (int)MathF.Floor(scale * transform.OffsetX) - margin),
            Math.Max(0, (int)MathF.Floor(scale * transform.OffsetY) - upright),
            Math.Min(last, (int)MathF.Ceiling(scale * (task.aspect + transform.OffsetX)) + margin),
            Math.Min(last, (int)MathF.Ceiling(scale * (transform.OffsetY + 1)) + upright));
    }

    /// <summary>The parameter of a nearer point of the curve than the one at t.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static float NewtonStep(float px, float py, in GlyphCurveCache.Segment s, float t)
    {
        float ax = s.p0x - 2 * s.p1x + s.p2x, ay = s.p0y - 2 * s.p1y + s.p2y;
        float dx = 2 * (s.p1x - s.p0x + ax * t), dy = 2 * (s.p1y - s.p0y + ay * t);
        var (bx, by) = PointAt(s, t);
        float ex = bx - px, ey = by - py;

        var speed = dx * dx + dy * dy;
        if (speed >= 1e-6f)
        {
            var slope = speed + 2 * (ex * ax + ey * ay);
            return MathF.Abs(slope) < 1e-12f ? t : Math.Clamp(t - (ex * dx + ey * dy) / slope, 0, 1);
        }
        return StepFromCusp(px, py, s, t, ax, ay, ex, ey);
    }

    /// <summary>The same for several points at once.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Vector<float> NewtonStep(Vector<float> px, float py, in GlyphCurveCache.Segment s, Vector<float> t)
    {
        float ax = s.p0x - 2 * s.p1x + s.p2x, ay = s.p0y - 2 * s.p1y + s.p2y;
        Vector<float> dx = 2 * (new Vector<float>(s.p1x - s.p0x) + ax * t), dy = 2 * (new Vector<float>(s.p1y - s.p0y) + ay * t);
        var (bx, by) = PointAt(s, t);
        Vector<float> ex = bx - px, ey = by - new Vector<float>(py);

        var speed = dx * dx + dy * dy;
        var slope = speed + 2 * (ex * ax + ey * ay);
        return Vector.GreaterThanOrEqualAll(speed, new(1e-6f)) && Vector.GreaterThanOrEqualAll(Vector.Abs(slope), new(1e-12f))
            ? Vector.ClampNative(t - (ex * dx + ey * dy) / slope, Vector<float>.Zero, Vector<float>.One)
            : StepOneByOne(px, py, s, t);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    static Vector<float> StepOneByOne(Vector<float> px, float py, in GlyphCurveCache.Segment s, Vector<float> t)
    {
        Span<float> nearer = stackalloc float[Lanes];
        for (var i = 0; i < Lanes; i++) nearer[i] = NewtonStep(px[i], py, s, t[i]);
        return new(nearer);
    }

    /// <summary>Where the curve stands still it turns back: the nearer point lies before or behind.</summary>
    static float StepFromCusp(float px, float py, in GlyphCurveCache.Segment s, float t, float ax, float ay, float ex, float ey)
    {
        var bend = 4 * (ax * ax + ay * ay);
        if (bend < 1e-12f) return t;
        var pull = 2 * (ax * ex + ay * ey);
        if (pull >= 0) return t;
        var step = MathF.Sqrt(-2 * pull / bend);
        float after = Math.Clamp(t + step, 0, 1), before = Math.Clamp(t - step, 0, 1);
        return DistanceSquared(px, py, PointAt(s, before)) < DistanceSquared(px, py, PointAt(s, after)) ? before : after;
    }

    static float DistanceSquared(float px, float py, (float X, float Y) point) =>
        (point.X - px) * (point.X - px) + (point.Y - py) * (point.Y - py);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static (float X, float Y) PointAt(in GlyphCurveCache.Segment s, float t)
    {
        var mt = 1 - t;
        float a = mt * mt, b = 2 * t * mt, c = t * t;
        return (a * s.p0x + b * s.p1x + c * s.p2x, a * s.p0y + b * s.p1y + c * s.p2y);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static (Vector<float> X, Vector<float> Y) PointAt(in GlyphCurveCache.Segment s, Vector<float> t)
    {
        var mt = Vector<float>.One - t;
        Vector<float> a = mt * mt, b = 2 * t * mt, c = t * t;
        return (a * s.p0x + b * s.p1x + c * s.p2x, a * s.p0y + b * s.p1y + c * s.p2y);
    }

    /// <summary>
    /// Whether a point of the outline lies inside the glyph on both of its sides: on an edge buried under another contour, which must not
    /// show in the field.
    /// </summary>
    public static bool IsInternalSample(int tileSize, byte* signs, float px, float py, in GlyphCurveCache.Segment s, float t)
    {
        var mt = 1 - t;
        float tx = 2 * ((s.p1x - s.p0x) * mt + (s.p2x - s.p1x) * t), ty = 2 * ((s.p1y - s.p0y) * mt + (s.p2y - s.p1y) * t);
        var length = MathF.Sqrt(tx * tx + ty * ty);
        if (length < 1e-10f) return false;
        int stepX = Step(-ty / length), stepY = Step(tx / length);
        int x = (int)MathF.Floor(px), y = (int)MathF.Floor(py);
        if (!IsInside(x + stepX, y + stepY) || !IsInside(x - stepX, y - stepY)) return false;
        return !IsInTile(x + 2 * stepX, y + 2 * stepY) || !IsInTile(x - 2 * stepX, y - 2 * stepY)
            || IsInside(x + 2 * stepX, y + 2 * stepY) && IsInside(x - 2 * stepX, y - 2 * stepY);

        static int Step(float normal) => normal > 0.4f ? 1 : normal < -0.4f ? -1 : 0;
        bool IsInTile(int cx, int cy) => (uint)cx < (uint)tileSize && (uint)cy < (uint)tileSize;
        bool IsInside(int cx, int cy) => IsInTile(cx, cy) && signs[cy * tileSize + cx] != 0;
    }

    /// <summary>Fills a tile with what lies far outside.</summary>
    public static void ClearTile(void* destination, int tileSize, int channels, bool use8Bit)
    {
        var count = tileSize * tileSize * channels;
        if (use8Bit) new Span<byte>(destination, count).Fill(byte.MaxValue);
        else new Span<ushort>(destination, count).Fill(EncodeHalf(1));
    }

    public static byte EncodeUnorm8(float value) => (byte)(value * 255 + 0.5f);

    /// <summary>Writes values from 0 to 1, each in a whole number of its own.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Vector<int> Encode(Vector<float> values, bool use8Bit)
    {
        if (use8Bit) return Vector.ConvertToInt32Native(values * 255 + new Vector<float>(0.5f));
        var bits = Vector.AsVectorInt32(values);
        return Vector.ConditionalSelect(
            Vector.LessThan(bits, new(SmallestNormalHalf)),
            Vector.ConvertToInt32Native(values * 16777216 + new Vector<float>(0.5f)), (bits + new Vector<int>(0x1000) >> 13) - new Vector<int>(112 << 10));
    }

    /// <summary>Half precision, halves rounded away from zero.</summary>
    public static ushort EncodeHalf(float value)
    {
        var bits = BitConverter.SingleToUInt32Bits(value);
        var (sign, magnitude) = (bits >> 16 & 0x8000, bits & 0x7FFFFFFF);
        if (magnitude > 0x7F800000) return 0x7E00;
        if (magnitude >= 0x477FF000) return (ushort)(sign | 0x7C00);
        // Below the smallest normal number the steps are even.
        if (magnitude < SmallestNormalHalf) return (ushort)(sign | (uint)(MathF.Abs(value) * 16777216 + 0.5f));
        return (ushort)(sign | (magnitude + 0x1000 >> 13) - (112 << 10));
    }
}
