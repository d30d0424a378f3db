using System.IO.Compression;
using System.Numerics;
using System.Text.Json;
using Zarnock.Engine.Drawing;

namespace Zarnock.Engine.Assets;

/// <summary>
/// An atlas as a file: its version, the length of its list, the list of pages and sprites as JSON, then the packed texels of the pages.
/// Texels are premultiplied, lowest row first.
/// </summary>
public static class SpriteAtlasFile
{
    /// <summary>Grows with every change of the format, so that atlases are baked anew.</summary>
    public const int Version = 1;
    const int HeaderSize = 8;

    /// <summary>How often a page is halved. Its sides, and the places of its sprites, are multiples of <see cref="Grid"/>.</summary>
    const int Mips = 3;
    public const int Grid = 1 << Mips - 1;

    public sealed record Page(int Width, int Height);

    /// <summary>Rect and border hold x, y, width, height and left, bottom, right, top.</summary>
    public sealed record Item(string Name, int Page, float[] Rect, float[] Border, float Scale);

    sealed record Contents(Page[] Pages, Item[] Sprites);

    public static byte[] Write(IReadOnlyList<(Page Page, byte[] Texels)> pages, IEnumerable<Item> sprites)
    {
        var contents = JsonSerializer.SerializeToUtf8Bytes(new Contents([.. pages.Select(p => p.Page)], [.. sprites]));
        using var file = new MemoryStream();
        file.Write(BitConverter.GetBytes(Version));
        file.Write(BitConverter.GetBytes(contents.Length));
        file.Write(contents);
        using (var packed = new ZLibStream(file, CompressionLevel.Optimal))
            foreach (var (_, texels) in pages) packed.Write(texels);
        return file.ToArray();
    }

    /// <summary>Unpacks the pictures on any thread; what it returns makes the textures and belongs on the main thread.</summary>
    public static Func<SpriteAtlas> Read(string name, byte[] file)
    {
        if (BitConverter.ToInt32(file) != Version) throw new InvalidDataException($"The atlas \"{name}\" belongs to another version of the game.");
        var length = BitConverter.ToInt32(file, 4);
        var contents = JsonSerializer.Deserialize<Contents>(file.AsSpan(HeaderSize, length))!;
        using var packed = new ZLibStream(new MemoryStream(file, HeaderSize + length, file.Length - HeaderSize - length), CompressionMode.Decompress);
        var texels = Array.ConvertAll(contents.Pages, page =>
        {
            var bytes = new byte[page.Width * page.Height * 4];
            packed.ReadExactly(bytes);
            return Shrink(bytes, page.Width, page.Height);
        });
        return () =>
        {
            var textures = contents.Pages.Select((page, i) =>
            {
                // Readable, so that the pictures come back after the graphics context was lost.
                var texture = new Texture(page.Width, page.Height, mips: Mips, readable: true, name: $"{name} {i}") { Filter = TextureFilter.Trilinear };
                for (var mip = 0; mip < Mips; mip++)
                    texture.Write<byte>(new TextureRegion(0, 0, page.Width >> mip, page.Height >> mip, Mip: mip), texels[i][mip]);
                return texture;
            }).ToArray();
            return new SpriteAtlas(name, contents.Sprites.Select(item => new Sprite(textures[item.Page],
                new Rect(item.Rect[0], item.Rect[1], item.Rect[2], item.Rect[3]),
                new Edges(item.Border[0], item.Border[1], item.Border[2], item.Border[3]), item.Scale, name: item.Name)));
        };
    }

    /// <summary>The page and its smaller copies, for windows in which the canvas is shown small.</summary>
    static byte[][] Shrink(byte[] texels, int width, int height)
    {
        var mips = new byte[Mips][];
        mips[0] = texels;
        for (var mip = 1; mip < Mips; mip++)
        {
            var (from, stride) = (mips[mip - 1], (width >> mip - 1) * 4);
            var to = mips[mip] = new byte[(width >> mip) * (height >> mip) * 4];
            for (int i = 0, row = 0; row < height >> mip; row++)
                for (var column = 0; column < (width >> mip) * 4; column++, i++)
                {
                    // Every value is the mean of four that stand beside and above each other.
                    var at = 2 * row * stride + column / 4 * 8 + column % 4;
                    to[i] = (byte)((from[at] + from[at + 4] + from[at + stride] + from[at + stride + 4] + 2) / 4);
                }
        }
        return mips;
    }
}
