using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Tags;

namespace Zarnock.Tools.Content;

/// <summary>A campaign in one language, checked: every level can be solved by thinking.</summary>
sealed class Campaign
{
    public sealed record Level(Saying Saying, string Mask, PlayerModel.Result Solution, bool IsNew);

    readonly WordList m_words = WordList.English;

    /// <param name="file">The sayings.</param>
    /// <param name="anew">Leaves the masks aside that were written down.</param>
    public Campaign(string file, bool anew = false)
    {
        var maskFile = MaskFile.PathOf(file);
        var masks = anew ? [] : MaskFile.Read(maskFile);
        Levels = [.. Saying.ReadAll(file).Select((saying, index) => masks.TryGetValue(saying.Text, out var entry)
            ? new Level(saying, entry.Mask, Check(saying, entry, maskFile), IsNew: false)
            : Choose(saying, LevelPlan.Of(index), file))];
        var efforts = Levels.Select(level => level.Solution.Effort).ToArray();
        Difficulties = [.. efforts.Select((_, index) => LevelPlan.Measure(efforts, index))];
    }

    public IReadOnlyList<Level> Levels { get; }
    public IReadOnlyList<ELevelDifficulty> Difficulties { get; }

    Level Choose(Saying saying, LevelPlan plan, string file)
    {
        var mask = new MaskChooser(saying.Text, m_words, plan).Choose();
        var solution = new PlayerModel(saying.Text, m_words).Solve(mask);
        return solution.IsSolvable ? new(saying, mask, solution, IsNew: true) : throw new ContentMistake(file, saying.Line, "No mask of this saying can be solved.");
    }

    PlayerModel.Result Check(Saying saying, MaskFile.Entry entry, string file)
    {
        if (FindTagMistake(entry.Mask) is { } mistake) throw new ContentMistake(file, entry.Line, mistake);
        var mask = LevelVariant.RemoveTags(entry.Mask);
        for (var i = 0; i < Math.Max(mask.Length, saying.Text.Length); i++)
        {
            var (shown, letter) = (mask.ElementAtOrDefault(i), saying.Text.ElementAtOrDefault(i));
            if (shown != letter && !(shown == '#' && char.IsAsciiLetter(letter)))
                throw new ContentMistake(file, entry.Line, $"The mask is not of the saying above: at \"{saying.Text[Math.Min(i, saying.Text.Length)..]}\" it has \"{mask[Math.Min(i, mask.Length)..]}\".");
        }
        var solution = new PlayerModel(saying.Text, m_words).Solve(mask);
        if (solution.IsSolvable) return solution;
        var last = solution.Steps.Count > 0 ? $" after \"{solution.Steps[^1].Thought}\"" : "";
        throw new ContentMistake(file, entry.Line, $"Thinking is not enough to solve this{last}. Give another letter.");
    }

    /// <summary>Tags stand in pairs and not in each other, and all that follows a name is written name=value.</summary>
    static string? FindTagMistake(string mask)
    {
        var rest = mask;
        while (rest.IndexOf('<') is >= 0 and var start)
        {
            var end = rest.IndexOf('>', start);
            var parts = end < 0 ? [""] : rest[(start + 1)..end].Split(' ');
            var close = end < 0 ? -1 : rest.IndexOf('<', end);
            if (parts[0] == "" || close < 0 || !rest.AsSpan(close).StartsWith($"</{parts[0]}>")) return $"The tag at \"{rest[start..]}\" is not closed by one of its name.";
            if (parts.Skip(1).FirstOrDefault(part => part.IndexOf('=') <= 0) is { } part) return $"\"{part}\" is no parameter: these are written name=value.";
            rest = rest[(close + parts[0].Length + 3)..];
        }
        return null;
    }
}
