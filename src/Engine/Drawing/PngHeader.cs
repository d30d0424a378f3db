/*
 * Parses and checks the IHDR chunk for Png.Read, so that PngDecoder meets only combinations of
 * colour and bit depth that it can unpack.
 */
using System.Buffers.Binary;
using Zarnock.Engine.Assets;

namespace Zarnock.Engine.Drawing;

/// <summary>The file format's numbers for what a pixel consists of.</summary>
enum PngColor
{
    Gray = 0,
    Rgb = 2,
    Palette = 3,
    GrayAlpha = 4,
    Rgba = 6,
}

readonly record struct PngHeader(int Width, int Height, int BitDepth, PngColor Color, bool IsInterlaced)
{
    /// <summary>
    /// A palette pixel is a single index, so it counts as one channel, like gray.
    /// </summary>
    public int Channels => Color switch { PngColor.Rgb => 3, PngColor.GrayAlpha => 2, PngColor.Rgba => 4, _ => 1 };

    public static PngHeader Read(ReadOnlySpan<byte> content)
    {
        if (content.Length < 13) throw new InvalidDataException("The PNG header is too short.");
        var header = new PngHeader(BinaryPrimitives.ReadInt32BigEndian(content), BinaryPrimitives.ReadInt32BigEndian(content[4..]), content[8],
            (PngColor)content[9], content[12] == 1);
        var isKnown = header.Color switch
        {
            PngColor.Gray => header.BitDepth is 1 or 2 or 4 or 8 or 16,
            PngColor.Palette => header.BitDepth is 1 or 2 or 4 or 8,
            PngColor.Rgb or PngColor.GrayAlpha or PngColor.Rgba => header.BitDepth is 8 or 16,
            _ => false,
        };
        // Bytes 10 to 12 choose compression, filtering and interlacing; the first two must be 0,
        // the last 0 or 1.
        if (!isKnown || content[10] != 0 || content[11] != 0 || content[12] > 1) throw new InvalidDataException("The PNG header makes no sense.");
        // Comes before Picture allocates its pixels from these numbers.
        Intake.CheckPicture(header.Width, header.Height);
        return header;
    }
}
