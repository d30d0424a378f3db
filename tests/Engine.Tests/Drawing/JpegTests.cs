/*
 * Compares the engine's JPEG reading with Skia's and checks how damaged files are refused. One
 * test draws a gradient, encodes it with Skia and compares each pixel of both decoders; the others
 * use a small embedded file, whole, cut short or altered. Skia counts rows from the top and
 * Picture from the bottom, so the comparison turns the rows over. Colours may differ slightly,
 * since decoders round differently.
 */
using SkiaSharp;
using Zarnock.Engine.Drawing;

namespace Zarnock.Engine.Tests.Drawing;

public sealed class JpegTests
{
    /// <summary>20 × 12 pixels from red at the top to blue, which get clearer as the file goes on.</summary>
    const string InSeveralPasses =
        "/9j/4AAQSkZJRgABAQAAAQABAAD/2wBDAAUDBAQEAwUEBAQFBQUGBwwIBwcHBw8LCwkMEQ8SEhEPERETFhwXExQaFRERGCEYGh0dHx8fExciJCIeJBweHx7/2wBDAQUFBQcGBw4ICA4e"
        + "FBEUHh4eHh4eHh4eHh4eHh4eHh4eHh4eHh4eHh4eHh4eHh4eHh4eHh4eHh4eHh4eHh4eHh7/wgARCAAMABQDAREAAhEBAxEB/8QAFgABAQEAAAAAAAAAAAAAAAAAAAUG/8QAFgEBAQEA"
        + "AAAAAAAAAAAAAAAAAAcE/9oADAMBAAIQAxAAAAHE6aABIqc2A//EABcQAQADAAAAAAAAAAAAAAAAAAABEhP/2gAIAQEAAQUC1atVpWlaX//EABkRAAEFAAAAAAAAAAAAAAAAAAADFBVR"
        + "Yf/aAAgBAwEBPwGY0mNJjR0pY6UsdKWf/8QAGREAAQUAAAAAAAAAAAAAAAAAAAMUFVFh/9oACAECAQE/AYPCDwg8GiVDRKholR//xAAUEAEAAAAAAAAAAAAAAAAAAAAg/9oACAEBAAY/"
        + "Al//xAAWEAEBAQAAAAAAAAAAAAAAAAAAYXH/2gAIAQEAAT8h000ooo//2gAMAwEAAgADAAAAEJJ//wD/xAAUEQEAAAAAAAAAAAAAAAAAAAAg/9oACAEDAQE/EFUkv//EABQRAQAAAAAA"
        + "AAAAAAAAAAAAACD/2gAIAQIBAT8QVQA//8QAFBABAAAAAAAAAAAAAAAAAAAAIP/aAAgBAQABPxBAJL//2Q==";

    /// <summary>
    /// 64 × 48 divides evenly into the 8 × 8 blocks of JPEG, while 45 × 31 leaves partly used
    /// blocks at the right and at the edge below. Gray8 covers a picture of a single channel.
    /// </summary>
    [Theory]
    [InlineData(SKColorType.Rgba8888, 64, 48)]
    [InlineData(SKColorType.Rgba8888, 45, 31)]
    [InlineData(SKColorType.Gray8, 45, 31)]
    public void A_photograph_looks_as_others_show_it(SKColorType colors, int width, int height)
    {
        using var drawn = new SKBitmap(new SKImageInfo(width, height, colors, SKAlphaType.Opaque));
        using (var canvas = new SKCanvas(drawn))
        using (var paint = new SKPaint
        {
            Shader = SKShader.CreateLinearGradient(new(0, 0), new(width, height), [SKColors.Orange, SKColors.Teal, SKColors.White], SKShaderTileMode.Clamp),
        })
            canvas.DrawPaint(paint);
        using var file = drawn.Encode(SKEncodedImageFormat.Jpeg, 90);
        using var expected = SKBitmap.Decode(file);

        var picture = Picture.Read(file.ToArray());
        Assert.Equal((width, height), (picture.Width, picture.Height));
        // Row y from the top is row height - 1 - y from the bottom: with a height of 31, Skia's
        // row 0 is compared with row 30.
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++) AssertClose(expected.GetPixel(x, y), picture[x, height - 1 - y]);
    }

    [Fact]
    public void A_photograph_in_several_passes_comes_whole()
    {
        var picture = Picture.Read(Convert.FromBase64String(InSeveralPasses));
        Assert.Equal((20, 12), (picture.Width, picture.Height));
        // Row 11 is the top one of 12, hence red; row 0 is the lowest, hence blue.
        AssertClose(new(254, 0, 2), picture[0, 11]);
        AssertClose(new(141, 0, 115), picture[18, 6]);
        AssertClose(new(1, 0, 252), picture[19, 0]);
    }

    /// <summary>
    /// The first 100 bytes alone must lead to an exception, and not to a partial picture.
    /// </summary>
    [Fact]
    public void A_damaged_photograph_is_refused() =>
        Assert.Throws<InvalidDataException>(() => Picture.Read(Convert.FromBase64String(InSeveralPasses)[..100]));

    [Fact]
    public void A_photograph_that_is_too_short_for_its_size_is_refused_at_once()
    {
        var file = Convert.FromBase64String(InSeveralPasses);
        // Finds height and width in the file's header, two bytes each with the high byte first.
        // Setting both high bytes to 15 turns 12 into 15 * 256 + 12 = 3852 and 20 into 3860, far
        // more pixels than the remaining data could fill.
        var size = file.AsSpan().IndexOf((ReadOnlySpan<byte>)[0, 12, 0, 20]);
        (file[size], file[size + 2]) = (15, 15);
        Assert.Contains("too short", Assert.Throws<InvalidDataException>(() => Picture.Read(file)).Message);
    }

    static void AssertClose(SKColor expected, Color32 found)
    {
        // The largest difference of the three colour channels decides. Each must stay below 12,
        // and the pixel must be opaque.
        var difference = Math.Max(Math.Abs(expected.Red - found.R), Math.Max(Math.Abs(expected.Green - found.G), Math.Abs(expected.Blue - found.B)));
        Assert.True(difference < 12 && found.A == 255, $"{found} stands for {expected}.");
    }
}
