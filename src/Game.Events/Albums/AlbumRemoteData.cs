namespace Zarnock.Game.Events.Albums;

public sealed class AlbumRemoteData
{
    public bool IsEnabled { get; set; }
    public int LevelNumberToUnlock { get; set; }
    public float RetryLoadingCooldownSeconds { get; set; } = 10;

    /// <summary>For all albums; where it is blank, each names its own.</summary>
    public string? CatalogId { get; set; }

    public string BundleLabel { get; set; } = "";
    public List<AlbumSettings> AlbumSettings { get; set; } = [];
}
