/*
 * Builds the paths of the endless campaign's files, on the server and on the device, from the
 * remote settings and the current language. Nothing is stored, so a changed version, configuration
 * or language shows in the next path asked for.
 */
using Zarnock.Engine.Assets;
using Zarnock.Game.App;

namespace Zarnock.Game.Levels;

public sealed class EndlessLevelLoaderPathCreator(LevelsLoaderRemoteConfig remoteConfig, LocalizationStorageModel localizationStorageModel) : ILevelLoaderPathCreator
{
    const string LocalFolder = "remoteLevels", PromoFolder = "promoLevels", MetaFile = "metafile";

    public string GetConfigName => remoteConfig.LevelsLoaderCurrentConfig;
    public string GetVersionName => remoteConfig.LevelsLoaderCurrentVersion;

    string Language => localizationStorageModel.LevelsLanguage;

    public string GetRemotePath(string fileName) => $"{remoteConfig.EndlessLevelsLoaderUrl}/{Inner($"{Language}/{fileName}")}";
    public string GetLocalPath(string fileName) => Local(LocalFolder, $"{Language}/{fileName}");
    public string GetPromoPath(string fileName) => Local(PromoFolder, fileName);

    /// <summary>Null while there is none. It outlasts the version of the other levels with which it came.</summary>
    public string? FindPromo(string fileName)
    {
        // An exact match wins. Otherwise the folders of all versions and configurations are
        // searched for the bare file name, and the file written last is taken, or null if none
        // matches.
        var path = GetPromoPath(fileName);
        if (File.Exists(path)) return path;
        var folder = Path.Combine(Folders.Persistent, PromoFolder);
        return Directory.Exists(folder) ? Directory.GetFiles(folder, Path.GetFileName(path), SearchOption.AllDirectories).MaxBy(File.GetLastWriteTimeUtc) : null;
    }

    /// <summary>
    /// No language in this path: one metafile counts the levels of all languages.
    /// </summary>
    public string GetMetaFilePath(bool isLocal) => isLocal ? Local(LocalFolder, MetaFile) : $"{remoteConfig.EndlessLevelsLoaderUrl}/{Inner(MetaFile)}";
    public string GetAnalyticsFileName(string bundleId) => $"endless_{Language}_{bundleId}";

    string Local(string folder, string file) => Folders.PathInside(Path.Combine(Folders.Persistent, folder), Inner(file));
    /// <summary>
    /// With the default settings, bundle 3 in English becomes "0.1.0/Default/English/3.txt".
    /// </summary>
    string Inner(string file) => $"{GetVersionName}/{GetConfigName}/{file}{remoteConfig.LevelFormat}";
}
