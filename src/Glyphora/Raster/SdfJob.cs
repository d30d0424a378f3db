using System.Runtime.CompilerServices;

namespace Halvane;

/// <summary>
/// Draws single-channel distance fields: 0.5 on the outline, more outside, one unit an em. Workers take tile after tile and write each
/// straight to where it is wanted.
/// </summary>
sealed unsafe class SdfJob : DistanceFieldJob
{
    /// <summary>Masks of the silhouettes, the top row first.</summary>
    public required ReadOnlyMemory<byte> alpha;

    protected override int ScratchBytes(int tileSize) => SdfCore.VectorGrid.CellCount(tileSize) * sizeof(SdfCore.VectorCell) + TexelCount(tileSize);

    protected override void RasterizeTask(in SdfCore.GlyphTask task, void* destination, byte* scratch)
    {
        var tileSize = task.tileSize;
        var grid = new SdfCore.VectorGrid((SdfCore.VectorCell*)scratch, tileSize);
        var signs = scratch + SdfCore.VectorGrid.CellCount(tileSize) * sizeof(SdfCore.VectorCell);
        var transform = SdfCore.TileTransform(task);
        var band = SdfCore.ComputeBand(task, transform);
        SdfCore.ResetVectors(grid, band);

        if (task.alphaWidth >= 1) SeedAlpha(task, transform, band, grid, signs);
        else
        {
            var outline = segments.Span.Slice(task.segmentOffset, task.segmentCount);
            SdfCore.ComputeWinding(SplitOutline(outline), tileSize, transform, signs, band);
            var resolved = (outline[0].rasterFlags & GlyphCurveCache.Segment.FlagResolved) != 0;
            for (var i = 0; i < outline.Length; i++) SeedQuadratic(outline[i], i, tileSize, transform, grid, signs, resolved);
            SdfCore.PropagateVectors(grid, band);
            if (resolved) RefineToSegments(outline, transform, grid, band);
        }
        EncodeTile(grid, signs, tileSize, destination, band, task.glyphH / transform.Scale, SdfCore.TieBiasEm(task));
    }

    /// <summary>Gives the texels along a curve their way to it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void SeedQuadratic(
        in GlyphCurveCache.Segment segment, int index, int tileSize, in SdfCore.Transform transform, SdfCore.VectorGrid grid, byte* signs, bool resolved)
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
                    if (vx * vx + vy * vy < current) cell = new SdfCore.VectorCell { vx = vx, vy = vy, u = nearer, w = index };
                }
        }
    }

    /// <summary>A neighbour's nearest point is close to a texel's own: one more step along the curve finds that.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void RefineToSegments(
        ReadOnlySpan<GlyphCurveCache.Segment> outline, in SdfCore.Transform transform, SdfCore.VectorGrid grid, in SdfCore.Band band)
    {
        for (var y = band.YMin; y <= band.YMax; y++)
        {
            var py = transform.CenterY(y);
            for (var x = band.XMin; x <= band.XMax; x++)
            {
                ref var cell = ref grid[x, y];
                ref readonly var segment = ref outline[(int)cell.w];
                var px = transform.CenterX(x);
                var (bx, by) = SdfCore.PointAt(segment, SdfCore.NewtonStep(px, py, segment, cell.u));
                float vx = (bx - px) * transform.Scale, vy = (by - py) * transform.Scale;
                if (vx * vx + vy * vy < cell.LengthSquared) (cell.vx, cell.vy) = (vx, vy);
            }
        }
    }

    /// <summary>Seeds from where the mask passes half opacity between two texels.</summary>
    void SeedAlpha(in SdfCore.GlyphTask task, in SdfCore.Transform transform, in SdfCore.Band band, SdfCore.VectorGrid grid, byte* signs)
    {
        var tileSize = task.tileSize;
        var (width, height) = (task.alphaWidth, task.alphaHeight);
        var mask = alpha.Span.Slice(task.alphaOffset, width * height);
        for (var y = band.YMin; y <= band.YMax; y++)
            for (var x = band.XMin; x <= band.XMax; x++)
            {
                var opacity = SampleAlpha(mask, width, height, transform.CenterX(x) * (width / task.aspect) - 0.5f, transform.CenterY(y) * height - 0.5f);
                grid[x, y].u = opacity;
                signs[y * tileSize + x] = (byte)(opacity >= 0.5f ? 1 : 0);
            }
        for (var y = band.YMin; y <= band.YMax; y++)
            for (var x = band.XMin; x <= band.XMax; x++)
            {
                ref var cell = ref grid[x, y];
                if (x < band.XMax) SeedCrossing(ref cell, ref grid[x + 1, y], 1, 0);
                if (y < band.YMax) SeedCrossing(ref cell, ref grid[x, y + 1], 0, 1);
            }
        SdfCore.PropagateVectors(grid, band);
    }

    static float SampleAlpha(ReadOnlySpan<byte> mask, int width, int height, float u, float v)
    {
        int x = (int)MathF.Floor(u), y = (int)MathF.Floor(v);
        float fx = u - x, fy = v - y;
        var lower = Mix(AlphaAt(mask, width, height, x, y), AlphaAt(mask, width, height, x + 1, y), fx);
        var upper = Mix(AlphaAt(mask, width, height, x, y + 1), AlphaAt(mask, width, height, x + 1, y + 1), fx);
        return Mix(lower, upper, fy);
    }

    static float Mix(float a, float b, float t) => a + t * (b - a);

    static float AlphaAt(ReadOnlySpan<byte> mask, int width, int height, int x, int y) =>
        (uint)x < (uint)width && (uint)y < (uint)height ? mask[x + width * (height - 1 - y)] * 0.003921569f : 0;

    static void SeedCrossing(ref SdfCore.VectorCell cell, ref SdfCore.VectorCell other, float dx, float dy)
    {
        float a0 = cell.u, a1 = other.u;
        if ((a0 - 0.5f) * (a1 - 0.5f) > 0 || MathF.Abs(a1 - a0) < 1e-6f) return;
        var at = Math.Clamp((0.5f - a0) / (a1 - a0), 0, 1);
        Shorten(ref cell, at * dx, at * dy);
        Shorten(ref other, (at - 1) * dx, (at - 1) * dy);

        static void Shorten(ref SdfCore.VectorCell cell, float vx, float vy)
        {
            if (vx * vx + vy * vy < cell.LengthSquared) (cell.vx, cell.vy) = (vx, vy);
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void EncodeTile(
        SdfCore.VectorGrid grid, byte* signs, int tileSize, void* destination, in SdfCore.Band band, float invSpread, float tieBias)
    {
        SdfCore.ClearTile(destination, tileSize, 1, use8Bit);
        for (var y = band.YMin; y <= band.YMax; y++)
            for (var x = band.XMin; x <= band.XMax; x++)
            {
                var i = y * tileSize + x;
                var distance = Math.Min(MathF.Sqrt(grid[x, y].LengthSquared), 1e5f);
                var value = Math.Clamp(0.5f - tieBias + (signs[i] != 0 ? -distance : distance) * invSpread, 0, 1);
                if (use8Bit) ((byte*)destination)[i] = SdfCore.EncodeUnorm8(value);
                else ((ushort*)destination)[i] = SdfCore.EncodeHalf(value);
            }
    }
}
