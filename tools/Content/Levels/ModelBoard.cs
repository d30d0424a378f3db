using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Tags;

namespace Zarnock.Tools.Content;

/// <summary>
/// What a player sees and can reach of a level while it is filled in: the game's board with its mechanics, and nothing to look at. Its places
/// are those of the saying's characters, spaces included. A test plays every level on both and compares them.
/// </summary>
sealed partial class ModelBoard
{
    /// <summary>So few cells under fog or without a number would look like a slip.</summary>
    const int FewestCovered = 2;

    static readonly string[] s_lateTags = [LevelTags.Lock, LevelTags.Bomb, LevelTags.Fog, LevelTags.Blots, LevelTags.Curtain, LevelTags.Sheets];

    readonly Cell[] m_cells;
    readonly List<string> m_slips = [];

    /// <summary>Those that the player has filled in somewhere, as bits from "a" on.</summary>
    uint m_foundLetters;
    int m_moves;

    /// <param name="mask">The text with "#" for each hidden letter.</param>
    public ModelBoard(Saying saying, string mask)
    {
        m_cells = new Cell[saying.Text.Length];
        for (var place = 0; place < m_cells.Length; place++)
            m_cells[place] = new(char.ToLowerInvariant(saying.Text[place]), mask[place] != LevelVariant.EncryptedSymbol);
        List<Cell[]> words = [];
        foreach (var range in mask.AsSpan().Split(' '))
        {
            words.Add(m_cells[range]);
            if (BaseLevelData.IsLongWord(mask[range])) Array.ForEach(words[^1], cell => cell.IsText = true);
        }

        // As in the game, bombs, fog and blots take the cells that are left, and curtains and sheets come last.
        foreach (var tag in saying.Tags.OrderBy(tag => Array.IndexOf(s_lateTags, tag.Tag)))
        {
            var marked = m_cells[tag.StartIndexResultText..(tag.EndIndexResultText + 1)];
            switch (tag.Tag)
            {
                case LevelTags.Color: Paint(marked, tag); break;
                case LevelTags.Picture: LayPicture(words.Where(word => Array.Exists(word, marked.Contains)), tag); break;
                case LevelTags.Sticker: Stick(marked, tag); break;
                case LevelTags.Plate: LayPlate([.. words.Where(word => Array.Exists(word, marked.Contains)).SelectMany(word => word)], tag); break;
                case LevelTags.NoNumbers: TakeNumbers(saying.Text, mask, tag.Number()); break;
                case LevelTags.Lock: Lock(tag.StartIndexResultText, tag.Number()); break;
                case LevelTags.Fog: LayFog(words, tag); break;
                case LevelTags.Blots: CheckBlots(tag.Number()); break;
                case LevelTags.Bomb: LayBomb(tag.StartIndexResultText, TagRules.BombMoves(mask, saying, tag)); break;
                case LevelTags.Curtain: HangCurtain(words, tag, saying); break;
                case LevelTags.Sheets: LaySheets(mask); break;
            }
        }

        if (words.FindLast(word => Array.Exists(word, cell => cell.IsLetter)) is { } ending)
            Expect(Array.Exists(ending, cell => !cell.IsSolved), "The last word is given whole. It is what a player decodes for: hide a letter of it.");
        m_slips.AddRange(Misreading.FindSlips(mask));
    }

    /// <summary>Where the mask gives away how the saying ends, spells what nobody wrote, or keeps a mechanic from doing what it is there for.</summary>
    public IReadOnlyList<string> Slips => m_slips;

    public bool IsSolved(int place) => m_cells[place].IsSolved;

    public bool IsCovered(int place) => IsCovered(m_cells[place]);

    public bool IsPictured(int place) => m_cells[place].PictureWord is not null;
    public bool CanBeFilled(int place) => CanBeFilled(m_cells[place]);

    public bool ShowsNumber(int place) => ShowsNumber(m_cells[place]);

    /// <summary>With the right letter.</summary>
    public void Fill(int place)
    {
        var cell = m_cells[place];
        (cell.IsSolved, cell.HasSticker, cell.HasFog) = (true, false, false);
        m_moves++;
        m_foundLetters |= PlayerModel.Bit(cell.Letter);
        CountBombDown();
        if (place > 0) Open(m_cells[place - 1]);
        if (place + 1 < m_cells.Length) Open(m_cells[place + 1]);

        static void Open(Cell neighbour) => (neighbour.Locks, neighbour.HasFog) = (Math.Max(neighbour.Locks - 1, 0), false);
    }

    bool IsCovered(Cell cell) => m_moves < cell.PlateMoves || cell.Curtain?.IsOpen() == false;
    bool CanBeFilled(Cell cell) => cell is { IsSolved: false, Locks: 0 } && !IsCovered(cell);

    bool ShowsNumber(Cell cell) =>
        cell is { IsLetter: true, IsText: false, HasNumber: true, HasSticker: false, HasFog: false, Locks: 0 } && !IsCovered(cell)
        && cell.PictureWord?.All(other => other.IsSolved) != false;

    void LayPicture(IEnumerable<Cell[]> words, TagParseData tag)
    {
        foreach (var word in words)
        {
            Array.ForEach(word, cell => cell.PictureWord = word);
            ExpectMany(word.Count(cell => !cell.IsSolved), word.Count(cell => cell.IsLetter), $"\"{tag.ResultText}\" has a picture, and needs no letter given.");
        }
    }

    void Paint(Cell[] cells, TagParseData tag)
    {
        Expect(!Array.Exists(cells, cell => cell.IsText), $"\"{tag.ResultText}\" is given whole, and so takes no colour.");
        Expect(cells.Count(cell => cell.IsLetter && cell.IsSolved) != 1, $"A single letter of \"{tag.ResultText}\" in its colour looks like a slip. Give none, or two.");
    }

    void Stick(Cell[] cells, TagParseData tag)
    {
        foreach (var cell in cells)
        {
            cell.HasSticker = true;
            Expect(!cell.IsSolved, $"A sticker of \"{tag.ResultText}\" is on a letter that is given.");
        }
    }

    void LayPlate(Cell[] cells, TagParseData tag)
    {
        foreach (var cell in cells) cell.PlateMoves = tag.Number();
        Expect(Array.Exists(cells, cell => !cell.IsSolved), $"There is nothing to find below the plate on \"{tag.ResultText}\".");
    }

    void TakeNumbers(string text, string mask, int count)
    {
        var letters = PellorTextUtils.GetListMostEncounteredCharacters(text, count, PellorTextUtils.GetListMostEncounteredCharacters(mask, int.MaxValue));
        var cells = Array.FindAll(m_cells, cell => letters.Contains(cell.Letter));
        foreach (var cell in cells) cell.HasNumber = false;
        ExpectMany(cells.Length, count * FewestCovered, "Too few letters are given nowhere, which could lose their numbers.");
    }

    void Lock(int place, int count)
    {
        var cell = m_cells[place];
        Expect(CanBeFilled(cell), $"The lock on \"{cell.Letter}\" needs a hidden letter with nothing else on it.");
        ExpectMany(NeighboursOf(place).Count(CanBeFilled), count, $"The lock on \"{cell.Letter}\" needs {count} of the letters beside it hidden and free.");
        if (!cell.IsSolved) cell.Locks = count;
    }

    /// <summary>It spares letters that are given somewhere with their number.</summary>
    void LayFog(List<Cell[]> words, TagParseData tag)
    {
        var count = (int)(tag.Number("p") / 100f * words.Count);
        var given = m_cells.Where(cell => cell is { IsSolved: true, IsText: false }).Select(cell => cell.Letter).ToHashSet();
        var cells = (tag.Number("dir") == 0 ? words.Take(count) : words.TakeLast(count)).SelectMany(word => word)
            .Where(cell => CanBeFilled(cell) && cell is { HasSticker: false, BombMoves: 0 } && !given.Contains(cell.Letter)).ToArray();
        foreach (var cell in cells) cell.HasFog = true;
        ExpectMany(cells.Length, Math.Max(count, FewestCovered), "The fog covers too little: it lies only on letters that are given nowhere.");
    }

    /// <summary>
    /// Blots fall anywhere, and with each move all go on to other cells. So one move is enough to have seen every number, and they keep nothing
    /// from a player who has a first move wherever they lie.
    /// </summary>
    void CheckBlots(int count)
    {
        var given = m_cells.Where(cell => cell.IsSolved && ShowsNumber(cell)).Select(cell => cell.Letter).ToHashSet();
        ExpectMany(m_cells.Count(cell => CanBeFilled(cell) && ShowsNumber(cell) && given.Contains(cell.Letter)), 2 * count + 1,
            "The blots may cover every way to begin, or have nowhere to go. Hide more of the letters that are given elsewhere.");
    }

    /// <summary>A space parts words, and is solved like any sign.</summary>
    IEnumerable<Cell> NeighboursOf(int place) => new[] { place - 1, place + 1 }.Select(m_cells.ElementAtOrDefault).OfType<Cell>();

    void Expect(bool isRight, string slip) => ExpectMany(isRight ? 1 : 0, 1, slip);

    /// <summary>Once for each that is missing, so that whoever looks for a mask knows when it gets nearer.</summary>
    void ExpectMany(int count, int wanted, string slip) => m_slips.AddRange(Enumerable.Repeat(slip, Math.Max(wanted - count, 0)));

    sealed class Cell(char letter, bool isGiven)
    {
        public char Letter => letter;
        public bool IsLetter => char.IsAsciiLetter(letter);
        public bool IsSolved { get; set; } = isGiven;
        /// <summary>Its word is given whole, and shown without numbers.</summary>
        public bool IsText { get; set; }
        public bool HasNumber { get; set; } = true;
        public bool HasSticker { get; set; }
        public bool HasFog { get; set; }
        /// <summary>How many of its neighbours must still be found.</summary>
        public int Locks { get; set; }
        /// <summary>After how many letters its plate breaks.</summary>
        public int PlateMoves { get; set; }

        /// <summary>How many moves its bomb has left; 0 without one.</summary>
        public int BombMoves { get; set; }
        public Curtain? Curtain { get; set; }

        /// <summary>Its word, if that has a picture in place of numbers until it is solved.</summary>
        public Cell[]? PictureWord { get; set; }
    }
}
