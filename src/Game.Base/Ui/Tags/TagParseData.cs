using System.Globalization;
using Newtonsoft.Json;

namespace Zarnock.Game.Ui.Tags;

/// <summary>
/// A marked part of a level's text. The indexes belong to the text without its tags; those of cells leave out the spaces. Both ends belong
/// to the part.
/// </summary>
public sealed class TagParseData
{
    public string Tag { get; init; } = "";
    public int StartIndexResultText { get; init; }
    public int EndIndexResultText { get; init; }
    public string ResultText { get; init; } = "";
    public Dictionary<string, string> Parameters { get; init; } = [];
    public int StartCellIndex { get; init; }
    public int EndCellIndex { get; init; }

    /// <summary>From the first character to the last: one less than there are.</summary>
    [JsonIgnore] public int LengthResultText => EndIndexResultText - StartIndexResultText;
    [JsonIgnore] public int LengthCells => EndCellIndex - StartCellIndex;

    /// <summary>
    /// A number that the tag tells under a name, or as its first parameter. Levels come from outside: what is no number, or lies beyond what the
    /// mechanic can do, counts as not told.
    /// </summary>
    public int? ReadNumber(int least, int most, string? name = null) =>
        int.TryParse(name is null ? Parameters.Values.FirstOrDefault() : Parameters.GetValueOrDefault(name), CultureInfo.InvariantCulture, out var number)
        && number >= least && number <= most ? number : null;
}
