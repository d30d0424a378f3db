/*
 * Pairs up glyphs of one layer that can be drawn as one shape. LinkNeighbours takes the candidates
 * that Unite described: FindLayers numbers their layers, FillBuckets sorts them into a grid, and
 * pairs that share a bucket are linked if Unitable agrees. Buckets and links hold places in the
 * candidate list, so its order must not change meanwhile. The working arrays lie in MeshScratch
 * and are filled anew each time.
 */
using System.Numerics;

namespace Halvane;

// Which glyphs overlap, by a grid over each layer of the mesh, and whether they look alike.
partial class GlyphUnionBurst
{
    /// <summary>Glyphs much larger than the others are left out.</summary>
    const int MaxCells = 64;

    /// <summary>The buckets of a grid that a box touches.</summary>
    readonly record struct Cells(int X0, int Y0, int X1, int Y1)
    {
        /// <summary>
        /// Both ends count, so cells 2 to 4 by 0 to 1 are 3 * 2 = 6.
        /// </summary>
        public long Count => ((long)X1 - X0 + 1) * ((long)Y1 - Y0 + 1);

        /// <summary>
        /// Subtracts before it shifts: with extent.X0 = -3 and shift 1, cell 2 goes to bucket 5
        /// &gt;&gt; 1 = 2.
        /// </summary>
        public Cells InBuckets(Cells extent, int shift) =>
            new(X0 - extent.X0 >> shift, Y0 - extent.Y0 >> shift, X1 - extent.X0 >> shift, Y1 - extent.Y0 >> shift);
    }

    static Cells CellsOf(FieldBox box, float cell) => new(Cell(box.Min.X, cell), Cell(box.Min.Y, cell), Cell(box.Max.X, cell), Cell(box.Max.Y, cell));

    /// <summary>
    /// Rounds down below zero too: -0.5 gives -1, where a plain cast would give 0.
    /// </summary>
    static int Cell(float place, float cell) => (int)MathF.Floor(place / cell);

    /// <summary>
    /// Has to match what Write fills: 2 neighbours take 3 + 3 * 2 = 9 texels.
    /// </summary>
    public static int RecordLength(int neighbours) => RecordHead + NeighbourTexels * neighbours;

    static void LinkNeighbours(in UnionMesh mesh, UnionLinks links, float cell, MeshScratch scratch)
    {
        var candidates = links.Candidates;
        var layerCount = FindLayers(candidates, scratch);
        var extent = new Cells(int.MaxValue, int.MaxValue, int.MinValue, int.MinValue);
        foreach (ref var one in candidates)
        {
            var cells = CellsOf(one.bounds, cell);
            // A box of 8 by 8 cells stays, one of 9 by 8 is dropped. It keeps its place in the
            // list, so that indices still fit, but neither widens the grid nor enters a bucket.
            one.dropped = cells.Count > MaxCells;
            if (one.dropped) continue;
            extent = new(
                Math.Min(extent.X0, cells.X0), Math.Min(extent.Y0, cells.Y0), Math.Max(extent.X1, cells.X1), Math.Max(extent.Y1, cells.Y1));
        }
        // Still the wrong way round when all candidates were dropped.
        if (extent.X1 < extent.X0) return;

        // Wide meshes get larger buckets, so that there are never many more of them than glyphs.
        var shift = 0;
        // The loop below ends because columns and rows shrink to 1, and there are no more layers
        // than candidates.
        long Columns(Cells extent) => ((long)extent.X1 - extent.X0 >> shift) + 1;
        long Rows(Cells extent) => ((long)extent.Y1 - extent.Y0 >> shift) + 1;
        while (layerCount * Columns(extent) * Rows(extent) > Math.Max(2 * candidates.Length, 1024)) shift++;
        var (columns, rows) = ((int)Columns(extent), (int)Rows(extent));

        FillBuckets(candidates, scratch, cell, extent, shift, columns, rows, layerCount);
        var starts = scratch.unionBucketStarts.Span;
        for (var bucket = 0; bucket + 1 < starts.Length; bucket++)
        {
            var entries = scratch.unionBucketEntries.Span[starts[bucket]..starts[bucket + 1]];
            for (var i = 0; i < entries.Length; i++)
                for (var k = i + 1; k < entries.Length; k++)
                {
                    ref readonly var a = ref candidates[entries[i]];
                    ref readonly var b = ref candidates[entries[k]];
                    var overlap = a.bounds.Intersect(b.bounds);
                    if (a.dropped || b.dropped || !overlap.HasArea) continue;
                    // Glyphs may share several buckets: they meet in the one where their overlap begins.
                    var corner = CellsOf(overlap, cell).InBuckets(extent, shift);
                    // Undoes the numbering of FillBuckets: with 4 columns and 3 rows, bucket 18 is
                    // x 2, y 1 of layer 1. The overlap's lowest corner lies in both boxes, so just
                    // one shared bucket has it and the pair is tested once.
                    if (corner.X0 == bucket % columns && corner.Y0 == bucket / columns % rows && Unitable(mesh, a, b)) links.Link(entries[i], entries[k]);
                }
        }
    }

    /// <summary>Numbers the layers; those of a text are few.</summary>
    static int FindLayers(ReadOnlySpan<UnionCandidate> candidates, MeshScratch scratch)
    {
        ref var known = ref scratch.unionLayerTable;
        known.FakeClear();
        scratch.unionLayers.SetCount(candidates.Length);
        for (var i = 0; i < candidates.Length; i++)
        {
            // Layers are numbered as they first appear: sequences -1, -1, 2 become 0, 0, 1.
            var layer = known.Span.LastIndexOf(candidates[i].sequence);
            if (layer < 0)
            {
                layer = known.count;
                known.Add(candidates[i].sequence);
            }
            scratch.unionLayers[i] = layer;
        }
        return known.count;
    }

    static void FillBuckets(
        ReadOnlySpan<UnionCandidate> candidates, MeshScratch scratch, float cell, Cells extent, int shift, int columns, int rows, int layerCount)
    {
        // Counts first, then turns the counts into starts, then fills.
        scratch.unionBucketStarts.SetCount(layerCount * columns * rows + 1);
        var starts = scratch.unionBucketStarts.Span;
        starts.Clear();
        Span<int> entries = default;
        for (var pass = 0; pass < 2; pass++)
        {
            // Goes backwards because buckets are filled from their ends, so the indices in each
            // come out rising.
            for (var i = candidates.Length - 1; i >= 0; i--)
            {
                if (candidates[i].dropped) continue;
                var cells = CellsOf(candidates[i].bounds, cell).InBuckets(extent, shift);
                for (var y = cells.Y0; y <= cells.Y1; y++)
                    for (var x = cells.X0; x <= cells.X1; x++)
                    {
                        ref var start = ref starts[columns * (y + rows * scratch.unionLayers[i]) + x];
                        if (pass == 0) start++;
                        else entries[--start] = i;
                    }
            }
            if (pass > 0) break;
            // Turns each count into the end of its bucket, which filling then moves down to the
            // start: 2, 0, 1 and a spare 0 become 2, 2, 3, 3, and finally 0, 2, 2, 3. The spare
            // one stays at the total and closes the last bucket.
            for (var bucket = 1; bucket < starts.Length; bucket++) starts[bucket] += starts[bucket - 1];
            scratch.unionBucketEntries.SetCount(starts[^1]);
            entries = scratch.unionBucketEntries.Span;
        }
    }

    /// <summary>Whether two neighbours of a glyph have a place in common on it.</summary>
    public static bool OverlapOn(in UnionCandidate glyph, in UnionCandidate a, in UnionCandidate b) =>
        BoxInto(a, glyph).Intersect(BoxInto(b, glyph)).Intersect(glyph.fieldBox).HasArea;

    /// <summary>Two glyphs become one shape only when their fields can be compared and they are painted alike where they meet.</summary>
    static bool Unitable(in UnionMesh mesh, in UnionCandidate a, in UnionCandidate b)
    {
        var (kindA, kindB) = (mesh.Uv1[a.baseIdx], mesh.Uv1[b.baseIdx]);
        // Halving and rounding down drops the lowest bit of W: 2 and 3 agree, 1 and 2 do not.
        if (MathF.Floor(kindA.W / 2) != MathF.Floor(kindB.W / 2) || Math.Abs(kindA.Y - kindB.Y) > 1e-5f) return false;
        if (Math.Abs(a.emScale - b.emScale) > a.emScale * 1e-4f) return false;

        var (u, v) = (b.UvOf(a.axisU), b.UvOf(a.axisV));
        var tolerance = 1e-4f * Math.Max(Math.Abs(u.X), Math.Abs(v.Y));
        // One glyph may not be turned, skewed or mirrored against the other, since Map keeps only
        // a scale and an offset for each axis.
        if (!(u.X > 0) || !(v.Y > 0) || Math.Abs(u.Y) > tolerance || Math.Abs(v.X) > tolerance) return false;

        if (!mesh.Uv2.IsEmpty && !NearCoverage(mesh.Uv2[a.baseIdx], mesh.Uv2[b.baseIdx])) return false;
        // Bounds are upright boxes even around turned glyphs, so they can overlap where the fields
        // do not. This has to follow the test of the axes, as BoxInto divides by their scale.
        if (!BoxInto(b, a).Intersect(a.fieldBox).HasArea) return false;
        return a.uniformPaint && b.uniformPaint
            ? a.color == b.color && (mesh.Uv3.IsEmpty || mesh.Uv3[a.baseIdx] == mesh.Uv3[b.baseIdx])
            : PaintAgrees(mesh, a.baseIdx, b.baseIdx);
    }

    static bool NearCoverage(Vector4 a, Vector4 b)
    {
        // The tolerance grows with the value: 1e-5 at 0, 1e-4 at 9. NaN fails.
        for (var i = 0; i < 4; i++)
            if (!(Math.Abs(a[i] - b[i]) <= (Math.Abs(a[i]) + 1) * 1e-5f)) return false;
        return true;
    }

    /// <summary>Whether one gradient runs on over both quads.</summary>
    static bool PaintAgrees(in UnionMesh mesh, int a, int b)
    {
        var origin = mesh.PositionOf(a);
        var (across, up) = (mesh.PositionOf(a + 3) - origin, mesh.PositionOf(a + 1) - origin);
        var area = across.X * up.Y - across.Y * up.X;
        Span<Vector2> places = stackalloc Vector2[4];
        for (var i = 0; i < 4; i++)
        {
            // Finds how far b's corner lies along a's sides, where 0 to 1 is within a. If both are
            // 10 wide and b stands 8 to the right, its corners are at 0.8 and 1.8 across.
            var d = mesh.PositionOf(b + i) - origin;
            places[i] = new Vector2(d.X * up.Y - d.Y * up.X, across.X * d.Y - across.Y * d.X) / area;
        }

        Span<Vector4> first = stackalloc Vector4[4], second = stackalloc Vector4[4];
        for (var i = 0; i < 4; i++)
        {
            var (one, other) = (mesh.Colors[a + i], mesh.Colors[b + i]);
            first[i] = new(one.R, one.G, one.B, one.A);
            second[i] = new(other.R, other.G, other.B, other.A);
        }
        // Colours count from 0 to 255, so 1.5 leaves room for rounding. If red goes from 0 to 100
        // across a, b at 0.8 to 1.8 must go from 80 to 180.
        if (!IsOnePlane(first, second, places, new(1.5f))) return false;
        if (mesh.Uv3.IsEmpty) return true;

        var paintA = mesh.Uv3.Slice(a, 4);
        var paintB = mesh.Uv3.Slice(b, 4);
        if (paintA[0].Z != paintB[0].Z || paintA[0].W != paintB[0].W) return false;
        var largest = Vector4.Zero;
        for (var i = 0; i < 4; i++) largest = Vector4.Max(largest, Vector4.Max(Vector4.Abs(paintA[i]), Vector4.Abs(paintB[i])));
        // The other two channels say what the paint is, and were compared.
        var tolerance = (largest + Vector4.One) * 0.001f;
        return IsOnePlane(paintA, paintB, places, tolerance with { Z = float.MaxValue, W = float.MaxValue });
    }

    /// <summary>Whether the corner values of two quads lie on one plane each.</summary>
    static bool IsOnePlane(ReadOnlySpan<Vector4> a, ReadOnlySpan<Vector4> b, ReadOnlySpan<Vector2> places, Vector4 tolerance)
    {
        // The first quad must be flat itself, because the loop extends its plane from only three
        // corners.
        if (!Within(a[1] + a[3] - a[0] - a[2], tolerance)) return false;
        for (var i = 0; i < 4; i++)
            if (!Within(a[0] + places[i].X * (a[3] - a[0]) + places[i].Y * (a[1] - a[0]) - b[i], tolerance)) return false;
        return true;
    }

    static bool Within(Vector4 difference, Vector4 tolerance) => Vector4.LessThanOrEqualAll(Vector4.Abs(difference), tolerance);
}
