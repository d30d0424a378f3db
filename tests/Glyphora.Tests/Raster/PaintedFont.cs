/*
 * Builds fonts for tests by writing OpenType tables byte by byte into an existing font file. The
 * paint methods nest: each returns its header followed by the bytes of its children, with offsets
 * counted from its own first byte, and Create gathers such trees into a colour table. The other
 * builders make tables for characters, pictures, outlines or kerning. They all end in AddTables,
 * which reads the old directory, swaps tables and writes a new file, leaving the given array
 * untouched. The small methods at the end write numbers with the highest byte first, as the format
 * demands.
 */
using System.Buffers.Binary;
using System.Numerics;

namespace Halvane.Tests;

/// <summary>Gives glyphs of a font trees of paints. Each paint stands as its bytes, with the paints below it right behind.</summary>
static class PaintedFont
{
    /// <summary>
    /// Written as alpha, red, green, blue. BitConverter gives the lowest byte first on a
    /// little-endian machine, so 0xFFE04030 becomes 30 40 E0 FF, the order blue, green, red, alpha
    /// that CPAL wants.
    /// </summary>
    public static readonly uint[] Palette = [0xFFE04030, 0xFF2050D0, 0xFFF0C020, 0xFF208040];

    public readonly record struct Stop(float Offset, ushort Color, float Alpha = 1);

    public static byte[] Solid(ushort color, float alpha = 1) => [2, .. U16(color), .. F2Dot14(alpha)];
    /// <summary>
    /// The offset is the length of the paint's own header: one byte for the format, three for the
    /// offset and two for the glyph make 6, so the child starts right behind. The other paints
    /// follow the same rule, and a new field has to raise their number.
    /// </summary>
    public static byte[] Glyph(ushort glyph, byte[] child) => [10, .. U24(6), .. U16(glyph), .. child];
    public static byte[] Move(short x, short y, byte[] child) => [14, .. U24(8), .. I16(x), .. I16(y), .. child];
    public static byte[] Scale(float x, float y, byte[] child) => [16, .. U24(8), .. F2Dot14(x), .. F2Dot14(y), .. child];
    /// <summary>
    /// Angles are stored as parts of 180 degrees, so 90 becomes 0.5. The number format ends just
    /// below 2, which keeps the angle under 360.
    /// </summary>
    public static byte[] Rotate(float degrees, byte[] child) => [24, .. U24(6), .. F2Dot14(degrees / 180), .. child];
    public static byte[] Skew(float x, float y, byte[] child) => [28, .. U24(8), .. F2Dot14(x / 180), .. F2Dot14(y / 180), .. child];
    /// <summary>
    /// The source stands at 8, behind the header, and the backdrop behind the source: with a solid
    /// source of 5 bytes it starts at 13.
    /// </summary>
    public static byte[] Composite(byte mode, byte[] source, byte[] backdrop) =>
        [32, .. U24(8), mode, .. U24(8 + source.Length), .. source, .. backdrop];
    public static byte[] Linear(byte extend, short x0, short y0, short x1, short y1, short x2, short y2, params Stop[] stops) =>
        [4, .. U24(16), .. I16(x0), .. I16(y0), .. I16(x1), .. I16(y1), .. I16(x2), .. I16(y2), .. Line(extend, stops)];
    public static byte[] Radial(byte extend, short x0, short y0, ushort r0, short x1, short y1, ushort r1, params Stop[] stops) =>
        [6, .. U24(16), .. I16(x0), .. I16(y0), .. U16(r0), .. I16(x1), .. I16(y1), .. U16(r1), .. Line(extend, stops)];
    /// <summary>
    /// Sweep angles are stored one half turn lower than they are meant: 0 degrees becomes -1 and
    /// 360 becomes 1, which brings a full turn into the range of the number format.
    /// </summary>
    public static byte[] Sweep(short x, short y, float startDegrees, float endDegrees, params Stop[] stops) =>
        [8, .. U24(12), .. I16(x), .. I16(y), .. F2Dot14(startDegrees / 180 - 1), .. F2Dot14(endDegrees / 180 - 1), .. Line(0, stops)];

    static byte[] Line(byte extend, Stop[] stops) =>
        [extend, .. U16((ushort)stops.Length), .. stops.SelectMany(stop => (byte[])[.. F2Dot14(stop.Offset), .. U16(stop.Color), .. F2Dot14(stop.Alpha)])];

    /// <summary>
    /// The dictionary is sorted because the records have to stand in order of glyph for a reader
    /// that searches by halves.
    /// </summary>
    public static byte[] Create(byte[] font, SortedDictionary<ushort, byte[]> glyphs)
    {
        // Two bytes of version, 12 of unused older fields, 4 for this offset and 16 for four empty
        // ones make 34.
        const int colorHeader = 34;
        var records = new List<byte>();
        var paints = new List<byte>();
        foreach (var (glyph, paint) in glyphs)
        {
            // Offsets count from the start of the glyph list: 4 bytes for its length, 6 for each
            // record, then the paints so far. With two glyphs of 11 bytes each the paints begin at
            // 16 and 27.
            records.AddRange([.. U16(glyph), .. U32((uint)(4 + 6 * glyphs.Count + paints.Count))]);
            paints.AddRange(paint);
        }
        byte[] colr = [.. U16(1), .. new byte[12], .. U32(colorHeader), .. new byte[16], .. U32((uint)glyphs.Count), .. records, .. paints];
        // The 14 is where the colours start: 12 bytes of header and 2 for the index of the only
        // palette's first colour.
        byte[] cpal =
        [
            .. U16(0), .. U16((ushort)Palette.Length), .. U16(1), .. U16((ushort)Palette.Length), .. U32(14), .. U16(0),
            .. Palette.SelectMany(BitConverter.GetBytes),
        ];
        return AddTables(font, ("COLR", colr), ("CPAL", cpal));
    }

    /// <summary>The same glyphs for other characters: those, and no more.</summary>
    public static byte[] WithCharacters(byte[] font, params (uint Character, ushort Glyph)[] characters) =>
        AddTables(font, ("cmap",
        [
            .. U16(0), .. U16(1), .. U16(3), .. U16(10), .. U32(12),
            .. U16(12), .. U16(0), .. U32((uint)(16 + 12 * characters.Length)), .. U32(0), .. U32((uint)characters.Length),
            .. characters.SelectMany(one => (byte[])[.. U32(one.Character), .. U32(one.Character), .. U32(one.Glyph)]),
        ]));

    /// <summary>One glyph as a white picture that fills its advance, in a strike whose lines are as high as the picture.</summary>
    public static byte[] WithStrike(byte[] font, ushort glyph, byte pixelsPerEm, byte width, byte height, byte aboveBaseline)
    {
        // Five bytes of metrics stand before the pixels, with the advance equal to the width. Each
        // pixel takes four bytes of 255, which is opaque white.
        byte[] picture = [height, width, 0, aboveBaseline, width, .. Enumerable.Repeat(byte.MaxValue, width * height * 4)];
        // The lowest line is aboveBaseline - height, so both lines together span the height of the
        // picture. At 16 above and 20 high it is -4, kept as the byte 252.
        byte[] line = [aboveBaseline, (byte)(aboveBaseline - height), width, .. new byte[9]];
        // The index lies at 56, behind 8 bytes of table header and the 48 of this record. The 24
        // is the length of index below and must change with it.
        byte[] strike = [.. U32(56), .. U32(24), .. U32(1), .. U32(0), .. line, .. line, .. U16(glyph), .. U16(glyph), pixelsPerEm, pixelsPerEm, 32, 1];
        // The first 4 skips the version at the head of CBDT. The two offsets at the end are the
        // picture's start and end, from which its length follows.
        byte[] index = [.. U16(glyph), .. U16(glyph), .. U32(8), .. U16(1), .. U16(1), .. U32(4), .. U32(0), .. U32((uint)picture.Length)];
        return AddTables(font, ("CBLC", [.. U32(0x30000), .. U32(1), .. strike, .. index]), ("CBDT", [.. U32(0x30000), .. picture]));
    }

    /// <summary>Pictures that are files of their own ("png ") or those of other glyphs ("dupe", "flip"), two pixels below the line.</summary>
    public static byte[] WithImages(byte[] font, ushort pixelsPerEm, params (ushort Glyph, string Kind, byte[] Content)[] images)
    {
        var count = BinaryPrimitives.ReadUInt16BigEndian(Table(font, "maxp")[4..]);
        List<byte> places = [], data = [];
        // There is one place more than there are glyphs, because the length of a picture is the
        // distance to the next place. A glyph without a picture repeats the place and so has
        // length zero.
        for (var i = 0; i <= count; i++)
        {
            // Places count from the start of the strike: 4 bytes for its two sizes and 4 for each
            // of the count + 1 places come before the data.
            places.AddRange(U32((uint)(4 * (count + 2) + data.Count)));
            foreach (var (_, kind, content) in images.Where(image => image.Glyph == i))
                data.AddRange([.. I16(0), .. I16(-2), .. System.Text.Encoding.ASCII.GetBytes(kind), .. content]);
        }
        return AddTables(font, ("sbix", [.. U16(1), .. U16(1), .. U32(1), .. U32(12), .. U16(pixelsPerEm), .. U16(72), .. places, .. data]));
    }

    /// <summary>A pixel font of eight squares to the em, whose only glyph has this one contour, clockwise.</summary>
    public static byte[] OfSquares(byte[] font, uint glyph, Vector2[] corners)
    {
        // Eight squares of 256 make 2048 units. The head table keeps the em of the given font, so
        // that font must have 2048 as well.
        const int square = 256;
        // Outlines store each point as its distance from the one before, and the first from zero.
        var steps = corners.Select((corner, i) => (corner - (i == 0 ? Vector2.Zero : corners[i - 1])) * square).ToArray();
        byte[] outline =
        [
            .. U16(1), .. I16(0), .. I16(0), .. I16((short)(corners.Max(corner => corner.X) * square)), .. I16((short)(corners.Max(corner => corner.Y) * square)),
            .. U16((ushort)(corners.Length - 1)), .. U16(0), .. Enumerable.Repeat((byte)1, corners.Length),
            .. steps.SelectMany(step => I16((short)step.X)), .. steps.SelectMany(step => I16((short)step.Y)), 0, 0, 0,
        ];
        // Long places need no even length, but the table is kept to whole groups of four. The
        // three spare zeros at the end ensure that only padding is cut: with four corners 37 bytes
        // become 36.
        outline = outline[..(outline.Length & ~3)];
        var count = BinaryPrimitives.ReadUInt16BigEndian(Table(font, "maxp")[4..]);
        var (head, lines) = (Table(font, "head").ToArray(), Table(font, "hhea").ToArray());
        (head[50], head[51], lines[34], lines[35]) = (0, 1, 0, 1); // long places of glyphs, and one advance for all
        // In loca the places up to the glyph are 0 and all later ones the full length, so that
        // glyph alone has an outline. In hmtx the single advance is seven squares, followed by a
        // zero side bearing for each glyph.
        return AddTables(font,
            ("head", head), ("hhea", lines), ("glyf", outline),
            ("loca", [.. Enumerable.Range(0, count + 1).SelectMany(i => U32(i > glyph ? (uint)outline.Length : 0))]),
            ("hmtx", [.. U16(7 * square), .. new byte[2 * count]]));
    }

    /// <summary>Moves pairs of glyphs together or apart, and no others.</summary>
    public static byte[] WithKerning(byte[] font, params (uint Left, uint Right, short Move)[] pairs) =>
        AddTables(font, ("GPOS", []), ("kern",
        [
            .. U16(0), .. U16(1), .. U16(0), .. U16((ushort)(14 + 6 * pairs.Length)), .. U16(1), .. U16((ushort)pairs.Length), .. new byte[6],
            .. pairs.OrderBy(pair => (pair.Left, pair.Right)).SelectMany(pair => (byte[])[.. U16((ushort)pair.Left), .. U16((ushort)pair.Right), .. I16(pair.Move)]),
        ]));

    /// <summary>A font that has nothing but pictures.</summary>
    public static byte[] WithoutOutlines(byte[] font) => AddTables(font, ("glyf", []), ("loca", []));

    /// <summary>
    /// The ruined table is as long as the whole font, so the places in loca still fall inside it.
    /// Reading then fails on the contents of a glyph and not on its position.
    /// </summary>
    public static byte[] WithRuinedOutlines(byte[] font) => AddTables(font, ("glyf", [.. Enumerable.Repeat(byte.MaxValue, font.Length)]));

    /// <summary>
    /// Reads the directory behind the 12 bytes of header, 16 bytes for each table: tag, checksum,
    /// offset and length. The data is copied out, so callers may change it.
    /// </summary>
    static IEnumerable<(string Tag, byte[] Data)> Tables(byte[] font)
    {
        for (var i = 0; i < BinaryPrimitives.ReadUInt16BigEndian(font.AsSpan(4)); i++)
        {
            var record = font.AsSpan(12 + 16 * i);
            var (offset, length) = (BinaryPrimitives.ReadInt32BigEndian(record[8..]), BinaryPrimitives.ReadInt32BigEndian(record[12..]));
            yield return (System.Text.Encoding.ASCII.GetString(record[..4]), font[offset..(offset + length)]);
        }
    }

    /// <summary>
    /// Throws when the font has no such table. The tag must have all four characters.
    /// </summary>
    static ReadOnlySpan<byte> Table(byte[] font, string tag) => Tables(font).First(table => table.Tag == tag).Data;

    /// <summary>Added tables replace those of the same name; an empty one only takes theirs away.</summary>
    static byte[] AddTables(byte[] font, params (string Tag, byte[] Data)[] added)
    {
        var tables = added.ToList();
        tables.AddRange(Tables(font).Where(table => !added.Any(one => one.Tag == table.Tag)));
        // An empty table is dropped only after it has pushed out the old one of its name; dropped
        // earlier, the old one would come through.
        tables.RemoveAll(table => table.Data is []);
        // The directory is ordered by the bytes of the tags, so capitals come before small
        // letters. A comparison by language could order them otherwise.
        tables.Sort((left, right) => string.CompareOrdinal(left.Tag, right.Tag));

        var file = new List<byte>([.. font[..4], .. U16((ushort)tables.Count), .. new byte[6]]);
        var position = 12 + 16 * tables.Count;
        foreach (var (name, data) in tables)
        {
            file.AddRange([.. System.Text.Encoding.ASCII.GetBytes(name), .. U32(0), .. U32((uint)position), .. U32((uint)data.Length)]);
            // The sum is taken before the &, so the length is rounded up to a multiple of four: 5
            // becomes 8. The zeros written below must fill the same gap, or every later offset
            // would be wrong.
            position += data.Length + 3 & ~3;
        }
        // -length & 3 is the number of bytes missing to a multiple of four: for a length of 5 it
        // is 3, for 8 it is 0.
        foreach (var (_, data) in tables) file.AddRange([.. data, .. new byte[-data.Length & 3]]);
        return [.. file];
    }

    static byte[] U16(ushort value) => [(byte)(value >> 8), (byte)value];
    static byte[] I16(short value) => U16((ushort)value);
    /// <summary>
    /// Fixed point with 14 bits behind the point: 1 becomes 16384. The value must lie from -2 to
    /// just below 2 to fit a short.
    /// </summary>
    static byte[] F2Dot14(float value) => I16((short)MathF.Round(value * 16384));
    static byte[] U24(int value) => [(byte)(value >> 16), (byte)(value >> 8), (byte)value];
    static byte[] U32(uint value) => [(byte)(value >> 24), (byte)(value >> 16), (byte)(value >> 8), (byte)value];
}
