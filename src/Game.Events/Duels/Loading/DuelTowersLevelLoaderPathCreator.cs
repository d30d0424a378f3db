/*
 * Says where the levels of the current run lie, at the remote address and on the device. Both
 * paths end in the same inner part, built from the run's data and the language of the levels at
 * the time of the call.
 */
using Zarnock.Engine.Assets;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Duels;

public sealed class DuelTowersLevelLoaderPathCreator(DuelTowersDataProvider dataProvider, LocalizationStorageModel localization)
    : IBundlePaths
{
    static string EventFolder => Path.Combine(Folders.Persistent, "remoteLevels", "DuelTowers");

    /// <summary>False between runs: there are no towers to look for.</summary>
    public bool HasPaths => Run is { Version.Length: > 0, ConfigName.Length: > 0 };

    DuelTowersEventCustomData Run => dataProvider.GetCustomData();

    public string GetRemotePath(string fileName) => $"{dataProvider.LoaderData.LevelsUrl}/{Inner(fileName)}";

    public string GetLocalPath(string fileName) => Folders.PathInside(EventFolder, Inner(fileName));

    /// <summary>Holds the run's levels in all languages.</summary>
    public string GetLocalFolderPath() => Folders.PathInside(EventFolder, Run.Version!);

    public string GetMetaFilePath(bool isLocal) => "";

    public string GetAnalyticsFileName(string bundleId) => $"duel_towers_{localization.LevelsLanguage}_{bundleId}";

    /// <summary>
    /// Version "3", config "a", language "en" and file "b" give 3/a/en/b.txt. Ask only while
    /// HasPaths is true, or the first two may be empty.
    /// </summary>
    string Inner(string fileName) => $"{Run.Version}/{Run.ConfigName}/{localization.LevelsLanguage}/{fileName}.txt";
}
