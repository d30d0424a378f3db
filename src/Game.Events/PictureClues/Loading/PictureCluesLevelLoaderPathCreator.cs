using Zarnock.Engine.Assets;
using Zarnock.Game.App;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Events.PictureClues;

/// <summary>Levels lie under their language; their number and their pictures are the same for all.</summary>
public sealed class PictureCluesLevelLoaderPathCreator(PictureCluesRemoteConfig config, LocalizationStorageModel localizationStorageModel) : ILevelLoaderPathCreator
{
    const string LocalFolder = "remoteLevels/PictureClues";

    public string GetConfigName => config.LoaderData.ConfigName;
    public string GetVersionName => config.LoaderData.Version;

    string Language => localizationStorageModel.LevelsLanguage;

    public string GetRemotePath(string fileName) => PathOf($"{Language}/{fileName}.txt", isLocal: false);

    public string GetLocalPath(string fileName) => PathOf($"{Language}/{fileName}.txt", isLocal: true);

    public string GetMetaFilePath(bool isLocal) => PathOf("metafile.txt", isLocal);

    public string GetPicturePath(string pictureName, bool isLocal) => PathOf($"Pictures/{pictureName}.png", isLocal);

    public string GetAnalyticsFileName(string bundleId) => $"picture_clues_{Language}_{bundleId}";

    string PathOf(string file, bool isLocal)
    {
        var inner = $"{GetVersionName}/{GetConfigName}/{file}";
        return isLocal ? Folders.PathInside(Path.Combine(Folders.Persistent, LocalFolder), inner) : $"{config.LoaderData.ServerPath.TrimEnd('/')}/{inner}";
    }
}
