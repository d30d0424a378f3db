using Zarnock.Game.App;

namespace Zarnock.Game.Events.Albums;

/// <summary>Knows how packs and pages look.</summary>
public sealed class AlbumLocalDataProvider(AlbumConfig config)
{
    public AlbumCategoriesLayoutSettings? GetCategoryWidgetSettings(AlbumSettings album)
    {
        var layout = config.LocalData.AlbumCategoryWidgetSettings.FindLast(entry => entry.MinWidgetsCount <= album.CategoriesSettings.Count);
        if (layout is null) ProjectDebug.SendCrashlytics($"Can't find category widget settings for album {album.Id}");
        return layout;
    }
}
