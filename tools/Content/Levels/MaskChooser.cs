using Zarnock.Engine;
using Zarnock.Game.Levels;

namespace Zarnock.Tools.Content;

/// <summary>
/// Chooses which letters of a saying are hidden, so that thinking is enough to find them, and takes about as much as it should. What it learns of a saying
/// for some players helps it with the next.
/// </summary>
sealed class MaskChooser(Saying saying, PlayerModel player)
{
    /// <summary>A try ends after so many changes, or when so many in a row made nothing better.</summary>
    const int Tries = 4, Changes = 500, Patience = 100;

    const int EndingWords = 3;

    /// <summary>More than sums of flaws differ by the order in which they are added up.</summary>
    const float Rounding = 0.001f;

    /// <summary>What solving a mask showed.</summary>
    readonly Dictionary<string, Trial> m_trials = [];
    readonly int[] m_letters = [.. Enumerable.Range(0, saying.Text.Length).Where(i => char.IsAsciiLetter(saying.Text[i]))];

    string Text => saying.Text;

    /// <param name="Slips">How many the board has.</param>
    /// <param name="Steps">As many as the player got.</param>
    readonly record struct Trial(int Slips, bool IsSolvable, int Steps, float Effort, float Thinking, float Hardest);

    /// <summary>The same text and place give the same mask, for ever.</summary>
    public string Choose(LevelPlan plan)
    {
        var random = new RandomSource(Text.Aggregate(17, (seed, letter) => unchecked(seed * 31 + letter)));
        var (best, bestFlaws) = ("", float.PositiveInfinity);
        for (var attempt = 0; attempt < Tries; attempt++)
        {
            var mask = Text.ToCharArray();
            var (flaws, idle) = (GetFlaws(mask, plan), 0);
            for (var change = 0; change < Changes && idle < Patience; change++)
            {
                var next = Change(mask, random);
                var nextFlaws = GetFlaws(next, plan, flaws);
                idle = nextFlaws < flaws ? 0 : idle + 1;
                if (nextFlaws > flaws) continue;
                (mask, flaws) = (next, nextFlaws);
            }
            if (flaws < bestFlaws) (best, bestFlaws) = (new string(mask), flaws);
        }
        return best;
    }

    /// <summary>Hides or gives one letter, or a letter wherever it stands, or two places at once.</summary>
    char[] Change(char[] mask, RandomSource random)
    {
        var next = (char[])mask.Clone();
        var place = m_letters[random.Range(0, m_letters.Length)];
        var hide = mask[place] != '#';
        switch (random.Range(0, 3))
        {
            case 0:
                Set(place, hide);
                break;
            case 1:
                foreach (var i in m_letters)
                    if (char.ToLowerInvariant(Text[i]) == char.ToLowerInvariant(Text[place])) Set(i, hide);
                break;
            default:
                Set(place, hide);
                Set(m_letters[random.Range(0, m_letters.Length)], !hide);
                break;
        }
        return next;

        void Set(int i, bool isHidden) => next[i] = isHidden ? '#' : Text[i];
    }

    /// <summary>How far a mask is from what it should be. The parts are weighed so that none is bought too dearly with another.</summary>
    /// <param name="most">With more, it doesn't matter how many.</param>
    float GetFlaws(char[] mask, LevelPlan plan, float most = float.PositiveInfinity)
    {
        var hidden = 40 * Math.Max(0, mask.Count(letter => letter == '#') / (float)m_letters.Length - plan.MostHidden);
        // What is seen at a glance is often enough to tell, and solving takes long.
        var atLeast = AddFlawsOfWords(hidden, mask, plan);
        if (atLeast > most + Rounding) return atLeast;
        var trial = Try(new string(mask), most);
        var slips = 20 * trial.Slips;
        if (slips > most) return slips;
        if (!trial.IsSolvable) return 1000 - trial.Steps;
        var isPeak = plan.Difficulty != ELevelDifficulty.Easy;
        var flaws = slips + 15 * Distance(trial.Effort, plan.Effort) + 6 * Distance(trial.Thinking, plan.Thinking * plan.Effort)
            + hidden + 2 * Math.Max(0, trial.Hardest - (isPeak ? 4.5f : 3) - 2.5f * plan.Progress);
        return AddFlawsOfWords(flaws, mask, plan);
    }

    Trial Try(string mask, float most)
    {
        if (m_trials.TryGetValue(mask, out var known)) return known;
        var board = new ModelBoard(saying, mask);
        // Nobody asks for the rest then.
        if (20 * board.Slips.Count > most) return new() { Slips = board.Slips.Count };
        var result = player.Solve(board);
        return m_trials[mask] = new(board.Slips.Count, result.IsSolvable, result.Steps.Count, result.Effort, result.Steps.Sum(step => step.Effort), result.Hardest);
    }

    static float AddFlawsOfWords(float flaws, ReadOnlySpan<char> mask, LevelPlan plan)
    {
        // The end is what a player decodes for: it isn't to be read before the first move.
        var (given, missing, words) = (0, 0, 0);
        for (var place = mask.Length - 1; place >= 0; place--)
        {
            if (mask[place] == ' ' && ++words == EndingWords) break;
            Count(mask[place], ref given, ref missing);
        }
        flaws += 5 * Math.Max(0, given / (float)(given + missing) - 0.3f);
        foreach (var word in mask.Split(' '))
        {
            (given, missing) = (0, 0);
            foreach (var letter in mask[word]) Count(letter, ref given, ref missing);
            // A long word needs something to hold on to, at first more than later; and one that is given whole is nothing to play with.
            if (missing >= 4) flaws += (given == 0 ? 1.5f : given < missing ? 0.4f : 0) * (1 - plan.Progress);
            if (missing == 0 && given >= 4) flaws += 0.6f;
        }
        return flaws;

        static void Count(char letter, ref int given, ref int missing)
        {
            if (letter == '#') missing++;
            else if (char.IsAsciiLetter(letter)) given++;
        }
    }

    static float Distance(float value, float wanted) => Math.Abs(MathF.Log((value + 1) / (wanted + 1)));
}
