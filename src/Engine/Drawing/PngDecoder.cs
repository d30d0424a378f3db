/*
 * Rebuilds the pixels of a PNG from its unpacked rows, which come top row first. Decode runs
 * ReadPass once for a plain file, or once for each entry of s_passes for an interlaced one, in
 * that order because the passes follow each other in one stream. ReadPass undoes the filter of a
 * row with the help of the row above, then copies it whole or lets Pixel build each colour from
 * its samples. Rows are flipped on the way, as Picture has its lowest row first.
 */
using System.Runtime.InteropServices;

namespace Zarnock.Engine.Drawing;

/// <summary>Turns the unpacked rows of a PNG file into pixels.</summary>
sealed class PngDecoder(PngHeader header, byte[] palette, byte[] transparency)
{
    // Where the seven passes of an interlaced file begin, and their steps.
    static readonly (int X, int Y, int StepX, int StepY)[] s_passes =
        [(0, 0, 8, 8), (4, 0, 8, 8), (0, 4, 4, 8), (2, 0, 4, 4), (0, 2, 2, 4), (1, 0, 2, 2), (0, 1, 1, 2)];

    public Picture Decode(Stream rows)
    {
        var picture = new Picture(header.Width, header.Height);
        try
        {
            if (!header.IsInterlaced) ReadPass(rows, picture, (0, 0, 1, 1));
            else foreach (var pass in s_passes) ReadPass(rows, picture, pass);
        }
        catch (EndOfStreamException e)
        {
            throw new InvalidDataException("The PNG file ends too early.", e);
        }
        return picture;
    }

    void ReadPass(Stream rows, Picture picture, (int X, int Y, int StepX, int StepY) pass)
    {
        // Rounded up: at a width of 10, the pass from 4 in steps of 8 has (10 - 4 + 7) / 8 = 1
        // pixel. At a width of 1 it has none, and then the stream holds no filter bytes for it
        // either.
        var width = (header.Width - pass.X + pass.StepX - 1) / pass.StepX;
        if (width <= 0) return;
        var pixelBits = header.Channels * header.BitDepth;
        var row = new byte[(width * pixelBits + 7) / 8];
        // Zeros are what the filters expect above the first row of each pass.
        var above = new byte[row.Length];
        for (var y = pass.Y; y < header.Height; y += pass.StepY)
        {
            var filter = rows.ReadByte();
            // At the end of the stream ReadByte gives -1, but a row has at least one byte, so this
            // throws before -1 gets to Unfilter.
            rows.ReadExactly(row);
            Unfilter(filter, row, above, Math.Max(1, pixelBits / 8));
            // Most files have their pixels as pictures have them.
            if (header is { Color: PngColor.Rgba, BitDepth: 8, IsInterlaced: false })
                MemoryMarshal.Cast<byte, Color32>(row).CopyTo(picture.Pixels.AsSpan((header.Height - 1 - y) * width));
            else
                for (var i = 0; i < width; i++) picture[pass.X + i * pass.StepX, header.Height - 1 - y] = Pixel(row, i);
            (row, above) = (above, row);
        }
    }

    /// <summary>
    /// Works in place from left to right, since filters 1, 3 and 4 need the byte one pixel back
    /// already restored. Sums wrap at 256, as the differences did.
    /// </summary>
    static void Unfilter(int filter, byte[] row, byte[] above, int pixelSize)
    {
        switch (filter)
        {
            case 0: break;
            case 1:
                for (var i = pixelSize; i < row.Length; i++) row[i] += row[i - pixelSize];
                break;
            case 2:
                for (var i = 0; i < row.Length; i++) row[i] += above[i];
                break;
            case 3:
                for (var i = 0; i < row.Length; i++) row[i] += (byte)(((i < pixelSize ? 0 : row[i - pixelSize]) + above[i]) / 2);
                break;
            case 4:
                for (var i = 0; i < row.Length; i++) row[i] += (byte)(i < pixelSize ? above[i] : Nearest(row[i - pixelSize], above[i], above[i - pixelSize]));
                break;
            default: throw new InvalidDataException("The PNG file has an unknown row filter.");
        }
    }

    /// <summary>
    /// Picks the neighbour closest to left + up - corner; ties go to left, then up, and another
    /// order would restore wrong bytes. With 50, 60 and 50 the guess is 60, so up wins.
    /// </summary>
    static int Nearest(int left, int up, int corner)
    {
        var guess = left + up - corner;
        var (toLeft, toUp, toCorner) = (Math.Abs(guess - left), Math.Abs(guess - up), Math.Abs(guess - corner));
        if (toLeft <= toUp && toLeft <= toCorner) return left;
        return toUp <= toCorner ? up : corner;
    }

    /// <summary>
    /// In a palette file transparency holds an alpha for each of the first entries, and later
    /// entries are opaque. In gray and RGB files it holds one colour, compared with the samples
    /// before ToByte shortens them.
    /// </summary>
    Color32 Pixel(byte[] row, int i)
    {
        var first = Sample(row, i * header.Channels);
        switch (header.Color)
        {
            case PngColor.Palette:
                if (first * 3 + 2 >= palette.Length) throw new InvalidDataException("The PNG file uses a colour that its palette lacks.");
                return new Color32(palette[first * 3], palette[first * 3 + 1], palette[first * 3 + 2], first < transparency.Length ? transparency[first] : (byte)255);
            case PngColor.Gray:
                var gray = ToByte(first);
                return new Color32(gray, gray, gray, IsTransparent(first) ? (byte)0 : (byte)255);
            case PngColor.GrayAlpha:
                return new Color32(ToByte(first), ToByte(first), ToByte(first), ToByte(Sample(row, i * 2 + 1)));
        }
        var (green, blue) = (Sample(row, i * header.Channels + 1), Sample(row, i * header.Channels + 2));
        var alpha = header.Color == PngColor.Rgba ? ToByte(Sample(row, i * 4 + 3)) : IsTransparent(first, green, blue) ? (byte)0 : (byte)255;
        return new Color32(ToByte(first), ToByte(green), ToByte(blue), alpha);
    }

    /// <summary>The n-th number of a row, which may be smaller or larger than a byte.</summary>
    int Sample(byte[] row, int n)
    {
        if (header.BitDepth == 8) return row[n];
        if (header.BitDepth == 16) return row[n * 2] << 8 | row[n * 2 + 1];
        // Small samples are packed from the high bit down: at 2 bits, sample 5 begins at bit 10
        // and is row[1] >> 4 & 3.
        var bit = n * header.BitDepth;
        return row[bit / 8] >> 8 - header.BitDepth - bit % 8 & (1 << header.BitDepth) - 1;
    }

    /// <summary>
    /// The largest sample becomes 255: at 2 bits, 2 gives 2 * 255 / 3 = 170. Of 16 bits the high
    /// byte is kept.
    /// </summary>
    byte ToByte(int sample) => header.BitDepth == 16 ? (byte)(sample >> 8) : (byte)(sample * 255 / ((1 << header.BitDepth) - 1));

    /// <summary>Files without an alpha channel may name one colour that is seen through.</summary>
    bool IsTransparent(params ReadOnlySpan<int> samples)
    {
        if (transparency.Length < samples.Length * 2) return false;
        for (var i = 0; i < samples.Length; i++)
            if ((transparency[i * 2] << 8 | transparency[i * 2 + 1]) != samples[i]) return false;
        return true;
    }
}
