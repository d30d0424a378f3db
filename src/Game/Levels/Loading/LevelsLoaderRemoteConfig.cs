using Zarnock.Game.App;

namespace Zarnock.Game.Levels;

/// <summary>Where the levels of the endless campaign lie on the content server.</summary>
public sealed class LevelsLoaderRemoteConfig : RemoteConfig
{
    [RemoteStringFieldGrowthbook("levels_loader_url")] public string EndlessLevelsLoaderUrl = "https://services.zarnock.local/levels";
    public string LevelFormat = ".txt";

    /// <summary>Changes with the levels: what was fetched for another version is not used any more.</summary>
    [RemoteStringFieldGrowthbook("level_loader_current_version")] public string LevelsLoaderCurrentVersion = "0.1.0";
    [RemoteStringFieldGrowthbook("level_loader_current_config")] public string LevelsLoaderCurrentConfig = "Default";
}
