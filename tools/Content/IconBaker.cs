/*
 * Draws one SVG at several sizes and packs the PNG pictures into a window icon, an ICO file and an
 * ICNS file. Plan gives a job whose Make runs Bake. Draw makes each picture, and ForWindows and
 * ForMac lay the file formats around them byte by byte.
 */
using System.Buffers.Binary;
using System.Text;
using SkiaSharp;
using Svg.Skia;
using Zarnock.Engine.Assets;

namespace Zarnock.Tools.Content;

/// <summary>The program's own icon: for its window, and as the files that Windows and macOS want.</summary>
sealed class IconBaker() : Baker("program", "icon.svg")
{
    const int WindowSize = 128;

    /// <summary>The sizes in which Windows shows programs.</summary>
    static readonly int[] s_windowsSizes = [16, 24, 32, 48, 64, 256];
    /// <summary>
    /// Each type stands for one pixel size in the format, so type and size must change together.
    /// </summary>
    static readonly (string Type, int Size)[] s_macSizes = [("icp5", 32), ("ic07", 128), ("ic08", 256), ("ic09", 512)];

    public override IEnumerable<Job> Plan(IReadOnlyList<string> files) => files.Select(file => new Job("program", [file], () => Bake(file)));

    static IEnumerable<Baked> Bake(string file)
    {
        // The picture belongs to svg. Bake is an iterator, so svg lives until the last file has
        // been taken.
        using var svg = new SKSvg();
        var picture = svg.Load(file) ?? throw new ContentMistake(file, 1, "Nothing is drawn.");
        yield return File("icon.png", Draw(picture, WindowSize));
        yield return File("icon.ico", ForWindows(picture));
        yield return File("icon.icns", ForMac(picture));

        static Baked File(string name, byte[] content) => new(new AssetEntry { Address = $"program/{name}", Kind = "file", File = $"program/{name}" }, content);
    }

    static byte[] Draw(SKPicture picture, int size)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        // One scale serves both directions and comes from the width alone: a drawing 64 wide is
        // scaled by 4 for 256 pixels. Only a square drawing fills the icon exactly.
        canvas.Scale(size / picture.CullRect.Width);
        canvas.DrawPicture(picture);
        using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    /// <summary>A list of pictures, and then the pictures.</summary>
    static byte[] ForWindows(SKPicture picture)
    {
        var pictures = s_windowsSizes.Select(size => Draw(picture, size)).ToArray();
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        // Reserved 0, type 1 for icons and the number of pictures, two bytes each with the
        // smallest first.
        writer.Write([0, 0, 1, 0, (byte)pictures.Length, 0]);
        // The pictures begin after 6 bytes of heading and 16 for each entry: 6 + 16 * 6 = 102.
        // Each later one begins where the one before it ends, so they must be written in the order
        // of their entries.
        var offset = 6 + 16 * pictures.Length;
        foreach (var (size, png) in s_windowsSizes.Zip(pictures))
        {
            // 256 is written as 0. One plane of 32 bits.
            writer.Write([(byte)size, (byte)size, 0, 0, 1, 0, 32, 0]);
            writer.Write(png.Length);
            writer.Write(offset);
            offset += png.Length;
        }
        foreach (var png in pictures) writer.Write(png);
        return file.ToArray();
    }

    /// <summary>Each picture after its type and its length, with the largest byte first.</summary>
    static byte[] ForMac(SKPicture picture)
    {
        var parts = s_macSizes.Select(size => Part(size.Type, Draw(picture, size.Size)));
        return Part("icns", [.. parts.SelectMany(static part => part)]);

        static byte[] Part(string type, byte[] content)
        {
            // The length counts its own heading of 8 bytes: 100 bytes of content give 108. The
            // same holds for the outer part, whose content is the inner parts.
            var part = new byte[8 + content.Length];
            Encoding.ASCII.GetBytes(type, part);
            BinaryPrimitives.WriteInt32BigEndian(part.AsSpan(4), part.Length);
            content.CopyTo(part, 8);
            return part;
        }
    }
}
