using System.Globalization;

namespace Zarnock.Game.Events.Excavation;

public sealed class WordsExcavationFieldCellData
{
    public Coordinate Coordinate { get; set; }

    /// <summary>So many hits open it.</summary>
    public int Strength { get; set; }

    /// <summary>A letter, a number of pickaxes, or nothing.</summary>
    public string? Value { get; set; }

    /// <summary>The pickaxes that a value stands for; null for a letter and for nothing.</summary>
    public static int? BonusOf(string? value) => int.TryParse(value, CultureInfo.InvariantCulture, out var count) ? count : null;
}
