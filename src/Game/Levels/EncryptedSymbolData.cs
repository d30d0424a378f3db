namespace Zarnock.Game.Levels;

/// <summary>
/// A character of a level as the board shows it; spaces have none. The level and its board share one object, so two of them are the same only
/// if they are one.
/// </summary>
public sealed class EncryptedSymbolData(string symbol, int index, bool encrypted)
{
    /// <summary>In lower case.</summary>
    public string Symbol { get; set; } = symbol;

    /// <summary>The number that stands for the letter; −1 for a character without one.</summary>
    public int Index { get; set; } = index;

    /// <summary>The player has to find it.</summary>
    public bool Encrypted { get; set; } = encrypted;
}
