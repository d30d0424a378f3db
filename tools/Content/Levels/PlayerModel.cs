using System.Numerics;

namespace Zarnock.Tools.Content;

/// <summary>
/// Solves a level as a player does, and tells how much work that was. It knows what the player sees: equal numbers, the letters that are given
/// or found, and words.
/// </summary>
/// <remarks>
/// One unit is about the work of finding and typing a letter that stands elsewhere already. The weights come from playing, and only their order
/// matters: they rank levels, and keep those out that nobody can solve.
/// </remarks>
sealed class PlayerModel
{
    /// <summary>How much longer it takes to think of a rarer word.</summary>
    static readonly float[] s_groupWeights = [0.7f, 1, 1.25f, 1.6f];

    /// <summary>Nobody goes through more words than that in mind.</summary>
    const int MostAlternatives = 4, MostCrossings = 12;

    /// <summary>With more letters missing, no word comes to mind.</summary>
    const int MostUnknown = 4;

    /// <summary>Words that come to mind before the rare ones.</summary>
    const int LastFamiliarGroup = 2;

    readonly string m_text;
    readonly Word[] m_words;

    public PlayerModel(string text, WordList words)
    {
        m_text = text.ToLowerInvariant();
        m_words = [.. SplitWords(m_text).Select(word => new Word(word, words.OfShape(word))).DistinctBy(word => word.Text)];
    }

    /// <summary>One thing that the player finds out.</summary>
    /// <param name="Letters">Bits, from "a" on.</param>
    public sealed record Step(string Thought, uint Letters, float Effort);

    /// <param name="Effort">Of the whole level; endless when the player can't go on by thinking, or is led astray.</param>
    /// <param name="Hardest">The effort of the hardest step.</param>
    public sealed record Result(float Effort, float Hardest, IReadOnlyList<Step> Steps)
    {
        public bool IsSolvable => float.IsFinite(Effort);
    }

    sealed record Word(string Text, WordList.Word[] SameShape)
    {
        public uint Letters { get; } = LettersOf(Text);
    }

    /// <param name="mask">The text with "#" for each hidden letter.</param>
    public Result Solve(string mask)
    {
        var (known, hidden) = (0u, 0);
        for (var i = 0; i < mask.Length; i++)
        {
            if (mask[i] == '#') hidden++;
            else if (char.IsAsciiLetter(mask[i])) known |= Bit(m_text[i]);
        }
        var steps = new List<Step>();
        var all = LettersOf(m_text);
        while ((known & all) != all)
        {
            if (FindStep(known) is not { } step || (step.Letters & ~all) != 0) return new(float.PositiveInfinity, float.PositiveInfinity, steps);
            steps.Add(step);
            known |= step.Letters;
        }
        return new(hidden + steps.Sum(step => step.Effort), steps.Select(step => step.Effort).DefaultIfEmpty(0).Max(), steps);
    }

    /// <summary>The next thing that can be found out with the least effort. A wrong conclusion has a letter that the text lacks.</summary>
    Step? FindStep(uint known)
    {
        var open = new List<(Word Word, List<WordList.Word> Fits, float Effort)>();
        Step? best = null;
        foreach (var word in m_words)
        {
            if (BitOperations.PopCount(word.Letters & ~known) is 0 or > MostUnknown || GetFits(word, known) is not { Count: > 0 } fits) continue;
            var effort = GetEffort(word, known, fits);
            if (fits.Count <= MostCrossings) open.Add((word, fits, effort));
            if (fits.Count > MostAlternatives) continue;
            if (Conclude(word, fits, known) is var letters and not 0 && (best is null || effort < best.Effort))
                best = new($"{Show(word, known)}: {string.Join(" or ", fits.Select(fit => fit.Text))}", letters, effort);
        }
        return best ?? FindCrossing(open, known);
    }

    /// <summary>Two words that share a letter, of which each leaves several but only one suits both.</summary>
    Step? FindCrossing(List<(Word Word, List<WordList.Word> Fits, float Effort)> open, uint known)
    {
        Step? best = null;
        for (var i = 0; i < open.Count; i++)
        {
            for (var j = i + 1; j < open.Count; j++)
            {
                var (a, b) = (open[i], open[j]);
                var effort = a.Effort + b.Effort;
                if ((a.Word.Letters & b.Word.Letters & ~known) == 0 || best is not null && effort >= best.Effort) continue;
                var left = a.Fits.FindAll(x => b.Fits.Exists(y => AgreeWith(a.Word.Text, x.Text, b.Word.Text, y.Text)));
                var letters = left.Count == 0 ? 0 : Conclude(a.Word, left, known);
                if (letters == 0)
                {
                    left = b.Fits.FindAll(y => a.Fits.Exists(x => AgreeWith(a.Word.Text, x.Text, b.Word.Text, y.Text)));
                    letters = left.Count == 0 ? 0 : Conclude(b.Word, left, known);
                }
                if (letters != 0)
                    best = new($"{Show(a.Word, known)} and {Show(b.Word, known)}: {string.Join(" or ", left.Select(fit => fit.Text))}", letters, effort);
            }
        }
        return best;
    }

    /// <summary>The same number means the same letter, and another one another.</summary>
    static bool AgreeWith(string word, string fit, string otherWord, string otherFit)
    {
        for (var i = 0; i < word.Length; i++)
            for (var j = 0; j < otherWord.Length; j++)
                if ((word[i] == otherWord[j]) != (fit[i] == otherFit[j])) return false;
        return true;
    }

    /// <summary>The letters that are the same whichever of the words it is. What is wrong about one of them is marked by a bit beyond the letters.</summary>
    static uint Conclude(Word word, List<WordList.Word> fits, uint known)
    {
        var found = 0u;
        for (var i = 0; i < word.Text.Length; i++)
        {
            if ((known & Bit(word.Text[i])) != 0 || !fits.TrueForAll(fit => fit.Text[i] == fits[0].Text[i])) continue;
            found |= fits[0].Text[i] == word.Text[i] ? Bit(word.Text[i]) : 1u << 31;
        }
        return found;
    }

    /// <summary>The words that the player can think of here; rare ones only when there is no other.</summary>
    static List<WordList.Word> GetFits(Word word, uint known)
    {
        var fits = new List<WordList.Word>();
        foreach (var candidate in word.SameShape)
        {
            if (candidate.Group > LastFamiliarGroup && fits.Count > 0) break;
            if (Fits(word.Text, candidate.Text, known)) fits.Add(candidate);
        }
        return fits;
    }

    static bool Fits(string word, string candidate, uint known)
    {
        for (var i = 0; i < word.Length; i++)
            if (word[i] != candidate[i] && (known & (Bit(word[i]) | Bit(candidate[i]))) != 0) return false;
        return true;
    }

    static float GetEffort(Word word, uint known, List<WordList.Word> fits)
    {
        var unknown = BitOperations.PopCount(word.Letters & ~known);
        var given = word.Text.Count(letter => (known & Bit(letter)) != 0) / (float)word.Text.Length;
        // With less than a third of its letters, a word hardly comes to mind.
        var bare = 1 + 2 * Math.Max(0, 0.34f - given);
        return (1 + 1.2f * unknown * (1.5f - given) * bare) * s_groupWeights[fits[0].Group] + 0.5f * (fits.Count - 1);
    }

    static string Show(Word word, uint known) => string.Concat(word.Text.Select(letter => (known & Bit(letter)) != 0 ? letter : '#'));

    static IEnumerable<string> SplitWords(string text) => string.Concat(text.Select(letter => char.IsAsciiLetter(letter) ? letter : ' '))
        .Split(' ', StringSplitOptions.RemoveEmptyEntries);

    static uint LettersOf(string text) => text.Where(char.IsAsciiLetter).Aggregate(0u, (letters, letter) => letters | Bit(letter));

    static uint Bit(char letter) => 1u << (letter - 'a');
}
