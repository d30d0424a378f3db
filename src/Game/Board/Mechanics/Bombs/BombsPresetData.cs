namespace Zarnock.Game.Board;

/// <summary>A bomb as a level asks for it.</summary>
/// <param name="SymbolIndex">Where its letter stands in the text, spaces included.</param>
/// <param name="Timer">The moves that it starts with.</param>
public readonly record struct BombInfo(int SymbolIndex, int Timer)
{
    public override string ToString() => $"[{SymbolIndex}-{Timer}]";
}

/// <summary>The bombs of one attempt at a level, in the order of their turns.</summary>
public readonly record struct BombsPresetData(List<BombInfo> PresetBombsData)
{
    public override string ToString() => string.Concat(PresetBombsData ?? []);
}

/// <summary>The bombs of the level that was set up last, for its reports.</summary>
public static class BombsStaticsProvider
{
    /// <summary>−1 until there was one.</summary>
    public static int PresetIndex { get; set; } = -1;
    public static BombsPresetData CurrentPresetData { get; set; }
}
