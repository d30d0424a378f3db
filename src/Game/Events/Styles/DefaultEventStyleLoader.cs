/*
 * Fetches one style's zip archive and unpacks it on a background task under a temporary folder
 * name, which is renamed to the final path as the last step. Load answers true only when that
 * whole chain succeeded. A failed download or unpacking is reported and answered with false, an
 * event without a remote address gives false unreported, and a cancellation leaves as an
 * exception.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Events;

/// <summary>Brings a style onto the device. Its folder is there only once all of it is.</summary>
public sealed class DefaultEventStyleLoader(EventsReskinFilesProvider files, IContentLoaderCore contentLoader)
{
    public async Task<bool> Load(EventStyle style, CancellationToken token)
    {
        var address = files.GetRemotePath(style);
        if (string.IsNullOrWhiteSpace(address)) return false;
        var answer = await contentLoader.TryLoadContent(address, token);
        // Stops a cancelled load before anything is written. Unpack doesn't look at the token, so
        // the caller checks it again.
        token.ThrowIfCancellationRequested();
        var folder = files.GetEventStylePath(style);
        var error = answer.Result == WebResult.Success ? await Background.Run(() => Unpack(answer.DownloadData, folder)) : answer.Error;
        if (error != "") ProjectDebug.SendCrashlytics($"Error downloading style {style.StyleId} from path {address} with error {error}");
        return error == "";
    }

    /// <summary>Says what went wrong; empty when nothing did.</summary>
    static string Unpack(byte[] archive, string folder)
    {
        var unfinished = folder + SafeFile.TemporarySuffix;
        try
        {
            PellorPackerUtils.ExtractZipToFolder(new MemoryStream(archive), unfinished);
            Directory.Move(unfinished, folder);
            return "";
        }
        catch (Exception e) when (e is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            return e.Message;
        }
    }
}
