namespace Zarnock.Game.Levels;

/// <summary>How hard a level is said to be. Content holds the numbers.</summary>
public enum ELevelDifficulty
{
    Easy = 0,
    Hard = 1,
    VeryHard = 2,
}
