/*
 * Checks the texels of distance field tiles against distances worked out independently from the
 * font's outlines. Extract gets a glyph's segments and task as the library prepares them, Draw
 * runs a job on them, and FindEdge builds the expected shape straight from FreeType. A texel holds
 * 0.5 on the edge, less inside and more outside, measured in em and limited to 0..1. Both sides
 * use coordinates in which the glyph's lower left corner is the origin and its height is 1.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Halvane.Tests;

public sealed unsafe class DistanceFieldTests
{
    const int TileSize = 48;

    static readonly FontSource s_variable = FileFontSource.OpenFile(TestFonts.Variable);

    /// <summary>Draws one task and returns its texels, one float a channel.</summary>
    static float[] Draw(GlyphCurveCache.Segment[] outline, SdfCore.GlyphTask task, bool msdf, bool use8Bit = false, byte[]? alpha = null)
    {
        task.tileSize = TileSize;
        task.segmentCount = outline.Length;
        var channels = msdf ? 4 : 1;
        // One byte a channel in 8-bit form, otherwise two for a Half.
        var texels = new byte[TileSize * TileSize * channels * (use8Bit ? 1 : 2)];
        // The job gets a bare address, so the array must stay pinned until Execute has returned.
        fixed (byte* first = texels)
        {
            DistanceFieldJob job = msdf
                ? new MsdfJob { segments = outline, tasks = new[] { task }, taskPointers = [(nint)first], use8Bit = use8Bit }
                : new SdfJob { segments = outline, alpha = alpha, tasks = new[] { task }, taskPointers = [(nint)first], use8Bit = use8Bit };
            job.Execute();
        }
        // Both forms come back on the same scale, so their results can be compared directly.
        return use8Bit ? [.. texels.Select(texel => texel / 255f)] : [.. MemoryMarshal.Cast<byte, Half>(texels).ToArray().Select(texel => (float)texel)];
    }

    static (GlyphCurveCache.Segment[] Outline, SdfCore.GlyphTask Task) Extract(int character, float pad)
    {
        FT.Initialize();
        using var face = FreeTypeFace.TryCreate(s_variable, 0)!;
        using var cache = new GlyphCurveCache(face.Pointer, s_variable, 0);
        PooledBuffer<GlyphCurveCache.Segment> output = default;
        var rented = cache.RentFace(null);
        var data = cache.ExtractWithFace(rented, FT.GetCharIndex(rented, (uint)character), ref output);
        cache.ReturnFace(rented);
        // The segments are copied out of the pooled buffer. The font has 2048 units to the em, so
        // glyphH is the glyph's height in em.
        return (output.Span.ToArray(), new() { aspect = GlyphAtlas.ComputeAspect(data), glyphH = data.designHeight / 2048f, padNorm = pad });
    }

    /// <summary>The visible edge of a glyph as short lines, straight from the font: one side is filled and the other isn't.</summary>
    static (List<(Vector2 From, Vector2 To)> Edge, Func<Vector2, bool> IsInside) FindEdge(int character)
    {
        using var face = FreeTypeFace.TryCreate(s_variable, 0)!;
        // A curve takes eight floats, of which the first six are its three points. Point 4 is the
        // second point of the second curve and is read at 1 * 8 + 1 * 2 = 10 and 11.
        var curves = new float[2048 * 8];
        int count;
        fixed (float* first = curves)
        fixed (int* types = new int[2048], ends = new int[256])
            FT.OutlineDecompose(face.Pointer, FT.GetCharIndex(face.Pointer, (uint)character), first, types, out count, 2048, ends, out _, 256, out _, out _, out _, out _, out _);
        var points = Enumerable.Range(0, count * 3).Select(i => new Vector2(curves[i / 3 * 8 + i % 3 * 2], curves[i / 3 * 8 + i % 3 * 2 + 1])).ToArray();
        var origin = points.Aggregate(Vector2.Min);
        var height = points.Max(point => point.Y) - origin.Y;
        var lines = new List<(Vector2 From, Vector2 To)>();
        for (var i = 0; i < count; i++)
        {
            // Interpolating twice between the three points gives the point of a quadratic curve at
            // t, which is then moved and scaled to height 1.
            Vector2 At(float t) => (Vector2.Lerp(Vector2.Lerp(points[i * 3], points[i * 3 + 1], t), Vector2.Lerp(points[i * 3 + 1], points[i * 3 + 2], t), t) - origin) / height;
            for (var k = 0; k < 40; k++) lines.Add((At(k / 40f), At((k + 1) / 40f)));
        }

        bool IsInside(Vector2 at)
        {
            var winding = 0;
            // Counts lines crossed to the right, up as 1 and down as -1. An end exactly at this
            // height belongs to one side only, so a corner isn't counted twice, and a level line
            // never gets as far as the division.
            foreach (var (from, to) in lines)
                if (from.Y <= at.Y != to.Y <= at.Y && from.X + (at.Y - from.Y) / (to.Y - from.Y) * (to.X - from.X) > at.X) winding += from.Y < to.Y ? 1 : -1;
            // Where contours overlap the winding is 2 or -2, which still counts as filled.
            return winding != 0;
        }
        var edge = new List<(Vector2, Vector2)>();
        foreach (var (from, to) in lines)
        {
            // A line without length has no direction, and normalising it would give NaN.
            if (from == to) continue;
            var normal = Vector2.Normalize(new(from.Y - to.Y, to.X - from.X)) * 0.0005f;
            var middle = (from + to) / 2;
            // Steps a little to either side. Lines buried in an overlap have filled ground on both
            // sides and are no visible edge.
            if (IsInside(middle + normal) != IsInside(middle - normal)) edge.Add((from, to));
        }
        return (edge, IsInside);
    }

    /// <summary>
    /// Projects the point onto the line and stops at its ends. The ends must differ, or this
    /// divides by zero; FindEdge has dropped such lines.
    /// </summary>
    static float DistanceTo(Vector2 from, Vector2 to, Vector2 at) =>
        Vector2.Distance(at, Vector2.Lerp(from, to, Math.Clamp(Vector2.Dot(at - from, to - from) / (to - from).LengthSquared(), 0, 1)));

    [Theory]
    [InlineData('t')] // two overlapping contours
    [InlineData('8')]
    [InlineData('Ø')]
    [InlineData('W')]
    [InlineData('.')]
    public void Each_texel_holds_its_distance_to_the_visible_edge(int character)
    {
        var (outline, task) = Extract(character, pad: 0.2f);
        Assert.All(outline, segment => Assert.Equal(GlyphCurveCache.Segment.FlagResolved, segment.rasterFlags));
        // TileTransform needs the tile size, which Draw sets only later.
        task.tileSize = TileSize;
        var transform = SdfCore.TileTransform(task);
        var band = SdfCore.ComputeBand(task, transform);
        var (edge, isInside) = FindEdge(character);
        var plain = Draw(outline, task, msdf: false);
        var multi = Draw(outline, task, msdf: true);

        // Only the band is compared, the part of the tile the glyph and its surroundings reach.
        for (var y = band.YMin; y <= band.YMax; y++)
            for (var x = band.XMin; x <= band.XMax; x++)
            {
                var at = new Vector2(transform.CenterX(x), transform.CenterY(y));
                var distance = edge.Min(line => DistanceTo(line.From, line.To, at));
                // Distances are in glyph heights, and glyphH turns them into em: 0.25 outside a
                // glyph 0.8 em high gives 0.5 + 0.25 * 0.8 = 0.7.
                var expected = Math.Clamp(0.5f + (isInside(at) ? -distance : distance) * task.glyphH, 0, 1);
                var texel = y * TileSize + x;
                Assert.Equal(expected, plain[texel], 0.002f);
                // The fourth channel holds the plain distance beside the three that form the
                // median.
                Assert.Equal(expected, multi[texel * 4 + 3], 0.005f);
                // The median may be off beyond corners, but never on the wrong side.
                var median = multi.AsSpan(texel * 4, 3).ToArray().Order().ElementAt(1);
                // So close to the edge, rounding may tip the side either way, so those texels are
                // passed over.
                if (Math.Abs(expected - 0.5f) > 0.002f) Assert.Equal(expected < 0.5f, median < 0.5f);
            }
        Assert.Equal(1, plain[0]);
        var coarse = Draw(outline, task, msdf: false, use8Bit: true);
        // A step of 8 bits is 1/255, so rounding costs up to 0.002, just below the tolerance.
        Assert.All(coarse.Zip(plain), pair => Assert.Equal(pair.Second, pair.First, 0.0025f));
    }

    [Fact]
    public void A_silhouette_is_measured_from_half_opacity()
    {
        // A soft disc of radius 12 in a mask of 32 texels.
        byte[] alpha = [.. Enumerable.Range(0, 1024).Select(i => (byte)(Math.Clamp(12.5f - Vector2.Distance(new(i % 32, i / 32), new(15.5f)), 0, 1) * 255))];
        var task = new SdfCore.GlyphTask { tileSize = TileSize, aspect = 1, glyphH = 1, padNorm = 0.1f, alphaWidth = 32, alphaHeight = 32 };
        var transform = SdfCore.TileTransform(task);
        var field = Draw([], task, msdf: false, alpha: alpha);
        for (var y = 6; y < TileSize - 6; y++)
            for (var x = 6; x < TileSize - 6; x++)
            {
                // The mask is 32 texels wide, which makes the radius 12 / 32 = 0.375. The middle
                // of the disc would hold 0.5 - 0.375 = 0.125.
                var distance = Vector2.Distance(new(transform.CenterX(x), transform.CenterY(y)), new(0.5f)) - 12 / 32f;
                Assert.Equal(0.5f + distance, field[y * TileSize + x], 0.02f);
            }
    }

    [Fact]
    public void Nothing_to_draw_is_far_outside()
    {
        // With neither segments nor a mask the tile must still be filled: a texel left at 0 would
        // read as deep inside.
        Assert.All(Draw([], new() { aspect = 1, glyphH = 1 }, msdf: false), texel => Assert.Equal(1, texel));
        Assert.All(Draw([], new() { aspect = 1, glyphH = 1 }, msdf: true, use8Bit: true), texel => Assert.Equal(1, texel));
    }

    [Fact]
    public void A_glyph_stands_in_the_middle_of_its_tile_and_a_pixel_font_on_whole_texels()
    {
        // At this scale the tile spans 64 / 55.41 = 1.155 glyph heights. Centring leaves (1.155 -
        // 0.5) / 2 = 0.3275 at the sides and (1.155 - 1) / 2 = 0.0775 above and below.
        var (scale, offsetX, offsetY) = SdfCore.TileTransform(64, 0.5f, 0.06f, 0, 0);
        Assert.Equal(55.41f, scale, 0.01f);
        Assert.Equal(0.3275f, offsetX, 0.0001f);
        Assert.Equal(0.0775f, offsetY, 0.0001f);
        Assert.Equal(new SdfCore.Transform(8, 0.5f, 0.5f), SdfCore.TileTransform(64, 0.75f, 0.5f, 8, 4));
        // One of the 8 rows is 0.8 / 8 = 0.1 em high, and the bias is a twentieth of that.
        Assert.Equal(0.005f, SdfCore.TieBiasEm(new() { gridHeight = 8, glyphH = 0.8f }), 0.0001f);
    }

    [Fact]
    public void Half_precision_rounds_like_the_number_it_stands_for()
    {
        for (var i = 0; i <= 4000; i++)
        {
            var value = i / 4000f;
            // A Half keeps 11 significant bits, so rounding is off by at most about 0.0005 of the
            // value. Near zero its steps are fixed, and 3e-8 covers half of one.
            Assert.Equal(value, (float)BitConverter.UInt16BitsToHalf(SdfCore.EncodeHalf(value)), value * 0.0005f + 3e-8f);
        }
        // A million is beyond the largest Half, 65504, and becomes infinity; NaN stays NaN.
        Assert.Equal([0x3C00, 0xC000, 0x7C00, 0x7E00], new[] { 1f, -2f, 1e6f, float.NaN }.Select(value => (int)SdfCore.EncodeHalf(value)));
    }
}
