/*
 * Sets up an EndlessRemoteLevelsLoader with its real content loading, storage and settings, and
 * answers its web calls from memory. A test publishes bundles, moves Pointer and then asks Loader.
 * Afterwards it can look at Asked for the requests made and at Problems for what was logged. The
 * web handler and the log are shared by the whole process, so Dispose has to give them back.
 */
using System.Net;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Save;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.Levels;

/// <summary>The campaign's levels with a content server that holds what a test gives it.</summary>
sealed class LevelsHost : IDisposable
{
    readonly TestFolder m_folder = new();
    /// <summary>
    /// Field initializers run before the constructor body, so this is the handler from before it
    /// was replaced. Dispose puts it back.
    /// </summary>
    readonly HttpMessageHandler m_previousHandler = WebCall.Handler;
    readonly Server m_server = new();

    public LevelsHost()
    {
        Folders.Content = Path.Combine(AppContext.BaseDirectory, "content");
        AssetCatalog.OpenPack();
        WebCall.Handler = m_server;
        Log.Written += Note;
        Storage.Loaded.Value = true;
        // Has to exist before CreateLoader is called, which passes it on to the loader.
        Persistent = new(new() { PersistentLevelsData = { new() { ChainId = "default" } } }, PersistentSettings, new(), new());
        Loader = CreateLoader();
    }

    public GameHost Game { get; } = new();
    public SignalBus Signals { get; } = new();
    public EndlessStorageModel Storage { get; } = new();
    public EndlessRemoteLevelsLoader Loader { get; }
    public LevelsSaveStorageModel Begun { get; } = new();
    public LevelsLoaderRemoteConfig Settings { get; } = new();
    public PersistentLevelsRemoteConfig PersistentSettings { get; } = new();
    public PersistentLevelsController Persistent { get; }
    public List<string> Problems { get; } = [];
    public List<string> Asked => m_server.Asked;

    public int Pointer
    {
        get => Storage.Data.CurrentLevelPointer.Value;
        set => Storage.Data.CurrentLevelPointer.Value = value;
    }

    /// <summary>
    /// Holds for version 0.1.0 and English. After a test has changed either of them, the loader
    /// keeps its files elsewhere.
    /// </summary>
    public static string PathOf(string bundle) => Path.Combine(Folders.Persistent, "remoteLevels/0.1.0/Default/English", bundle + ".txt");

    /// <summary>As after another start of the game.</summary>
    public EndlessRemoteLevelsLoader CreateLoader()
    {
        // The loader and its content cache are new, while Storage, Begun, Settings and Persistent
        // are shared with earlier loaders. What a second loader knows therefore comes from these
        // or from the files on disk.
        var (content, language) = (new ContentLoaderCore(new()), new LocalizationStorageModel());
        var begun = new SaveLevelsController(Begun);
        return new(Signals, new(new Reports(), content, new(content), new(begun)), Storage, new(Settings, language), Persistent, begun);
    }

    /// <summary>
    /// The id tells bundle and position: the third level of bundle "1" is "1_2". Publishing under
    /// the same name again replaces the bundle.
    /// </summary>
    public void Publish(string bundle, int levels, string language = "English") =>
        m_server.Add($"{language}/{bundle}",
            Enumerable.Range(0, levels).Select(i => new LevelVariant { Id = $"{bundle}_{i}", LevelTextOriginal = "ab", LevelTextEncrypted = "a#" }));

    /// <summary>Anything else in the place of a bundle.</summary>
    public void Publish(string bundle, string json) => m_server.Add($"English/{bundle}", Newtonsoft.Json.Linq.JToken.Parse(json));

    /// <summary>
    /// Null leaves an empty file that is still found with status 200, which is not the same as a
    /// missing one with 404.
    /// </summary>
    public void PublishCount(int? levels) => m_server.Add("metafile", levels is null ? null : new BundleLevelMetaData { LevelsCount = { ["English"] = levels.Value } });

    public void Dispose()
    {
        Log.Written -= Note;
        Game.Dispose();
        WebCall.Handler = m_previousHandler;
        m_folder.Dispose();
    }

    /// <summary>
    /// Plain log lines are passed over. Warnings and errors are kept, so a test can demand that
    /// there were none or exactly one.
    /// </summary>
    void Note(LogEntry entry)
    {
        if (entry.Severity != LogSeverity.Log) Problems.Add(entry.Message);
    }

    /// <summary>
    /// Takes the reports that content loading sends and drops them.
    /// </summary>
    sealed class Reports : IServerContentAnalytics
    {
        public void SendServerContentEvent(string eventName, string bundleName, string contentType, string trigger, bool isCache) { }
        public void SendServerContentResponseEvent(
            string eventName, string bundleName, string contentType, string trigger, string result, string response, bool isCache) { }
    }

    sealed class Server : HttpMessageHandler
    {
        readonly Dictionary<string, string> m_files = [];

        public List<string> Asked { get; } = [];

        /// <summary>
        /// Packs the content in the form the loader unpacks, so a test runs through decryption and
        /// reading as well.
        /// </summary>
        public void Add(string path, object? content) =>
            m_files[$"{path}.txt"] = content is null ? "" : VelkLiteProcessor.EncryptCompress(LevelsJson.Write(content));

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token)
        {
            // Cuts the leading slash and then the first three parts:
            // "levels/0.1.0/Default/English/0.txt" is looked up as "English/0.txt". A bundle is
            // therefore served under any version. The request is noted before the lookup, so
            // failed ones are listed too.
            var path = request.RequestUri!.AbsolutePath[1..];
            Asked.Add(path);
            return Task.FromResult(m_files.TryGetValue(string.Join('/', path.Split('/')[3..]), out var file)
                ? new HttpResponseMessage(HttpStatusCode.OK) { Content = new StringContent(file) }
                : new HttpResponseMessage(HttpStatusCode.NotFound));
        }
    }
}
