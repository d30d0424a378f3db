/*
 * Works out where the file of a month lies. Inner makes the part that the remote and the local
 * path share, so the local folder mirrors the server and only the root differs.
 */
using Zarnock.Engine.Assets;
using Zarnock.Game.App;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Flow;

/// <summary>A month lies under its version, its configuration and the player's language, on the server as on this device.</summary>
public sealed class MonthlyEventLevelLoaderPathCreator(MonthlyEventLevelsConfig config, LocalizationStorageModel localizationStorageModel) : ILevelLoaderPathCreator
{
    const string LocalFolder = "remoteLevels/Monthly";

    /// <summary>
    /// Part of each path, so files of several languages can lie side by side.
    /// </summary>
    string Language => localizationStorageModel.LevelsLanguage;

    public string GetRemotePath(string fileName) => $"{config.MonthlyLevelsUrl}/{Inner(fileName)}";

    public string GetLocalPath(string fileName) => Folders.PathInside(Path.Combine(Folders.Persistent, LocalFolder), Inner(fileName));

    /// <summary>Months have none.</summary>
    public string GetMetaFilePath(bool isLocal) => "";

    public string GetAnalyticsFileName(string bundleId) => $"monthly_{Language}_{bundleId}";

    string Inner(string fileKey)
    {
        var item = config.MonthlyEventMetaData?.GetBundleData(fileKey);
        // The month's own version wins; a null or empty one, or no entry for the month, falls back
        // to the general setting. The configuration below follows the same rule.
        var version = item?.VersionName is { Length: > 0 } ownVersion ? ownVersion : config.LevelsLoaderCurrentVersion;
        var configuration = item?.ConfigName is { Length: > 0 } ownConfiguration ? ownConfiguration : config.LevelsLoaderCurrentConfig;
        // Version "v1", configuration "A", language "en", key "2026_5" and format ".json" would
        // give "v1/A/en/2026_5.json".
        return $"{version}/{configuration}/{Language}/{fileKey}{config.MonthlyLevelsBundleFormat}";
    }
}
