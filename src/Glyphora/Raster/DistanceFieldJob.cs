/*
 * Draws a batch of glyph tiles into memory that the caller provides. Threads call Execute on one
 * shared job and claim tasks through a common counter, so no two of them draw the same tile.
 * Execute clears the tiles that have nothing to draw and passes the others to RasterizeTask of a
 * subclass, with scratch memory as large as its ScratchBytes asks. SplitOutline and SeedQuadratic
 * are building blocks for subclasses. A job serves one batch, as its counter isn't set back.
 */
using System.Runtime.InteropServices;

namespace Halvane;

/// <summary>Draws many tiles on several threads. Nothing it reads may change meanwhile.</summary>
abstract unsafe class DistanceFieldJob
{
    /// <summary>The outlines of all tasks.</summary>
    public required ReadOnlyMemory<GlyphCurveCache.Segment> segments;
    /// <summary>
    /// Task i draws to taskPointers[i], so the two must have the same order and length.
    /// </summary>
    public required ReadOnlyMemory<SdfCore.GlyphTask> tasks;
    /// <summary>Where each task's tile begins.</summary>
    public required nint[] taskPointers;
    /// <summary>Bytes, else half-precision floats.</summary>
    public required bool use8Bit;
    int nextTask;

    // Working memory of each thread, kept for the next tiles.
    [ThreadStatic] static Scratch? threadScratch;
    [ThreadStatic] static SdfCore.MonoSegment[]? monoSegments;

    /// <summary>
    /// Owns one native block, which the collector doesn't see. The finalizer frees it, so
    /// threadScratch has to refer to the object for as long as its memory is in use.
    /// </summary>
    sealed class Scratch(int bytes)
    {
        public readonly int bytes = bytes;
        public readonly byte* memory = (byte*)NativeMemory.AlignedAlloc((nuint)bytes, 64);

        ~Scratch() => NativeMemory.AlignedFree(memory);
    }

    /// <summary>Takes tasks until none is left; several threads do so at once.</summary>
    public void Execute()
    {
        // Increment returns the raised value, hence the minus 1. With 3 tasks and two threads, 0,
        // 1 and 2 are handed out once each; then one thread gets 3, the other 4, and both leave.
        for (int i; (i = Interlocked.Increment(ref nextTask) - 1) < tasks.Length;)
        {
            ref readonly var task = ref tasks.Span[i];
            var destination = (void*)taskPointers[i];
            if (task.alphaWidth < 1 && task.segmentCount == 0)
            {
                SdfCore.ClearTile(destination, task.tileSize, ChannelCount, use8Bit);
                continue;
            }
            var bytes = ScratchBytes(task.tileSize);
            // The block only grows: a smaller tile later reuses the larger one.
            if (threadScratch is null || threadScratch.bytes < bytes) threadScratch = new Scratch(bytes);
            RasterizeTask(task, destination, threadScratch.memory);
        }
    }

    protected virtual int ChannelCount => 1;
    protected abstract int ScratchBytes(int tileSize);
    protected abstract void RasterizeTask(in SdfCore.GlyphTask task, void* destination, byte* scratch);

    protected static int TexelCount(int tileSize) => checked(tileSize * tileSize);

    protected static Span<SdfCore.MonoSegment> SplitOutline(ReadOnlySpan<GlyphCurveCache.Segment> outline)
    {
        // A quadratic turns at most once in y and so gives at most two monotone pieces. The array
        // is reused, so the returned span holds only until the next call on the same thread.
        if (monoSegments is null || monoSegments.Length < 2 * outline.Length) monoSegments = new SdfCore.MonoSegment[Math.Max(256, 2 * outline.Length)];
        return monoSegments.AsSpan(0, SdfCore.YMonotoneSplit(outline, monoSegments));
    }

    /// <summary>What a texel keeps of its nearest point, besides the way there.</summary>
    protected interface INearestPoint
    {
        (float U, float W) Describe(in GlyphCurveCache.Segment segment, float t);
    }

    /// <summary>Gives the texels along a curve their way to it.</summary>
    protected static void SeedQuadratic<TPoint>(
        in GlyphCurveCache.Segment segment, TPoint point, int tileSize, in SdfCore.Transform transform, SdfCore.VectorGrid grid, byte* signs, bool resolved)
        where TPoint : struct, INearestPoint
    {
        var steps = SampleCount(segment, transform.Scale);
        for (var k = 0; k <= steps; k++)
        {
            var t = 1f / steps * k;
            var (x, y) = SdfCore.PointAt(segment, t);
            float sx = (x + transform.OffsetX) * transform.Scale, sy = (y + transform.OffsetY) * transform.Scale;
            // With resolved set, signs isn't read at all.
            if (!resolved && SdfCore.IsInternalSample(tileSize, signs, sx, sy, segment, t)) continue;

            // Texel centres lie at halves: sx = 3.2 gives left = 2, and the columns 2 and 3 with
            // centres 2.5 and 3.5 enclose the sample.
            int left = (int)MathF.Floor(sx - 0.5f), bottom = (int)MathF.Floor(sy - 0.5f);
            for (var cy = bottom; cy <= bottom + 1; cy++)
                for (var cx = left; cx <= left + 1; cx++)
                {
                    if ((uint)cx >= (uint)tileSize || (uint)cy >= (uint)tileSize) continue;
                    var row = grid.Row(cy);
                    var current = row[cx].LengthSquared;
                    // Already within a tenth of a texel, so no closer point is sought.
                    if (current < 0.01f) continue;
                    float px = transform.CenterX(cx), py = transform.CenterY(cy);
                    // The sample is only near the closest point; one step from t brings it closer
                    // for this texel's centre.
                    var nearer = SdfCore.NewtonStep(px, py, segment, t);
                    var (bx, by) = SdfCore.PointAt(segment, nearer);
                    float vx = (bx - px) * transform.Scale, vy = (by - py) * transform.Scale;
                    // Written as a negation so that NaN is rejected too.
                    if (!(vx * vx + vy * vy < current)) continue;
                    (row.vx[cx], row.vy[cx]) = (vx, vy);
                    (row.u[cx], row.w[cx]) = point.Describe(segment, nearer);
                }
        }
    }

    /// <summary>About one sample a texel.</summary>
    static int SampleCount(in GlyphCurveCache.Segment s, float scale)
    {
        // The curve's point at t = 0.5; the two chords through it estimate the length. Chords of 3
        // and 3.5 at scale 2 give 13 steps. At least 1 keeps the caller's division valid.
        float mx = 0.25f * s.p0x + 0.5f * s.p1x + 0.25f * s.p2x, my = 0.25f * s.p0y + 0.5f * s.p1y + 0.25f * s.p2y;
        var length = Length(mx - s.p0x, my - s.p0y) + Length(s.p2x - mx, s.p2y - my);
        return Math.Max(1, (int)MathF.Ceiling(length * scale));
    }

    protected static float Length(float x, float y) => MathF.Sqrt(x * x + y * y);
}
