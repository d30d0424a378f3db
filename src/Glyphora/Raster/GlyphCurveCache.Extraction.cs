/*
 * Turns a glyph into quadratic segments scaled to a height of 1 and appends them to a shared
 * buffer. Decompose fills the thread's RawOutline from the outline source or the font face, or
 * traces a bitmap when a pixel font's glyph has no curves. ExtractWithFace then scales the points,
 * resolves the contours, cuts up lone curves, colours the edges and numbers the contours. These
 * steps depend on their order, because the earlier ones can change the segments and contour ends
 * that the later ones read.
 */
using System.Runtime.InteropServices;

namespace Halvane;

unsafe partial class GlyphCurveCache
{
    const int MaxCurvesPerGlyph = 2048;
    /// <summary>A segment names its contour in one byte.</summary>
    const int MaxContoursPerGlyph = 256;

    /// <summary>One thread's raw outline, larger when a glyph has needed it.</summary>
    sealed class RawOutline
    {
        /// <summary>
        /// Eight floats are set aside for each curve; the first six are the x and y of its three
        /// points.
        /// </summary>
        public float[] curves = new float[MaxCurvesPerGlyph * 8];
        public int[] types = new int[MaxCurvesPerGlyph];
        /// <summary>
        /// Each entry is the index of a contour's last curve, inclusive. Grow leaves this array
        /// alone, as the contour limit is fixed.
        /// </summary>
        public readonly int[] contourEnds = new int[MaxContoursPerGlyph];
        public readonly List<int> contours = [];
        public int curveCount, contourCount, bearingX, bearingY, advanceX, width, height;

        public int Capacity => types.Length;

        /// <summary>
        /// The old contents are dropped, so the outline must be read again afterwards. Both arrays
        /// double together because Capacity, taken from types, also stands for curves.
        /// </summary>
        public void Grow()
        {
            curves = new float[2 * curves.Length];
            types = new int[2 * types.Length];
        }
    }

    /// <summary>
    /// Each thread starts with null here and makes its own on first use.
    /// </summary>
    [ThreadStatic] static RawOutline? rawOutline;
    bool hasLoggedUnreadable;

    /// <summary>Appends the curves of a glyph, drawn with a rented face.</summary>
    public GlyphCurveData ExtractWithFace(nint face, uint glyphIndex, ref PooledBuffer<Segment> output)
    {
        var raw = rawOutline ??= new RawOutline();
        // Nothing has been appended to the output at this point, so an empty glyph adds no
        // segments.
        if (!Decompose(face, glyphIndex, raw)) return Empty(raw);

        ReadOnlySpan<float> curves = raw.curves.AsSpan(0, raw.curveCount * 8);
        // Control points count too, so the box can be larger than the drawn shape: heights 0, 100,
        // 0 reach only 50 on the curve but give a box of 100.
        float minX = float.MaxValue, minY = float.MaxValue, maxX = float.MinValue, maxY = float.MinValue;
        for (var i = 0; i < curves.Length; i += 8)
            for (var point = i; point < i + 6; point += 2)
            {
                (minX, maxX) = (Math.Min(minX, curves[point]), Math.Max(maxX, curves[point]));
                (minY, maxY) = (Math.Min(minY, curves[point + 1]), Math.Max(maxY, curves[point + 1]));
            }

        var height = maxY - minY;
        // Both axes use this scale, which keeps the proportions: a box 300 wide and 600 high ends
        // at x 0.5 and y 1. A flat outline keeps its units instead of being divided by nearly
        // zero.
        var scale = height < 1e-6f ? 1 : 1 / height;
        // The buffer may already hold other glyphs. Contour ends count from here, not from the
        // start of the buffer.
        var segStart = output.count;
        output.SetCount(segStart + raw.curveCount);
        for (var i = 0; i < raw.curveCount; i++)
        {
            var curve = curves.Slice(i * 8, 6);
            output.data[segStart + i] = new Segment
            {
                p0x = (curve[0] - minX) * scale, p0y = (curve[1] - minY) * scale,
                p1x = (curve[2] - minX) * scale, p1y = (curve[3] - minY) * scale,
                p2x = (curve[4] - minX) * scale, p2y = (curve[5] - minY) * scale,
            };
        }

        var contours = raw.contours;
        contours.Clear();
        contours.AddRange(raw.contourEnds.AsSpan(0, raw.contourCount));
        var resolved = ContourUnionBurst.TryResolve(ref output, segStart, contours);
        NormalizeContours(ref output, segStart, contours);
        // Taken only now, since the calls above can resize the buffer and an earlier span could
        // point to old memory.
        var segments = output.Span[segStart..];
        EdgeColoring.ColorAllContours(segments, CollectionsMarshal.AsSpan(contours));
        // The segment index runs on from contour to contour, as each end is inclusive and the next
        // contour starts right after it.
        for (int contour = 0, i = 0; contour < contours.Count; contour++)
            for (; i <= contours[contour]; i++)
            {
                segments[i].contourIndex = (byte)contour;
                if (resolved) segments[i].rasterFlags |= Segment.FlagResolved;
            }

        return new GlyphCurveData
        {
            bboxMinX = minX, bboxMinY = minY, bboxMaxX = maxX, bboxMaxY = maxY,
            bearingX = minX, bearingY = maxY, advanceX = raw.advanceX,
            designWidth = (int)MathF.Round(maxX - minX), designHeight = (int)MathF.Round(maxY - minY),
        };
    }

    /// <summary>
    /// Without curves there is nothing to measure, so the metrics come from the raw outline; a
    /// space still gets its advance.
    /// </summary>
    static GlyphCurveData Empty(RawOutline raw) => new()
    {
        bearingX = raw.bearingX, bearingY = raw.bearingY, advanceX = raw.advanceX, designWidth = raw.width, designHeight = raw.height, isEmpty = true,
    };

    bool Decompose(nint face, uint glyph, RawOutline raw)
    {
        var status = ReadOutline(face, glyph, raw);
        // Room doubles from 2048 to 4096 and so on until the outline fits, and the thread keeps
        // the larger arrays.
        while (status == GlyphoraNative.OutlineTooLarge)
        {
            raw.Grow();
            status = ReadOutline(face, glyph, raw);
        }
        // A failing outline source throws, while a failing font face is logged and yields an empty
        // glyph.
        if (status != 0 && outlineSource is not null)
            throw new InvalidOperationException($"System-font outline extraction failed for glyph {glyph} ({status}).");
        if (status != 0)
        {
            LogOnce(glyph, status);
            return false;
        }
        // A bitmap is traced only if the outline was read without error, has no curves, and comes
        // from a face with a chosen strike.
        return raw.curveCount > 0 || pixelStrike >= 0 && outlineSource is null && TraceStrike(face, glyph, raw);
    }

    int ReadOutline(nint face, uint glyph, RawOutline raw)
    {
        // The arrays stay pinned while the callee writes through the pointers; the counts and
        // metrics go straight into raw.
        fixed (float* curves = raw.curves)
        fixed (int* types = raw.types, ends = raw.contourEnds)
            return outlineSource is null
                ? FT.OutlineDecompose(
                    face, glyph, curves, types, out raw.curveCount, raw.Capacity, ends, out raw.contourCount, MaxContoursPerGlyph,
                    out raw.bearingX, out raw.bearingY, out raw.advanceX, out raw.width, out raw.height)
                : outlineSource.Decompose(
                    face, glyph, curves, types, out raw.curveCount, raw.Capacity, ends, out raw.contourCount, MaxContoursPerGlyph,
                    out raw.bearingX, out raw.bearingY, out raw.advanceX, out raw.width, out raw.height);
    }

    /// <summary>A glyph that can't be read stays invisible, which somebody should hear about: once, for a broken font has thousands.</summary>
    void LogOnce(uint glyph, int status)
    {
        // The exchange returns the old value, so only one of several threads failing at once gets
        // past it.
        if (Interlocked.Exchange(ref hasLoggedUnreadable, true)) return;
        CatZones.raster.MeowError($"Glyph {glyph} of {fontSource?.Identity} has no readable outline ({status}). Further ones of this font are not reported.");
    }

    /// <summary>Takes the outline of a glyph that exists only as a bitmap.</summary>
    bool TraceStrike(nint face, uint glyph, RawOutline raw)
    {
        if (!FT.SelectFixedSize(face, pixelStrike) || !FT.LoadGlyph(face, glyph, FT.LOAD_DEFAULT)) return false;
        var bitmap = FT.GetBitmapData(face);
        if (bitmap.width < 1 || bitmap.height < 1 || bitmap.buffer == 0) return false;
        var (left, top, advance) = (FT.GetGlyphMetrics(face).bearingX, FT.GetBitmapTop(face), FT.GetGlyphMetrics(face).advanceX);

        // Font units per bitmap pixel. The tracer is given the lower left corner: with top 7 and
        // height 9 the bottom lies 2 pixels below the baseline.
        var unit = pixelUnitsPerPixel;
        fixed (float* curves = raw.curves)
        fixed (int* types = raw.types, ends = raw.contourEnds)
            raw.curveCount = PixelContourTracer.Trace(
                (byte*)bitmap.buffer, bitmap.width, bitmap.height, bitmap.pitch, bitmap.pixelMode, curves, types, raw.Capacity,
                unit, unit * left, unit * (top - bitmap.height), ends, out raw.contourCount, MaxContoursPerGlyph);
        if (raw.curveCount <= 0) return false;
        raw.bearingX = (int)MathF.Round(unit * left);
        raw.bearingY = (int)MathF.Round(unit * top);
        // The advance comes in 64ths of a pixel: 640 is 10 pixels, then scaled to font units.
        raw.advanceX = (int)MathF.Round(advance / 64f * unit);
        raw.width = (int)MathF.Round(unit * bitmap.width);
        raw.height = (int)MathF.Round(unit * bitmap.height);
        return true;
    }

    /// <summary>A contour of a single looping curve is cut in three, so that each has corners to colour.</summary>
    internal static void NormalizeContours(ref PooledBuffer<Segment> output, int segStart, List<int> contours)
    {
        var singles = 0;
        // A contour is single when its end equals its start. Ends 0, 4, 5 hold two such contours,
        // so 6 segments become 10 and the ends become 2, 6, 9.
        for (var i = 0; i < contours.Count; i++)
            if (contours[i] == (i == 0 ? 0 : contours[i - 1] + 1)) singles++;
        if (singles == 0) return;

        // The room is added at the end of the buffer, so this glyph must be the last one in it.
        output.SetCount(output.count + 2 * singles);
        var segments = output.Span[segStart..];
        var write = segments.Length;
        // From the last one on, so that nothing is overwritten before it has moved.
        for (var i = contours.Count - 1; i >= 0; i--)
        {
            // Read before the end is rewritten; the previous contour's end still has its old
            // value, because the loop runs backwards.
            var (first, last) = (i == 0 ? 0 : contours[i - 1] + 1, contours[i]);
            contours[i] = write - 1;
            if (first == last)
            {
                write -= 3;
                // The segment is passed by value, so its own slot may be among the three that are
                // written.
                SplitSegmentInThirds(segments[first], segments.Slice(write, 3));
            }
            else
            {
                write -= last - first + 1;
                segments[first..(last + 1)].CopyTo(segments[write..]);
            }
        }
    }

    /// <summary>
    /// Only points are set in the parts; colours, contour numbers and flags must be given
    /// afterwards, as ExtractWithFace does.
    /// </summary>
    static void SplitSegmentInThirds(Segment s, Span<Segment> parts)
    {
        const float third = 0.33333334f;
        var (x1, y1) = SdfCore.PointAt(s, third);
        var (x2, y2) = SdfCore.PointAt(s, 2 * third);
        parts[0] = new() { p0x = s.p0x, p0y = s.p0y, p1x = Mix(s.p0x, s.p1x, third), p1y = Mix(s.p0y, s.p1y, third), p2x = x1, p2y = y1 };
        // The weights 2, 5, 2 over 9 make the middle part follow the same curve. For values 0, 9,
        // 0 it runs from 4 to 4 with control 5 and peaks at 4.5, just as the whole curve does.
        parts[1] = new()
        {
            p0x = x1, p0y = y1, p2x = x2, p2y = y2,
            p1x = (2 * s.p0x + 5 * s.p1x + 2 * s.p2x) / 9, p1y = (2 * s.p0y + 5 * s.p1y + 2 * s.p2y) / 9,
        };
        parts[2] = new() { p0x = x2, p0y = y2, p1x = Mix(s.p1x, s.p2x, 2 * third), p1y = Mix(s.p1y, s.p2y, 2 * third), p2x = s.p2x, p2y = s.p2y };
    }

    static float Mix(float a, float b, float t) => a + (b - a) * t;
}
