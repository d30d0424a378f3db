/*
 * Loads the sprites of card packs by rarity and chooses the layout for an album's categories by
 * their count.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Game.App;

namespace Zarnock.Game.Events;

/// <summary>Knows how packs and pages look.</summary>
public sealed class AlbumLocalDataProvider(AlbumConfig config)
{
    /// <summary>Null for a rarity that there is not.</summary>
    public static Sprite? GetAlbumPackSprite(int packRarity) => Load(packRarity, "");

    public static Sprite? GetAlbumPackBaseSprite(int packRarity) => Load(packRarity, "-base");

    public static Sprite? GetAlbumPackTopSprite(int packRarity) => Load(packRarity, "-top");

    public AlbumCategoriesLayoutSettings? GetCategoryWidgetSettings(AlbumSettings album)
    {
        // The last entry whose minimum is met wins, so entries must be sorted by rising
        // MinWidgetsCount: with minimums 1, 4 and 7, five categories get the entry for 4.
        var layout = config.LocalData.AlbumCategoryWidgetSettings.FindLast(entry => entry.MinWidgetsCount <= album.CategoriesSettings.Count);
        if (layout is null) ProjectDebug.SendCrashlytics($"Can't find category widget settings for album {album.Id}");
        return layout;
    }

    /// <summary>
    /// Rarities run from 1 to the number of pack labels; rarity 2 with "-top" loads
    /// album-pack-2-top.
    /// </summary>
    static Sprite? Load(int packRarity, string part) =>
        packRarity >= 1 && packRarity <= AlbumModuleConstants.PackLabels.Count ? Resources.Load<Sprite>($"album-pack-{packRarity}{part}") : null;
}
