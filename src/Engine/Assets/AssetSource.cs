using System.Text.Json;
using System.Text.Json.Serialization;

namespace Zarnock.Engine.Assets;

/// <summary>The assets that one catalog lists, and the way to their content.</summary>
public abstract class AssetSource
{
    /// <summary>The name of the file that lists the assets of a folder.</summary>
    public const string CatalogFile = "catalog.json";

    private protected AssetSource(IReadOnlyList<AssetEntry> entries)
    {
        Entries = entries;
        foreach (var entry in entries) entry.Source = this;
    }

    public IReadOnlyList<AssetEntry> Entries { get; }

    public static byte[] WriteCatalog(IEnumerable<AssetEntry> entries) => JsonSerializer.SerializeToUtf8Bytes(entries,
        new JsonSerializerOptions(JsonSerializerDefaults.Web) { WriteIndented = true, DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingDefault });

    /// <exception cref="JsonException">It is no list of assets.</exception>
    public static AssetEntry[] ReadCatalog(ReadOnlySpan<byte> catalog)
    {
        try
        {
            return [.. JsonElement.Parse(catalog).EnumerateArray().Select(ReadEntry)];
        }
        catch (Exception e) when (e is InvalidOperationException or KeyNotFoundException or FormatException)
        {
            throw new JsonException($"This is no list of assets: {e.Message}", e);
        }
    }

    static AssetEntry ReadEntry(JsonElement entry)
    {
        return new()
        {
            Address = entry.GetProperty("address").GetString() ?? "", Kind = Text("kind"), Id = Text("id"), File = Text("file"), Atlas = Text("atlas"),
            Labels = entry.TryGetProperty("labels", out var labels) ? [.. labels.EnumerateArray().Select(label => label.ToString())] : [],
            Size = entry.TryGetProperty("size", out var size) ? size.GetInt64() : 0,
        };

        string Text(string name) => entry.TryGetProperty(name, out var value) ? value.ToString() : "";
    }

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
