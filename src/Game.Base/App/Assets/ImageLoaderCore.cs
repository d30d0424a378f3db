using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Zarnock.Game.App;

public readonly record struct ImageLoaderData(string Id, string FullPath);

/// <summary>Downloaded pictures as sprites, each read once.</summary>
public interface IImageLoaderCore
{
    /// <summary>Null when there is no such file.</summary>
    Task<Sprite?> LoadImageFromLocalPath(ImageLoaderData data, CancellationToken token = default);
}

/// <summary>Makes sprites of picture files.</summary>
public interface ISpriteCreator
{
    /// <param name="border">The edges that keep their size: left, bottom, right, top.</param>
    Task<Sprite?> CreateSpriteAsync(string path, Edges border = default, CancellationToken token = default);
    Sprite? CreateSprite(string path, Edges border = default);
}

sealed class ImageLoaderCore(ISpriteCreator creator) : IImageLoaderCore
{
    readonly Dictionary<string, Sprite> m_sprites = [];

    public async Task<Sprite?> LoadImageFromLocalPath(ImageLoaderData data, CancellationToken token = default)
    {
        if (m_sprites.TryGetValue(data.Id, out var known) && EngineObject.Exists(known)) return known;
        if (await creator.CreateSpriteAsync(data.FullPath, default, token) is not { } sprite) return null;
        if (data.Id != "") m_sprites[data.Id] = sprite;
        return sprite;
    }
}
