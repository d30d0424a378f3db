using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Game.App;

namespace Zarnock.Game.Events;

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
