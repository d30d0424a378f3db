using System.Runtime.CompilerServices;

namespace Halvane;

/// <summary>
/// Draws distance fields of four channels: red, green and blue, of which the median keeps corners sharp, and the plain distance in alpha.
/// </summary>
sealed unsafe class MsdfJob : DistanceFieldJob
{
    const int AllChannels = -1;

    protected override int ChannelCount => 4;

    protected override int ScratchBytes(int tileSize) =>
        SdfCore.VectorGrid.CellCount(tileSize) * sizeof(SdfCore.VectorCell) + TexelCount(tileSize) * (3 * sizeof(float) + 1);

    protected override void RasterizeTask(in SdfCore.GlyphTask task, void* destination, byte* scratch)
    {
        var tileSize = task.tileSize;
        var grid = new SdfCore.VectorGrid((SdfCore.VectorCell*)scratch, tileSize);
        var channels = (float*)(scratch + SdfCore.VectorGrid.CellCount(tileSize) * sizeof(SdfCore.VectorCell));
        var signs = (byte*)(channels + 3 * tileSize * tileSize);
        var transform = SdfCore.TileTransform(task);
        var band = SdfCore.ComputeBand(task, transform);
        var outline = segments.Span.Slice(task.segmentOffset, task.segmentCount);
        SdfCore.ComputeWinding(SplitOutline(outline), tileSize, transform, signs, band);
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
                    var value = invSpread * ChannelDistance(grid[x, y], inside, reversed) + 0.5f;
                    channels[i * 3 + channel] = value is >= 0 and <= 1 ? value : inside ? 0 : 1;
                }
        }

        FindNearest(outline, AllChannels, tileSize, transform, band, grid, signs, resolved);
        EncodeTile(grid, signs, channels, task.gridHeight > 0, tileSize, destination, band, invSpread, 0.5f - SdfCore.TieBiasEm(task));
    }

    /// <summary>Outlines that run the other way have their inside on the other side.</summary>
    static bool IsReversed(ReadOnlySpan<GlyphCurveCache.Segment> outline)
    {
        double area = 0;
        foreach (ref readonly var s in outline) area += (double)s.p0x * s.p1y - (double)s.p0y * s.p1x + (double)s.p1x * s.p2y - (double)s.p1y * s.p2x;
        return area < 0;
    }

    static void FindNearest(
        ReadOnlySpan<GlyphCurveCache.Segment> outline, int channel, int tileSize, in SdfCore.Transform transform, in SdfCore.Band band,
        SdfCore.VectorGrid grid, byte* signs, bool resolved)
    {
        SdfCore.ResetVectors(grid, band);
        foreach (ref readonly var segment in outline)
            if (channel == AllChannels) SeedQuadratic(segment, 0, 0, tileSize, transform, grid, signs, resolved);
            else if ((segment.channelMask >> channel & 1) != 0) SeedQuadratic(segment, segment.cornerFlags, channel, tileSize, transform, grid, signs, resolved);
        SdfCore.PropagateVectors(grid, band);
    }

    /// <summary>As in the plain field, but each texel keeps the direction of the curve at its nearest point.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void SeedQuadratic(
        in GlyphCurveCache.Segment segment, int cornerFlags, int channel, int tileSize, in SdfCore.Transform transform, SdfCore.VectorGrid grid,
        byte* signs, bool resolved)
    {
        var steps = SampleCount(segment, transform.Scale);
        for (var k = 0; k <= steps; k++)
        {
            var t = 1f / steps * k;
            var (x, y) = SdfCore.PointAt(segment, t);
            float sx = (x + transform.OffsetX) * transform.Scale, sy = (y + transform.OffsetY) * transform.Scale;
            if (!resolved && SdfCore.IsInternalSample(tileSize, signs, sx, sy, segment, t)) continue;

            int left = (int)MathF.Floor(sx - 0.5f), bottom = (int)MathF.Floor(sy - 0.5f);
            for (var cy = bottom; cy <= bottom + 1; cy++)
                for (var cx = left; cx <= left + 1; cx++)
                {
                    if ((uint)cx >= (uint)tileSize || (uint)cy >= (uint)tileSize) continue;
                    ref var cell = ref grid[cx, cy];
                    var current = cell.LengthSquared;
                    if (current < 0.01f) continue;
                    float px = transform.CenterX(cx), py = transform.CenterY(cy);
                    var nearer = SdfCore.NewtonStep(px, py, segment, t);
                    var (bx, by) = SdfCore.PointAt(segment, nearer);
                    float vx = (bx - px) * transform.Scale, vy = (by - py) * transform.Scale;
                    if (!(vx * vx + vy * vy < current)) continue;
                    cell = new SdfCore.VectorCell { vx = vx, vy = vy };
                    if (!EndsInSameChannel(nearer, cornerFlags, channel)) (cell.u, cell.w) = Tangent(segment, nearer);
                }
        }
    }

    /// <summary>Near a corner where the neighbour goes on in this channel: there the plain distance holds, not that to the line.</summary>
    static bool EndsInSameChannel(float t, int cornerFlags, int channel) =>
        t < 0.5f && (cornerFlags & 1) != 0 && (cornerFlags >> 2 + channel & 1) == 0
        || t > 0.5f && (cornerFlags & 2) != 0 && (cornerFlags >> 5 + channel & 1) == 0;

    static (float X, float Y) Tangent(in GlyphCurveCache.Segment s, float t)
    {
        var mt = 1 - t;
        float x = 2 * ((s.p1x - s.p0x) * mt + (s.p2x - s.p1x) * t), y = 2 * ((s.p1y - s.p0y) * mt + (s.p2y - s.p1y) * t);
        var length = Length(x, y);
        return length > 1e-10f ? (x / length, y / length) : default;
    }

    /// <summary>Signed, in texels: to the line along the curve, which goes on past its end, or to the point itself.</summary>
    static float ChannelDistance(in SdfCore.VectorCell cell, bool inside, bool reversed)
    {
        if (!HasTangent(cell)) return inside ? -Length(cell.vx, cell.vy) : Length(cell.vx, cell.vy);
        var distance = cell.vy * cell.u - cell.vx * cell.w;
        if (reversed) distance = -distance;
        return inside && distance > 0 ? -distance : distance;
    }

    static bool HasTangent(in SdfCore.VectorCell cell) => cell.u * cell.u + cell.w * cell.w >= 0.5f;

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void EncodeTile(
        SdfCore.VectorGrid grid, byte* signs, float* channels, bool pixelGrid, int tileSize, void* destination, in SdfCore.Band band,
        float invSpread, float centre)
    {
        SdfCore.ClearTile(destination, tileSize, 4, use8Bit);
        for (var y = band.YMin; y <= band.YMax; y++)
            for (var x = band.XMin; x <= band.XMax; x++)
            {
                var i = y * tileSize + x;
                ref readonly var cell = ref grid[x, y];
                var inside = signs[i] != 0;
                var distance = inside ? -Length(cell.vx, cell.vy) : Length(cell.vx, cell.vy);
                var alpha = Clamp01(distance * invSpread + centre);
                var (red, green, blue) = (channels[i * 3], channels[i * 3 + 1], channels[i * 3 + 2]);
                if (pixelGrid) red = green = blue = alpha;
                else
                {
                    var median = Math.Max(Math.Min(red, green), Math.Min(Math.Max(red, green), blue));
                    if (inside ? median > 0.5f : median < 0.5f)
                    {
                        var toLine = HasTangent(cell) ? MathF.Abs(cell.vy * cell.u - cell.vx * cell.w) : Length(cell.vx, cell.vy);
                        red = green = blue = Clamp01((inside ? -toLine : toLine) * invSpread + 0.5f);
                    }
                }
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
