using Zarnock.Game.App;

namespace Zarnock.Game.Events.Albums;

/// <summary>The albums, and how their pages are laid out.</summary>
public sealed class AlbumConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("album_remote_data", typeof(AlbumRemoteData))]
    public AlbumRemoteData RemoteData = new();

    public AlbumLocalData LocalData { get; set; } = new();
}

public sealed class AlbumLocalData
{
    /// <summary>From that for the fewest categories on.</summary>
    public List<AlbumCategoriesLayoutSettings> AlbumCategoryWidgetSettings { get; set; } = [];
}
