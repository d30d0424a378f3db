namespace Zarnock.Game.Meta;

/// <summary>Where a level belongs to. Saves and settings hold the numbers. An event's own levels may take a number above these in its own folder.</summary>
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
