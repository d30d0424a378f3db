/*
 * Converts between Picture and PNG bytes, which are a signature followed by chunks of length,
 * type, content and checksum. Read walks the chunks up to IEND, joins the IDAT contents and hands
 * their unpacked stream to PngDecoder, along with header, palette and transparency. Write packs
 * the rows twice, with and without row differences, and keeps the shorter result. Since a picture
 * starts with its lowest row and a PNG with its top one, Compress walks the rows backwards.
 */
using System.Buffers.Binary;
using System.IO.Compression;

namespace Zarnock.Engine.Drawing;

/// <summary>Reads every kind of PNG file, and writes them with 8 bits a channel.</summary>
static class Png
{
    static ReadOnlySpan<byte> Signature => [0x89, (byte)'P', (byte)'N', (byte)'G', 13, 10, 26, 10];

    public static byte[] Write(Picture picture, CompressionLevel level = CompressionLevel.Optimal)
    {
        // One pixel that is not opaque makes the whole file RGBA; otherwise the alpha is left out,
        // and reading gives 255 back.
        var hasAlpha = Array.Exists(picture.Pixels, p => p.A != 255);
        var file = new MemoryStream();
        file.Write(Signature);
        Span<byte> header = stackalloc byte[13];
        BinaryPrimitives.WriteInt32BigEndian(header, picture.Width);
        BinaryPrimitives.WriteInt32BigEndian(header[4..], picture.Height);
        (header[8], header[9]) = (8, (byte)(hasAlpha ? PngColor.Rgba : PngColor.Rgb));
        WriteChunk(file, "IHDR"u8, header);
        // Flat areas pack best as they are, soft ones as differences.
        byte[][] ways = [.. new[] { false, true }.Select(asDifferences => Compress(picture, hasAlpha ? 4 : 3, level, asDifferences))];
        WriteChunk(file, "IDAT"u8, ways.MinBy(way => way.Length));
        WriteChunk(file, "IEND"u8, []);
        return file.ToArray();
    }

    /// <exception cref="InvalidDataException">The file is no PNG or is damaged.</exception>
    public static Picture Read(ReadOnlySpan<byte> file)
    {
        if (!file.StartsWith(Signature)) throw new InvalidDataException("This is not a PNG file.");
        PngHeader? header = null;
        var data = new MemoryStream();
        byte[] palette = [], transparency = [];
        for (file = file[8..]; ; )
        {
            if (file.Length < 12) throw new InvalidDataException("The PNG file ends too early.");
            var length = BinaryPrimitives.ReadInt32BigEndian(file);
            // Subtracting 12 from the file's length avoids the overflow that length + 12 would
            // have near int.MaxValue. The 12 are 4 bytes each for length, type and checksum.
            if (length < 0 || length > file.Length - 12) throw new InvalidDataException("The PNG file ends too early.");
            var type = file[4..8];
            var content = file.Slice(8, length);
            // The checksum covers type and content but not the length, and is tested before the
            // content is used.
            if (Crc32(file.Slice(4, length + 4)) != BinaryPrimitives.ReadUInt32BigEndian(file[(8 + length)..]))
                throw new InvalidDataException("The PNG file is damaged.");
            if (type.SequenceEqual("IHDR"u8)) header = PngHeader.Read(content);
            else if (type.SequenceEqual("PLTE"u8)) palette = content.ToArray();
            else if (type.SequenceEqual("tRNS"u8)) transparency = content.ToArray();
            else if (type.SequenceEqual("IDAT"u8)) data.Write(content);
            else if (type.SequenceEqual("IEND"u8)) break;
            file = file[(length + 12)..];
        }
        if (header is not { } known) throw new InvalidDataException("The PNG file has no header.");
        data.Position = 0;
        using var pixels = new ZLibStream(data, CompressionMode.Decompress);
        return new PngDecoder(known, palette, transparency).Decode(pixels);
    }

    /// <param name="asDifferences">Each row as its difference from the one above.</param>
    static byte[] Compress(Picture picture, int channels, CompressionLevel level, bool asDifferences)
    {
        var compressed = new MemoryStream();
        // ZLibStream writes its last bytes when it is disposed, so this block has to end before
        // ToArray.
        using (var stream = new ZLibStream(compressed, level))
        {
            var (row, above, line) = (new byte[picture.Width * channels], new byte[picture.Width * channels], new byte[picture.Width * channels + 1]);
            for (var y = picture.Height - 1; y >= 0; y--)
            {
                for (var x = 0; x < picture.Width; x++)
                {
                    var pixel = picture[x, y];
                    var at = x * channels;
                    (row[at], row[at + 1], row[at + 2]) = (pixel.R, pixel.G, pixel.B);
                    if (channels == 4) row[at + 3] = pixel.A;
                }
                line[0] = (byte)(asDifferences ? 2 : 0);
                // Differences wrap around: 3 under a 5 is stored as 254, and Unfilter's 254 + 5
                // gives 3 again. Without differences above stays all zero, so the row goes out
                // unchanged; that is why the swap below depends on asDifferences.
                for (var i = 0; i < row.Length; i++) line[i + 1] = (byte)(row[i] - above[i]);
                stream.Write(line);
                if (asDifferences) (row, above) = (above, row);
            }
        }
        return compressed.ToArray();
    }

    static void WriteChunk(Stream file, ReadOnlySpan<byte> type, ReadOnlySpan<byte> content)
    {
        var chunk = new byte[content.Length + 12];
        BinaryPrimitives.WriteInt32BigEndian(chunk, content.Length);
        type.CopyTo(chunk.AsSpan(4));
        content.CopyTo(chunk.AsSpan(8));
        BinaryPrimitives.WriteUInt32BigEndian(chunk.AsSpan(8 + content.Length), Crc32(chunk.AsSpan(4, content.Length + 4)));
        file.Write(chunk);
    }

    /// <summary>
    /// Entry i is what eight single-bit steps make of the byte i, so that Crc32 needs one lookup
    /// for each byte.
    /// </summary>
    static readonly uint[] s_crcTable = [.. Enumerable.Range(0, 256).Select(i =>
    {
        var c = (uint)i;
        for (var k = 0; k < 8; k++) c = (c & 1) != 0 ? 0xEDB88320 ^ c >> 1 : c >> 1;
        return c;
    })];

    /// <summary>
    /// The usual CRC-32, which starts with all bits set and ends inverted: the ASCII text 123456789
    /// gives 0xCBF43926.
    /// </summary>
    static uint Crc32(ReadOnlySpan<byte> bytes)
    {
        var crc = uint.MaxValue;
        foreach (var b in bytes) crc = s_crcTable[(byte)(crc ^ b)] ^ crc >> 8;
        return ~crc;
    }
}
