/*
 * Checks how a font asset gets the bytes of its font, which are packed apart from it as a payload.
 * They can come from the program's own catalog, from a payload registered by hand or from an
 * opened asset pack, and damaged or mismatched data has to be refused. Folders and the catalog are
 * static, so the constructor points them at a temporary folder and Dispose puts them back. Tests
 * write their files first, through Install or OpenPack, and then ask a font from ReadFont for its
 * data.
 */
using System.Buffers.Binary;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;

namespace Halvane.Tests;

public sealed class EmbeddedFontCatalogTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("fonts").FullName;
    /// <summary>
    /// Field initializers run before the constructor's body, so this holds the folders as they were
    /// before the test moved them.
    /// </summary>
    readonly (string Root, string Content) before = (Folders.Root, Folders.Content);
    readonly FontPacker.PackedFont packed = FontPacker.Pack("Regular", File.ReadAllBytes(TestFonts.Regular));
    readonly GameHost host = new();

    public EmbeddedFontCatalogTests()
    {
        Folders.Root = Path.Combine(folder, "player");
        Folders.Content = Path.Combine(folder, "content");
        host.Start(HalvaneStart.Hooks);
        // Forgets what an earlier test made the catalog load, so that it is looked for in the new
        // folders.
        EmbeddedFontCatalog.Reset();
    }

    public void Dispose()
    {
        EmbeddedFontCatalog.Reset();
        host.Dispose();
        (Folders.Root, Folders.Content) = before;
        // Comes last, when the catalog and the host have let go and the folders point elsewhere
        // again.
        Directory.Delete(folder, recursive: true);
    }

    void Install(byte[] catalog)
    {
        Write(FontPacker.CatalogPath, catalog);
        Write(packed.PayloadPath, packed.Payload);
    }

    void Write(string path, byte[] content)
    {
        path = Path.Combine(Folders.Content, path);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, content);
    }

    GlyphoraFont ReadFont() => GlyphoraFont.Read("Regular", FontPacker.ReadAsset(packed.Asset));

    [Fact]
    public void A_packed_font_is_unpacked_once_and_then_read_in_place()
    {
        Install(FontPacker.WriteCatalog([packed]));
        var font = ReadFont();
        Assert.Equal(("Open Sans", 1462, 2048), (font.FaceInfo.familyName, font.FaceInfo.capLine, font.UnitsPerEm));
        // Name, measures and units come from the asset alone. The lookup of a glyph below is what
        // first needs the font's data.
        Assert.False(font.HasRuntime);
        Assert.NotEqual(0u, font.GetGlyphIndexForUnicode('a'));
        Assert.Equal(File.ReadAllBytes(TestFonts.Regular), font.CopyFontData());

        // The second time, nothing needs the packed file.
        File.Delete(Path.Combine(Folders.Content, packed.PayloadPath));
        // Drops what is held in memory, so the new font has to be read from the unpacked copy.
        EmbeddedFontCatalog.Reset();
        Assert.NotEqual(0u, ReadFont().GetGlyphIndexForUnicode('a'));
    }

    [Fact]
    public void A_damaged_payload_is_refused_and_leaves_nothing_behind()
    {
        Install(FontPacker.WriteCatalog([packed]));
        var damaged = packed.Payload.ToArray();
        // One changed byte leaves the length as it was, so the damage has to be noticed by
        // content. GetFiles below would throw if the folder did not exist: it was made, but holds
        // neither a finished nor a partial file.
        damaged[^10]++;
        Write(packed.PayloadPath, damaged);
        Assert.ThrowsAny<Exception>(() => ReadFont().CopyFontData());
        Assert.Empty(Directory.GetFiles(Path.Combine(Folders.Cache, "Glyphora", "Fonts", "v1")));
    }

    [Fact]
    public void A_font_of_later_content_is_taken_over_by_the_catalog()
    {
        var font = ReadFont();
        Assert.Contains("No loaded content provides", Assert.Throws<InvalidOperationException>(() => font.CopyFontData()).Message);
        var file = FontPacker.ReadAsset(packed.Asset);
        // The font that failed above succeeds once its payload is registered, so a failure is not
        // remembered.
        EmbeddedFontCatalog.RegisterPayload(file.FontDataHash, file.PayloadSourceHash, file.PayloadRawLength, packed.Payload);
        Assert.Equal(file.PayloadRawLength, font.CopyFontData()!.Length);

        // A known hash is not enough: the raw length and the source hash must agree with what was
        // registered under it.
        Assert.Throws<InvalidDataException>(() => EmbeddedFontCatalog.RegisterPayload(file.FontDataHash, file.PayloadSourceHash, 5, packed.Payload));
        Assert.Throws<InvalidDataException>(() => EmbeddedFontCatalog.Resolve(file.FontDataHash, new byte[32], file.PayloadRawLength));
        Assert.Contains("is absent from 'Glyphora/Fonts'", Assert.Throws<InvalidOperationException>(() => EmbeddedFontCatalog.Resolve(5, null, 0)).Message);
    }

    [Fact]
    public void A_font_that_other_content_delivers_comes_once_it_is_whole_and_the_cache_can_take_it()
    {
        GlyphoraStart.ReadFromContent();
        var file = FontPacker.ReadAsset(packed.Asset);
        // A delivered payload begins with the hash of the font data and the hash of its source.
        // The packed bytes follow.
        byte[] payload = [.. BitConverter.GetBytes(file.FontDataHash), .. file.PayloadSourceHash, .. packed.Payload];
        payload[^10]++;
        Write("payload", payload);
        OpenPack(new AssetEntry { Address = FontSourceId.PayloadAddress(file.FontDataHash), Kind = "fontpayload", File = "payload" });
        var inTheWay = BlockCache();

        var font = ReadFont();
        // Two things stand in the way, and they go one at a time: first the file in the cache's
        // place, then the damaged byte. The same font is asked each time and delivers at the
        // third.
        Assert.ThrowsAny<IOException>(() => font.CopyFontData());
        File.Delete(inTheWay);
        Assert.ThrowsAny<SystemException>(() => font.CopyFontData());
        payload[^10]--;
        Write("payload", payload);
        Assert.Equal(file.PayloadRawLength, font.CopyFontData()!.Length);
        // An empty pack replaces the one above, so that its entry does not outlast the test.
        OpenPack();
    }

    [Fact]
    public void The_fonts_of_the_program_need_no_cache()
    {
        Install(FontPacker.WriteCatalog([packed]));
        BlockCache();
        Assert.Equal(File.ReadAllBytes(TestFonts.Regular), ReadFont().CopyFontData());
    }

    static string BlockCache()
    {
        // Puts a file where the cache needs its folder "v1", so that the folder cannot be created
        // until the caller deletes the file.
        var inTheWay = Path.Combine(Directory.CreateDirectory(Path.Combine(Folders.Cache, "Glyphora", "Fonts")).FullName, "v1");
        File.WriteAllText(inTheWay, "");
        return inTheWay;
    }

    void OpenPack(params AssetEntry[] assets)
    {
        // The catalog has to be written before OpenPack, which reads it.
        Write(AssetSource.CatalogFile, AssetSource.WriteCatalog(assets));
        AssetCatalog.OpenPack();
    }

    /// <summary>
    /// Each case spoils one field of a valid catalog. Numbers are little-endian, so 0x80 in the
    /// highest byte makes them negative: at 11 that is the entry count, whose lowest byte is at 8.
    /// A 2 at 8 promises two entries where one was written.
    /// </summary>
    [Theory]
    [InlineData(0, 'X', "has an invalid signature.")]
    [InlineData(4, 2, "has an unsupported version.")]
    [InlineData(11, 0x80, "has a negative entry count.")]
    [InlineData(8, 2, "length does not match its entry count.")]
    [InlineData(12, 0, "contains an empty lookup token.")]
    [InlineData(19, 0x80, "contains an invalid raw length.")]
    public void A_broken_catalog_says_what_is_wrong(int at, byte value, string message)
    {
        var catalog = FontPacker.WriteCatalog([packed]);
        // A token is empty when all four of its bytes are zero. Clearing one byte could leave the
        // others set.
        if (value == 0) BinaryPrimitives.WriteInt32LittleEndian(catalog.AsSpan(at), 0);
        else catalog[at] = value;
        Install(catalog);
        // The hash asked for does not matter, since the catalog is refused before anything is
        // looked up in it.
        Assert.Equal($"Glyphora font catalog {message}", Assert.Throws<InvalidDataException>(() => EmbeddedFontCatalog.Resolve(1, null, 0)).Message);
    }
}
