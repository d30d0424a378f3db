using Zarnock.Engine.Assets;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>The calendar names the folders, and must not lead out of the event's own.</summary>
public sealed class QuoteChoiceLevelLoaderPathCreator(
    QuoteChoiceRemoteConfig config, QuoteChoiceDataProvider provider, LocalizationStorageModel localization) : IBundlePaths
{
    static string LocalFolder => Path.Combine(Folders.Persistent, "remoteLevels", "QuoteChoice");

    public bool HasPaths => true;

    string Configuration => $"{provider.GetCustomData().Version}/{provider.GetCustomData().ConfigName}";

    public string GetRemotePath(string fileName) => $"{config.LoaderData.LevelsUrl}/{Inner(fileName)}";
    public string GetLocalPath(string fileName) => Folders.PathInside(LocalFolder, Inner(fileName).TrimStart('/'));
    public string GetMetaFilePath(bool isLocal) => "";
    public string GetAnalyticsFileName(string bundleId) => $"pick_a_quote_{localization.LevelsLanguage}_{bundleId}";

    /// <summary>Holds the run's sayings in all languages; between two runs, those of all runs.</summary>
    public string GetLocalFolderPath() => Configuration.Trim('/') is { Length: > 0 } inner ? Folders.PathInside(LocalFolder, inner) : LocalFolder;

    string Inner(string fileName) => $"{Configuration}/{localization.LevelsLanguage}/{fileName}.txt";
}
