using Zarnock.Engine.Tasks;

namespace Zarnock.Engine.Assets;

/// <summary>
/// All assets that can be asked for, by address, id or label. What several users load is loaded once and given up when the last one
/// releases it.
/// </summary>
public static class AssetCatalog
{
    // Replaced, never changed: the local server looks through it from other threads.
    static AssetSource[] s_sources = [];
    static readonly Dictionary<(AssetEntry, Type), LoadedAsset> s_loaded = [];
    static AssetPack? s_pack;

    public static IEnumerable<AssetEntry> Entries
    {
        get
        {
            if (s_pack is null && Directory.Exists(Folders.Content)) OpenPack();
            return s_sources.SelectMany(source => source.Entries);
        }
    }

    /// <summary>Opens the content that came with the program. Otherwise this happens when the first asset is asked for.</summary>
    /// <exception cref="InvalidDataException">It is missing or damaged; the message is meant for the player.</exception>
    public static void OpenPack()
    {
        var pack = new AssetPack(Folders.Content);
        s_sources = [.. s_sources.Where(source => source != s_pack), pack];
        s_pack = pack;
        Resources.Forget();
    }

    /// <summary>Lists something that code has made, such as a template.</summary>
    public static void Add(string address, object asset, string id = "", params string[] labels) =>
        s_sources = [.. s_sources, new MadeAssets(new AssetEntry { Address = address, Object = asset, Id = id, Labels = labels })];

    /// <summary>Adds the assets that a server lists. Null when the list can't be had.</summary>
    public static async Task<AssetSource?> AddRemoteAsync(string address, CancellationToken token = default)
    {
        using var call = WebCall.Get(address);
        await call.SendAsync(token);
        if (call.Result != WebResult.Success) return null;
        try
        {
            var source = new RemoteAssets(address, AssetSource.ReadCatalog(call.Data));
            s_sources = [.. s_sources, source];
            return source;
        }
        catch (System.Text.Json.JsonException e)
        {
            Log.Exception(e);
            return null;
        }
    }

    public static void Remove(AssetSource source) => s_sources = [.. s_sources.Where(known => known != source)];

    public static bool Has<T>(string key) where T : class => Find<T>(key) is not null;

    /// <summary>The first asset of a type with this address, id or label.</summary>
    public static AssetEntry? Find<T>(string key) where T : class => FindAll<T>(key).FirstOrDefault();

    public static IEnumerable<AssetEntry> FindAll<T>(string key) where T : class => FindAll(typeof(T), key);

    internal static IEnumerable<AssetEntry> FindAll(Type type, string key) => FindAll(key).Where(entry => entry.IsOf(type));

    static IEnumerable<AssetEntry> FindAll(string key) =>
        key == "" ? [] : Entries.Where(entry => entry.Address == key || entry.Id == key || Array.IndexOf(entry.Labels, key) >= 0);

    /// <summary>Bytes that are still to be downloaded before everything with this key is at hand.</summary>
    public static long GetDownloadSize(string key) => FindAll(key).Where(entry => !entry.Source.IsAtHand(entry)).Sum(entry => entry.Size);

    /// <summary>Downloads everything with this key.</summary>
    public static async Task DownloadAsync(string key, CancellationToken token = default)
    {
        foreach (var entry in FindAll(key).ToArray())
        {
            token.ThrowIfCancellationRequested();
            await entry.Source.DownloadAsync(entry);
        }
    }

    /// <summary>Gives up the downloaded copies of everything with this key.</summary>
    public static void ClearDownloads(string key)
    {
        foreach (var entry in FindAll(key)) entry.Source.Forget(entry);
    }

    /// <summary>Loads an asset, or shares it with those who have it. Release the handle when the asset is no longer needed.</summary>
    public static AssetHandle<T> Load<T>(string key) where T : class
    {
        var type = typeof(T);
        if (Find<T>(key) is not { } entry)
            return new(new LoadedAsset(null, type, Task.FromException<object?>(new FileNotFoundException($"There is no {type.Name} called \"{key}\"."))));
        if (!s_loaded.TryGetValue((entry, type), out var asset) || asset.Task.IsFaulted)
            s_loaded[(entry, type)] = asset = new LoadedAsset(entry, type, LoadAsync(entry, type));
        return new(asset);
    }

    internal static void Release(LoadedAsset asset)
    {
        if (--asset.Users > 0 || asset.Entry is null) return;
        if (s_loaded.GetValueOrDefault((asset.Entry, asset.Type)) == asset) s_loaded.Remove((asset.Entry, asset.Type));
        asset.End();
    }

    static async Task<object?> LoadAsync(AssetEntry entry, Type type)
    {
        if (entry.Object is not null) return entry.Object;
        await entry.Source.DownloadAsync(entry);
        var finish = await Background.Run(() => entry.Read(type));
        return finish();
    }
}
