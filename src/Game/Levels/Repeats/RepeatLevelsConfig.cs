using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Levels;

/// <summary>Chooses the levels that come after the last. The same index gives the same level, however often it is asked for.</summary>
[WrittenAsClassName]
public abstract class RepeatLevelsConfig
{
    /// <param name="levelIndex">Beyond the end of the list.</param>
    public abstract LevelsConfig.LevelConfig GetRepeatLevel(int levelIndex, List<LevelsConfig.LevelConfig> levels);

    /// <summary>Those that may come again. Where none is marked, all of them: something must be played.</summary>
    protected static List<LevelsConfig.LevelConfig> GetRepeatable(List<LevelsConfig.LevelConfig> levels) =>
        levels.FindAll(level => level.RepeatLevel) is { Count: > 0 } marked ? marked : levels;
}

/// <summary>One after another, again and again.</summary>
public sealed class RepeatQueueLevelsConfig : RepeatLevelsConfig
{
    public override LevelsConfig.LevelConfig GetRepeatLevel(int levelIndex, List<LevelsConfig.LevelConfig> levels)
    {
        var repeatable = GetRepeatable(levels);
        return repeatable[(levelIndex - levels.Count) % repeatable.Count];
    }
}

/// <summary>Any of them, the same one for the same index.</summary>
public sealed class RepeatRandomLevelsConfig : RepeatLevelsConfig
{
    public override LevelsConfig.LevelConfig GetRepeatLevel(int levelIndex, List<LevelsConfig.LevelConfig> levels)
    {
        var repeatable = GetRepeatable(levels);
        return repeatable[new RandomSource(levelIndex).Range(0, repeatable.Count)];
    }
}
