using Zarnock.Engine.Assets;

namespace Zarnock.Tools.Content;

/// <summary>Assets that the game fetches when an event needs them. "server/remote/addressables_catalog_data.json" tells it where.</summary>
static class RemoteCatalog
{
    /// <param name="id">Also the label of all that is in it.</param>
    public static IEnumerable<Baked> Bake(string id, params (string Address, string Kind, byte[] Content)[] assets)
    {
        // A file that has changed has another name, so that no game goes on with its old copy.
        var entries = Array.ConvertAll(assets, asset => new AssetEntry
        {
            Address = asset.Address,
            Kind = asset.Kind,
            Labels = [id],
            File = $"{asset.Address}-{Served.Hash(asset.Content)}.{asset.Kind}",
            Size = asset.Content.Length,
        });
        return entries.Zip(assets, (entry, asset) => Served.File($"catalogs/{id}/{entry.File}", asset.Content))
            .Append(Served.File($"catalogs/{id}/{AssetSource.CatalogFile}", AssetSource.WriteCatalog(entries)));
    }
}
