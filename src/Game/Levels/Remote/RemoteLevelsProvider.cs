using Zarnock.Game.App;

namespace Zarnock.Game.Levels;

/// <summary>Goes through the levels of the player's bundle. After the last the first comes again.</summary>
public sealed class RemoteLevelsProvider(RemoteLevelsBundleProvider levelsBundleProvider, User user) : ILevelsProvider
{
    public string GetTargetLevelId() => GetTargetLevelData()?.Id ?? "";
    public string GetCurrentSubLevelId() => GetTargetLevelId();
    public string GetTargetSubLevelId() => GetTargetLevelId();
    public List<string> GetCurrentSubLevels() => [$"Level_{user.Data.CurrentLevelIndex.Value + 1}"];

    /// <summary>Null in a bundle without levels.</summary>
    public LevelData? GetTargetLevelData()
    {
        var levels = levelsBundleProvider.Levels;
        return levels.ElementAtOrDefault(user.Data.CurrentLevelNumber - 1) ?? levels.FirstOrDefault();
    }
}
