using System.Runtime.CompilerServices;

namespace Zarnock.Engine.Assets;

/// <summary>One user's hold on an asset. Awaiting it gives the asset or throws what went wrong.</summary>
public sealed class AssetHandle<T> where T : class
{
    readonly LoadedAsset m_asset;
    bool m_isReleased;

    internal AssetHandle(LoadedAsset asset)
    {
        m_asset = asset;
        asset.Users++;
        Task = CastAsync();
    }

    public Task<T> Task { get; }

    public bool IsDone => Task.IsCompleted;

    /// <summary>Null until it is loaded, and when it can't be.</summary>
    public T? Asset => Task.IsCompletedSuccessfully ? Task.Result : null;

    public TaskAwaiter<T> GetAwaiter() => Task.GetAwaiter();

    /// <summary>Gives the asset up; the last of its users ends it. Further calls do nothing.</summary>
    public void Release()
    {
        if (m_isReleased) return;
        m_isReleased = true;
        AssetCatalog.Release(m_asset);
    }

    async Task<T> CastAsync() =>
        await m_asset.Task as T ?? throw new InvalidDataException($"The asset is not a {typeof(T).Name}.");
}
