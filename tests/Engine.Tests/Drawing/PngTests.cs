/*
 * Reads small PNG files kept as base64 and compares them pixel by pixel with a chequered picture,
 * then sends a picture through Png.Write and Png.Read and checks that damaged files are refused.
 * The expected pixels come from a formula, so a fault shared by writer and reader can't hide in
 * the first test as it could in the second.
 */
using Zarnock.Engine.Drawing;

namespace Zarnock.Engine.Tests.Drawing;

public sealed class PngTests
{
    // The same chequered picture, 5 x 7, its upper left corner black; the rows take turns with the five filters.
    [Theory]
    [InlineData("one bit of grey, interlaced", "iVBORw0KGgoAAAANSUhEUgAAAAUAAAAHAQAAAAGf24rVAAAAIElEQVR42mNgYGFgYGBiYAaSjAyMB4CsBKDICsYVTAwAE8gCiAnrPQ4AAAAASUVORK5CYII=")]
    [InlineData("a palette of two colours",
        "iVBORw0KGgoAAAANSUhEUgAAAAUAAAAHAgMAAAC9yW99AAAACVBMVEUJCQkAAAD///+lqSdxAAAAHklEQVR42mNIc2Cc+Zzp7AHmNBGWs7cYZjYwpt0CAFMCCDm2owrtAAAAAElFTkSuQmCC")]
    [InlineData("sixteen bits a channel",
        "iVBORw0KGgoAAAANSUhEUgAAAAUAAAAHEAIAAAAfVcz6AAAAK0lEQVR42mNgAIP/YIDJZoRwGMEAk82ESwLCZsavmwW/bpyOgipC4WDoBgA04mXuG5ozOQAAAABJRU5ErkJggg==")]
    [InlineData("grey with alpha, interlaced",
        "iVBORw0KGgoAAAANSUhEUgAAAAUAAAAHCAQAAAEdqX/zAAAAMklEQVR42iWKgQ0AMAjCOufhfs7AGQkNAGqEX4Uus4hOQjiyVeiOqw7hTF+uM4x29O8BSvIYg16uCyEAAAAASUVORK5CYII=")]
    [InlineData("sixteen bits with alpha",
        "iVBORw0KGgoAAAANSUhEUgAAAAUAAAAHEAYAAACQN1utAAAANUlEQVR42mNgAIP/cICLzwgTYAQDmBIGBnQ+EyEFMD4zRKChgZAGFmJNZCDkCbgfUAVwmwgAzXl+1jNCSDQAAAAASUVORK5CYII=")]
    public void Every_kind_of_file_is_read(string kind, string file)
    {
        var picture = Png.Read(Convert.FromBase64String(file));

        Assert.Equal((5, 7), (picture.Width, picture.Height));
        // A pixel is black where x + y is even: (0, 0) and (4, 6) are black, (1, 0) is white.
        for (var y = 0; y < 7; y++)
            for (var x = 0; x < 5; x++)
                Assert.True(picture[x, y] == ((x + y) % 2 == 0 ? new Color32(0, 0, 0) : new Color32(255, 255, 255)), $"{kind}: {x}, {y}");
    }

    [Fact]
    public void What_is_written_is_read_again_and_damage_is_noticed()
    {
        var picture = new Picture(3, 2);
        // Each pixel differs from the others, and alpha runs from 100 to 105, so lost alpha or
        // swapped pixels would show; i * 40 reaches 200 and still fits a byte.
        for (var i = 0; i < 6; i++) picture.Pixels[i] = new Color32((byte)(i * 40), 7, (byte)(255 - i), (byte)(100 + i));

        var file = Png.Write(picture);

        Assert.Equal(picture.Pixels, Png.Read(file).Pixels);
        // The closing IEND chunk takes 12 bytes, so cutting 20 also removes the last 8 bytes of
        // what stands before it.
        Assert.Throws<InvalidDataException>(() => Png.Read(file.AsSpan(0, file.Length - 20)));
        // Signature and header chunk fill the first 33 bytes, so the flipped bit lies behind them.
        // It changes the array itself, so this must come last.
        file[45] ^= 1;
        Assert.Throws<InvalidDataException>(() => Png.Read(file));
    }
}
