/*
 * Tests the geometry between a font's outline and its distance field, without atlas or GPU.
 * Contours turns points into the segments and end indices that the code under test changes in
 * place, and Area measures the outcome, so a test can compare shapes without knowing where a
 * contour starts. The union, the colouring of edges and the cutting of short contours take these
 * segments. The bitmap tracer and the pixel grid are given plain arrays and numbers instead.
 */
using System.Numerics;

namespace Halvane.Tests;

public sealed unsafe class OutlineTests
{
    /// <summary>Closed contours of straight lines.</summary>
    static (PooledBuffer<GlyphCurveCache.Segment> Segments, List<int> Ends) Contours(params Vector2[][] contours)
    {
        PooledBuffer<GlyphCurveCache.Segment> segments = default;
        var ends = new List<int>();
        foreach (var points in contours)
        {
            for (var i = 0; i < points.Length; i++)
            {
                // The control point lies in the middle, which makes the quadratic curve a straight
                // line. The modulo leads the last point back to the first and so closes the
                // contour.
                Vector2 from = points[i], to = points[(i + 1) % points.Length], middle = (from + to) / 2;
                segments.Add(new() { p0x = from.X, p0y = from.Y, p1x = middle.X, p1y = middle.Y, p2x = to.X, p2y = to.Y });
            }
            // An end is the index of the contour's last segment, not one past it: two squares give
            // 3 and 7.
            ends.Add(segments.count - 1);
        }
        return (segments, ends);
    }

    /// <summary>
    /// The corners run counter-clockwise with y upwards, which gives a positive area. Reversed they
    /// give a negative one, as a hole needs.
    /// </summary>
    static Vector2[] Square(float x, float y, float size, bool clockwise = false)
    {
        Vector2[] corners = [new(x, y), new(x + size, y), new(x + size, y + size), new(x, y + size)];
        return clockwise ? [.. corners.Reverse()] : corners;
    }

    /// <summary>
    /// The shoelace sum over start and end points. It skips the control points, so it is exact for
    /// straight sides only, and a hole subtracts itself through its direction.
    /// </summary>
    static float Area(ReadOnlySpan<GlyphCurveCache.Segment> segments)
    {
        float area = 0;
        foreach (var s in segments) area += (s.p0x * s.p2y - s.p0y * s.p2x) / 2;
        return area;
    }

    [Fact]
    public void Overlapping_contours_become_the_outline_of_their_union()
    {
        var (segments, ends) = Contours(Square(0, 0, 0.6f), Square(0.3f, 0.3f, 0.6f));
        Assert.True(ContourUnionBurst.TryResolve(ref segments, 0, ends));
        // Two squares of 0.36 share 0.09, which leaves 0.63. The union has eight corners: three of
        // each square, and the two points where their sides cross.
        Assert.Equal([7], ends);
        Assert.Equal(8, segments.count);
        Assert.Equal(0.63f, Area(segments.Span), 0.0001f);
    }

    public static TheoryData<string, Vector2[][], int[], float> Untouched => new()
    {
        { "apart", [Square(0, 0, 0.3f), Square(0.5f, 0.5f, 0.3f)], [3, 7], 0.18f },
        { "a hole", [Square(0, 0, 1), Square(0.3f, 0.3f, 0.4f, clockwise: true)], [3, 7], 0.84f },
        { "touching at a corner", [Square(0, 0, 0.5f), Square(0.5f, 0.5f, 0.5f)], [3, 7], 0.5f },
    };

    [Theory]
    [MemberData(nameof(Untouched))]
    public void Contours_that_do_not_overlap_stay(string name, Vector2[][] contours, int[] expectedEnds, float area)
    {
        var (segments, ends) = Contours(contours);
        var before = segments.Span.ToArray();
        // True is also the answer when there is nothing to unite. The segments must then come back
        // exactly as they were, not merely with the same shape.
        Assert.True(ContourUnionBurst.TryResolve(ref segments, 0, ends), name);
        Assert.Equal(expectedEnds, ends);
        Assert.Equal(before, segments.Span.ToArray());
        Assert.Equal(area, Area(segments.Span), 0.0001f);
    }

    /// <summary>
    /// Unlike the hole above, these inner contours wind the same way as the outer one. They add
    /// nothing to the filled area, so the union is the outer square of area 1.
    /// </summary>
    public static TheoryData<string, Vector2[][]> Covered => new()
    {
        { "inside, wound the same way", [Square(0, 0, 1), Square(0.3f, 0.3f, 0.4f)] },
        { "repeated", [Square(0, 0, 1), Square(0, 0, 1)] },
    };

    [Theory]
    [MemberData(nameof(Covered))]
    public void A_contour_covered_by_another_goes(string name, Vector2[][] contours)
    {
        var (segments, ends) = Contours(contours);
        Assert.True(ContourUnionBurst.TryResolve(ref segments, 0, ends), name);
        Assert.Equal([3], ends);
        Assert.Equal(1, Area(segments.Span), 0.0001f);
    }

    [Fact]
    public void A_letter_that_crosses_itself_by_a_hair_stays_when_others_are_united()
    {
        const float hair = 0.00002f;
        // The last side comes down from (0, 1) to just below zero and crosses the side along y = 0
        // at the origin. That cuts off a loop only a hair wide, which is too small to show in the
        // area.
        Vector2[] letter = [new(0, -hair), new(-hair, -hair), new(-hair, 0), new(1, 0), new(1, 1), new(0, 1)];
        var (segments, ends) = Contours(letter, Square(2, 0, 0.6f), Square(2.3f, 0.3f, 0.6f));
        Assert.True(ContourUnionBurst.TryResolve(ref segments, 0, ends));
        // The letter counts 1 and the two squares beside it unite to 0.63. A letter damaged by its
        // tiny loop would miss the sum.
        Assert.Equal(1.63f, Area(segments.Span), 0.0001f);
    }

    [Fact]
    public void Many_segments_are_united_too()
    {
        Vector2[] Circle(float x) =>
            [.. Enumerable.Range(0, 100).Select(i => new Vector2(x + 0.4f * MathF.Cos(i * MathF.Tau / 100), 0.5f + 0.4f * MathF.Sin(i * MathF.Tau / 100)))];
        var (segments, ends) = Contours(Circle(0.4f), Circle(0.8f));
        Assert.True(ContourUnionBurst.TryResolve(ref segments, 0, ends));
        Assert.Single(ends);
        // Each circle covers about 0.5024. With radius 0.4 and centres 0.4 apart the shared lens
        // is 0.1965, taken off once.
        Assert.Equal(2 * 0.5024f - 0.1965f, Area(segments.Span), 0.001f);
    }

    [Fact]
    public void The_edges_of_a_corner_differ_in_colour()
    {
        var (square, ends) = Contours(Square(0, 0, 1));
        EdgeColoring.ColorAllContours(square.Span, [.. ends]);
        // The masks are bits: 1 red, 2 green, 4 blue. Edges that meet share exactly one channel,
        // as 5 and 3 share red, and 3 and 6 share green.
        Assert.Equal([5, 3, 6, 3], square.Span.ToArray().Select(segment => (int)segment.channelMask)); // magenta, yellow, cyan, yellow

        // A drop: one sharp corner, at its first point.
        var drop = Enumerable.Range(0, 7).Select(i => i == 0 ? new Vector2(0, 3) : Rotate(new(0, 1), -MathF.PI / 2 * 0.6f + i * -0.62f)).ToArray();
        var (segments, dropEnds) = Contours(drop);
        // Bend the sides so that only the tip is a corner.
        for (var i = 0; i < 7; i++)
        {
            // The direction at a point runs from its predecessor to its successor; p + 6 is p - 1
            // modulo 7.
            var tangents = Enumerable.Range(0, 7).Select(p => Vector2.Normalize(drop[(p + 1) % 7] - drop[(p + 6) % 7])).ToArray();
            ref var s = ref segments.data[i];
            var length = Vector2.Distance(drop[i], drop[(i + 1) % 7]) / 2;
            // The control point of a round side is where the tangents of both its ends cross, so
            // neighbours join without a corner. The sides next to the tip follow only the tangent
            // at their far end, which leaves the tip sharp.
            var control = i == 6 ? drop[6] + tangents[6] * length : i == 0 ? drop[1] - tangents[1] * length : Meet(drop[i], tangents[i], drop[i + 1], tangents[i + 1]);
            (s.p1x, s.p1y) = (control.X, control.Y);
        }
        EdgeColoring.ColorAllContours(segments.Span, [.. dropEnds]);
        // With a single corner the contour is split into three runs, magenta, white and yellow.
        // White joins either colour smoothly, and at the tip yellow meets magenta with only red in
        // common.
        Assert.Equal([5, 5, 7, 7, 7, 3, 3], segments.Span.ToArray().Select(segment => (int)segment.channelMask));

        static Vector2 Rotate(Vector2 v, float angle) => Vector2.Transform(v, Matrix3x2.CreateRotation(angle));
        static Vector2 Meet(Vector2 a, Vector2 da, Vector2 b, Vector2 db)
        {
            // The distance along da, as a ratio of cross products. The directions must not be
            // parallel, or the divisor is zero.
            var t = ((b.X - a.X) * db.Y - (b.Y - a.Y) * db.X) / (da.X * db.Y - da.Y * db.X);
            return a + da * t;
        }
    }

    [Fact]
    public void A_contour_of_one_curve_is_cut_in_three()
    {
        // The single point only makes room for one segment at index 4, which the loop replaces
        // below.
        var (segments, _) = Contours(Square(0, 0, 1), [new(2, 2)], Square(3, 3, 1));
        var loop = new GlyphCurveCache.Segment { p0x = 9, p1y = 9, p2x = 9 };
        segments.data[4] = loop;
        var ends = new List<int> { 3, 4, 8 };
        GlyphCurveCache.NormalizeContours(ref segments, 0, ends);
        Assert.Equal([3, 6, 10], ends);
        // The middle third runs from t = 1/3 to 2/3. Its control point weighs the ends with 2/9
        // each and the old control point with 5/9: x is 9 * 4/9 = 4 and y is 9 * 5/9 = 5.
        Assert.Equal((4f, 5f), (segments.data[5].p1x, segments.data[5].p1y));
        // The pieces still start and end at 9, and the square behind them has moved back by two
        // places.
        Assert.Equal((9f, 9f, 3f), (segments.data[4].p0x, segments.data[6].p2x, segments.data[7].p0x));
    }

    [Theory]
    [InlineData("##", "##", new[] { 3 }, 4f)]
    [InlineData(".#", "#.", new[] { 3, 7 }, 2f)] // they meet at a corner and stay apart
    [InlineData("###", "#.#", new[] { 7 }, 5f)]
    [InlineData("###\n#.#\n###", "", new[] { 3, 7 }, 8f)]
    public void A_bitmap_is_traced_along_its_pixels(string top, string bottom, int[] expectedEnds, float area)
    {
        var rows = $"{top}\n{bottom}".TrimEnd().Split('\n');
        // The leftmost pixel is the highest bit, so "#.#" becomes 128 + 32 = 160. One byte holds a
        // row, which limits these pictures to eight pixels across.
        var bits = rows.Select(row => (byte)row.Select((pixel, x) => pixel == '#' ? 128 >> x : 0).Sum()).ToArray();
        float* curves = stackalloc float[64 * 8];
        int* types = stackalloc int[64], ends = stackalloc int[8];
        int count, contours;
        fixed (byte* first = bits)
            count = PixelContourTracer.Trace(first, rows[0].Length, rows.Length, 1, FT.PIXEL_MODE_MONO, curves, types, 64, 10, 0, 0, ends, out contours, 8);
        Assert.Equal(expectedEnds, new ReadOnlySpan<int>(ends, contours).ToArray());
        float traced = 0;
        // A curve takes eight floats, with its start at 0 and 1 and its end at 4 and 5. Pixels are
        // traced 10 units wide, so the shoelace sum is divided by 2 * 100 to count pixels; the
        // ring gives 9 - 1 = 8.
        for (var i = 0; i < count; i++) traced += (curves[i * 8] * curves[i * 8 + 5] - curves[i * 8 + 1] * curves[i * 8 + 4]) / 200;
        Assert.Equal(area, traced);
    }

    [Fact]
    public void Coordinates_are_on_a_grid_when_all_but_a_few_are()
    {
        // Twenty of the thousand values are off the grid, which is still accepted; the 21st, set
        // below, is too many. A grid of 250 fails because the odd multiples of 125 miss it.
        float[] coordinates = [.. Enumerable.Range(0, 1000).Select(i => i < 20 ? 60f : i % 9 * 125f)];
        Assert.True(PixelGrid.OnGrid(coordinates, 125));
        Assert.False(PixelGrid.OnGrid(coordinates, 250));
        coordinates[20] = 60;
        Assert.False(PixelGrid.OnGrid(coordinates, 125));
        Assert.Equal(0, PixelGrid.Detect(FileFontSource.OpenFile(TestFonts.Regular), 0, 2048));

        PixelGrid.Place(640, 800, 100, 8, out var width, out var height, out var rim, out var tile);
        Assert.Equal((6, 8, 4, 64), (width, height, rim, tile));
        PixelGrid.Place(100, 25000, 100, 16, out _, out height, out rim, out tile);
        // 250 cells and a rim of 3 on both sides fill the tile of 256 exactly.
        Assert.Equal((250, 3, 256), (height, rim, tile));
    }
}
