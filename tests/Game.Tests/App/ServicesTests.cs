/*
 * Drives content loading and cloud set-up against a fake server and a fake cloud, on a GameHost
 * that the tests step forward. WebCall.Handler is shared static state, so the constructor puts a
 * LocalServer there and Dispose gives the former handler back. The first test follows one file
 * from an unreachable catalog to a cached copy and its removal; the second hands the refusals of
 * Cloud to the initializer.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.LocalServices;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.App;

/// <summary>What comes from outside may be late, wrong or missing.</summary>
public sealed class ServicesTests : IDisposable
{
    readonly TestFolder m_folder = new();
    /// <summary>
    /// Read while the fields are initialised, before the constructor body puts the LocalServer in,
    /// so this is still the handler to give back.
    /// </summary>
    readonly HttpMessageHandler m_previousHandler = WebCall.Handler;
    readonly GameHost m_host = new();
    readonly LocalServer m_server;

    public ServicesTests()
    {
        m_host.Start([]);
        WebCall.Handler = m_server = new LocalServer();
    }

    public void Dispose()
    {
        m_host.Dispose();
        WebCall.Handler = m_previousHandler;
        m_folder.Dispose();
    }

    [Fact]
    public void Later_content_is_downloaded_once_and_read_from_the_disk()
    {
        var content = "wreck"u8.ToArray();
        var isUp = false;
        m_server.Answer("harbour/catalog.json",
            _ => Give(AssetSource.WriteCatalog([new() { Address = "Story", Kind = "text", File = "a/story.txt", Size = 5, Labels = ["harbour"] }])));
        // isUp is read at each request, so the file is a 404 until the test flips it, while the
        // catalog that names it is already served.
        m_server.Answer("harbour/a/story.txt", _ => isUp ? Give(content) : new(System.Net.HttpStatusCode.NotFound));
        var info = new AddressablesCatalogInfo { CatalogId = "harbour", AndroidCatalogUrl = $"{LocalServer.Address}harbour/catalog.json" };
        IAddressablesLoadingService service = new AddressablesLoadingService(new AddressablesRemoteConfig { CatalogsData = [info, new() { CatalogId = "lost" }] });

        m_server.IsOnline = false;
        Assert.False(Get(service.InitializeCatalog("harbour")));
        m_server.IsOnline = true;
        // Both fail with the server up: "lost" is configured without a catalog URL, and "unknown"
        // is not configured.
        Assert.Equal((false, false), (Get(service.InitializeCatalog("lost")), Get(service.InitializeCatalog("unknown"))));
        foreach (var key in (string[])["harbour", "a key that no file has"]) Assert.False(Get(service.PreloadContent("harbour", key)));
        // The only explicit InitializeCatalog for harbour failed, so one of the calls since the
        // server came back has fetched the catalog. The 5 is the Size it states and needs no
        // downloaded file.
        Assert.Equal(5, service.GetContentSize("harbour"));

        var loading = service.PreloadContentWithRetry("harbour", "harbour", retryDelay: 2);
        // Fifty steps of 0.1 make 5 seconds, longer than two delays of 2, and the task must still
        // be trying instead of ending with false.
        for (var i = 0; i < 50; i++) m_host.Step(0.1);
        Assert.False(loading.IsCompleted);
        isUp = true;
        Assert.True(Get(loading));

        m_server.IsOnline = false;
        // With the server off, "wreck" can only come from the kept copy. An address that is in no
        // catalog gives null, not an exception.
        Assert.Equal((true, "wreck", null), (service.IsContentLoaded("harbour"), Get(service.LoadAsset<string>("Story")), Get(service.LoadAsset<string>("Tale"))));
        service.CleanCache("harbour");
        Assert.False(service.IsContentLoaded("harbour"));
        service.RemoveCatalog("harbour");
        Assert.Equal(0, service.GetContentSize("harbour"));
    }

    [Fact]
    public void What_the_cloud_does_not_answer_is_not_waited_for()
    {
        var cloud = new Cloud();
        var initializer = new FirebaseInfrastructureInitializer(cloud, new() { WaitDeviceTokenTimeout = 3 }, m_host.Time);
        m_host.Finish(initializer.Initialize());
        // The analytics id throws and the messaging token never comes, so neither adds a flag, yet
        // the initializer ends and keeps what did work.
        Assert.Equal(FirebaseCapabilities.Core | FirebaseCapabilities.InstallationsToken, initializer.Capabilities);

        cloud.Missing = "services of the device";
        initializer = new(cloud, new(), m_host.Time);
        m_host.Finish(initializer.Initialize());
        Assert.False(initializer.IsCoreReady);
    }

    static HttpResponseMessage Give(byte[] content) => new() { Content = new ByteArrayContent(content) };

    T Get<T>(Task<T> task) => m_host.Get(task);

    /// <summary>One id can't be had, another one never comes.</summary>
    sealed class Cloud : ICloudServices
    {
        public string? Missing { get; set; }
        public IReadOnlyDictionary<string, string> RemoteValues => new Dictionary<string, string>();

        public Task InitializeAsync() => Task.CompletedTask;
        public Task<string?> CheckAndFixDependencies() => Task.FromResult(Missing);
        public void EnableCrashReports(string userId) { }
        /// <summary>
        /// Throws from the call itself instead of returning a failed task, so the caller has to
        /// guard the call and not only the await.
        /// </summary>
        public Task<string> GetAnalyticsInstanceId() => throw new IOException("No id.");
        public Task<string> GetMessagingToken() => new TaskCompletionSource<string>().Task;
        public Task<string> GetInstallationToken() => Task.FromResult("id");
        public Task FetchRemoteValues() => Task.CompletedTask;
        public Task ActivateRemoteValues() => Task.CompletedTask;
        public void Report(string message) { }
    }
}
