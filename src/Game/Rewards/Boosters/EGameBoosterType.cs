namespace Zarnock.Game.Rewards;

/// <summary>What a booster does in a level. Saves and settings hold the numbers.</summary>
public enum EGameBoosterType
{
    None = 0,
    ExtraMistakes = 1,
    HighlightSameCiphers = 2,
    Scissors = 3,
    InfinityLife = 4,
    VelkHint = 5,
    SuperHint = 6,
    ErrorRevealsLetter = 7,
    FreeRevive = 8,
    AddBombsTimer = 9,
    OpenSpecificLetter = 10,
    RemoveDoubleLockers = 11,
    ExtraEventTokens = 12,
    OpenRandomLetter = 13,
    ExtraRwHint = 14,
}
