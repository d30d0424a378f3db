using System.Buffers.Binary;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>
/// Glyphs that are picture files within the font (its table "sbix"), as macOS has its emoji. They are read here because the rasteriser's builds for
/// macOS and Windows read no PNG.
/// </summary>
static class SbixImages
{
    const int MaxReferences = 4;
    const int ImageHeader = 8;

    /// <param name="pixelsPerEm">That of the wanted strike.</param>
    /// <param name="rendered">The pixels are premultiplied, and rented.</param>
    public static bool TryRenderGlyph(FreeTypeFace face, int faceIndex, int pixelsPerEm, uint glyph, out ColorFontCore.RenderedGlyphData rendered)
    {
        rendered = default;
        if (!SystemFontFaces.TryFindTable(face.Data, faceIndex, HB.MakeTag('s', 'b', 'i', 'x'), out var table)) return false;
        var image = FindImage(FindStrike(table, pixelsPerEm), glyph, out var isMirrored);
        if (image.IsEmpty) return false;
        Picture picture;
        try
        {
            picture = Picture.Read(image[ImageHeader..].ToArray());
        }
        catch (InvalidDataException error)
        {
            CatZones.emoji.Meow($"The picture of glyph {glyph} can't be read: {error.Message}");
            return false;
        }

        // It stands on the lower left corner of the outline, if there is one.
        var scale = FT.LoadGlyph(face.Pointer, glyph, FT.LOAD_NO_SCALE | FT.LOAD_NO_BITMAP) ? (float)pixelsPerEm / FT.GetFaceInfo(face.Pointer).unitsPerEm : 0;
        var outline = FT.GetGlyphMetrics(face.Pointer);
        rendered = new()
        {
            width = picture.Width, height = picture.Height, renderScale = 1, advanceX = outline.advanceX * scale,
            bearingX = BinaryPrimitives.ReadInt16BigEndian(image) + outline.bearingX * scale,
            bearingY = BinaryPrimitives.ReadInt16BigEndian(image[2..]) + picture.Height + (outline.bearingY - outline.height) * scale,
            rgbaPixels = CopyPixels(picture, isMirrored),
        };
        return true;
    }

    static ReadOnlySpan<byte> FindStrike(ReadOnlySpan<byte> table, int pixelsPerEm)
    {
        for (var record = 8; record <= table.Length - 4; record += 4)
        {
            if ((record - 8) / 4 >= BinaryPrimitives.ReadUInt32BigEndian(table[4..])) break;
            var offset = BinaryPrimitives.ReadUInt32BigEndian(table[record..]);
            if (offset <= table.Length - 4 && BinaryPrimitives.ReadUInt16BigEndian(table[(int)offset..]) == pixelsPerEm) return table[(int)offset..];
        }
        return [];
    }

    /// <summary>With its header; empty when there is none. A glyph may refer to another one's, also to be seen in a mirror.</summary>
    static ReadOnlySpan<byte> FindImage(ReadOnlySpan<byte> strike, uint glyph, out bool isMirrored)
    {
        isMirrored = false;
        for (var i = 0; i <= MaxReferences; i++)
        {
            var record = 4 + 4L * glyph;
            if (record > strike.Length - 8) return [];
            var (start, end) = (BinaryPrimitives.ReadUInt32BigEndian(strike[(int)record..]), BinaryPrimitives.ReadUInt32BigEndian(strike[((int)record + 4)..]));
            if (end > strike.Length || end < start + (long)ImageHeader + 2) return [];
            var image = strike[(int)start..(int)end];
            var kind = image[4..ImageHeader];
            if (!kind.SequenceEqual("dupe"u8) && !kind.SequenceEqual("flip"u8)) return image;
            isMirrored ^= kind[0] == 'f';
            glyph = BinaryPrimitives.ReadUInt16BigEndian(image[ImageHeader..]);
        }
        return [];
    }

    static byte[] CopyPixels(Picture picture, bool isMirrored)
    {
        var pixels = ArrayPool<byte>.Rent(checked(picture.Width * picture.Height * 4));
        var at = 0;
        for (var y = picture.Height - 1; y >= 0; y--)
            for (var x = 0; x < picture.Width; x++, at += 4)
            {
                var color = picture[isMirrored ? picture.Width - 1 - x : x, y];
                (pixels[at], pixels[at + 1], pixels[at + 2], pixels[at + 3]) = (Premultiply(color.R), Premultiply(color.G), Premultiply(color.B), color.A);

                byte Premultiply(byte channel) => (byte)((channel * color.A + 127) / 255);
            }
        return pixels;
    }
}
