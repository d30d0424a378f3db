using System.Buffers.Binary;
using System.IO.Compression;
using System.Text;
using Zarnock.Engine.Assets;

namespace Zarnock.Game.App;

/// <summary>Packs texts so that they can travel as text: gzip, then Base64.</summary>
public static class ZipExtensions
{
    /// <summary>The beginning of every gzip stream, in Base64.</summary>
    const string Marker = "H4sI";

    /// <summary>Where there is nothing to pack, the packer writes no stream at all.</summary>
    static ReadOnlySpan<byte> PackedNothing => [0x1F, 0x8B, 8, 0, 0, 0, 0, 0, 0, 0xFF, 3, 0, 0, 0, 0, 0, 0, 0, 0, 0];

    public static bool IsCompressedToBase64(this string text) => text.StartsWith(Marker, StringComparison.Ordinal);

    public static string CompressToBase64(this string text) => Convert.ToBase64String(Compress(Encoding.UTF8.GetBytes(text)));

    /// <exception cref="FormatException">The text is no Base64.</exception>
    /// <exception cref="InvalidDataException">What it holds is not packed, or too large.</exception>
    public static string DecompressFromBase64(this string text) => Encoding.UTF8.GetString(Decompress(Convert.FromBase64String(text)));

    public static byte[] Compress(ReadOnlySpan<byte> data)
    {
        if (data.IsEmpty) return PackedNothing.ToArray();
        using var output = new MemoryStream();
        using (var gzip = new GZipStream(output, CompressionLevel.Optimal, leaveOpen: true)) gzip.Write(data);
        return output.ToArray();
    }

    /// <param name="limit">Of the unpacked bytes. Only what the game packed itself needs none.</param>
    /// <exception cref="InvalidDataException">The data is not packed, damaged or too large.</exception>
    public static byte[] Decompress(byte[] data, long limit = Intake.MostBytes)
    {
        using var output = new MemoryStream();
        DecompressTo(new MemoryStream(data), output, limit);
        // .NET unpacks what is left of a stream that was cut off, and says nothing. The last four bytes tell how much it held.
        if (data.Length < PackedNothing.Length || BinaryPrimitives.ReadUInt32LittleEndian(data.AsSpan(^4..)) != (uint)output.Length)
            throw new InvalidDataException("The packed data is cut off.");
        return output.ToArray();
    }

    public static void CompressTo(Stream input, Stream output)
    {
        using var content = new MemoryStream();
        input.CopyTo(content);
        output.Write(Compress(content.ToArray()));
    }

    public static void DecompressTo(Stream input, Stream output, long limit = Intake.MostBytes)
    {
        using var gzip = new GZipStream(input, CompressionMode.Decompress, leaveOpen: true);
        Intake.Copy(gzip, output, limit);
    }
}
