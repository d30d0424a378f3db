namespace Zarnock.Game.App;

/// <summary>Content that is downloaded when an event needs it: lists of it by their ids, files by keys that several may share, assets by their names.</summary>
public interface IAddressablesLoadingService
{
    /// <summary>Makes a list of content known. Once is enough; a list that can't be had is asked for again the next time.</summary>
    Task<bool> InitializeCatalog(string catalogId, CancellationToken token = default);

    /// <summary>Downloads everything with a key.</summary>
    Task<bool> PreloadContent(string catalogId, string contentKey, CancellationToken token = default);

    /// <summary>Tries until it succeeds or is cancelled, every so many seconds.</summary>
    Task<bool> PreloadContentWithRetry(string catalogId, string contentKey, float retryDelay, CancellationToken token = default);

    /// <summary>Nothing is left to download.</summary>
    bool IsContentLoaded(string contentKey);

    /// <summary>Bytes that are left to download.</summary>
    long GetContentSize(string contentKey);

    /// <summary>Null when there is no such asset. Each one that is loaded is to be released once.</summary>
    Task<T?> LoadAsset<T>(string assetKey, CancellationToken token = default) where T : class;

    void ReleaseAsset(string assetKey);
    void RemoveCatalog(string catalogId);

    /// <summary>Deletes what was downloaded.</summary>
    void CleanCache(string contentKey);
}
