/*
 * Reads and writes the binary catalog of packed fonts: a 12-byte header of signature, version and
 * row count, then one fixed-size row for each font. ReadCatalog checks the header and the stream's
 * length before it allocates the rows, and throws when anything differs from the layout.
 * WriteCatalog puts out the same layout but checks nothing, so the two must be changed together,
 * along with the version.
 */
using System.Buffers.Binary;

namespace Halvane;

/// <summary>The names of packed fonts, and the file that lists them.</summary>
static class FontSourceId
{
    /// <summary>Bytes of a SHA-256.</summary>
    public const int Size = 32;
    public const string CatalogFileName = "catalog.bin";
    public const string PayloadExtension = ".gfontz";
    const int CatalogVersion = 1;
    const int HeaderSize = 12;
    /// <summary>
    /// 4 bytes of token, 4 of raw length and 32 of hash make 40.
    /// </summary>
    const int RowSize = 8 + Size;

    static ReadOnlySpan<byte> CatalogMagic => "GYF1"u8;

    /// <param name="Token">Hash of the font file, by which a font asset asks for it.</param>
    /// <param name="RawLength">Bytes of the font file.</param>
    /// <param name="SourceHash">SHA-256 of the packed file.</param>
    public readonly record struct CatalogRow(int Token, int RawLength, byte[] SourceHash);

    public static CatalogRow[] ReadCatalog(Stream stream)
    {
        Span<byte> header = stackalloc byte[HeaderSize];
        // A short read doesn't throw here: a stream of fewer than 12 bytes fails at the length
        // check at the latest.
        stream.ReadAtLeast(header, HeaderSize, throwOnEndOfStream: false);
        Require(header[..4].SequenceEqual(CatalogMagic), "has an invalid signature.");
        Require(BinaryPrimitives.ReadInt32LittleEndian(header[4..]) == CatalogVersion, "has an unsupported version.");
        var count = BinaryPrimitives.ReadInt32LittleEndian(header[8..]);
        Require(count >= 0, "has a negative entry count.");
        // The stream must be seekable and hold nothing but the catalog: 3 rows need 12 + 3 * 40 =
        // 132 bytes. The product is taken in 64 bits, so a huge count can't overflow into a length
        // that fits.
        Require(stream.Length == HeaderSize + (long)count * RowSize, "length does not match its entry count.");

        var rows = new CatalogRow[count];
        var row = new byte[RowSize];
        for (var i = 0; i < count; i++)
        {
            if (stream.ReadAtLeast(row, RowSize, throwOnEndOfStream: false) < RowSize)
                throw new EndOfStreamException("Glyphora font catalog ended inside a source identity.");
            // The range makes a new array, so each row keeps its own hash though the buffer is
            // used again.
            rows[i] = new(BinaryPrimitives.ReadInt32LittleEndian(row), BinaryPrimitives.ReadInt32LittleEndian(row.AsSpan(4)), row[8..]);
            Require(rows[i].Token != 0, "contains an empty lookup token.");
            Require(rows[i].RawLength >= 1, "contains an invalid raw length.");
        }
        Require(stream.ReadByte() < 0, "contains trailing data.");
        return rows;

        static void Require(bool valid, string otherwise)
        {
            if (!valid) throw new InvalidDataException($"Glyphora font catalog {otherwise}");
        }
    }

    public static void WriteCatalog(BinaryWriter writer, IReadOnlyCollection<CatalogRow> rows)
    {
        writer.Write(CatalogMagic);
        writer.Write(CatalogVersion);
        writer.Write(rows.Count);
        foreach (var row in rows)
        {
            writer.Write(row.Token);
            writer.Write(row.RawLength);
            // Written without a length prefix, so it must be exactly 32 bytes or the catalog can't
            // be read back.
            writer.Write(row.SourceHash);
        }
    }

    /// <summary>Where a font that comes later, with other content, is to be found.</summary>
    public static string PayloadAddress(int token) => $"glyphora/fonts/payload/{token:x8}";

    public static string ToHex(byte[] hash) => Convert.ToHexStringLower(hash);
}
