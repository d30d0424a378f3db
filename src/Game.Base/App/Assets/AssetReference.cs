using Zarnock.Engine.Assets;

namespace Zarnock.Game.App;

/// <summary>
/// Names an asset that is loaded when it is needed: in settings its address or id as a text. Whoever asks first loads it for all.
/// </summary>
[WrittenAsKey]
public class AssetReference<T>(string key = "") where T : class
{
    AssetHandle<T>? m_handle;

    /// <summary>Address, id or label.</summary>
    public string Key { get; } = key;

    /// <summary>True when there is such an asset.</summary>
    public bool HasValidKey => AssetCatalog.Has<T>(Key);

    public T? Asset => m_handle?.Asset;

    /// <summary>Loads the asset, or waits for those who do. A load that failed is tried again.</summary>
    public AssetHandle<T> LoadAssetAsync() => m_handle is null or { Task.IsFaulted: true } ? m_handle = AssetCatalog.Load<T>(Key) : m_handle;

    public void ReleaseAsset()
    {
        m_handle?.Release();
        m_handle = null;
    }

    public override string ToString() => Key;
}

public static class AssetRefLoadExtension
{
    /// <summary>The asset of a reference, at once if it is loaded. Cancelling ends the wait, not the loading.</summary>
    public static async Task<T> TryLoad<T>(this AssetReference<T> reference, CancellationToken token = default) where T : class =>
        reference.Asset ?? await reference.LoadAssetAsync().Task.WaitAsync(token);
}

/// <summary>Reads a reference of any kind from its key.</summary>
sealed class WrittenAsKeyAttribute : WrittenAsTextAttribute
{
    public override object Read(Type type, string text) => Activator.CreateInstance(type, text)!;
}
