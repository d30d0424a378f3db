namespace Zarnock.Game.Meta;

/// <summary>Where a level belongs to. Saves and settings hold the numbers.</summary>
public enum ELevelMode
{
    None = -1,
    MonthlyEvent = 1,
    Endless = 2,
    ThematicEvent = 3,
    DailyTask = 5,
    SolitaireEvent = 6,
    PictureClues = 7,
    ThematicForCurrencyEvent = 8,
    DuelTowers = 9,
    SolitaireEndless = 10,
    QuoteChoice = 11,
}
