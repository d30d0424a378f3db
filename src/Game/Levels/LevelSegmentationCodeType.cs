namespace Zarnock.Game.Levels;

/// <summary>Which of a level's masks is played. Content and saves hold the numbers.</summary>
public enum LevelSegmentationCodeType
{
    Unknown = -1,
    Easy = 0,
    Normal = 1,
    Hard = 2,
    Expert = 3,
    Encode = 4,
    Bomb = 5,
}
