/*
 * Rasterizes one glyph task into a tile. RasterizeTask takes the winding signs for the band, then
 * runs FindNearest for one colour channel at a time and turns the grid's vectors into signed
 * distances before the next pass overwrites them. A last pass over all segments leaves the grid
 * that EncodeTile needs for alpha and for mending the median. Distances are negative inside, so in
 * the colours a median under 0.5 means inside.
 */
namespace Halvane;

/// <summary>
/// Draws distance fields of four channels: red, green and blue, of which the median keeps corners sharp, and the plain distance in alpha.
/// </summary>
sealed unsafe class MsdfJob : DistanceFieldJob
{
    const int AllChannels = -1;

    protected override int ChannelCount => 4;

    /// <summary>
    /// After the vector grid come 13 bytes a texel: three floats, then one sign byte. RasterizeTask
    /// cuts up the scratch block in this order, so the two must change together.
    /// </summary>
    protected override int ScratchBytes(int tileSize) => SdfCore.VectorGrid.Bytes(tileSize) + TexelCount(tileSize) * (3 * sizeof(float) + 1);

    protected override void RasterizeTask(in SdfCore.GlyphTask task, void* destination, byte* scratch)
    {
        var tileSize = task.tileSize;
        var grid = new SdfCore.VectorGrid(scratch, tileSize);
        var channels = (float*)(scratch + SdfCore.VectorGrid.Bytes(tileSize));
        var signs = (byte*)(channels + 3 * tileSize * tileSize);
        var transform = SdfCore.TileTransform(task);
        var band = SdfCore.ComputeBand(task, transform);
        var outline = segments.Span.Slice(task.segmentOffset, task.segmentCount);
        SdfCore.ComputeWinding(SplitOutline(outline), tileSize, transform, signs, band);
        // The first segment speaks for the whole outline, so a task needs at least one.
        var resolved = (outline[0].rasterFlags & GlyphCurveCache.Segment.FlagResolved) != 0;
        var reversed = IsReversed(outline);
        var invSpread = task.glyphH / transform.Scale;

        for (var channel = 0; channel < 3; channel++)
        {
            FindNearest(outline, channel, tileSize, transform, band, grid, signs, resolved);
            for (var y = band.YMin; y <= band.YMax; y++)
                for (var x = band.XMin; x <= band.XMax; x++)
                {
                    var i = y * tileSize + x;
                    var inside = signs[i] != 0;
                    var value = invSpread * ChannelDistance(grid.Row(y)[x], inside, reversed) + 0.5f;
                    // Beyond 0 to 1 the winding sign decides, not the line: an outside texel at
                    // -0.3 becomes 1. NaN fails the range test and goes the same way.
                    channels[i * 3 + channel] = value is >= 0 and <= 1 ? value : inside ? 0 : 1;
                }
        }

        FindNearest(outline, AllChannels, tileSize, transform, band, grid, signs, resolved);
        EncodeTile(grid, signs, channels, task.gridHeight > 0, tileSize, destination, band, invSpread, 0.5f - SdfCore.TieBiasEm(task));
    }

    /// <summary>Outlines that run the other way have their inside on the other side.</summary>
    static bool IsReversed(ReadOnlySpan<GlyphCurveCache.Segment> outline)
    {
        // Sums twice the signed area of the control polygon: a counter-clockwise unit square gives
        // 2, a clockwise one -2. Holes only subtract from it, so one answer serves the whole
        // outline.
        double area = 0;
        foreach (ref readonly var s in outline) area += (double)s.p0x * s.p1y - (double)s.p0y * s.p1x + (double)s.p1x * s.p2y - (double)s.p1y * s.p2x;
        return area < 0;
    }

    static void FindNearest(
        ReadOnlySpan<GlyphCurveCache.Segment> outline, int channel, int tileSize, in SdfCore.Transform transform, in SdfCore.Band band,
        SdfCore.VectorGrid grid, byte* signs, bool resolved)
    {
        SdfCore.ResetVectors(grid, band);
        // A mask of 6 seeds channels 1 and 2 but not 0. The pass for all channels ignores the
        // mask, and its default Direction has no corner flags, so there the tangent is kept at
        // corners too.
        foreach (ref readonly var segment in outline)
            if (channel == AllChannels) SeedQuadratic(segment, default(Direction), tileSize, transform, grid, signs, resolved);
            else if ((segment.channelMask >> channel & 1) != 0)
                SeedQuadratic(segment, new Direction(segment.cornerFlags, channel), tileSize, transform, grid, signs, resolved);
        SdfCore.PropagateVectors(grid, band);
    }

    /// <summary>Each texel keeps the direction of the curve at its nearest point.</summary>
    readonly struct Direction(int cornerFlags, int channel) : INearestPoint
    {
        /// <summary>
        /// Zero stands for "no line here" and makes ChannelDistance use the plain distance. With
        /// corner flags 9 (bits 0 and 3), a point with t under 0.5 keeps its tangent in channel 1
        /// and gets zero in 0 and 2.
        /// </summary>
        public (float U, float W) Describe(in GlyphCurveCache.Segment segment, float t) => EndsInSameChannel(t, cornerFlags, channel) ? default : Tangent(segment, t);
    }

    /// <summary>Near a corner where the neighbour goes on in this channel: there the plain distance holds, not that to the line.</summary>
    static bool EndsInSameChannel(float t, int cornerFlags, int channel) =>
        t < 0.5f && (cornerFlags & 1) != 0 && (cornerFlags >> 2 + channel & 1) == 0
        || t > 0.5f && (cornerFlags & 2) != 0 && (cornerFlags >> 5 + channel & 1) == 0;

    static (float X, float Y) Tangent(in GlyphCurveCache.Segment s, float t)
    {
        // The curve's derivative, scaled to length 1 so that a cross product with it is a distance
        // in texels. Where a control point coincides with an end it can vanish, and then zero is
        // returned.
        var mt = 1 - t;
        float x = 2 * ((s.p1x - s.p0x) * mt + (s.p2x - s.p1x) * t), y = 2 * ((s.p1y - s.p0y) * mt + (s.p2y - s.p1y) * t);
        var length = Length(x, y);
        return length > 1e-10f ? (x / length, y / length) : default;
    }

    /// <summary>Signed, in texels: to the line along the curve, which goes on past its end, or to the point itself.</summary>
    static float ChannelDistance(in SdfCore.VectorCell cell, bool inside, bool reversed)
    {
        if (!HasTangent(cell)) return inside ? -Length(cell.vx, cell.vy) : Length(cell.vx, cell.vy);
        // The cell's vector leads from the texel to the curve. For a curve running right two
        // texels below, (0, -2) and tangent (1, 0) give -2: left of the curve, which is inside
        // when the outline runs counter-clockwise.
        var distance = cell.vy * cell.u - cell.vx * cell.w;
        if (reversed) distance = -distance;
        // Inside, the sign is forced to agree with the winding. Outside, a negative value stays,
        // since a line run on past its corner can have the texel on its inner side.
        return inside && distance > 0 ? -distance : distance;
    }

    /// <summary>
    /// The squared length is about 1 for a tangent and 0 for none, so 0.5 tells them apart despite
    /// rounding.
    /// </summary>
    static bool HasTangent(in SdfCore.VectorCell cell) => cell.u * cell.u + cell.w * cell.w >= 0.5f;

    void EncodeTile(
        SdfCore.VectorGrid grid, byte* signs, float* channels, bool pixelGrid, int tileSize, void* destination, in SdfCore.Band band,
        float invSpread, float centre)
    {
        // The loops write only the band, so the rest of the tile has to be filled first.
        SdfCore.ClearTile(destination, tileSize, 4, use8Bit);
        for (var y = band.YMin; y <= band.YMax; y++)
            for (var x = band.XMin; x <= band.XMax; x++)
            {
                var i = y * tileSize + x;
                var cell = grid.Row(y)[x];
                var inside = signs[i] != 0;
                var distance = inside ? -Length(cell.vx, cell.vy) : Length(cell.vx, cell.vy);
                var alpha = Clamp01(distance * invSpread + centre);
                var (red, green, blue) = (channels[i * 3], channels[i * 3 + 1], channels[i * 3 + 2]);
                // Here the colours also take over alpha's shifted centre instead of 0.5.
                if (pixelGrid) red = green = blue = alpha;
                else
                {
                    var median = Math.Max(Math.Min(red, green), Math.Min(Math.Max(red, green), blue));
                    // The median must agree with the winding. Inside, 0.2, 0.6 and 0.7 have the
                    // median 0.6, which would show as outside, so all three colours are replaced
                    // by one value. Exactly 0.5 passes on either side.
                    if (inside ? median > 0.5f : median < 0.5f)
                    {
                        var toLine = HasTangent(cell) ? MathF.Abs(cell.vy * cell.u - cell.vx * cell.w) : Length(cell.vx, cell.vy);
                        red = green = blue = Clamp01((inside ? -toLine : toLine) * invSpread + 0.5f);
                    }
                }
                // Red takes the lowest bits and alpha the highest, in 4 bytes a texel or, as half
                // floats, 8.
                if (use8Bit)
                    ((uint*)destination)[i] = (uint)(SdfCore.EncodeUnorm8(red) | SdfCore.EncodeUnorm8(green) << 8
                        | SdfCore.EncodeUnorm8(blue) << 16 | SdfCore.EncodeUnorm8(alpha) << 24);
                else
                    ((ulong*)destination)[i] = SdfCore.EncodeHalf(red) | (ulong)SdfCore.EncodeHalf(green) << 16
                        | (ulong)SdfCore.EncodeHalf(blue) << 32 | (ulong)SdfCore.EncodeHalf(alpha) << 48;
            }
    }

    static float Clamp01(float value) => value <= 0 ? 0 : value < 1 ? value : 1; // NaN is outside
}
