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

    /// <exception cref="InvalidDataException">It is neither PNG nor JPEG, damaged or too large.</exception>
    static Picture Decode(string path, byte[] content)
    {
        try
        {
            return Picture.Read(content);
        }
        catch (InvalidDataException e)
        {
            throw new InvalidDataException($"\"{path}\" can't be shown: {e.Message}", e);
        }
    }

    sealed record PictureFile(string Path, byte[] Content, int Width, int Height);
}
