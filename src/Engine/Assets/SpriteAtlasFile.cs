using System.Buffers;
using System.IO.Compression;
using System.Text.Json;
using Zarnock.Engine.Drawing;

namespace Zarnock.Engine.Assets;

/// <summary>
/// An atlas as a file: its version, the length of its list, the list of pages and sprites as JSON, then the packed texels of each page and its smaller copies.
/// Texels are premultiplied, lowest row first.
/// </summary>
public static class SpriteAtlasFile
{
    /// <summary>Grows with every change of the format, so that atlases are baked anew.</summary>
    public const int Version = 3;
    const int HeaderSize = 8;

    /// <summary>More takes many times as long to bake and saves next to nothing.</summary>
    const int PackingQuality = 8;

    /// <summary>How often a page is halved. Its sides, and the places of its sprites, are multiples of <see cref="Grid"/>.</summary>
    const int Mips = 3;
    public const int Grid = 1 << Mips - 1;

    public sealed record Page(int Width, int Height);

    /// <summary>Rect and border hold x, y, width, height and left, bottom, right, top.</summary>
    public sealed record Item(string Name, int Page, float[] Rect, float[] Border, float Scale);

    sealed record Contents(Page[] Pages, int[] PackedLengths, Item[] Sprites);

    public static byte[] Write(IReadOnlyList<(Page Page, byte[] Texels)> pages, IEnumerable<Item> sprites)
    {
        var packed = pages.Select(p => Pack(Shrink(p.Texels, p.Page.Width, p.Page.Height))).ToArray();
        var contents = JsonSerializer.SerializeToUtf8Bytes(new Contents([.. pages.Select(p => p.Page)], [.. packed.Select(p => p.Length)], [.. sprites]));
        return [.. BitConverter.GetBytes(Version), .. BitConverter.GetBytes(contents.Length), .. contents, .. packed.SelectMany(p => p)];
    }

    /// <summary>
    /// Reads the list on any thread; what it returns makes the textures and belongs on the main thread. Their texels stay packed, and go
    /// straight to the graphics card when it needs them.
    /// </summary>
    public static Func<SpriteAtlas> Read(string name, byte[] file)
    {
        if (BitConverter.ToInt32(file) != Version) throw new InvalidDataException($"The atlas \"{name}\" belongs to another version of the game.");
        var length = BitConverter.ToInt32(file, 4);
        var contents = SettingsReader.Read<Contents>(file.AsSpan(HeaderSize, length), name);
        foreach (var page in contents.Pages) Intake.CheckPicture(page.Width, page.Height);
        var start = HeaderSize + length;
        if (start + contents.PackedLengths.Sum() > file.Length) throw new InvalidDataException($"The atlas \"{name}\" ends too early.");

        return () =>
        {
            var textures = contents.Pages.Select((page, i) =>
            {
                var packed = new ArraySegment<byte>(file, start + contents.PackedLengths.Take(i).Sum(), contents.PackedLengths[i]);
                return new Texture(page.Width, page.Height, mips: Mips, name: $"{name} {i}")
                {
                    Filter = TextureFilter.Trilinear, Fill = texture => Unpack(packed, texture),
                };
            }).ToArray();
            return new SpriteAtlas(name, contents.Sprites.Select(item => new Sprite(textures[item.Page],
                new Rect(item.Rect[0], item.Rect[1], item.Rect[2], item.Rect[3]),
                new Edges(item.Border[0], item.Border[1], item.Border[2], item.Border[3]), item.Scale, name: item.Name)));
        };
    }

    static byte[] Pack(byte[][] mips)
    {
        using var packed = new MemoryStream();
        using (var packer = new BrotliStream(packed, new BrotliCompressionOptions { Quality = PackingQuality }))
            foreach (var texels in mips) packer.Write(texels);
        return packed.ToArray();
    }

    /// <summary>A few rows at a time, so that no copy of a whole page is left to the garbage collector.</summary>
    static void Unpack(ArraySegment<byte> packed, Texture texture)
    {
        const int RowsAtOnce = 32;
        ReadOnlySpan<byte> rest = packed;
        var unpacker = new BrotliDecoder();
        using var buffer = MemoryPool<byte>.Shared.Rent(texture.Width * RowsAtOnce * 4);
        try
        {
            for (var mip = 0; mip < Mips; mip++)
                for (var y = 0; y < texture.MipHeight(mip); y += RowsAtOnce)
                {
                    var region = new TextureRegion(0, y, texture.MipWidth(mip), Math.Min(RowsAtOnce, texture.MipHeight(mip) - y), Mip: mip);
                    var rows = buffer.Memory.Span[..(region.Width * region.Height * 4)];
                    Unpack(ref unpacker, ref rest, rows);
                    texture.Write<byte>(region, rows);
                }
        }
        catch (InvalidDataException e)
        {
            // This is the middle of a frame, whose other pictures are still worth seeing.
            Log.Write(new(LogSeverity.Error, $"The pictures of \"{texture.Name}\" are damaged: {e.Message}", e));
        }
        finally
        {
            unpacker.Dispose();
        }
    }

    static void Unpack(ref BrotliDecoder unpacker, ref ReadOnlySpan<byte> packed, Span<byte> rows)
    {
        while (rows.Length > 0)
        {
            var status = unpacker.Decompress(packed, rows, out var read, out var written);
            packed = packed[read..];
            rows = rows[written..];
            if (rows.Length > 0 && status != OperationStatus.DestinationTooSmall) throw new InvalidDataException($"They can't be unpacked ({status}).");
        }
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
