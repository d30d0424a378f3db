/*
 * Serves the look of the grid from the config's local data: a rotation by lot, a colour by word
 * index, and measures by grid size. The lists behind them must hold at least one entry when they
 * are asked.
 */
using Zarnock.Engine;

namespace Zarnock.Game.Events.Excavation;

public sealed class WordsExcavationLocalDataProvider(WordsExcavationConfig config)
{
    /// <summary>Its own: how stones look must not change what the game draws by lot.</summary>
    readonly RandomSource m_random = new(seed: 1);

    public WordsExcavationLocalData Data => config.LocalData;

    WordsExcavationFieldViewData Field => Data.FieldViewData;

    public float GetRandomBlockRotation() => Field.BlocksRotations[m_random.Range(0, Field.BlocksRotations.Count)];

    /// <summary>
    /// The colours wrap round: with 5 of them, word 6 takes index 1, the same as word 1.
    /// </summary>
    public Color GetWordColor(int wordIndex) => Field.CharactersColors[wordIndex % Field.CharactersColors.Count];

    /// <summary>
    /// The longer side decides: a 6 by 8 grid looks for size 8. Without an exact match the last
    /// entry of the list is used, so the order of the list matters.
    /// </summary>
    public WordsExcavationFieldCellSizeData GetCellSizeData(int width, int height)
    {
        var size = Math.Max(width, height);
        if (Field.CellSizeData.Find(data => data.FieldSize == size) is { } found) return found;
        WordsExcavationLogger.Crash($"Can't find cell size data for field size: {size}");
        return Field.CellSizeData[^1];
    }
}
