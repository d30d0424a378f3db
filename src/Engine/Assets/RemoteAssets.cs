using Zarnock.Engine.Tasks;

namespace Zarnock.Engine.Assets;

/// <summary>Assets that a server lists and holds. Downloaded files are kept from one start to the next.</summary>
sealed class RemoteAssets(string address, AssetEntry[] entries) : AssetSource(entries)
{
    readonly string m_cache = Path.Combine(Folders.Cache, "assets", Sha256.HexOf(address)[..16]);

    internal override bool IsAtHand(AssetEntry entry) => new FileInfo(PathOf(entry)) is { Exists: true } file && file.Length == entry.Size;

    /// <summary>Nothing may have been downloaded yet, not even the folder.</summary>
    internal override void Forget(AssetEntry entry)
    {
        if (File.Exists(PathOf(entry))) File.Delete(PathOf(entry));
    }

    internal override async Task DownloadAsync(AssetEntry entry)
    {
        if (IsAtHand(entry)) return;
        using var call = WebCall.Get(new Uri(new Uri(address), entry.File).AbsoluteUri);
        await call.SendAsync();
        if (call.Result != WebResult.Success) throw new IOException($"\"{entry.Address}\" can't be downloaded: {call.Error}");
        if (call.Data.Length != entry.Size) throw new InvalidDataException($"\"{entry.Address}\" came with {call.Data.Length} bytes instead of {entry.Size}.");
        await Background.Run(() => Keep(PathOf(entry), call.Data));
    }

    /// <summary>Moves the file into place whole, so that a broken write is never taken for it.</summary>
    static void Keep(string path, byte[] content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path + SafeFile.TemporarySuffix, content);
        File.Move(path + SafeFile.TemporarySuffix, path, overwrite: true);
    }

    internal override string PathOf(AssetEntry entry) => Folders.PathInside(m_cache, entry.File);
}
