namespace Zarnock.Game.App;

/// <summary>Where more content can be had than came with the game.</summary>
public sealed class AddressablesRemoteConfig : RemoteConfig
{
    [field: RemoteJSONFieldGrowthbook("addressables_catalog_data", typeof(AddressablesCatalogInfo[]))]
    public AddressablesCatalogInfo[]? CatalogsData { get; set; } = [];
}

/// <summary>A list of content on a server.</summary>
public sealed class AddressablesCatalogInfo
{
    public string CatalogId { get; set; } = "";
    public string? AndroidCatalogUrl { get; set; }
    public string? IOSCatalogUrl { get; set; }

    /// <summary>The one for this device. Desktops take what phones of the first kind do.</summary>
    public string? CatalogUrl => AndroidCatalogUrl;
}
