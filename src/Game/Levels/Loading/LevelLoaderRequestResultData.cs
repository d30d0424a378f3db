namespace Zarnock.Game.Levels;

public enum ELevelLoaderResult
{
    Success = 0,
    NoLevelLeft = 1,
    Failure = 2,
}

/// <param name="LevelsData">The bundle as JSON; empty unless it was a success.</param>
public sealed record LevelLoaderRequestResultData(ELevelLoaderResult Result, string LevelsData = "");
