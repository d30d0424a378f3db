/*
 * Compares the pool's drawings of colour glyphs with those of SkiaSharp and checks bounds,
 * parallel batches and the codes for effect room. Tests build a font in memory in which chosen
 * glyphs of the bold test font get a painting, and hand it to a ColorGlyphRendererPool. Draw lets
 * Skia paint the same font bytes into a bitmap of the same size and origin, so that the pixels can
 * be compared one by one. Pictures are released after their pixels have been read.
 */
using SkiaSharp;
using static Halvane.Tests.PaintedFont;

namespace Halvane.Tests;

public sealed class ColorGlyphTests
{
    const int Size = 96;
    /// <summary>
    /// The numbers are the composite modes of the COLR table. Clear and Luminosity are its first
    /// and last, which the loop in Paints relies on.
    /// </summary>
    const byte SourceIn = 5, Clear = 0, SourceOver = 3, Luminosity = 27;

    static readonly Stop[] s_rainbow = [new(0, 0), new(0.5f, 2, 0.6f), new(1, 1)];

    /// <summary>"O" as the font has it, "H" and "I" as parts.</summary>
    static ushort GlyphOf(char character)
    {
        // FreeType must be initialised before a face is opened, and theory data may be built
        // before any test has done so.
        Assert.True(FT.Initialize());
        using var face = FreeTypeFace.TryCreate(FileFontSource.OpenFile(TestFonts.Bold), 0)!;
        return (ushort)FT.GetCharIndex(face.Pointer, character);
    }

    /// <summary>
    /// Nine named paintings plus one for each mode from 1 to 27. In the last named one, clearing
    /// "I" against "O" yields an empty layer, and laying it over "H" must leave "H" whole; a Clear
    /// that reached beyond its own group would wipe it out.
    /// </summary>
    public static TheoryData<string, byte[]> Paints()
    {
        var (o, h, i) = (GlyphOf('O'), GlyphOf('H'), GlyphOf('I'));
        var letters = Composite(SourceOver, Glyph(o, Solid(0)), Glyph(h, Solid(3)));
        var paints = new TheoryData<string, byte[]>
        {
            { "solid", Glyph(o, Solid(1, 0.5f)) },
            { "linear, the colours across a slanted side", Glyph(o, Linear(0, 200, 0, 1400, 0, 200, 900, s_rainbow)) },
            { "linear, mirrored", Glyph(h, Linear(2, 200, 0, 600, 0, 200, 900, s_rainbow)) },
            { "radial with two circles", Glyph(h, Radial(1, 500, 500, 100, 700, 700, 500, s_rainbow)) },
            { "sweep", Glyph(o, Sweep(800, 730, 30, 330, s_rainbow)) },
            { "turned, moved and skewed", Rotate(20, Move(300, -200, Skew(15, 5, Glyph(h, Solid(2))))) },
            { "a gradient that moves within its shape", Glyph(h, Scale(0.5f, 1.5f, Rotate(30, Linear(0, 200, 0, 1400, 0, 200, 900, s_rainbow)))) },
            { "made lighter as a whole", Composite(SourceIn, letters, Solid(0, 0.4f)) },
            { "cut out without hurting what lies below", Composite(SourceOver, Composite(Clear, Glyph(i, Solid(0)), Glyph(o, Solid(1))), Glyph(h, Solid(2))) },
        };
        // The two shapes overlap in part and their colours are partly transparent, so a mode meets
        // source alone, backdrop alone and both together.
        var (rainbow, faint) = (Glyph(o, Linear(0, 200, 0, 1400, 0, 200, 900, s_rainbow)), Glyph(h, Linear(0, 200, 0, 1400, 900, 200, 900, new(0, 3, 0.8f), new(1, 2, 0.5f))));
        // Starts after Clear, since an empty picture would fail the test's demand for drawn
        // pixels.
        for (var mode = Clear + 1; mode <= Luminosity; mode++)
            paints.Add($"combined in way {mode}", Composite((byte)mode, rainbow, faint));
        return paints;
    }

    [Theory]
    [MemberData(nameof(Paints))]
    public void A_painted_glyph_looks_as_another_painter_draws_it(string name, byte[] paint)
    {
        var glyph = GlyphOf('O');
        var font = PaintedFont.Create(File.ReadAllBytes(TestFonts.Bold), new() { [glyph] = paint });
        using var pool = new ColorGlyphRendererPool(new ArrayFontSource(font), 0, Size, canRenderCOLRv1: true);
        var picture = Assert.Single(pool.RenderGlyphsBatch([glyph], Size, allowParallel: false));
        // Scale 1 matters because Draw uses the picture's size and bearings as they are. The flag
        // shows that the painting was used and not the plain outline.
        Assert.Equal((1, true), (picture.renderScale, picture.renderedByCOLRv1));

        using var expected = Draw(font, glyph, picture);
        // The count comes from the picture's size, not from the length of its pixel array.
        var (difference, drawn, count) = (0.0, 0, picture.width * picture.height * 4);
        for (var i = 0; i < count; i++)
        {
            difference += Math.Abs(picture.rgbaPixels![i] - expected.Bytes[i]);
            // Every fourth byte is alpha, so this counts the pixels that aren't fully transparent.
            if (i % 4 == 3 && picture.rgbaPixels[i] > 0) drawn++;
        }
        picture.Release();
        // Two empty pictures would agree perfectly, so a minimum of drawn pixels is asked for
        // first.
        Assert.True(drawn > 300, $"\"{name}\" is nearly empty.");
        // The mean over all channel bytes may reach 1.5 of 255, which leaves room for the two
        // painters' different smoothing of edges.
        Assert.True(difference / count < 1.5, $"\"{name}\" differs by {difference / count:F2}.");
    }

    [Fact]
    public void A_glyph_that_hangs_below_the_line_is_drawn_whole_though_its_font_tells_no_bounds()
    {
        var (o, h) = (GlyphOf('O'), GlyphOf('H'));
        // Both glyphs paint the outline of "H", the second 300 units to the left and 500 down, so
        // any ink it lacks was cut off.
        var font = PaintedFont.Create(File.ReadAllBytes(TestFonts.Bold), new() { [o] = Glyph(h, Solid(1)), [h] = Move(-300, -500, Glyph(h, Solid(1))) });
        using var pool = new ColorGlyphRendererPool(new ArrayFontSource(font), 0, Size, canRenderCOLRv1: true);
        var pictures = pool.RenderGlyphsBatch([o, h], Size, allowParallel: false);
        var (onLine, below) = (Measure(pictures[0]), Measure(pictures[1]));
        ColorFontCore.RenderedGlyphData.Release(pictures);
        Assert.InRange(below.Ink / onLine.Ink, 0.99, 1.01);
        // 2048 units make an em.
        Assert.Equal(onLine.Top - 500f * Size / 2048, below.Top, 1f);

        static (double Ink, float Top) Measure(ColorFontCore.RenderedGlyphData picture)
        {
            var alphas = Enumerable.Range(0, picture.width * picture.height).Select(i => picture.rgbaPixels![i * 4 + 3]).ToArray();
            // The first index with ink divided by the width is its row. Bearings count upwards and
            // rows downwards, so the row is subtracted.
            return (alphas.Sum(alpha => (double)alpha), picture.bearingY - Array.FindIndex(alphas, alpha => alpha > 0) / picture.width);
        }
    }

    /// <summary>
    /// The caller owns the bitmap and must dispose it.
    /// </summary>
    static SKBitmap Draw(byte[] font, ushort glyph, in ColorFontCore.RenderedGlyphData place)
    {
        var bitmap = new SKBitmap(new SKImageInfo(place.width, place.height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var data = SKData.CreateCopy(font);
        using var typeface = SKTypeface.FromData(data);
        // Hinting is off because it would shift outlines to the pixel grid and spoil the
        // comparison.
        using var sized = new SKFont(typeface, Size) { Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None, Subpixel = true };
        using var canvas = new SKCanvas(bitmap);
        using var builder = new SKTextBlobBuilder();
        // The run is filled with the glyph's index directly, so no character mapping is involved.
        builder.AllocateRun(sized, 1, 0, 0).Glyphs[0] = glyph;
        using var blob = builder.Build();
        using var paint = new SKPaint { IsAntialias = true };
        // Canvas rows grow downwards, so the baseline lies bearingY below the top edge and the
        // glyph's origin bearingX left of the picture's edge.
        canvas.DrawText(blob, -place.bearingX, place.bearingY, paint);
        return bitmap;
    }

    [Fact]
    public void Many_glyphs_are_drawn_side_by_side_and_the_pool_ends_once()
    {
        var font = PaintedFont.Create(File.ReadAllBytes(TestFonts.Bold), new() { [GlyphOf('O')] = Glyph(GlyphOf('O'), Solid(1)) });
        var pool = new ColorGlyphRendererPool(new ArrayFontSource(font), 0, Size, canRenderCOLRv1: true);
        // Index 0 is put in front and a space at the end, two glyphs that yield no pixels. "O" and
        // "H" appear twice, so a batch also holds duplicates.
        var glyphs = "OHamburgefonstivOHamburgefonstiv ".Select(character => (uint)GlyphOf(character)).Prepend(0u).ToArray();
        var together = pool.RenderGlyphsBatch(glyphs, Size, allowParallel: true);
        var alone = pool.RenderGlyphsBatch(glyphs, Size, allowParallel: false);
        Assert.False(together[0].HasPixels);
        Assert.False(together[^1].HasPixels);
        // Places 1 to 3 are "O", "H" and "a", of which "O" alone has a painting.
        Assert.Equal([true, false, false], together[1..4].Select(picture => picture.renderedByCOLRv1));
        for (var i = 0; i < glyphs.Length; i++)
        {
            var bytes = together[i].width * together[i].height * 4;
            Assert.Equal((alone[i].width, alone[i].bearingY, alone[i].advanceX), (together[i].width, together[i].bearingY, together[i].advanceX));
            // The serial batch is the measure: working in parallel must not change a single byte.
            Assert.True(alone[i].rgbaPixels.AsSpan(0, bytes).SequenceEqual(together[i].rgbaPixels.AsSpan(0, bytes)));
        }
        ColorFontCore.RenderedGlyphData.Release(together);
        ColorFontCore.RenderedGlyphData.Release(alone);
        pool.Dispose();
        Assert.Throws<ObjectDisposedException>(() => pool.RenderGlyphsBatch(glyphs, Size, allowParallel: false));
    }

    /// <summary>
    /// A code is rounded up, so decoding it gives at least the extent asked for, up to the limit of
    /// 0.5; an extent of 3 ends at 255. Even a negative extent gets code 1, which keeps it apart
    /// from the 0 of a glyph nobody asked about.
    /// </summary>
    [Theory]
    [InlineData(-1, 1, 0)]
    [InlineData(0.015f, 9, 0)]
    [InlineData(0.05f, 27, 1)]
    [InlineData(0.2f, 103, 2)]
    [InlineData(0.4f, 205, 3)]
    [InlineData(3, 255, 3)]
    public void An_effect_asks_for_enough_room_around_a_glyph(float extent, int code, int tier)
    {
        Assert.Equal(code, ColorGlyphField.Encode(extent));
        Assert.True(ColorGlyphField.Decode((byte)code) >= Math.Min(extent, 0.5f));
        Assert.Equal(tier, ColorGlyphField.TierFor((byte)code, 1));

        byte[] codes = [0, 200, 0];
        // The numbers are a start and an end that isn't included, cut to the array: -4 to 2
        // reaches places 0 and 1. A larger code already there stays, so 103 leaves the 200 while
        // 205 replaces it.
        ColorGlyphField.Request(codes, -4, 2, extent);
        // Ends before it starts, so place 2 stays 0.
        ColorGlyphField.Request(codes, 2, 1, extent);
        Assert.Equal([code, Math.Max(code, 200), 0], codes.Select(value => (int)value));
    }
}
