namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>How hard a saying is made, or what lies on its board. Saves and bundles hold the numbers.</summary>
public enum EQuoteChoiceMood
{
    None = -1,
    Light = 0,
    Classic = 1,
    Deep = 2,
    Fog = 3,
    Bomb = 4,
    Encode = 5,
}
