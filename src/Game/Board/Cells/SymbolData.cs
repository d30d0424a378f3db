namespace Zarnock.Game.Board;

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
