/*
 * Downloads an event's archive, unpacks it and checks the result, all behind TryLoadBundle. The
 * archive on disk marks the state: while it exists there is no need to download, but the bundle
 * doesn't count as unpacked either. Failed downloads and unsound bundles are reported and give
 * false, upon which EventBundleLoader registers nothing.
 */
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events;

/// <summary>Brings a bundle onto the device. What turns out to be no bundle is thrown away, and so fetched anew the next time.</summary>
sealed class EventBundleRemoteLoader(EventBundle bundle, IServerContentAnalytics analytics, IContentLoaderCore contentLoader)
{
    const string ContentType = "event_bundle", Trigger = "auto";

    string Archive => bundle.Provider.GetLocalPathToArchive(bundle.EventName);

    /// <summary>An event need not bring texts or a reminder, and may bring more than is needed.</summary>
    bool HasAllSettings =>
        Array.Find(GameSettings.Get<FileTreeTemplateConfig>().TemplateDataList, static template => template.Id == "event_settings") is not { } template
        || Array.TrueForAll(template.Data.Split('\n'), name => File.Exists(bundle.ConfigFile(name)));

    /// <summary>
    /// An archive left from an earlier run is unpacked without going online. Unpack runs only once
    /// there is an archive.
    /// </summary>
    public async Task<bool> TryLoadBundle() => (File.Exists(Archive) || await Download()) && await Unpack();

    async Task<bool> Download()
    {
        var (name, archive) = (bundle.EventName, Archive);
        // Only the address is escaped: "spring fair" is asked for as "spring%20fair.zip", while
        // the local path keeps the plain name.
        var address = $"{bundle.Provider.GetRemotePathToBundles()}/{Uri.EscapeDataString(name)}{EventBundlePaths.Extension}";
        // Serves the analytics only; the request is made even when this says offline.
        var isOffline = !await NetworkExtension.CheckInternetConnectionAsync(default);
        analytics.SendServerContentEvent("server_content_needed", name, ContentType, Trigger, isOffline);
        analytics.SendServerContentEvent("server_content_request", name, ContentType, Trigger, isOffline);

        var answer = await contentLoader.TryLoadContent(address);
        var isThere = answer.Result == WebResult.Success;
        analytics.SendServerContentResponseEvent(
            "server_content_response", name, ContentType, Trigger, isThere ? "success" : "fail", answer.Error, isOffline);
        if (isThere)
        {
            // Awaited, so that Unpack finds the finished file.
            await Background.Run(() => SafeFile.Write(archive, answer.DownloadData));
            return true;
        }
        Log.Warning($"[BUNDLE EVENT LOADER] Ошибка загрузки бандла {address} - {answer.Error}");
        ProjectDebug.SendCrashlytics($"Thematics event archive {name}.zip load fail with error - {answer.Error}");
        return false;
    }

    async Task<bool> Unpack()
    {
        var (archive, bundles) = (Archive, bundle.Provider.GetLocalPathToBundles());
        // A failed extraction is noted rather than returned, so that it goes through the same
        // clean-up and report as a wrong structure.
        var isSound = true;
        try
        {
            await Background.Run(() => PellorPackerUtils.ExtractFetchedZip(archive, bundles));
        }
        catch (Exception e) when (e is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The bundle of {bundle.EventName} can't be unpacked: {e.Message}");
            isSound = false;
        }
        // IsUnpackedAndValid also demands that the archive is gone. HasAllSettings wants a file in
        // the config folder for each line of the template: two lines, two files. Without a
        // template it passes.
        if (isSound && bundle.IsUnpackedAndValid && HasAllSettings) return true;

        var folder = bundle.Provider.GetLocalPathToEvent(bundle.EventName);
        // Taken before the folder is deleted, because the report below shows what was in it. Null
        // if the extraction made no folder.
        var tree = Directory.Exists(folder) ? PellorFileSystemUtils.GetFileTree(folder) : null;
        PellorFileSystemUtils.TryDeleteDirectory(folder);
        ProjectDebug.SendCrashlytics($"Thematics event with name {bundle.EventName} was unpacked incorrectly or contains an incorrect structure. "
            + $"Tree: {PellorFileSystemUtils.ToString(tree, FileTreeStringStyle.Console)}");
        return false;
    }
}
