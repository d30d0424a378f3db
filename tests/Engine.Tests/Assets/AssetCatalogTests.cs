/*
 * Checks how assets get from a catalog into the game: settings read from JSON, sprites cut from an
 * atlas, handles that keep an asset alive, and remote files. Tests of the local pack write it with
 * WritePack into a temporary folder, which TestFolder has made the content folder, and then load
 * by address. The remote test puts Shelf in place of the web and looks at the requests it has
 * noted. A GameHost runs the frames in which loading and unloading take place.
 */
using System.Net;
using System.Numerics;
using System.Text;
using Zarnock.Testing;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;

namespace Zarnock.Engine.Tests.Assets;

public sealed class AssetCatalogTests
{
#pragma warning disable CS0649 // Filled from settings.
    /// <summary>
    /// The JSON names leave out the "m_" and the capital: "duration" fills m_duration and "title"
    /// fills Title despite its private setter. Steps has no setter, so its list must be filled in
    /// place, and the defaults 1 and 2 must go.
    /// </summary>
    sealed class FlightSettings
    {
        internal float m_duration = 1.5f;
        internal Vector2 m_radius;
        internal Color m_color;
        internal TweenEase m_ease;
        internal AnimationCurve? m_curve;
        internal Sprite? m_icon;
        public List<int> Steps { get; } = [1, 2];
        public string Title { get; private set; } = "Flight";
    }
#pragma warning restore CS0649

    /// <summary>
    /// The pack is opened last, when the files and the catalog that lists them are on the disk.
    /// Needs a TestFolder that is still in use, as that decides where the content is looked for.
    /// </summary>
    static void WritePack(TestFolder folder, params (AssetEntry Entry, byte[] Content)[] assets)
    {
        Directory.CreateDirectory(folder["content"]);
        foreach (var (entry, content) in assets) File.WriteAllBytes(folder["content/" + entry.File], content);
        File.WriteAllBytes(folder["content/catalog.json"], AssetSource.WriteCatalog(assets.Select(asset => asset.Entry)));
        AssetCatalog.OpenPack();
    }

    static (AssetEntry, byte[]) Settings(string json) =>
        (new() { Address = "FlightSettings", Kind = "settings", File = "flight.json" }, Encoding.UTF8.GetBytes(json));

    /// <summary>
    /// The page has 8 by 4 pixels at four bytes each, hence 128 bytes. The address and the id both
    /// lead to this atlas.
    /// </summary>
    static (AssetEntry, byte[]) Atlas() => (new() { Address = "icons", Kind = "atlas", File = "icons.atlas", Id = "0123", Labels = ["Preload"] },
        SpriteAtlasFile.Write([(new(8, 4), new byte[128])], [new("heart", 0, [4, 0, 4, 2], [1, 0, 1, 0], 2)]));

    [Fact]
    public void A_file_that_is_gone_from_the_pack_is_told_with_the_way_to_mend_it()
    {
        using var host = new GameHost();
        using var folder = new TestFolder();
        WritePack(folder, Settings("{}"));
        // Deleted after the pack was opened, so the catalog still lists the file and the failure
        // comes from loading it.
        File.Delete(folder["content/flight.json"]);
        Assert.Contains("unpack the whole folder", Assert.Throws<InvalidDataException>(() => Resources.Load<FlightSettings>("FlightSettings")).Message);
    }

    [Fact]
    public void Settings_fill_fields_and_name_sprites()
    {
        using var host = new GameHost();
        using var folder = new TestFolder();
        // The sprite's entry names the same file as the atlas, which is written twice with equal
        // content. The comment and the trailing commas in the JSON are there on purpose: the
        // reader must accept them.
        WritePack(folder, Atlas(), (new() { Address = "heart", Kind = "sprite", File = "icons.atlas", Atlas = "icons" }, Atlas().Item2), Settings("""
            {
              // as a person writes it
              "radius": [200, 100], "color": "#E3A93B", "ease": "OutCirc", "curve": [[0, 0], [1, 2, 1, 1]],
              "icon": "heart", "steps": [7], "title": "Landing",
            }
            """));

        var settings = Resources.Load<FlightSettings>("FlightSettings")!;

        // A second load gives the same object, so a change to loaded settings is seen by all who
        // use them.
        Assert.Same(settings, Resources.Load<FlightSettings>("FlightSettings"));
        // The JSON has no duration, so the 1.5 from the class must remain.
        Assert.Equal((1.5f, new Vector2(200, 100), TweenEase.OutCirc, "Landing"), (settings.m_duration, settings.m_radius, settings.m_ease, settings.Title));
        Assert.Equal(Color.Hex("E3A93B"), settings.m_color);
        Assert.Equal(2, settings.m_curve!.Evaluate(1));
        Assert.Equal([7], settings.Steps);
        // The heart is 4 by 2 pixels, which at 2 pixels to the unit makes a size of 2 by 1. It
        // begins at 4 of 8 pixels across, hence 0.5, and covers half the page in both directions.
        Assert.Equal((new Vector2(2, 1), new Rect(0.5f, 0, 0.5f, 0.5f)), (settings.m_icon!.Size, settings.m_icon.UvRect));
        // An unknown address gives null here, whereas awaiting AssetCatalog.Load throws.
        Assert.Null(Resources.Load<FlightSettings>("Nowhere"));
    }

    /// <summary>
    /// Lines count from 1. A missing comma is told at the line where the next name stands, and a
    /// second object after the end at its own line. Messages that end after the colon leave the
    /// wording open, as just the beginning is compared.
    /// </summary>
    [Theory]
    [InlineData("{\n  \"durration\": 2\n}", "flight.json(2): \"durration\" is no setting of FlightSettings.")]
    [InlineData("{\n\n  \"ease\": \"OutCirk\"\n}", "flight.json(3): ")]
    [InlineData("{\n  \"steps\": [1,\n  2.5]\n}", "flight.json(3): ")]
    [InlineData("{\n  \"duration\": null\n}", "flight.json(2): This is no Single.")]
    [InlineData("{\n  \"radius\": [1]\n}", "flight.json(2): 1 numbers are too few")]
    [InlineData("{\n  \"title\": \"a\"\n  \"duration\": 2\n}", "flight.json(3): ")]
    [InlineData("{}\n{}", "flight.json(2): ")]
    [InlineData("{\n  \"icon\": \"hart\"\n}", "flight.json(2): There is no Sprite called \"hart\"")]
    public void A_mistake_in_settings_names_file_and_line(string json, string message)
    {
        var error = Assert.Throws<InvalidDataException>(() => SettingsReader.Read<FlightSettings>(Encoding.UTF8.GetBytes(json), "flight.json"));
        Assert.StartsWith(message, error.Message);
    }

    [Fact]
    public void An_asset_lives_while_somebody_holds_it()
    {
        using var host = new GameHost();
        using var folder = new TestFolder();
        WritePack(folder, Atlas());
        // Two handles to one atlas, one by id and one by address. Each has to be released by
        // itself.
        var first = AssetCatalog.Load<SpriteAtlas>("0123");
        var second = AssetCatalog.Load<SpriteAtlas>("icons");
        host.Run(async () => Assert.Same(await first, await second));
        var atlas = first.Asset!;
        Assert.NotNull(atlas.GetSprite("heart"));

        // Releasing a handle twice must count once; otherwise the second call would use up the
        // hold of the other handle. The step gives the unloading a frame in which it would happen.
        first.Release();
        first.Release();
        host.Step();
        Assert.True(EngineObject.Exists(atlas));

        second.Release();
        host.Step();
        Assert.False(EngineObject.Exists(atlas));
        Assert.Throws<FileNotFoundException>(() => host.Run(async () => await AssetCatalog.Load<SpriteAtlas>("nowhere")));
    }

    [Fact]
    public void Remote_assets_are_downloaded_once()
    {
        using var host = new GameHost();
        using var folder = new TestFolder();
        var asked = new List<string>();
        var previous = WebCall.Handler;
        // The handler is static and is put back at the end. The size of 5 in the catalog matches
        // the five bytes of "once.", and file paths are relative to the catalog's own address.
        WebCall.Handler = new Shelf(asked)
        {
            ["/event/catalog.json"] = AssetSource.WriteCatalog([new() { Address = "story", Kind = "text", File = "texts/story.txt", Size = 5, Labels = ["album"] }]),
            ["/event/texts/story.txt"] = "once."u8.ToArray(),
        };
        host.Run(async () =>
        {
            // A catalog that answers 404 gives null and no exception, so a game can go on without
            // it.
            Assert.Null(await AssetCatalog.AddRemoteAsync("https://cdn/none/catalog.json"));
            var source = await AssetCatalog.AddRemoteAsync("https://cdn/event/catalog.json");
            // Makes sure nothing is left from earlier, so the whole 5 bytes are still to be
            // fetched. After the download 0 remain, and clearing makes it 5 again.
            AssetCatalog.ClearDownloads("album");
            Assert.Equal(5, AssetCatalog.GetDownloadSize("album"));
            await AssetCatalog.DownloadAsync("album");
            Assert.Equal(0, AssetCatalog.GetDownloadSize("album"));
            Assert.Equal("once.", await AssetCatalog.Load<string>("story"));
            AssetCatalog.ClearDownloads("album");
            Assert.Equal(5, AssetCatalog.GetDownloadSize("album"));
            // With its source removed the address is unknown again.
            AssetCatalog.Remove(source!);
            Assert.False(AssetCatalog.Has<string>("story"));
        });
        WebCall.Handler = previous;
        // The story appears once although it was both downloaded and loaded: the load took it from
        // the downloaded files.
        Assert.Equal(["/none/catalog.json", "/event/catalog.json", "/event/texts/story.txt"], asked);
    }

    /// <summary>
    /// Answers from a dictionary by path alone, without regard to the host name, and gives 404 for
    /// the rest. The path is noted before the lookup, so failed requests are in the list as well.
    /// </summary>
    sealed class Shelf(List<string> asked) : HttpMessageHandler
    {
        readonly Dictionary<string, byte[]> m_files = [];

        public byte[] this[string path] { set => m_files[path] = value; }

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token)
        {
            var path = request.RequestUri!.AbsolutePath;
            asked.Add(path);
            return Task.FromResult(m_files.TryGetValue(path, out var file)
                ? new HttpResponseMessage(HttpStatusCode.OK) { Content = new ByteArrayContent(file) }
                : new HttpResponseMessage(HttpStatusCode.NotFound));
        }
    }
}
