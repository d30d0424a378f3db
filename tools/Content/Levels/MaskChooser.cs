using Zarnock.Engine;
using Zarnock.Game.Levels;

namespace Zarnock.Tools.Content;

/// <summary>Chooses which letters of a saying are hidden, so that thinking is enough to find them, and takes about as much as it should.</summary>
sealed class MaskChooser(Saying saying, WordList words, LevelPlan plan)
{
    /// <summary>A try ends after so many changes, or when so many in a row made nothing better.</summary>
    const int Tries = 4, Changes = 500, Patience = 100;

    const int EndingWords = 3;

    readonly PlayerModel m_player = new(saying, words);
    readonly int[] m_letters = [.. Enumerable.Range(0, saying.Text.Length).Where(i => char.IsAsciiLetter(saying.Text[i]))];

    string Text => saying.Text;

    /// <summary>The same text and place give the same mask, for ever.</summary>
    public string Choose()
    {
        var random = new RandomSource(Text.Aggregate(17, (seed, letter) => unchecked(seed * 31 + letter)));
        var (best, bestFlaws) = ("", float.PositiveInfinity);
        for (var attempt = 0; attempt < Tries; attempt++)
        {
            var mask = Text.ToCharArray();
            var (flaws, idle) = (GetFlaws(mask), 0);
            for (var change = 0; change < Changes && idle < Patience; change++)
            {
                var next = Change(mask, random);
                var nextFlaws = GetFlaws(next, flaws);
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
    float GetFlaws(char[] mask, float most = float.PositiveInfinity)
    {
        var board = new ModelBoard(saying, new string(mask));
        var slips = 20 * board.Slips.Count;
        if (slips > most) return slips;
        var result = m_player.Solve(board);
        if (!result.IsSolvable) return 1000 - result.Steps.Count;
        var isPeak = plan.Difficulty != ELevelDifficulty.Easy;
        var hidden = mask.Count(letter => letter == '#') / (float)m_letters.Length;
        var thinking = result.Steps.Sum(step => step.Effort);

        var flaws = slips + 15 * Distance(result.Effort, plan.Effort) + 6 * Distance(thinking, plan.Thinking * plan.Effort)
            + 40 * Math.Max(0, hidden - plan.MostHidden) + 2 * Math.Max(0, result.Hardest - (isPeak ? 4.5f : 3) - 2.5f * plan.Progress);
        // The end is what a player decodes for: it isn't to be read before the first move.
        var ending = string.Concat(new string(mask).Split(' ').TakeLast(EndingWords));
        flaws += 5 * Math.Max(0, ending.Count(char.IsAsciiLetter) / (float)ending.Count(letter => letter == '#' || char.IsAsciiLetter(letter)) - 0.3f);
        foreach (var word in new string(mask).Split(' '))
        {
            var (given, missing) = (word.Count(char.IsAsciiLetter), word.Count(letter => letter == '#'));
            // A long word needs something to hold on to, at first more than later; and one that is given whole is nothing to play with.
            if (missing >= 4) flaws += (given == 0 ? 1.5f : given < missing ? 0.4f : 0) * (1 - plan.Progress);
            if (missing == 0 && given >= 4) flaws += 0.6f;
        }
        return flaws;
    }

    static float Distance(float value, float wanted) => Math.Abs(MathF.Log((value + 1) / (wanted + 1)));
}
