using MemoryPack;

namespace Zarnock.Game.Events.Excavation;

/// <summary>A place on the grid, counted from its upper left corner.</summary>
[MemoryPackable]
public partial record struct Coordinate(int X, int Y);

/// <summary>One stage: a grid of blocks with words under them.</summary>
public sealed class WordsExcavationFieldData
{
    public int Width { get; set; }
    public int Height { get; set; }
    public List<WordData> WordsCoordinates { get; set; } = [];

    /// <summary>A place without one stays empty.</summary>
    public List<WordsExcavationFieldCellData> Cells { get; set; } = [];

    public string GetWordText(WordData word) =>
        string.Concat(word.CharactersCoordinates.Select(place => Cells.Find(cell => cell.Coordinate == place)?.Value));
}

public sealed class WordData
{
    /// <summary>In the order in which they are read.</summary>
    public List<Coordinate> CharactersCoordinates { get; set; } = [];
}
