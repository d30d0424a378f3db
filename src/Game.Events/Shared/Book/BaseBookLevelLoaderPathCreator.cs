using Zarnock.Engine.Assets;
using Zarnock.Game.App;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Events.Shared;

/// <param name="localFolder">Among those of all fetched levels.</param>
public abstract class BaseBookLevelLoaderPathCreator(
    string localFolder, string analyticsPrefix, BaseBookEventController books, LocalizationStorageModel localization) : ILevelLoaderPathCreator
{
    protected abstract string RemoteFolder { get; }
    protected abstract string Format { get; }

    string LocalFolder => Path.Combine(Folders.Persistent, "remoteLevels", localFolder);

    ThematicsEventRemoteData Book => books.GetThematicsEventRemoteData() ?? new();

    public string GetRemotePath(string fileName) => $"{RemoteFolder}/{Inner(fileName)}";
    public string GetLocalPath(string fileName) => Folders.PathInside(LocalFolder, Inner(fileName));
    public string GetAnalyticsFileName(string bundleId) => $"{analyticsPrefix}_{books.GetCurrentThematicsEventName()}_{localization.LevelsLanguage}_{bundleId}";

    public string GetMetaFilePath(bool isLocal)
    {
        var inner = $"{Book.Version}/{Book.ConfigName}/metafile{Format}";
        return isLocal ? Folders.PathInside(LocalFolder, inner) : $"{RemoteFolder}/{inner}";
    }

    string Inner(string fileName) => $"{Book.RootFolderName}/{Book.Version}/{Book.ConfigName}/{localization.LevelsLanguage}/{fileName}{Format}";
}
