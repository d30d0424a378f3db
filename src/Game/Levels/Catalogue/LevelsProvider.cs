using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Levels;

/// <summary>Tells which part of which level is to be played, by the settings and the player's progress.</summary>
public sealed class LevelsProvider(User user, LevelsConfig levelsConfig) : ILevelsProvider
{
    public List<string> GetCurrentSubLevels() => levelsConfig.GetLevelConfig(user.Data.CurrentLevelIndex.Value).SubLevels;
    public string GetTargetLevelId() => levelsConfig.GetLevelConfig(user.Data.CurrentLevelNumber - 1).LevelId;

    /// <summary>The part that is played; of a level that was just won, the last.</summary>
    public string GetCurrentSubLevelId()
    {
        var number = user.Data.CurrentLevelNumber;
        var parts = levelsConfig.GetLevelConfig(number - 1).SubLevels;
        return parts[number == user.Data.CurrentLevelIndex.Value + 1 ? Math.Clamp(user.Data.CurrentSubLevel.Value, 0, parts.Count - 1) : parts.Count - 1];
    }

    public string GetTargetSubLevelId()
    {
        var (parts, part) = (GetCurrentSubLevels(), user.Data.CurrentSubLevel.Value);
        if (part < parts.Count) return parts[part];
        Log.Error($"Can't start levelIndex({user.Data.CurrentLevelIndex.Value}) with subLevelIndex({part}), because total sublevels {parts.Count}");
        return parts[0];
    }
}
