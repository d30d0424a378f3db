/*
 * Reads face counts, tables and PostScript names straight from a font file's big-endian bytes.
 * TryFindTable goes through TryGetFaceOffset to the face's table directory, and
 * PostScriptNameMatches searches the name table found that way. Broken or cut-off data leads to 0
 * or false.
 */
using System.Buffers.Binary;
using System.Text;

namespace Halvane;

// What a font file says without being opened as a font. Every place in it is checked before it is read.
static partial class SystemFontFaces
{
    const uint CollectionTag = 0x74746366; // "ttcf"
    const uint NameTag = 0x6E616D65;
    const int PostScriptNameId = 6;

    /// <summary>
    /// The span points into the lease's memory, so it must not be used after the lease is disposed.
    /// </summary>
    public static unsafe ReadOnlySpan<byte> Data(FontBackingLease lease) => new((void*)lease.Pointer, lease.Length);

    static ushort ReadUInt16(ReadOnlySpan<byte> data, int position) => BinaryPrimitives.ReadUInt16BigEndian(data[position..]);
    static uint ReadUInt32(ReadOnlySpan<byte> data, int position) => BinaryPrimitives.ReadUInt32BigEndian(data[position..]);

    /// <summary>1 for a plain font, 0 for what can't be one.</summary>
    public static int GetDeclaredFaceCount(ReadOnlySpan<byte> data)
    {
        if (data.Length < 12) return 0;
        if (ReadUInt32(data, 0) != CollectionTag) return 1;
        var count = ReadUInt32(data, 8);
        // Each face needs a four-byte offset after the 12-byte header: 20 bytes have room for two,
        // so a declared count of 3 gives 0.
        return count <= (data.Length - 12) / 4 ? (int)count : 0;
    }

    static bool TryGetFaceOffset(ReadOnlySpan<byte> data, int faceIndex, out int offset)
    {
        offset = 0;
        // The cast turns a negative index into a huge one, which fails the same test.
        if ((uint)faceIndex >= GetDeclaredFaceCount(data)) return false;
        if (ReadUInt32(data, 0) != CollectionTag) return true;
        var found = ReadUInt32(data, 12 + 4 * faceIndex);
        offset = (int)found;
        return found <= data.Length - 12;
    }

    public static bool TryFindTable(ReadOnlySpan<byte> data, int faceIndex, uint tag, out ReadOnlySpan<byte> table)
    {
        table = default;
        if (!TryGetFaceOffset(data, faceIndex, out var face)) return false;
        var count = ReadUInt16(data, face + 4);
        if (count > (data.Length - face - 12) / 16) return false;
        for (var i = 0; i < count; i++)
        {
            var record = face + 12 + 16 * i;
            if (ReadUInt32(data, record) != tag) continue;
            var (offset, length) = (ReadUInt32(data, record + 8), ReadUInt32(data, record + 12));
            // Offsets count from the start of the file, not of the face. The length is compared
            // with what is left after the offset, because the sum of two uints could wrap round.
            if (offset > data.Length || length > data.Length - offset) return false;
            table = data.Slice((int)offset, (int)length);
            return true;
        }
        return false;
    }

    public static bool PostScriptNameMatches(ReadOnlySpan<byte> data, int faceIndex, string expected) =>
        TryFindTable(data, faceIndex, NameTag, out var table) && NameTableContains(table, expected);

    static bool NameTableContains(ReadOnlySpan<byte> table, string expected)
    {
        if (table.Length < 6) return false;
        var (count, storage) = (ReadUInt16(table, 2), ReadUInt16(table, 4));
        if (count > (table.Length - 6) / 12 || storage > table.Length) return false;
        for (var i = 0; i < count; i++)
        {
            var record = 6 + 12 * i;
            var (platform, length, offset) = (ReadUInt16(table, record), ReadUInt16(table, record + 8), ReadUInt16(table, record + 10));
            // A record that points outside the table is passed over, and later ones may still
            // match.
            if (ReadUInt16(table, record + 6) != PostScriptNameId || storage + offset > table.Length - length) continue;
            // Platforms 0 and 3 store names in big-endian UTF-16; others are read one byte to a
            // character.
            var encoding = platform is 0 or 3 ? Encoding.BigEndianUnicode : Encoding.Latin1;
            if (encoding.GetString(table.Slice(storage + offset, length)) == expected) return true;
        }
        return false;
    }
}
