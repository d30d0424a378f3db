using System.Text.Json;

namespace Zarnock.Engine.Assets;

/// <summary>The assets that one catalog lists, and the way to their content.</summary>
public abstract class AssetSource
{
    /// <summary>The name of the file that lists the assets of a folder.</summary>
    public const string CatalogFile = "catalog.json";

    static readonly JsonSerializerOptions s_json = new(JsonSerializerDefaults.Web)
    {
        WriteIndented = true, DefaultIgnoreCondition = System.Text.Json.Serialization.JsonIgnoreCondition.WhenWritingDefault,
    };

    private protected AssetSource(IReadOnlyList<AssetEntry> entries)
    {
        Entries = entries;
        foreach (var entry in entries) entry.Source = this;
    }

    public IReadOnlyList<AssetEntry> Entries { get; }

    public static byte[] WriteCatalog(IEnumerable<AssetEntry> entries) => JsonSerializer.SerializeToUtf8Bytes(entries, s_json);

    public static AssetEntry[] ReadCatalog(ReadOnlySpan<byte> catalog) => JsonSerializer.Deserialize<AssetEntry[]>(catalog, s_json) ?? [];

    /// <summary>False while the content must be downloaded first.</summary>
    internal virtual bool IsAtHand(AssetEntry entry) => true;

    /// <summary>Brings the content to hand.</summary>
    internal virtual Task DownloadAsync(AssetEntry entry) => Task.CompletedTask;

    /// <summary>Gives up a downloaded copy.</summary>
    internal virtual void Forget(AssetEntry entry) { }

    /// <summary>The file that holds an asset once it is at hand.</summary>
    internal abstract string PathOf(AssetEntry entry);

    internal virtual byte[] Read(AssetEntry entry) => File.ReadAllBytes(PathOf(entry));
}
