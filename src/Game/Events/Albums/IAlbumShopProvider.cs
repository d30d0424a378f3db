using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Zarnock.Game.Events;

/// <summary>The packs of cards that come with the shop's products while an album is collected.</summary>
public interface IAlbumShopProvider
{
    bool TryGetAlbumPackRarity(string productId, out int rarity);
    Sprite? GetAlbumPackSprite(int rarity);
}

[Unfinished("there are no albums yet")]
sealed class AlbumShopProvider : IAlbumShopProvider
{
    public bool TryGetAlbumPackRarity(string productId, out int rarity)
    {
        rarity = 0;
        return false;
    }

    public Sprite? GetAlbumPackSprite(int rarity) => null;
}
