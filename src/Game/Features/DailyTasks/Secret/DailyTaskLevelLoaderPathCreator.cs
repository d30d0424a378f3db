/*
 * Builds the server address, the device path and the analytics name of a secret level from the
 * remote settings and the levels language.
 */
using Zarnock.Engine.Assets;
using Zarnock.Game.App;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Features.DailyTasks;

public sealed class DailyTaskLevelLoaderPathCreator(LocalizationStorageModel localizationStorageModel, DailyTaskProvider provider) : ILevelLoaderPathCreator
{
    const string LocalFolder = "remoteLevels/DailyTask";

    /// <summary>
    /// Asked for anew at each use, so changed settings show in the next path.
    /// </summary>
    DailyTaskLevelLoaderRemoteData Place => provider.GetLevelLoaderRemoteData();
    string Language => localizationStorageModel.LevelsLanguage;

    public string GetRemotePath(string fileName) => $"{Place.LevelsLoaderUrl}/{Inner(fileName)}";

    /// <summary>Settings may leave the version and the configuration empty.</summary>
    public string GetLocalPath(string fileName) => Folders.PathInside(Path.Combine(Folders.Persistent, LocalFolder), Inner(fileName).TrimStart('/'));

    /// <summary>A single level has none.</summary>
    public string GetMetaFilePath(bool isLocal) => "";

    public string GetAnalyticsFileName(string bundleId) => $"daily_task_{Language}_{bundleId}";

    /// <summary>
    /// Version "3", configuration "a", language "en" and file "x" give "3/a/en/x.txt". The remote
    /// and local paths share this layout.
    /// </summary>
    string Inner(string fileName) => $"{Place.Version}/{Place.ConfigName}/{Language}/{fileName}.txt";
}
