using System.Numerics;

namespace Zarnock.Game.Events.Excavation;

/// <summary>The measures of grids whose longer side has so many blocks.</summary>
public sealed class WordsExcavationFieldCellSizeData
{
    public int FieldSize;
    public Vector2 CellSize;

    /// <summary>By so much the colour behind a letter is larger than its block, on each side.</summary>
    public float CellLetterBackOffset;

    public float FieldBackOffset, FontSize;
}
