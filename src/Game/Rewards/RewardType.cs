namespace Zarnock.Game.Rewards;

/// <summary>Saved and sent as numbers.</summary>
public enum RewardType
{
    None = -1,
    /// <summary>The id is that of a picture of the collection, or tells the whole picture as JSON.</summary>
    Picture = 0,
    Life = 1,
    Money = 2,
    Hint = 3,
    SkipTicketGold = 5,
    SkipTicketSilver = 6,
    /// <summary>The id is the number of the kind of booster.</summary>
    Booster = 8,
    PreBooster = 9,
    EndlessCoins = 11,
    /// <summary>The id is the name of the event.</summary>
    EventCurrency = 12,
    /// <summary>The id is that of the tournament.</summary>
    TournamentCurrency = 13,
    SolitaireHint = 14,
    SkipIt = 15,
    AlbumPack = 16,
    ThematicCurrency = 17,
    WordsExcavationCurrency = 18,
    ApplySaveFile = 100,
    /// <summary>The id tells the progress as JSON.</summary>
    LevelProgress = 101,
    NoAds = 102,
}
