using System.Net;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Save;

namespace Zarnock.Game.Tests.Levels;

public sealed class LevelsLoaderTests : IDisposable
{
    readonly string m_folder = Directory.CreateTempSubdirectory("zarnock-levels-").FullName;
    readonly string m_previousRoot = Folders.Root;
    readonly HttpMessageHandler m_previousHandler = WebCall.Handler;
    readonly GameHost m_host = new();
    readonly Server m_server = new();
    readonly List<string> m_problems = [];
    readonly EndlessStorageModel m_storage = new();
    readonly EndlessRemoteLevelsLoader m_loader;

    public LevelsLoaderTests()
    {
        Folders.Root = m_folder;
        AssetCatalog.OpenPack();
        WebCall.Handler = m_server;
        Log.Written += Note;
        m_loader = CreateLoader();
    }

    public void Dispose()
    {
        Log.Written -= Note;
        m_host.Dispose();
        (Folders.Root, WebCall.Handler) = (m_previousRoot, m_previousHandler);
        Directory.Delete(m_folder, recursive: true);
    }

    string PathOf(string bundle) => Path.Combine(m_folder, "remoteLevels/0.1.0/Default/English", bundle + ".txt");

    void Note(LogEntry entry)
    {
        if (entry.Severity != LogSeverity.Log) m_problems.Add(entry.Message);
    }

    EndlessRemoteLevelsLoader CreateLoader()
    {
        var (content, language) = (new ContentLoaderCore(new()), new LocalizationStorageModel());
        return new(new SignalBus(), new(new AnalyticsProvider(), content, new(content)), m_storage, new(new(), language), new(new(), new(), language));
    }

    /// <summary>What another program wrote by the description of the format, with names and numbers mixed and members missing.</summary>
    [Fact]
    public void Bundles_of_other_tools_can_be_read()
    {
        const string Scrambled =
            "JnUdaS4iLWMHDhJtD1lXPyRxUCwjYiQpHVZlLAImJ1MOCR1tDx87QW1cJDQWYhE3Knc9JQYvZlkiC1hkBhYITzIOEBxGDlxHJBgFWD1hFCkEIEgAIhc+RgIUHHMeKC9jWSMxMjpDUgUDWl9A"
            + "DCBgDBsxA0YiBl0TM1EzFGYIBAJEZi09FGkPKgQXe0RecAYSKCccSFIgSmlIGzEpNgswDTxBVR0OVUotAi0mdghdL1EyPyoeY1ohRA1kHwMEFwJdQFRYEToKI1MpKB1rLF0eW2QIMQIsEwAmBmEA"
            + "XkA2GhoBCD9QBzZSQShWElQWEgMSQkY3LAoWMAYtJRYpLwAvHQ==";
        var key = VelkLiteProcessor.GetKey(new() { AdsKey = "LhtUCh4LVR8AC0NVHwACG1USCgBPEhsKFkE=", MaxSdkKey = "outer" });
        var levels = LevelsJson.Read<List<LevelVariant>>(VelkLiteProcessor.DecryptCompress(Scrambled, key));

        Assert.Equal(("Ça va, été?", "#a va, #t#?", SystemLanguage.French, ELevelDifficulty.Hard, ""),
            (levels[0].LevelTextOriginal, levels[0].LevelTextEncrypted, levels[0].KeyboardLanguage, levels[0].Difficulty, levels[0].Author));
        Assert.Equal((20, SystemLanguage.English, LevelSegmentationCodeType.Hard), (levels[1].MovesCount, levels[1].KeyboardLanguage, levels[1].CurrentCodeType));
        Assert.Equal("ab", string.Concat(levels[1].AlternativeLevelTextEncrypted.Values));
        Assert.Equal("Ça", VelkLiteProcessor.DecryptCompress(VelkLiteProcessor.EncryptCompress("Ça")));
    }

    [Fact]
    public void The_pointer_finds_its_level_and_the_next_bundle_comes_in_time()
    {
        m_host.Run(async () =>
        {
            m_server.Add("0", 10);
            m_server.Add("1", 7);
            m_storage.Data.CurrentLevelPointer.Value = 0;
            Assert.Null(m_loader.GetLevelData());
            Assert.True(await m_loader.TryLoadBundle("manual"));
            Assert.Equal("0_0", m_loader.GetLevelData()!.GetLevelId());

            m_storage.Data.CurrentLevelPointer.Value = 4;
            m_loader.TryLoadNextBundle();
            m_storage.Data.CurrentLevelPointer.Value = 5;
            m_loader.TryLoadNextBundle();
            m_loader.TryLoadNextBundle();
            await Zarnock.Engine.Tasks.Wait.Until(() => File.Exists(PathOf("1")));
            Assert.Equal(17, m_loader.GetAllLoadedLevelsList().Count);
            Assert.Equal(["levels/0.1.0/Default/English/0.txt", "levels/0.1.0/Default/English/1.txt"], m_server.Asked);

            m_storage.Data.CurrentLevelPointer.Value = 16;
            Assert.Equal("1_6", m_loader.GetLevelData()!.GetLevelId());
            m_storage.Data.CurrentLevelPointer.Value = 17;
            Assert.Null(m_loader.GetLevelData());
        });
        Assert.Empty(m_problems);
    }

    [Fact]
    public void A_damaged_bundle_is_fetched_again_and_a_missing_one_is_no_level()
    {
        m_host.Run(async () =>
        {
            m_storage.Data.CurrentLevelPointer.Value = 0;
            Assert.False(await m_loader.TryLoadBundle("auto"));
            Assert.Contains("HTTP 404", Assert.Single(m_problems));

            m_server.Add("0", 10);
            Assert.True(await m_loader.TryLoadBundle("auto"));
            File.WriteAllText(PathOf("0"), File.ReadAllText(PathOf("0"))[..^40]);
            var next = CreateLoader();
            Assert.False(next.IsBundleLoaded());
            Assert.False(File.Exists(PathOf("0")));
            Assert.Null(next.GetLevelData());
            Assert.True(await next.TryLoadBundle("auto"));
            Assert.Equal("0_0", next.GetLevelData()!.GetLevelId());
        });
    }

    [Fact]
    public void Whoever_asks_for_a_bundle_on_its_way_waits_for_it()
    {
        m_host.Run(async () =>
        {
            m_server.Add("0", 10);
            m_storage.Data.CurrentLevelPointer.Value = 0;
            using var cancelled = new CancellationTokenSource();
            var first = m_loader.TryLoadBundle("auto", cancelled.Token);
            var second = m_loader.TryLoadBundle("auto");
            Assert.False(m_loader.IsBundleLoaded());
            cancelled.Cancel();
            await Assert.ThrowsAnyAsync<OperationCanceledException>(() => first);
            Assert.True(await second);
            var (third, fourth) = (m_loader.TryLoadBundle("auto"), m_loader.TryLoadBundle("auto"));
            Assert.True(await third && await fourth);
            Assert.InRange(m_server.Asked.Count, 1, 2);
        });
    }

    sealed class Server : HttpMessageHandler
    {
        readonly Dictionary<string, string> m_files = [];

        public List<string> Asked { get; } = [];

        public void Add(string bundle, int levels) => m_files[$"levels/0.1.0/Default/English/{bundle}.txt"] = VelkLiteProcessor.EncryptCompress(
            LevelsJson.Write(Enumerable.Range(0, levels).Select(i => new LevelVariant { Id = $"{bundle}_{i}" })));

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token)
        {
            var path = request.RequestUri!.AbsolutePath[1..];
            Asked.Add(path);
            return Task.FromResult(m_files.TryGetValue(path, out var file)
                ? new HttpResponseMessage(HttpStatusCode.OK) { Content = new StringContent(file) }
                : new HttpResponseMessage(HttpStatusCode.NotFound));
        }
    }
}
