using System.Diagnostics.CodeAnalysis;

namespace Zarnock.Game.Levels;

/// <summary>
/// A character of a level as the board shows it; spaces have none. The level and its board share one object, so two of them are the same only
/// if they are one: <see cref="EncryptedSymbolDataComparer"/> compares what they hold.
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

public sealed class EncryptedSymbolDataComparer : IEqualityComparer<EncryptedSymbolData>
{
    public bool Equals(EncryptedSymbolData? x, EncryptedSymbolData? y) =>
        ReferenceEquals(x, y) || x is not null && y is not null && (x.Symbol, x.Index, x.Encrypted) == (y.Symbol, y.Index, y.Encrypted);

    public int GetHashCode([DisallowNull] EncryptedSymbolData obj) => HashCode.Combine(obj.Symbol, obj.Index, obj.Encrypted);
}
