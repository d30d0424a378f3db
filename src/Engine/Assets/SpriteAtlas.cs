using Zarnock.Engine.Drawing;

namespace Zarnock.Engine.Assets;

/// <summary>Many small pictures on few textures, so that they are drawn together.</summary>
public sealed class SpriteAtlas : EngineObject
{
    readonly Dictionary<string, Sprite> m_sprites;

    public SpriteAtlas(string name, params IEnumerable<Sprite> sprites) : base(name) => m_sprites = sprites.ToDictionary(sprite => sprite.Name);

    public IReadOnlyCollection<Sprite> Sprites => m_sprites.Values;

    /// <summary>Null when the atlas has no picture of that name.</summary>
    public Sprite? GetSprite(string name) => m_sprites.GetValueOrDefault(name);

    protected override void OnDestroyed()
    {
        foreach (var sprite in m_sprites.Values)
        {
            sprite.DestroyNow();
            sprite.Texture.Dispose();
        }
    }
}
