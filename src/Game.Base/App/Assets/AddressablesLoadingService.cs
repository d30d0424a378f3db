/*
 * Brings remote content into the asset catalog and keeps count of the assets loaded through it. A
 * catalog is registered by id first, then content is downloaded by key; PreloadContent does both,
 * while LoadAsset only looks a key up in what is registered already. Failures of catalogs and
 * assets are reported and come back as false or null, but cancellation during an asset load
 * reaches the caller.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.App;

sealed class AddressablesLoadingService(AddressablesRemoteConfig config) : IAddressablesLoadingService
{
    /// <summary>
    /// Holds only catalogs that were added successfully, so a failed id is tried afresh on the next
    /// call.
    /// </summary>
    readonly Dictionary<string, AssetSource> m_loadedCatalogs = [];
    // How to release each load of an asset.
    readonly Dictionary<string, Stack<Action>> m_cachedAssets = [];

    public async Task<bool> InitializeCatalog(string catalogId, CancellationToken token = default)
    {
        if (m_loadedCatalogs.ContainsKey(catalogId)) return true;
        if (GetCatalogInfoById(catalogId) is not { } info) return Fail($"No catalog settings with id '{catalogId}' in addressables_catalog_data_cr_1");
        if (string.IsNullOrEmpty(info.CatalogUrl)) return Fail($"Catalog url is empty for id '{catalogId}'");
        if (await AssetCatalog.AddRemoteAsync(info.CatalogUrl, token) is not { } catalog) return Fail($"Error while loading catalog '{catalogId}'");
        // Somebody else may have asked for it meanwhile.
        if (!m_loadedCatalogs.TryAdd(catalogId, catalog)) AssetCatalog.Remove(catalog);
        return true;
    }

    /// <summary>
    /// False covers an unknown catalog, a missing key and a failed download alike; exceptions other
    /// than the three caught here, cancellation among them, pass through.
    /// </summary>
    public async Task<bool> PreloadContent(string catalogId, string contentKey, CancellationToken token = default)
    {
        // Where nothing has the key, there is nothing to miss, and nothing to show either.
        if (!await InitializeCatalog(catalogId, token) || !AssetCatalog.Has<byte[]>(contentKey)) return false;
        try
        {
            await AssetCatalog.DownloadAsync(contentKey, token);
            return true;
        }
        catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>
    /// Any false from PreloadContent counts as a reason to wait and try again, even an id without
    /// settings, so only success or the token ends the loop.
    /// </summary>
    public async Task<bool> PreloadContentWithRetry(string catalogId, string contentKey, float retryDelay, CancellationToken token = default)
    {
        while (!token.IsCancellationRequested)
        {
            if (await PreloadContent(catalogId, contentKey, token)) return true;
            await Wait.Seconds(retryDelay, token);
        }
        return false;
    }

    /// <summary>
    /// Content counts as loaded when nothing of it is left to download.
    /// </summary>
    public bool IsContentLoaded(string contentKey) => GetContentSize(contentKey) <= 0;
    public long GetContentSize(string contentKey) => AssetCatalog.GetDownloadSize(contentKey);

    public async Task<T?> LoadAsset<T>(string assetKey, CancellationToken token = default) where T : class
    {
        var handle = AssetCatalog.Load<T>(assetKey);
        if (!m_cachedAssets.TryGetValue(assetKey, out var handles)) m_cachedAssets[assetKey] = handles = [];
        // Pushed before the wait, so that the catch block finds a release to call when loading
        // fails or is cancelled.
        handles.Push(handle.Release);
        try
        {
            return await handle.Task.WaitAsync(token);
        }
        catch (Exception e)
        {
            ReleaseAsset(assetKey);
            // The token ends only this caller's wait; its claim on the asset has been given back
            // just above.
            if (e is OperationCanceledException) throw;
            Fail($"Failed to load asset: '{assetKey}'. Error: {e}");
            return null;
        }
    }

    /// <summary>
    /// Undoes one load: after two loads of a key, the first call leaves one release on the stack
    /// and the second removes the entry. A key without loads is ignored.
    /// </summary>
    public void ReleaseAsset(string assetKey)
    {
        if (!m_cachedAssets.TryGetValue(assetKey, out var handles)) return;
        handles.Pop()();
        if (handles.Count == 0) m_cachedAssets.Remove(assetKey);
    }

    public void RemoveCatalog(string catalogId)
    {
        if (m_loadedCatalogs.Remove(catalogId, out var catalog)) AssetCatalog.Remove(catalog);
    }

    public void CleanCache(string contentKey) => AssetCatalog.ClearDownloads(contentKey);

    /// <summary>
    /// The first entry with the id wins; null settings are treated like a missing id.
    /// </summary>
    AddressablesCatalogInfo? GetCatalogInfoById(string catalogId)
    {
        var info = config.CatalogsData?.FirstOrDefault(info => info.CatalogId == catalogId);
        if (info is null) ProjectDebug.SendCrashlytics($"Can't find catalog info with id {catalogId}");
        return info;
    }

    static bool Fail(string message)
    {
        ProjectDebug.SendCrashlytics($"[AddressablesService]: {message}");
        return false;
    }
}
