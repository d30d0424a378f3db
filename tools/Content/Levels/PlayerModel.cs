using System.Numerics;
using System.Text.RegularExpressions;

namespace Zarnock.Tools.Content;

/// <summary>
/// Solves a level as a player does, and tells how much work that was. It knows what the player sees: the numbers that nothing covers, the letters
/// that are given or found, and words. It never tries a letter to see what happens.
/// </summary>
/// <remarks>
/// One unit is about the work of finding and typing a letter that stands elsewhere already. The weights come from playing, and only their order
/// matters: they rank levels, and keep those out that nobody can solve.
/// </remarks>
sealed class PlayerModel(Saying saying, WordList words)
{
    /// <summary>How much longer it takes to think of a rarer word.</summary>
    static readonly float[] s_groupWeights = [0.7f, 1, 1.25f, 1.6f];

    /// <summary>Nobody goes through more words than that in mind.</summary>
    const int MostAlternatives = 4, MostCrossings = 12;

    /// <summary>With more letters missing, no word comes to mind.</summary>
    const int MostUnknown = 4;

    /// <summary>Words that come to mind before the rare ones.</summary>
    const int LastFamiliarGroup = 2;

    /// <summary>A cell that shows neither letter nor number.</summary>
    const char Blank = '?';

    readonly string m_text = saying.Text.ToLowerInvariant();
    readonly int[] m_letters = [.. Enumerable.Range(0, saying.Text.Length).Where(place => char.IsAsciiLetter(saying.Text[place]))];
    readonly Word[] m_words = [.. Regex.Matches(saying.Text.ToLowerInvariant(), "[a-z]+").Select(word => new Word(word.Index, word.Value, words))];

    /// <summary>One thing that the player finds out.</summary>
    /// <param name="Letters">What belongs in which places of the text, as the player believes.</param>
    public sealed record Step(string Thought, (int Place, char Letter)[] Letters, float Effort);

    /// <param name="Effort">Of the whole level; endless when the player can't go on by thinking, or is led astray.</param>
    /// <param name="Moves">The places of the text, in the order in which they are filled.</param>
    public sealed record Result(float Effort, IReadOnlyList<Step> Steps, IReadOnlyList<int> Moves)
    {
        public bool IsSolvable => float.IsFinite(Effort);

        /// <summary>The effort of the hardest step.</summary>
        public float Hardest => Steps.Select(step => step.Effort).DefaultIfEmpty(0).Max();
    }

    /// <summary>A word of the saying, and all that a player may take it for.</summary>
    sealed class Word(int start, string text, WordList words)
    {
        readonly WordList.Word[] m_ofShape = words.OfShape(text), m_ofLength = words.OfLength(text.Length);
        readonly Dictionary<(int Place, bool HasBlanks), WordList.Word[]> m_withLetter = [];

        public int Start => start;
        public int Length => text.Length;

        /// <summary>They share one of the letters that are seen: the one that leaves the fewest.</summary>
        public WordList.Word[] FindCandidates(string seen, bool hasBlanks)
        {
            var fewest = hasBlanks ? m_ofLength : m_ofShape;
            for (var place = 0; place < seen.Length; place++)
                if (char.IsLower(seen[place]) && FindWith(place, hasBlanks) is var candidates && candidates.Length < fewest.Length) fewest = candidates;
            return fewest;
        }

        WordList.Word[] FindWith(int place, bool hasBlanks)
        {
            if (!m_withLetter.TryGetValue((place, hasBlanks), out var candidates))
                m_withLetter[(place, hasBlanks)] = candidates = Array.FindAll(hasBlanks ? m_ofLength : m_ofShape, word => word.Text[place] == text[place]);
            return candidates;
        }
    }

    /// <summary>A word that the player thinks about.</summary>
    /// <param name="Seen">In lower case what is known; a capital stands for a number whose letter is not.</param>
    /// <param name="Numbers">Whose letters are unknown, as bits.</param>
    sealed record Riddle(int Start, string Seen, uint Numbers, List<WordList.Word> Fits, float Effort)
    {
        int[]? m_places;

        /// <summary>One of each unknown number.</summary>
        int[] Places => m_places ??= [.. Enumerable.Range(0, Seen.Length).Where(i => char.IsUpper(Seen[i])).DistinctBy(i => Seen[i])];

        /// <summary>The same number means the same letter in both, and another one another.</summary>
        public bool Agrees(string fit, Riddle other, string otherFit)
        {
            foreach (var i in Places)
                foreach (var j in other.Places)
                    if ((Seen[i] == other.Seen[j]) != (fit[i] == otherFit[j])) return false;
            return true;
        }

        public override string ToString() => string.Concat(Seen.Select(sign => char.IsUpper(sign) ? '#' : sign));
    }

    /// <param name="board">Is filled as far as the player gets.</param>
    public Result Solve(ModelBoard board)
    {
        var (steps, moves) = (new List<Step>(), new List<int>());
        // The places whose letters the player is sure of, and, as bits from "a" on, the letters whose numbers he knows.
        var (isSure, known) = (new bool[m_text.Length], 0u);
        for (var place = 0; place < m_text.Length; place++) isSure[place] = board.IsSolved(place) || board.IsPictured(place);
        // The letters that are to be found, or may still tell a number.
        var open = m_letters.ToList();
        while (true)
        {
            while (Look()) { }
            if (board.IsLost) return new(float.PositiveInfinity, steps, moves);
            if (open.TrueForAll(board.IsSolved)) return new(moves.Count + steps.Sum(step => step.Effort), steps, moves);
            if (FindStep(Read()) is not { } step || !Array.TrueForAll(step.Letters, found => found.Letter == m_text[found.Place]))
                return new(float.PositiveInfinity, steps, moves);
            steps.Add(step);
            foreach (var (place, _) in step.Letters) isSure[place] = true;
        }

        // Does all that needs no thought. False when there was nothing.
        bool Look()
        {
            var before = (known, moves.Count);
            foreach (var letter in board.TopSheet) known |= Bit(letter);
            foreach (var place in open)
            {
                if (board.BombPlace is >= 0 and var bomb)
                {
                    if (IsOnBoard(m_text[bomb])) known |= Bit(m_text[bomb]);
                    LookAt(bomb);
                }
                LookAt(place);
            }
            open.RemoveAll(place => board.IsSolved(place) && (known & Bit(m_text[place])) != 0);
            return (known, moves.Count) != before;
        }

        void LookAt(int place)
        {
            if (board.ShowsNumber(place))
            {
                if (isSure[place]) known |= Bit(m_text[place]);
                else isSure[place] = (known & Bit(m_text[place])) != 0;
            }
            if (!isSure[place] || !board.CanBeFilled(place)) return;
            board.Fill(place);
            moves.Add(place);
        }

        // For a bomb the player searches the whole board.
        bool IsOnBoard(char letter)
        {
            for (var place = m_text.IndexOf(letter); place >= 0; place = m_text.IndexOf(letter, place + 1))
                if (isSure[place] && board.ShowsNumber(place)) return true;
            return false;
        }

        IEnumerable<Riddle> Read() => m_words.Where(word => !board.IsCovered(word.Start) && isSure.AsSpan(word.Start, word.Length).Contains(false))
            .Select(ReadWord).OfType<Riddle>().DistinctBy(riddle => riddle.Seen);

        Riddle? ReadWord(Word word)
        {
            Span<char> seen = stackalloc char[word.Length];
            for (var i = 0; i < seen.Length; i++) seen[i] = See(word.Start + i);
            return Ponder(word, seen, known);
        }

        char See(int place) => isSure[place] ? m_text[place] : board.ShowsNumber(place) ? char.ToUpperInvariant(m_text[place]) : Blank;
    }

    /// <summary>Null when no word comes to mind, or too many.</summary>
    Riddle? Ponder(Word word, ReadOnlySpan<char> signs, uint known)
    {
        var (given, blanks, numbers) = (0, 0, 0u);
        foreach (var sign in signs)
            if (char.IsLower(sign)) given++;
            else if (sign == Blank) blanks++;
            else numbers |= Bit(char.ToLowerInvariant(sign));
        var unknown = blanks + BitOperations.PopCount(numbers);
        if (unknown > MostUnknown) return null;

        var seen = signs.ToString();
        var fits = GetFits(seen, known, word.FindCandidates(seen, blanks > 0));
        if (fits.Count is 0 or > MostCrossings) return null;

        var share = given / (float)seen.Length;
        // With less than a third of its letters, a word hardly comes to mind.
        var bare = 1 + 2 * Math.Max(0, 0.34f - share);
        return new(word.Start, seen, numbers, fits, (1 + 1.2f * unknown * (1.5f - share) * bare) * s_groupWeights[fits[0].Group] + 0.5f * (fits.Count - 1));
    }

    /// <summary>The next thing that can be found out with the least effort.</summary>
    static Step? FindStep(IEnumerable<Riddle> riddles)
    {
        var open = riddles.OrderBy(riddle => riddle.Effort).ToList();
        foreach (var riddle in open)
            if (riddle.Fits.Count <= MostAlternatives && Conclude(riddle, riddle.Fits, $"{riddle}", riddle.Effort) is { } step) return step;
        return FindCrossing(open);
    }

    /// <summary>Two words that share a number, of which each leaves several but only one suits both.</summary>
    static Step? FindCrossing(List<Riddle> open) => open
        .SelectMany(a => open.Where(b => (a.Numbers & b.Numbers) != 0 && b != a), (a, b) => (a, b, Effort: a.Effort + b.Effort))
        .OrderBy(pair => pair.Effort)
        .Select(pair => Conclude(pair.a, pair.a.Fits.FindAll(x => pair.b.Fits.Exists(y => pair.a.Agrees(x.Text, pair.b, y.Text))),
            $"{pair.a} and {pair.b}", pair.Effort))
        .FirstOrDefault(step => step is not null);

    /// <summary>The letters that are the same whichever of the words it is; null when there are none.</summary>
    static Step? Conclude(Riddle riddle, List<WordList.Word> fits, string question, float effort)
    {
        if (fits.Count == 0) return null;
        (int, char)[] letters = [.. Enumerable.Range(0, riddle.Seen.Length)
            .Where(i => !char.IsLower(riddle.Seen[i]) && fits.TrueForAll(fit => fit.Text[i] == fits[0].Text[i]))
            .Select(i => (riddle.Start + i, fits[0].Text[i]))];
        return letters.Length == 0 ? null : new($"{question}: {string.Join(" or ", fits.Select(fit => fit.Text))}", letters, effort);
    }

    /// <summary>The words that the player can think of here; rare ones only when there is no other.</summary>
    static List<WordList.Word> GetFits(string seen, uint known, WordList.Word[] candidates)
    {
        var fits = new List<WordList.Word>();
        foreach (var candidate in candidates)
        {
            if (fits.Count > MostCrossings || candidate.Group > LastFamiliarGroup && fits.Count > 0) break;
            if (Fits(seen, candidate.Text, known)) fits.Add(candidate);
        }
        return fits;
    }

    /// <summary>A number whose letter is unknown stands for none of the letters whose numbers are known.</summary>
    static bool Fits(string seen, string candidate, uint known)
    {
        for (var i = 0; i < seen.Length; i++)
            if (char.IsLower(seen[i]) ? seen[i] != candidate[i] : seen[i] != Blank && (known & Bit(candidate[i])) != 0) return false;
        for (var i = 0; i < seen.Length; i++)
            for (var j = i + 1; j < seen.Length; j++)
                if (char.IsUpper(seen[i]) && char.IsUpper(seen[j]) && (seen[i] == seen[j]) != (candidate[i] == candidate[j])) return false;
        return true;
    }

    static uint Bit(char letter) => 1u << (letter - 'a');
}
