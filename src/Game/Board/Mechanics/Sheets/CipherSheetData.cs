using System.Numerics;
using Zarnock.Engine.Assets;

namespace Zarnock.Game.Board;

/// <summary>A letter, and its number as the board shows it.</summary>
public readonly record struct CipherSheetSymbolData(string Symbol, string Index)
{
    /// <summary>As a sheet has it: "12=E".</summary>
    public override string ToString() => $"{Index}={Symbol.ToUpperInvariant()}";
}

/// <summary>What one sheet tells.</summary>
public readonly record struct CipherSheetData(List<CipherSheetSymbolData> SymbolDataList);

/// <summary>How much of a sheet a pair takes whose number has so many digits.</summary>
public sealed class CipherSheetElementSizeData
{
    public int CipherLength { get; set; }
    public Vector2 Size { get; set; }
}

public sealed class CipherSheetConfig : DataAsset
{
    /// <summary>The width of all pairs of a sheet together.</summary>
    public float MaxWidth { get; set; } = 440;
    public int MaxSymbolsPerSheet { get; set; } = 4;
    public List<CipherSheetElementSizeData> ElementSizeList { get; set; } = [];
}
