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

    readonly string m_text = saying.Text.ToLowerInvariant();
    readonly int[] m_letters = [.. Enumerable.Range(0, saying.Text.Length).Where(place => char.IsAsciiLetter(saying.Text[place]))];
    readonly Word[] m_words = [.. Regex.Matches(saying.Text.ToLowerInvariant(), "[a-z]+").Select(word => new Word(word.Index, word.Value, words))];

    /// <summary>One thing that the player finds out.</summary>
    /// <param name="Seen">One word, or two that were compared.</param>
    /// <param name="Fits">What the first may be.</param>
    /// <param name="Letters">What belongs in which places of the text, as the player believes.</param>
    public sealed record Step(string[] Seen, List<WordList.Word> Fits, (int Place, char Letter)[] Letters, float Effort)
    {
        public string Thought => $"{string.Join(" and ", Seen.Select(Write))}: {string.Join(" or ", Fits.Select(fit => fit.Text))}";

        static string Write(string seen) => string.Concat(seen.Select(sign => char.IsUpper(sign) ? '#' : sign));
    }

    /// <param name="Effort">Of the whole level; endless when the player can't go on by thinking, or is led astray.</param>
    /// <param name="Moves">The places of the text, in the order in which they are filled.</param>
    public sealed record Result(float Effort, IReadOnlyList<Step> Steps, IReadOnlyList<int> Moves)
    {
        public bool IsSolvable => float.IsFinite(Effort);

        /// <summary>The effort of the hardest step.</summary>
        public float Hardest => Steps.Select(step => step.Effort).DefaultIfEmpty(0).Max();
    }

    /// <summary>What a player has of a place in a word.</summary>
    enum Sight : byte
    {
        Letter,

        /// <summary>One whose letter is not known.</summary>
        Number,

        Nothing,
    }

    /// <summary>A word of the saying. Whoever looks for a mask sees it in the same ways again and again, so that each is thought through once.</summary>
    sealed class Word(int start, string text, WordList words)
    {
        /// <summary>A word has twelve places at most, so that all of them go into one number.</summary>
        const int BitsOfSight = 2;

        readonly WordList.Word[] m_ofShape = words.OfShape(text), m_ofLength = words.OfLength(text.Length);
        readonly Dictionary<(int Place, bool HasBlanks), WordList.Word[]> m_withLetter = [];
        readonly Dictionary<int, View> m_views = [];

        public int Start => start;
        public int Length => text.Length;

        /// <summary>What the player makes of it; null when no word comes to mind, or too many.</summary>
        /// <param name="known">The letters whose numbers the player knows, as bits.</param>
        public Riddle? Ponder(ReadOnlySpan<Sight> sights, uint known)
        {
            var (blanks, numbers, key) = (0, 0u, 0);
            for (var i = 0; i < sights.Length; i++)
            {
                if (sights[i] == Sight.Nothing) blanks++;
                else if (sights[i] == Sight.Number) numbers |= Bit(text[i]);
                key = key << BitsOfSight | (int)sights[i];
            }
            if (blanks + BitOperations.PopCount(numbers) > MostUnknown) return null;
            if (!m_views.TryGetValue(key, out var view)) m_views[key] = view = MakeView(sights, blanks, numbers);
            return view.Ponder(known);
        }

        View MakeView(ReadOnlySpan<Sight> sights, int blanks, uint numbers)
        {
            var candidates = new List<(WordList.Word, uint)>();
            foreach (var candidate in FindCandidates(sights, blanks > 0))
                if (Fits(candidate.Text, sights) && (blanks == 0 || RepeatsAlike(candidate.Text, sights))) candidates.Add((candidate, NumbersOf(candidate.Text, sights)));

            Span<char> seen = stackalloc char[sights.Length];
            for (var i = 0; i < seen.Length; i++)
                seen[i] = sights[i] switch { Sight.Letter => text[i], Sight.Number => char.ToUpperInvariant(text[i]), _ => '?' };
            var share = sights.Count(Sight.Letter) / (float)text.Length;
            // With less than a third of its letters, a word hardly comes to mind.
            var bare = 1 + 2 * Math.Max(0, 0.34f - share);
            return new(start, seen.ToString(), numbers, [.. candidates], 1 + 1.2f * (blanks + BitOperations.PopCount(numbers)) * (1.5f - share) * bare);
        }

        /// <summary>They share one of the letters that are seen: the one that leaves the fewest.</summary>
        WordList.Word[] FindCandidates(ReadOnlySpan<Sight> sights, bool hasBlanks)
        {
            var fewest = hasBlanks ? m_ofLength : m_ofShape;
            for (var place = 0; place < sights.Length; place++)
                if (sights[place] == Sight.Letter && FindWith(place, hasBlanks) is var candidates && candidates.Length < fewest.Length) fewest = candidates;
            return fewest;
        }

        WordList.Word[] FindWith(int place, bool hasBlanks)
        {
            if (!m_withLetter.TryGetValue((place, hasBlanks), out var candidates))
                m_withLetter[(place, hasBlanks)] = candidates = Array.FindAll(hasBlanks ? m_ofLength : m_ofShape, word => word.Text[place] == text[place]);
            return candidates;
        }

        bool Fits(string candidate, ReadOnlySpan<Sight> sights)
        {
            for (var i = 0; i < sights.Length; i++)
                if (sights[i] == Sight.Letter && text[i] != candidate[i]) return false;
            return true;
        }

        /// <summary>The same number is the same letter, and another one another. In words of one shape that is so in any case.</summary>
        bool RepeatsAlike(string candidate, ReadOnlySpan<Sight> sights)
        {
            for (var i = 0; i < sights.Length; i++)
                for (var j = i + 1; j < sights.Length; j++)
                    if (sights[i] == Sight.Number && sights[j] == Sight.Number && (text[i] == text[j]) != (candidate[i] == candidate[j])) return false;
            return true;
        }

        /// <summary>The letters for which the numbers would stand, as bits.</summary>
        static uint NumbersOf(string candidate, ReadOnlySpan<Sight> sights)
        {
            var numbers = 0u;
            for (var i = 0; i < sights.Length; i++)
                if (sights[i] == Sight.Number) numbers |= Bit(candidate[i]);
            return numbers;
        }
    }

    /// <summary>A word of which certain letters and numbers are seen.</summary>
    /// <param name="candidates">All words that it may be, with the letters for which its numbers would stand.</param>
    sealed class View(int start, string seen, uint numbers, (WordList.Word Word, uint Numbers)[] candidates, float effort)
    {
        readonly uint m_possibleNumbers = candidates.Aggregate(0u, static (all, candidate) => all | candidate.Numbers);
        readonly Dictionary<uint, Riddle?> m_riddles = [];

        public Riddle? Ponder(uint known)
        {
            // Letters that no candidate has there tell nothing.
            known &= m_possibleNumbers;
            if (!m_riddles.TryGetValue(known, out var riddle)) m_riddles[known] = riddle = MakeRiddle(known);
            return riddle;
        }

        Riddle? MakeRiddle(uint known)
        {
            var fits = new List<WordList.Word>();
            foreach (var (word, letters) in candidates)
            {
                // Rare words come to mind only when there is no other.
                if (fits.Count > MostCrossings || word.Group > LastFamiliarGroup && fits.Count > 0) break;
                // A number whose letter is unknown stands for none of the letters whose numbers are known.
                if ((letters & known) == 0) fits.Add(word);
            }
            return fits.Count is 0 or > MostCrossings ? null : new(start, seen, numbers, fits, effort * s_groupWeights[fits[0].Group] + 0.5f * (fits.Count - 1));
        }
    }

    /// <summary>A word that the player thinks about.</summary>
    /// <param name="seen">In lower case what is known; a capital stands for a number whose letter is not.</param>
    /// <param name="numbers">Whose letters are unknown, as bits.</param>
    sealed class Riddle(int start, string seen, uint numbers, List<WordList.Word> fits, float effort)
    {
        Dictionary<Riddle, Step?>? m_crossings;

        public string Seen => seen;
        public float Effort => effort;

        /// <summary>What the player finds out by this word alone; null for nothing.</summary>
        public Step? Conclusion { get; } = fits.Count <= MostAlternatives ? Conclude(start, [seen], fits, effort) : null;

        /// <summary>One of each unknown number.</summary>
        int[] Places => field ??= [.. Enumerable.Range(0, seen.Length).Where(i => char.IsUpper(seen[i])).DistinctBy(i => seen[i])];

        uint Numbers => numbers;
        List<WordList.Word> Fits => fits;

        public bool SharesNumber(Riddle other) => (numbers & other.Numbers) != 0;

        /// <summary>What the player finds out when only some of the words suit another riddle, too.</summary>
        public Step? Cross(Riddle other)
        {
            m_crossings ??= [];
            if (!m_crossings.TryGetValue(other, out var step))
                m_crossings[other] = step = Conclude(start, [seen, other.Seen],
                    fits.FindAll(fit => other.Fits.Exists(otherFit => Agrees(fit.Text, other, otherFit.Text))), effort + other.Effort);
            return step;
        }

        /// <summary>The same number means the same letter in both, and another one another.</summary>
        bool Agrees(string fit, Riddle other, string otherFit)
        {
            foreach (var i in Places)
                foreach (var j in other.Places)
                    if ((seen[i] == other.Seen[j]) != (fit[i] == otherFit[j])) return false;
            return true;
        }

        /// <summary>The letters that are the same whichever of the words it is; null when there are none.</summary>
        static Step? Conclude(int start, string[] seen, List<WordList.Word> fits, float effort)
        {
            if (fits.Count == 0) return null;
            var letters = new List<(int, char)>();
            for (var (i, first) = (0, fits[0].Text); i < first.Length; i++)
                if (!char.IsLower(seen[0][i]) && AreAlike(fits, i)) letters.Add((start + i, first[i]));
            return letters.Count == 0 ? null : new(seen, fits, [.. letters], effort);
        }

        static bool AreAlike(List<WordList.Word> fits, int place)
        {
            foreach (var fit in fits)
                if (fit.Text[place] != fits[0].Text[place]) return false;
            return true;
        }
    }

    /// <param name="board">Is filled as far as the player gets.</param>
    public Result Solve(ModelBoard board)
    {
        var (steps, moves) = (new List<Step>(), new List<int>(m_letters.Length));
        // The places whose letters the player is sure of, and, as bits from "a" on, the letters whose numbers he knows.
        var (isSure, known) = (new bool[m_text.Length], 0u);
        for (var place = 0; place < m_text.Length; place++) isSure[place] = board.IsSolved(place) || board.IsPictured(place);
        // The letters that are to be found, or may still tell a number.
        var (open, openCount) = (m_letters.ToArray(), m_letters.Length);
        var riddles = new List<Riddle>();
        while (true)
        {
            while (Look()) { }
            if (board.IsLost) return new(float.PositiveInfinity, steps, moves);
            if (IsDone()) return new(moves.Count + steps.Sum(step => step.Effort), steps, moves);
            Read();
            if (FindStep(riddles) is not { } step || !Array.TrueForAll(step.Letters, found => found.Letter == m_text[found.Place]))
                return new(float.PositiveInfinity, steps, moves);
            steps.Add(step);
            foreach (var (place, _) in step.Letters) isSure[place] = true;
        }

        bool IsDone()
        {
            foreach (var place in open.AsSpan(0, openCount))
                if (!board.IsSolved(place)) return false;
            return true;
        }

        // Does all that needs no thought. False when there was nothing.
        bool Look()
        {
            var before = (known, moves.Count);
            foreach (var letter in board.TopSheet) known |= Bit(letter);
            foreach (var place in open.AsSpan(0, openCount))
            {
                if (board.BombPlace is >= 0 and var bomb)
                {
                    if (IsOnBoard(m_text[bomb])) known |= Bit(m_text[bomb]);
                    LookAt(bomb);
                }
                LookAt(place);
            }
            var left = 0;
            foreach (var place in open.AsSpan(0, openCount))
                if (!board.IsSolved(place) || (known & Bit(m_text[place])) == 0) open[left++] = place;
            openCount = left;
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

        void Read()
        {
            riddles.Clear();
            Span<Sight> sights = stackalloc Sight[m_text.Length];
            foreach (var word in m_words)
            {
                if (board.IsCovered(word.Start) || !isSure.AsSpan(word.Start, word.Length).Contains(false)) continue;
                for (var i = 0; i < word.Length; i++)
                    sights[i] = isSure[word.Start + i] ? Sight.Letter : board.ShowsNumber(word.Start + i) ? Sight.Number : Sight.Nothing;
                if (word.Ponder(sights[..word.Length], known) is { } riddle) riddles.Add(riddle);
            }
        }
    }

    /// <summary>The next thing that can be found out with the least effort.</summary>
    static Step? FindStep(List<Riddle> riddles)
    {
        Step? easiest = null;
        foreach (var riddle in riddles)
            if (riddle.Conclusion is { } step && !(step.Effort >= easiest?.Effort)) easiest = step;
        return easiest ?? FindCrossing(riddles);
    }

    /// <summary>Two words that share a number, of which each leaves several but only one suits both.</summary>
    static Step? FindCrossing(List<Riddle> riddles)
    {
        Riddle[] open = [.. riddles.DistinctBy(riddle => riddle.Seen).OrderBy(riddle => riddle.Effort)];
        Step? easiest = null;
        foreach (var riddle in open)
            foreach (var other in open)
                if (other != riddle && riddle.SharesNumber(other) && !(riddle.Effort + other.Effort >= easiest?.Effort)) easiest = riddle.Cross(other) ?? easiest;
        return easiest;
    }

    /// <summary>Letters as a set: a bit for each from "a" on.</summary>
    public static uint Bit(char letter) => 1u << (letter - 'a');
}
