using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Levels;

/// <summary>
/// Fetches the bundles of one level mode and keeps them on the device. A bundle that can't be played is deleted, and so fetched again when it
/// is next asked for.
/// </summary>
public sealed class LevelsLoaderController(
    IServerContentAnalytics analytics, IContentLoaderCore contentLoader, LevelsMetafileLoaderController metafileLoader, BegunLevels begunLevels)
{
    const string ContentType = "level";

    /// <summary>When each file was written that is known to be sound: it isn't read again just to be sure.</summary>
    readonly Dictionary<string, DateTime> m_validBundleWriteTimes = [];
    readonly Dictionary<string, Task<bool>> m_downloads = [];
    ILevelLoaderPathCreator m_pathCreator = null!;
    Func<string, object> m_read = LevelsJson.ReadBundle;

    /// <param name="read">Throws a <see cref="JsonException"/> for a bundle that the mode can't play. Most modes have lists of levels.</param>
    public void Init(ILevelLoaderPathCreator pathCreator, Func<string, object>? read = null)
    {
        m_pathCreator = pathCreator;
        m_read = read ?? m_read;
        metafileLoader.Init(pathCreator);
    }

    public string GetLocalPath(string bundleId) => m_pathCreator.GetLocalPath(bundleId);

    public Task<BundleLevelMetaData?> RequestMetafile() => metafileLoader.RequestMetafile();

    /// <summary>False while the bundle is on its way, even if there is an older file.</summary>
    public bool IsBundleLoaded(string bundleId) => !m_downloads.ContainsKey(bundleId) && IsBundleLoadedByPath(m_pathCreator.GetLocalPath(bundleId));

    public bool IsBundleLoadedByPath(string path)
    {
        var time = File.Exists(path) ? File.GetLastWriteTimeUtc(path) : default;
        if (time != default && m_validBundleWriteTimes.GetValueOrDefault(path) == time) return true;
        if (time != default && LoadBundleByPath(path) != "")
        {
            m_validBundleWriteTimes[path] = time;
            return true;
        }
        m_validBundleWriteTimes.Remove(path);
        return false;
    }

    public string LoadBundle(string bundleId) => LoadBundleByPath(m_pathCreator.GetLocalPath(bundleId));

    /// <summary>The levels as JSON, which the mode can play; empty when the file holds none.</summary>
    public string LoadBundleByPath(string path, bool isEncrypted = true)
    {
        var levels = LevelFile.Read(path, m_read, isEncrypted);
        if (levels == "") m_validBundleWriteTimes.Remove(path);
        return levels;
    }

    /// <summary>So that it is fetched anew when it is next asked for.</summary>
    public void DeleteBundle(string bundleId) => File.Delete(GetLocalPath(bundleId));

    public bool TryGetLevelsBundleFromLocalDirectory(string bundleId, out string levels)
    {
        levels = IsBundleLoaded(bundleId) ? LoadBundle(bundleId) : "";
        return levels != "";
    }

    /// <param name="loadTrigger">For the reports: "auto", or "manual" when the player asked.</param>
    public async Task<LevelLoaderRequestResultData> RequestBundle(string bundleId, string loadTrigger, CancellationToken token = default)
    {
        while (true)
        {
            if (TryGetLevelsBundleFromLocalDirectory(bundleId, out var levels)) return new(ELevelLoaderResult.Success, levels);
            if (m_downloads.TryGetValue(bundleId, out var running))
            {
                // How the other request ends is not our affair: it may have been cancelled.
                await ((Task)running).WaitAsync(token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
                token.ThrowIfCancellationRequested();
                continue;
            }
            // With another language meanwhile, other levels are wanted than those that came.
            var path = GetLocalPath(bundleId);
            var isFetched = await Download(bundleId, loadTrigger, token);
            if (path == GetLocalPath(bundleId) && !(isFetched && IsBundleLoaded(bundleId))) return new(ELevelLoaderResult.Failure);
        }
    }

    /// <summary>Fetches a bundle that will soon be needed. Nobody waits for it.</summary>
    public void RequestBundleFromRemoteDirectory(string bundleId, string loadTrigger, CancellationToken token = default)
    {
        if (!m_downloads.ContainsKey(bundleId) && !IsBundleLoaded(bundleId)) Download(bundleId, loadTrigger, token).Forget();
    }

    Task<bool> Download(string bundleId, string loadTrigger, CancellationToken token)
    {
        var path = m_pathCreator.GetLocalPath(bundleId);
        var download = DownloadAsync(bundleId, path, loadTrigger, token);
        if (!download.IsCompleted) m_downloads[bundleId] = download;
        return download;
    }

    async Task<bool> DownloadAsync(string bundleId, string path, string loadTrigger, CancellationToken token)
    {
        var (remotePath, name) = (m_pathCreator.GetRemotePath(bundleId), m_pathCreator.GetAnalyticsFileName(bundleId));
        try
        {
            var isOffline = !await NetworkExtension.CheckInternetConnectionAsync(token);
            analytics.SendServerContentEvent("server_content_needed", name, ContentType, loadTrigger, isOffline);
            analytics.SendServerContentEvent("server_content_request", name, ContentType, loadTrigger, isOffline);

            var answer = await contentLoader.TryLoadContent(remotePath, token);
            token.ThrowIfCancellationRequested();
            var error = answer.Result == WebResult.Success ? LevelFile.Write(path, begunLevels.KeepIn(path, answer.DownloadText)) : answer.Error;
            analytics.SendServerContentResponseEvent(
                "server_content_response", name, ContentType, loadTrigger, error == "" ? "success" : "fail", error, isOffline);
            if (error == "") return true;

            var message = $"Error downloading levels bundle {name} from path {remotePath} with error {error}";
            ProjectDebug.SendCrashlytics(message);
            Log.Warning(message);
            return false;
        }
        finally
        {
            m_downloads.Remove(bundleId);
            m_validBundleWriteTimes.Remove(path);
        }
    }
}
