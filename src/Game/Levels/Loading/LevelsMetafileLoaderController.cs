/*
 * Gets the metafile from the device if a readable copy is there, else from the server, and keeps
 * what came for the next start. Init must come before the first request, as it supplies the paths.
 * Requests for the same path share one task, which also serves as the cache of the result.
 */
using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Game.Save;

namespace Zarnock.Game.Levels;

/// <summary>Knows how many levels a mode has, from a file beside its bundles.</summary>
public sealed class LevelsMetafileLoaderController(IContentLoaderCore contentLoader)
{
    ILevelLoaderPathCreator m_pathCreator = null!;
    Task<BundleLevelMetaData?>? m_request;

    /// <summary>Another configuration has other levels.</summary>
    string m_requestedPath = "";

    public void Init(ILevelLoaderPathCreator pathCreator) => m_pathCreator = pathCreator;

    /// <summary>Null when it can't be had now; the next request tries again.</summary>
    public async Task<BundleLevelMetaData?> RequestMetafile()
    {
        var path = m_pathCreator.GetMetaFilePath(isLocal: true);
        // The path holds version and configuration, so a change of either drops the old task and
        // loads anew.
        if (path != m_requestedPath) (m_requestedPath, m_request) = (path, null);
        var request = m_request ??= LoadAsync(path);
        var metafile = await request;
        // During the wait another path may have been asked for. Its task must not be thrown away
        // because this older one failed.
        if (metafile is null && m_request == request) m_request = null;
        return metafile;
    }

    async Task<BundleLevelMetaData?> LoadAsync(string path)
    {
        if (Read(path) is { } known) return known;
        var address = m_pathCreator.GetMetaFilePath(isLocal: false);
        var answer = await contentLoader.TryLoadContent(address);
        if (answer.Result != WebResult.Success)
        {
            Log.Warning($"Error downloading from path {address} - {answer.Error}");
            return null;
        }
        // Stored as it came, still scrambled, because Read unpacks it again. A failed write costs
        // only the copy: the answer is parsed all the same.
        if (LevelFile.Write(path, answer.DownloadText) is { Length: > 0 } error) Log.Warning($"The metafile can't be kept: {error}");
        return Parse(answer.DownloadText);
    }

    static BundleLevelMetaData? Read(string path)
    {
        try
        {
            if (!File.Exists(path)) return null;
            if (Parse(File.ReadAllText(path)) is { } metafile) return metafile;
            // Without deleting it, the unreadable copy would be tried again before each download.
            File.Delete(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The metafile can't be read: {e.Message}");
        }
        return null;
    }

    static BundleLevelMetaData? Parse(string text)
    {
        try
        {
            return LevelsJson.Read<BundleLevelMetaData>(VelkLiteProcessor.DecryptCompress(text));
        }
        catch (Exception e) when (e is FormatException or InvalidDataException or JsonException)
        {
            LevelFile.Report($"Decrypt metafile error {e.Message}, metafile data {text}");
            return null;
        }
    }
}
