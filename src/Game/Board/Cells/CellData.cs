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

/// <summary>How far the symbol of a cell is solved.</summary>
public sealed class SymbolData(int index, string resultValue, bool isCompleted)
{
    public int Index { get; } = index;

    /// <summary>The right answer.</summary>
    public string ResultValue { get; } = resultValue;

    /// <summary>Solved, or given from the start.</summary>
    public bool IsCompleted { get; set; } = isCompleted;

    /// <summary>It got a letter in this move.</summary>
    public bool IsNeedToPlayAnimation { get; set; }
    public bool IsHint { get; set; }
    public string CurrentValue { get; set; } = "";

    /// <summary>How its letter appears when it is solved; <see cref="CellAnimationType.None"/> is the usual way.</summary>
    public CellAnimationType ResolveType { get; set; } = CellAnimationType.None;
    public bool PlayCellAnimationVfx { get; set; } = true;
}
