using Zarnock.Game.Levels;

namespace Zarnock.Game.Board;

/// <summary>What is known of a cell, whatever it looks like.</summary>
public sealed class CellData(int index, EncryptedSymbolData? encryptedSymbolData, SymbolData symbolData)
{
    string m_value = "";

    /// <summary>Its place among the board's cells.</summary>
    public int Index { get; } = index;

    /// <summary>The level's own record: hiding its letter again changes the level.</summary>
    public EncryptedSymbolData? EncryptedSymbolData { get; set; } = encryptedSymbolData;
    public SymbolData SymbolData { get; } = symbolData;

    /// <summary>It has a symbol, hidden or not, as all cells of a board do.</summary>
    public bool IsEncrypted => EncryptedSymbolData is not null;

    /// <summary>Its symbol has no number.</summary>
    public bool IsPunctuation => EncryptedSymbolData?.Index == -1;

    /// <summary>What the cell holds now; empty for nothing.</summary>
    public string Value
    {
        get => IsEncrypted ? SymbolData.CurrentValue : m_value;
        set
        {
            if (IsEncrypted) SymbolData.CurrentValue = value;
            else m_value = value;
        }
    }
}
