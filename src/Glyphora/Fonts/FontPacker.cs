using System.Text.Json;
using System.Text.Json.Serialization;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using ZstdSharp;

namespace Halvane;

/// <summary>Packs font files for the program: a packed file for each, the catalog that lists them, and the font assets that name them.</summary>
public static class FontPacker
{
    const int CompressionLevel = 19;

    static readonly JsonSerializerOptions s_json = new(JsonSerializerDefaults.Web)
    {
        IncludeFields = true, WriteIndented = true, DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingDefault,
    };

    /// <param name="PayloadPath">Where the packed file lies in the program's content.</param>
    /// <param name="Asset">The content of a font asset.</param>
    public sealed record PackedFont(string PayloadPath, byte[] Payload, byte[] Asset)
    {
        internal FontSourceId.CatalogRow Row { get; init; }
    }

    public const string CatalogPath = "Glyphora/Fonts/" + FontSourceId.CatalogFileName;

    /// <exception cref="InvalidDataException">The file is no font.</exception>
    public static PackedFont Pack(string name, byte[] fontFile)
    {
        if (GlyphoraFont.CreateFontAsset(fontFile) is not { } font) throw new InvalidDataException($"\"{name}\" is no font.");
        using var compressor = new Compressor(CompressionLevel);
        var payload = compressor.Wrap(fontFile).ToArray();
        var hash = Sha256.Of(payload);
        var asset = font.WriteAsset(hash, fontFile.Length);
        font.DestroyNow();
        return new($"Glyphora/Fonts/{FontSourceId.ToHex(hash)}{FontSourceId.PayloadExtension}", payload, JsonSerializer.SerializeToUtf8Bytes(asset, s_json))
        {
            Row = new(asset.FontDataHash, fontFile.Length, hash),
        };
    }

    public static byte[] WriteCatalog(IEnumerable<PackedFont> fonts)
    {
        using var stream = new MemoryStream();
        using (var writer = new BinaryWriter(stream)) FontSourceId.WriteCatalog(writer, [.. fonts.Select(font => font.Row).DistinctBy(row => row.Token)]);
        return stream.ToArray();
    }

    internal static FontAssetFile ReadAsset(byte[] content) => SettingsReader.Read<FontAssetFile>(content, "A font asset");
}

/// <summary>A font asset as it is stored.</summary>
sealed record FontAssetFile
{
    public required int FontDataHash { get; init; }
    public required byte[] PayloadSourceHash { get; init; }
    public required int PayloadRawLength { get; init; }
    public required FaceInfo FaceInfo { get; init; }
    public int PixelsPerEm { get; init; }
    public GlyphoraFont.VariableAxisMetadata[] VariableAxes { get; init; } = [];
}
