using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Tags;

namespace Zarnock.Tools.Content;

// The mechanics that want certain letters found first: bombs, curtains and sheets.
sealed partial class ModelBoard
{
    /// <summary>A bomb leaves so many moves unused, for a player who sees it later than the model does.</summary>
    const int SpareMoves = 2;

    const int LettersOnSheet = 3, FewestOnSheets = 4, MostOnSheets = 9;

    /// <summary>Their places, in the order of their turns.</summary>
    readonly List<int> m_bombs = [];
    string[] m_sheets = [];

    /// <summary>A bomb has come too near to going off.</summary>
    public bool IsLost { get; private set; }

    /// <summary>The place of the bomb that counts; −1 without one. In the game the next one may take some moves to begin, and here it takes none.</summary>
    public int BombPlace
    {
        get
        {
            foreach (var place in m_bombs)
                if (!m_cells[place].IsSolved) return place;
            return -1;
        }
    }

    /// <summary>The letters whose numbers the top sheet tells.</summary>
    public string TopSheet
    {
        get
        {
            foreach (var sheet in m_sheets)
                if (!HasFound(sheet)) return sheet;
            return "";
        }
    }

    /// <summary>The letters that a mask gives, the most frequent first. Words that it gives whole stay on the board.</summary>
    public static string[] WriteSheets(string mask) =>
    [
        .. mask.ToLowerInvariant().Split(' ').Where(word => !BaseLevelData.IsLongWord(word)).SelectMany(word => word).Where(char.IsAsciiLetter)
            .CountBy(letter => letter).OrderByDescending(letter => letter.Value).Select(letter => letter.Key)
            .Chunk(LettersOnSheet).Select(letters => new string(letters)),
    ];

    bool HasFound(string letters)
    {
        foreach (var letter in letters)
            if ((m_foundLetters & PlayerModel.Bit(letter)) == 0) return false;
        return true;
    }

    void LayBomb(int place, int moves)
    {
        var cell = m_cells[place];
        Expect(CanBeFilled(cell) && !cell.HasSticker, $"The bomb on \"{cell.Letter}\" needs a hidden letter with nothing else on it.");
        cell.BombMoves = moves;
        m_bombs.Add(place);
    }

    /// <summary>The move that defuses a bomb is counted against the next one.</summary>
    void CountBombDown()
    {
        if (BombPlace >= 0 && --m_cells[BombPlace].BombMoves <= SpareMoves) IsLost = true;
    }

    void HangCurtain(List<Cell[]> words, TagParseData tag, Saying saying)
    {
        var (covered, letters, index) = (words[tag.WordIndex()], tag.Letters(), Array.IndexOf(saying.TagsOf(LevelTags.Curtain), tag));
        Cell[][] keys = [.. saying.TagsOf(LevelTags.Key).Where(key => key.CurtainIndex() == index).Select(key => words[key.WordIndex()])];
        ExpectMany(covered.Count(cell => !cell.IsSolved), FewestCovered, $"There is too little to find behind the curtain on \"{tag.ResultText}\".");
        foreach (var key in keys) ExpectMany(key.Count(cell => !cell.IsSolved), FewestCovered, $"A key of \"{tag.ResultText}\" has too little to find.");
        foreach (var letter in letters)
            Expect(m_cells.Except(covered).Any(cell => cell.Letter == letter && !cell.IsSolved), $"No \"{letter}\" is left to open the curtain on \"{tag.ResultText}\".");

        var curtain = new Curtain(() => HasFound(letters) && Array.TrueForAll(keys, key => Array.TrueForAll(key, cell => cell.IsSolved)));
        foreach (var cell in covered) cell.Curtain = curtain;
    }

    void LaySheets(string mask)
    {
        m_sheets = WriteSheets(mask);
        foreach (var cell in m_cells) cell.IsSolved &= cell is not { IsLetter: true, IsText: false };
        var count = m_sheets.Sum(sheet => sheet.Length);
        ExpectMany(count, FewestOnSheets, "Too few letters are given, which could go on sheets.");
        ExpectMany(MostOnSheets, count, $"More than {MostOnSheets} different letters are given, and would all go on sheets.");
    }

    sealed record Curtain(Func<bool> IsOpen);
}
