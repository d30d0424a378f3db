/*
 * Draws a tile in scratch memory and copies its band to the destination. Masks are seeded where
 * their opacity crosses one half, outlines from their segments once the winding has marked the
 * inside. Either way the grid ends up with a vector, in texels, from each texel of the band to its
 * nearest known point of the outline, and EncodeTile makes values of the lengths and signs. The
 * grid's u holds the opacity for a mask, but the place along the segment for an outline, with the
 * segment's index in w.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Halvane;

/// <summary>
/// Draws single-channel distance fields: 0.5 on the outline, more outside, one unit an em. Workers take tile after tile and write each
/// straight to where it is wanted.
/// </summary>
sealed unsafe class SdfJob : DistanceFieldJob
{
    /// <summary>Masks of the silhouettes, the top row first.</summary>
    public required ReadOnlyMemory<byte> alpha;

    // The signs are read a whole vector at a time, also the last.
    protected override int ScratchBytes(int tileSize) => SdfCore.VectorGrid.Bytes(tileSize) + TexelCount(tileSize) + Vector<byte>.Count;

    protected override void RasterizeTask(in SdfCore.GlyphTask task, void* destination, byte* scratch)
    {
        var tileSize = task.tileSize;
        var grid = new SdfCore.VectorGrid(scratch, tileSize);
        var signs = scratch + SdfCore.VectorGrid.Bytes(tileSize);
        var transform = SdfCore.TileTransform(task);
        var band = SdfCore.ComputeBand(task, transform);
        // This comes before any seeding: Shorten only replaces longer vectors, so short ones left
        // in the scratch memory would win.
        SdfCore.ResetVectors(grid, band);

        if (task.alphaWidth >= 1) SeedAlpha(task, transform, band, grid, signs);
        else
        {
            var outline = segments.Span.Slice(task.segmentOffset, task.segmentCount);
            SdfCore.ComputeWinding(SplitOutline(outline), tileSize, transform, signs, band);
            // The first segment's flag speaks for the whole glyph.
            var resolved = (outline[0].rasterFlags & GlyphCurveCache.Segment.FlagResolved) != 0;
            for (var i = 0; i < outline.Length; i++) SeedQuadratic(outline[i], new PlaceOnOutline(i), tileSize, transform, grid, signs, resolved);
            SdfCore.PropagateVectors(grid, band);
            if (resolved) RefineToSegments(outline, transform, grid, band);
        }
        // Scale is texels per glyph height, so the quotient is em per texel: a height of 0.7 em at
        // scale 35 gives 0.02, and a texel 5 texels outside becomes 0.6.
        EncodeTile(grid, signs, tileSize, destination, band, task.glyphH / transform.Scale, SdfCore.TieBiasEm(task));
    }

    /// <summary>Each texel keeps where its nearest point is: on which segment, and how far along.</summary>
    readonly struct PlaceOnOutline(int index) : INearestPoint
    {
        /// <summary>
        /// The index travels as a float, which is exact up to 16777216.
        /// </summary>
        public (float U, float W) Describe(in GlyphCurveCache.Segment segment, float t) => (t, index);
    }

    /// <summary>A neighbour's nearest point is close to a texel's own: one more step along the curve finds that.</summary>
    static void RefineToSegments(
        ReadOnlySpan<GlyphCurveCache.Segment> outline, in SdfCore.Transform transform, SdfCore.VectorGrid grid, in SdfCore.Band band)
    {
        for (var y = band.YMin; y <= band.YMax; y++)
        {
            var (row, py) = (grid.Row(y), transform.CenterY(y));
            for (var x = band.XMin; x <= band.XMax; x += SdfCore.Lanes)
            {
                var cells = SdfCore.VectorCells.Load(row, x);
                var (px, vx, vy) = (transform.CentersFrom(x), cells.vx, cells.vy);
                // Texels side by side are mostly nearest to one segment, or two.
                for (int i = x, end = Math.Min(x + SdfCore.Lanes, band.XMax + 1); i < end;)
                {
                    // One pass for each run of equal indices: 3, 3, 7, 7 takes two. The step is
                    // computed for all lanes, also those of other segments, whose results are
                    // dropped below.
                    var index = row.w[i];
                    ref readonly var segment = ref outline[(int)index];
                    var (bx, by) = SdfCore.PointAt(segment, SdfCore.NewtonStep(px, py, segment, cells.u));
                    Vector<float> nx = (bx - px) * transform.Scale, ny = (by - new Vector<float>(py)) * transform.Scale;
                    // A lane takes the new vector only if it belongs to this segment and the
                    // vector is shorter, so refining never makes a distance worse.
                    var isNearer = Vector.Equals(cells.w, new(index)) & Vector.LessThan(nx * nx + ny * ny, cells.LengthSquared);
                    (vx, vy) = (Vector.ConditionalSelect(isNearer, nx, vx), Vector.ConditionalSelect(isNearer, ny, vy));
                    while (i < end && row.w[i] == index) i++;
                }
                vx.Store(row.vx + x);
                vy.Store(row.vy + x);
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
                // Glyph heights become mask pixels, less the half pixel at which a pixel's centre
                // lies. With 20 pixels across an aspect of 2, x = 0.05 falls on the centre of
                // pixel 0.
                var opacity = SampleAlpha(mask, width, height, transform.CenterX(x) * (width / task.aspect) - 0.5f, transform.CenterY(y) * height - 0.5f);
                grid.Row(y).u[x] = opacity;
                signs[y * tileSize + x] = (byte)(opacity >= 0.5f ? 1 : 0);
            }
        // A second pass, because a crossing needs the opacity of the right and upper neighbours,
        // which the first has not reached yet.
        for (var y = band.YMin; y <= band.YMax; y++)
            for (var x = band.XMin; x <= band.XMax; x++)
            {
                if (x < band.XMax) SeedCrossing(grid, x, y, 1, 0);
                if (y < band.YMax) SeedCrossing(grid, x, y, 0, 1);
            }
        SdfCore.PropagateVectors(grid, band);
    }

    static float SampleAlpha(ReadOnlySpan<byte> mask, int width, int height, float u, float v)
    {
        // Floor, not a cast: at -0.3 the left pixel is -1 with a fraction of 0.7, so the mask
        // fades out over its border.
        int x = (int)MathF.Floor(u), y = (int)MathF.Floor(v);
        float fx = u - x, fy = v - y;
        var lower = Mix(AlphaAt(mask, width, height, x, y), AlphaAt(mask, width, height, x + 1, y), fx);
        var upper = Mix(AlphaAt(mask, width, height, x, y + 1), AlphaAt(mask, width, height, x + 1, y + 1), fx);
        return Mix(lower, upper, fy);
    }

    static float Mix(float a, float b, float t) => a + t * (b - a);

    /// <summary>
    /// Rows are counted from the bottom here but stored from the top: of 4 rows, y = 0 reads the
    /// last. Beyond the mask all is transparent.
    /// </summary>
    static float AlphaAt(ReadOnlySpan<byte> mask, int width, int height, int x, int y) =>
        (uint)x < (uint)width && (uint)y < (uint)height ? mask[x + width * (height - 1 - y)] * 0.003921569f : 0;

    static void SeedCrossing(SdfCore.VectorGrid grid, int x, int y, int dx, int dy)
    {
        float a0 = grid.Row(y).u[x], a1 = grid.Row(y + dy).u[x + dx];
        // Both on the same side of one half: no outline between them. Nearly equal values would
        // make the division below blow up.
        if ((a0 - 0.5f) * (a1 - 0.5f) > 0 || MathF.Abs(a1 - a0) < 1e-6f) return;
        // Opacities 0.4 and 0.8 cross at 0.25, so the first texel gets a vector of 0.25 towards
        // the second, and the second one of 0.75 back.
        var at = Math.Clamp((0.5f - a0) / (a1 - a0), 0, 1);
        Shorten(grid.Row(y), x, at * dx, at * dy);
        Shorten(grid.Row(y + dy), x + dx, (at - 1) * dx, (at - 1) * dy);

        static void Shorten(SdfCore.VectorRow row, int x, float vx, float vy)
        {
            if (vx * vx + vy * vy < row[x].LengthSquared) (row.vx[x], row.vy[x]) = (vx, vy);
        }
    }

    void EncodeTile(
        SdfCore.VectorGrid grid, byte* signs, int tileSize, void* destination, in SdfCore.Band band, float invSpread, float tieBias)
    {
        SdfCore.ClearTile(destination, tileSize, 1, use8Bit);
        var width = band.XMax - band.XMin + 1;
        // Whole vectors are stored, and the last may run past the band. The spare room takes the
        // excess, and only the band's width is copied, so nothing beyond it in the destination is
        // overwritten.
        var encoded = stackalloc byte[width * sizeof(ushort) + Vector<byte>.Count];
        for (var y = band.YMin; y <= band.YMax; y++)
        {
            var (row, first) = (grid.Row(y), y * tileSize + band.XMin);
            for (var i = 0; i < width; i += SdfCore.Lanes)
            {
                var distance = Vector.MinNative(Vector.SquareRoot(SdfCore.VectorCells.Load(row, band.XMin + i).LengthSquared), new(1e5f));
                // An inside mark of 1 is shifted into the sign bit; the exclusive or below then
                // makes the distance negative.
                var sign = Vector.AsVectorInt32(Vector.WidenLower(Vector.WidenLower(Vector.Load(signs + first + i)))) << 31;
                var value = new Vector<float>(0.5f - tieBias) + (distance ^ Vector.AsVectorSingle(sign)) * invSpread;
                var texels = Vector.Narrow(SdfCore.Encode(Vector.ClampNative(value, Vector<float>.Zero, Vector<float>.One), use8Bit), default);
                // Narrowing keeps the low byte, so values above 127 survive the signed type.
                if (use8Bit) Vector.Narrow(texels, default).Store((sbyte*)encoded + i);
                else texels.Store((short*)encoded + i);
            }
            var texelBytes = use8Bit ? 1 : 2;
            NativeMemory.Copy(encoded, (byte*)destination + first * texelBytes, (nuint)(width * texelBytes));
        }
    }
}
