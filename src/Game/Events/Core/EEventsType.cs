namespace Zarnock.Game.Events;

/// <summary>What an event was known by before events had names. Only old saves hold it.</summary>
public enum EEventsType
{
    None = -1,
    Flowers = 0,
    Constellations = 1,
    Birds = 2,
    Chest = 3,
    Christmas = 4,
    ChineseNewYear = 5,
    ValentinesDay = 6,
    AliceInWonderland = 7,
    ThreeMusketeers = 8,
    Tournament = 9,
    GreekMyth = 10,
    DonQuixote = 11,
    IndependenceDay = 12,
    Olympiad = 13,
    Around80Days = 14,
    TreasureIsland = 15,
    LittleRedRidingHood = 16,
    Halloween = 17,
    Odyssey = 18,
    Patrick = 19,
    ValentinesDayV2 = 20,
}
