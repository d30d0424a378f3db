using System.Runtime.InteropServices;
using SkiaSharp;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.App;

/// <summary>A picture is kept as its file has it, and takes the memory of its pixels only while it is seen.</summary>
sealed class SpriteCreator : ISpriteCreator
{
    public async Task<Sprite?> CreateSpriteAsync(string path, Edges border = default, CancellationToken token = default) =>
        File.Exists(path) ? Create(await Background.Run(() => Read(path), token), border) : null;

    public Sprite? CreateSprite(string path, Edges border = default) => File.Exists(path) ? Create(Read(path), border) : null;

    static Sprite Create(PictureFile file, Edges border) => new(
        new Texture(file.Width, file.Height, mips: Texture.MaxMips(file.Width, file.Height), name: Path.GetFileNameWithoutExtension(file.Path))
        {
            Filter = TextureFilter.Trilinear, Fill = texture => Decode(file.Path, file.Content).WriteTo(texture),
        }, border: border);

    /// <summary>It is decoded once for nothing: damage is to be found now, and not in the middle of a frame.</summary>
    static PictureFile Read(string path)
    {
        var content = File.ReadAllBytes(path);
        var picture = Decode(path, content);
        return new(path, content, picture.Width, picture.Height);
    }

    /// <summary>Any common kind of picture file.</summary>
    /// <exception cref="InvalidDataException">It is none, damaged or too large.</exception>
    static Picture Decode(string path, byte[] content)
    {
        using var data = SKData.CreateCopy(content);
        using var codec = SKCodec.Create(data) ?? throw new InvalidDataException($"\"{path}\" is no picture.");
        Intake.CheckPicture(codec.Info.Width, codec.Info.Height);
        var format = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using var bitmap = SKBitmap.Decode(codec, format) ?? throw new InvalidDataException($"\"{path}\" is damaged.");
        var picture = new Picture(format.Width, format.Height);
        var pixels = MemoryMarshal.Cast<byte, Color32>(bitmap.GetPixelSpan());
        // Files begin with the highest row.
        for (var row = 0; row < format.Height; row++)
            pixels.Slice((format.Height - 1 - row) * format.Width, format.Width).CopyTo(picture.Pixels.AsSpan(row * format.Width));
        return picture;
    }

    sealed record PictureFile(string Path, byte[] Content, int Width, int Height);
}
