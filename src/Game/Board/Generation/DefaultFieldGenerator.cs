namespace Zarnock.Game.Board;

/// <summary>Breaks the text into rows as wide as the board.</summary>
public class DefaultFieldGenerator : AbstractFieldGenerator
{
    protected override SymbolsConfig GetSymbolsConfig() => m_fieldSizeController.GetCurrentConfig();

    protected override List<List<string>> GetRows()
    {
        var maxSymbolsInRow = MathF.Round(FieldController.FieldBounds.Width / GetSymbolsConfig().DefaultSize.X, MidpointRounding.ToEven);
        return CalculateRows(LevelData.GetWords(), (int)maxSymbolsInRow, []);
    }

    /// <summary>
    /// Each word takes a column for each letter and one more. One that is too long for any row has one of its own.
    /// </summary>
    /// <param name="forceNewLinePosition">After how many letters of the text, spaces aside, a row must end.</param>
    public static List<List<string>> CalculateRows(IReadOnlyList<string> words, int maxSymbolsInRow, IReadOnlyCollection<int> forceNewLinePosition)
    {
        List<List<string>> rows = [[]];
        var (used, total) = (0, 0);
        for (var i = 0; i < words.Count; i++)
        {
            var columns = words[i].Length + 1;
            total += words[i].Length;
            if (used + columns > maxSymbolsInRow)
            {
                rows.Add([]);
                used = 0;
            }
            rows[^1].Add(words[i]);
            used += columns;
            if (!forceNewLinePosition.Contains(total) || i == words.Count - 1) continue;
            rows.Add([]);
            used = 0;
        }
        rows.RemoveAll(static row => row.Count == 0);
        return rows;
    }
}
