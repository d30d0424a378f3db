using System.IO.Compression;
using System.Numerics;
using System.Text.Json;
using Zarnock.Engine.Drawing;

namespace Zarnock.Engine.Assets;

/// <summary>
/// An atlas as a file: the length of its list, the list of pages and sprites as JSON, then the packed texels of the pages. Texels are
/// premultiplied, lowest row first.
/// </summary>
public static class SpriteAtlasFile
{
    public sealed record Page(int Width, int Height);

    /// <summary>Rect and border hold x, y, width, height and left, bottom, right, top.</summary>
    public sealed record Item(string Name, int Page, float[] Rect, float[] Border, float Scale);

    sealed record Contents(Page[] Pages, Item[] Sprites);

    public static byte[] Write(IReadOnlyList<(Page Page, byte[] Texels)> pages, IEnumerable<Item> sprites)
    {
        var contents = JsonSerializer.SerializeToUtf8Bytes(new Contents([.. pages.Select(p => p.Page)], [.. sprites]));
        using var file = new MemoryStream();
        file.Write(BitConverter.GetBytes(contents.Length));
        file.Write(contents);
        using (var packed = new ZLibStream(file, CompressionLevel.Optimal))
            foreach (var (_, texels) in pages) packed.Write(texels);
        return file.ToArray();
    }

    /// <summary>Unpacks the pictures on any thread; what it returns makes the textures and belongs on the main thread.</summary>
    public static Func<SpriteAtlas> Read(string name, byte[] file)
    {
        var length = BitConverter.ToInt32(file);
        var contents = JsonSerializer.Deserialize<Contents>(file.AsSpan(4, length))!;
        using var packed = new ZLibStream(new MemoryStream(file, 4 + length, file.Length - 4 - length), CompressionMode.Decompress);
        var texels = Array.ConvertAll(contents.Pages, page =>
        {
            var bytes = new byte[page.Width * page.Height * 4];
            packed.ReadExactly(bytes);
            return bytes;
        });
        return () =>
        {
            var textures = contents.Pages.Select((page, i) =>
            {
                // Readable, so that the pictures come back after the graphics context was lost.
                var texture = new Texture(page.Width, page.Height, readable: true, name: $"{name} {i}");
                texture.Write<byte>(texels[i]);
                return texture;
            }).ToArray();
            return new SpriteAtlas(name, contents.Sprites.Select(item => new Sprite(textures[item.Page],
                new Rect(item.Rect[0], item.Rect[1], item.Rect[2], item.Rect[3]),
                new Edges(item.Border[0], item.Border[1], item.Border[2], item.Border[3]), item.Scale, name: item.Name)));
        };
    }
}
