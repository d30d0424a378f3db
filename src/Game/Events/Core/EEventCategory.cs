namespace Zarnock.Game.Events;

/// <summary>
/// What kind of event it is. Settings and saves hold the numbers. A new kind needs no name here: it takes a number above these in its own folder,
/// <c>const EEventCategory Tide = (EEventCategory)100;</c>
/// </summary>
public enum EEventCategory
{
    None = -1,
    Regular = 0,
    Special = 1,
    Thematic = 2,
    Tournament = 3,
    Chest = 5,
    Regatta = 6,
    StreakTournament = 7,
    Fireworks = 8,
    Solitaire = 9,
    AdaptiveChest = 10,
    Album = 11,
    ThematicForCurrency = 12,
    DuelTowers = 13,
    QuoteChoice = 14,
    WordsExcavation = 15,
}
