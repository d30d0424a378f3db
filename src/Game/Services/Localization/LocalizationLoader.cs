/*
 * Goes through the configured tables one at a time and puts each into the game's texts with
 * Terms.Import. For each it tries the wanted version on disk, then a download, then the version
 * saved last. The storage model keeps, by item id, the version that was downloaded last, and the
 * provider turns ids and versions into paths. A download is written to disk before that record
 * changes and the old folder goes.
 */
using System.Text;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Services;

/// <summary>Adds the server's tables to the game's texts at the start. Each version is fetched once; when it can't be, the last one serves.</summary>
public sealed class LocalizationLoader(LocalizationModuleProvider provider, LocalizationStorageModel storage, AnalyticsProvider analytics, IContentLoaderCore contentLoader)
    : AbstractWaiter
{
    const string ContentType = "localization", Trigger = "auto";

    public override int Order => -63;

    public override async Task<bool> Execute(CancellationToken token)
    {
        foreach (var item in provider.GetLocalizationItemDataList())
        {
            // The try stands inside the loop, so one bad table doesn't keep the following ones
            // from loading. A cancellation is not among the caught types and ends the whole step.
            try
            {
                await TryLoadLocalization(item, token);
            }
            catch (Exception e) when (e is FormatException or InvalidDataException or IOException or UnauthorizedAccessException or ArgumentException)
            {
                // The game has texts of its own, and the steps after this one must not be lost.
                Log.Write(new(LogSeverity.Error, $"The texts \"{item.Id}\" can't be used: {e.Message}", e));
            }
        }
        return true;
    }

    async Task TryLoadLocalization(LocalizationItemData item, CancellationToken token)
    {
        // With version 5 in the settings and 4 saved, a file of 5 that imports fully ends the work
        // here without the network. Otherwise 5 is downloaded, and only if that gives false is 4
        // imported below.
        if (!item.UseLocalFile && (TryImport(item, item.Version) || await TryGetLocalizationFromRemoteDirectory(item, token))) return;
        TryImport(item, provider.GetLastSavedVersion(item));
    }

    /// <summary>False also for a table of which some texts can't be used: there may be a better one by now.</summary>
    bool TryImport(LocalizationItemData item, string version) =>
        version != "" && provider.GetLocalFilePath(item, version) is var path && File.Exists(path) && Terms.Import(File.ReadAllText(path));

    async Task<bool> TryGetLocalizationFromRemoteDirectory(LocalizationItemData item, CancellationToken token)
    {
        // Being offline is only reported in the events; the download is tried all the same.
        var (url, bundle, isOffline) = (provider.GetRemoteFilePath(item), $"localization_{item.Id}_{item.Version}", !await NetworkExtension.CheckInternetConnectionAsync(token));
        analytics.SendServerContentEvent("server_content_needed", bundle, ContentType, Trigger, isOffline);
        analytics.SendServerContentEvent("server_content_request", bundle, ContentType, Trigger, isOffline);
        var answer = await contentLoader.TryLoadContent(url, token);
        var hasCome = answer.Result == WebResult.Success;
        analytics.SendServerContentResponseEvent("server_content_response", bundle, ContentType, Trigger, hasCome ? "success" : "fail", answer.Error, isOffline);
        if (!hasCome)
        {
            ProjectDebug.SendCrashlytics($"Error downloading localization file from path {url}, with error - {answer.Error}");
            return false;
        }
        // Tested before anything is written: an answer that can't be unpacked leaves the disk and
        // the record as they were, and the caller goes back to the last version.
        if (Unpack(answer.DownloadText) is not { Length: > 0 } table) return false;

        SafeFile.Write(provider.GetLocalFilePath(item, item.Version), Encoding.UTF8.GetBytes(table));
        Terms.Import(table);
        TryRemoveLastLocalizationVersion(item);
        return true;
    }

    /// <summary>Empty for what is no packed table.</summary>
    internal static string Unpack(string text)
    {
        try
        {
            // The pattern always matches and only names the text, so the row count decides: a text
            // that unpacks well but holds no rows gives "" too.
            return text.DecompressFromBase64() is var table && CsvFile.Read(table).Count > 0 ? table : "";
        }
        catch (Exception e) when (e is FormatException or InvalidDataException)
        {
            Log.Write(new(LogSeverity.Warning, $"A table of texts can't be read: {e.Message}", e));
            return "";
        }
    }

    void TryRemoveLastLocalizationVersion(LocalizationItemData item)
    {
        var last = provider.GetLastSavedVersion(item);
        // The same version can be downloaded again, for instance when its file is gone. Without
        // this return the folder just written would be deleted as the old one.
        if (last == item.Version) return;
        if (last != "") PellorFileSystemUtils.TryDeleteDirectory(provider.GetLocalLoaderFolder(item, last));
        storage.Data.LastLocalizationVersionDictionary[item.Id] = item.Version;
        storage.Save();
    }
}
