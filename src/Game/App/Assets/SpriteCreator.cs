/*
 * Makes sprites from picture files on disk; a path without a file gives null, while an unreadable
 * file throws. Both public methods read the pixels with Read and build the texture in Create.
 */
using System.Runtime.InteropServices;
using SkiaSharp;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.App;

sealed class SpriteCreator : ISpriteCreator
{
    /// <summary>
    /// Only the reading and decoding run in the background; the texture is made after the await.
    /// </summary>
    public async Task<Sprite?> CreateSpriteAsync(string path, Edges border = default, CancellationToken token = default) =>
        File.Exists(path) ? Create(path, await Background.Run(() => Read(path), token), border) : null;

    public Sprite? CreateSprite(string path, Edges border = default) => File.Exists(path) ? Create(path, Read(path), border) : null;

    static Sprite Create(string path, Picture picture, Edges border) => new(picture.ToTexture(Path.GetFileNameWithoutExtension(path)), border: border);

    /// <summary>Any common kind of picture file.</summary>
    /// <exception cref="InvalidDataException">It is none, or damaged.</exception>
    static Picture Read(string path)
    {
        using var codec = SKCodec.Create(path) ?? throw new InvalidDataException($"\"{path}\" is no picture.");
        // Four bytes a pixel, in a fixed order and without premultiplied alpha, whatever the file
        // holds. The cast to Color32 below relies on this.
        var format = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using var bitmap = SKBitmap.Decode(codec, format) ?? throw new InvalidDataException($"\"{path}\" is damaged.");
        var picture = new Picture(format.Width, format.Height);
        // Rows are copied in reverse because Picture begins with the lowest: at a height of 3, its
        // row 0 takes row 2 of the file.
        var pixels = MemoryMarshal.Cast<byte, Color32>(bitmap.GetPixelSpan());
        // Files begin with the highest row.
        for (var row = 0; row < format.Height; row++)
            pixels.Slice((format.Height - 1 - row) * format.Width, format.Width).CopyTo(picture.Pixels.AsSpan(row * format.Width));
        return picture;
    }
}
