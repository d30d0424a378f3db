using System.Globalization;
using System.Text.RegularExpressions;
using Zarnock.Game.Board;
using Zarnock.Game.Ui.Tags;

namespace Zarnock.Game.Levels;

/// <summary>
/// Draws the numbers from the ranges that the level's tag names, <c>&lt;ciphers set=[10-49][77]&gt;</c>, and numbers only letters that are
/// hidden somewhere or on a sheet.
/// </summary>
public sealed partial class MultiDigitCipherGenerator : BaseCipherGenerator
{
    /// <summary>No cell has room for more digits.</summary>
    const int LargestNumber = 999;

    const string ParsingPattern = @"\[(\d+)-(\d+)\]|\[(\d+)\]";

    readonly RangeRandomizer m_rangeRandomizer;
    readonly HashSet<string> m_hiddenSymbols;

    public MultiDigitCipherGenerator(BaseLevelData levelData, IReadOnlyDictionary<string, int>? preRecordedDictionary, TagParseData tag)
        : base(levelData, preRecordedDictionary)
    {
        m_rangeRandomizer = new(ReadRanges(tag.Parameters.GetValueOrDefault("set", "")));
        var hasSheets = levelData.GetTagDataList().Exists(tag => tag.Tag == CipherSheetController.Tag);
        m_hiddenSymbols = [.. Variant.CurrentTextOriginal.Where((_, position) => hasSheets || levelData.IsSymbolEncrypted(position))
            .Select(character => char.ToLowerInvariant(character).ToString())];
    }

    [GeneratedRegex(ParsingPattern)]
    private static partial Regex RangeRegex { get; }

    protected override int GenerateIndex(string symbol)
    {
        if (!m_hiddenSymbols.Contains(symbol)) return NoIndex;
        while (m_rangeRandomizer.GetNextRandom(Random) is { } index)
            if (MarkUsed(index)) return index;
        return GenerateUniqueIndex();
    }

    /// <summary>What can't be read or shown is left out.</summary>
    static IEnumerable<(int, int)> ReadRanges(string set)
    {
        foreach (Match match in RangeRegex.Matches(set))
        {
            var single = match.Groups[3].Success;
            if (int.TryParse(match.Groups[single ? 3 : 1].Value, NumberStyles.None, CultureInfo.InvariantCulture, out var start)
                && int.TryParse(match.Groups[single ? 3 : 2].Value, NumberStyles.None, CultureInfo.InvariantCulture, out var end)
                && Math.Max(start, end) <= LargestNumber)
                yield return (start, end);
        }
    }
}
