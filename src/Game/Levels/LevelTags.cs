namespace Zarnock.Game.Levels;

/// <summary>
/// The tags in the text of a level: what each puts on the board is in <c>FieldMechanicsFactory</c>, how it is written and what it asks of a player in
/// <c>tools/Content/Levels</c> (<c>TagRules</c>, <c>ModelBoard</c>), and what the player is told when it first comes in <c>LevelLessons</c>. The head of
/// <c>content/quotes/campaign.en.txt</c> explains them to authors.
/// </summary>
public static class LevelTags
{
    public const string Color = "color", Lock = "lock", Plate = "block", Sticker = "hs", Fog = "fog", Blots = "blots", NoNumbers = "hide";
    public const string Bomb = "bomb", Curtain = "curtain", Sheets = "cipher_list", Cards = "cards", Picture = "pic";

    /// <summary>Other numbers than from 1 up, and all of one length.</summary>
    public const string Ciphers = "ciphers", UseZeros = "use_zeros";

    /// <summary>How many mistakes end the level.</summary>
    public const string Mistakes = "live";

    /// <summary>Only in a saying: a word that opens a curtain. The game finds it in the curtain's tag.</summary>
    public const string Key = "key";
}
