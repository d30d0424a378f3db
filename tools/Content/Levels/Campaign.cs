using System.Collections.Concurrent;
using Zarnock.Game.Levels;

namespace Zarnock.Tools.Content;

/// <summary>A campaign in one language, checked: every level can be solved by thinking, with all that lies on its board.</summary>
sealed class Campaign
{
    public sealed record Level(Saying Saying, string Mask, PlayerModel.Result Solution, bool IsNew)
    {
        /// <summary>As the game reads it.</summary>
        public string TaggedMask => TagRules.PutInto(Mask, Saying, Solution);

        /// <summary>What follows on boards of its own.</summary>
        public IReadOnlyList<Level> LaterStages { get; init; } = [];

        public IEnumerable<Level> Stages => LaterStages.Prepend(this);
        public float Effort => Stages.Sum(stage => stage.Solution.Effort);
    }

    /// <summary>A saying, and what is learned of it while masks for all players are chosen and checked.</summary>
    sealed class Stage(Saying saying, WordList words)
    {
        public Saying Saying => saying;
        public PlayerModel Player { get; } = new(saying, words);
        public MaskChooser Chooser => field ??= new(saying, Player);
    }

    /// <summary>In the order in which their masks are written down.</summary>
    static readonly LevelSegmentationCodeType[] s_players =
        [LevelSegmentationCodeType.Easy, LevelSegmentationCodeType.Normal, LevelSegmentationCodeType.Hard, LevelSegmentationCodeType.Expert];

    readonly WordList m_words = WordList.English;

    /// <param name="file">The sayings.</param>
    /// <param name="anew">Leaves the masks aside that were written down.</param>
    /// <param name="evenPlan">The same for all, where they don't rise, and don't follow how well somebody plays.</param>
    public Campaign(string file, bool anew = false, LevelPlan? evenPlan = null)
    {
        var maskFile = MaskFile.PathOf(file);
        var masks = anew ? [] : MaskFile.Read(maskFile);
        var sayings = GroupStages(Saying.ReadAll(file));
        LevelSegmentationCodeType[] allPlayers = evenPlan is null ? s_players : [LevelSegmentationCodeType.Normal];
        var made = new Level[sayings.Count][];
        var mistakes = new ContentMistake?[sayings.Count];
        // One by one: the last levels take longest, and no core is to be left with a heap of them.
        Parallel.ForEach(Partitioner.Create(Enumerable.Range(0, sayings.Count), EnumerablePartitionerOptions.NoBuffering), index =>
        {
            try
            {
                var stages = sayings[index].ConvertAll(saying => new Stage(saying, m_words));
                made[index] = [.. allPlayers.Select(players => Make(stages, evenPlan ?? LevelPlan.Of(index), players))];
            }
            catch (ContentMistake mistake)
            {
                mistakes[index] = mistake;
            }
        });
        ContentMistake.ThrowIfAny(mistakes);

        LevelsFor = allPlayers.Index().ToDictionary(players => players.Item, players => (IReadOnlyList<Level>)[.. made.Select(level => level[players.Index])]);
        var efforts = Levels.Select(level => level.Effort).ToArray();
        Difficulties = [.. efforts.Select((_, index) => LevelPlan.Measure(efforts, index))];

        Level Make(List<Stage> stages, LevelPlan plan, LevelSegmentationCodeType players)
        {
            // The stages of a level share its work.
            var made = stages.ConvertAll(stage => FindMask(stage.Saying, players) is { } entry
                ? Check(stage, entry, maskFile)
                : Choose(stage, (plan with { Effort = plan.Effort / stages.Count }).For(stage.Saying).For(players), file));
            return made[0] with { LaterStages = made[1..] };
        }

        // A single mask is the one for most.
        MaskFile.Entry? FindMask(Saying saying, LevelSegmentationCodeType players) => masks.GetValueOrDefault(saying.Written) switch
        {
            [var only] => players == LevelSegmentationCodeType.Normal ? only : null,
            { } entries => entries.ElementAtOrDefault(Array.IndexOf(s_players, players)),
            null => null,
        };
    }

    /// <summary>The same levels with other masks, by how well somebody plays. Where there is no choice, all play as most do.</summary>
    public IReadOnlyDictionary<LevelSegmentationCodeType, IReadOnlyList<Level>> LevelsFor { get; }

    public bool FollowsPlayers => LevelsFor.Count > 1;

    /// <summary>As most players get them.</summary>
    public IReadOnlyList<Level> Levels => LevelsFor[LevelSegmentationCodeType.Normal];

    public IReadOnlyList<ELevelDifficulty> Difficulties { get; }

    static List<List<Saying>> GroupStages(List<Saying> sayings)
    {
        List<List<Saying>> levels = [];
        foreach (var saying in sayings)
            if (saying.IsNextStage) levels[^1].Add(saying);
            else levels.Add([saying]);
        return levels;
    }

    static Level Choose(Stage stage, LevelPlan plan, string file)
    {
        var mask = stage.Chooser.Choose(plan);
        return new(stage.Saying, mask, Solve(stage, mask, file, stage.Saying.Line), IsNew: true);
    }

    static Level Check(Stage stage, MaskFile.Entry entry, string file)
    {
        var (saying, mask) = (stage.Saying, entry.Mask);
        for (var i = 0; i < Math.Max(mask.Length, saying.Text.Length); i++)
        {
            var (shown, letter) = (mask.ElementAtOrDefault(i), saying.Text.ElementAtOrDefault(i));
            if (shown != letter && !(shown == '#' && char.IsAsciiLetter(letter)))
                throw new ContentMistake(file, entry.Line,
                    $"The mask is not of the saying above: at \"{saying.Text[Math.Min(i, saying.Text.Length)..]}\" it has \"{mask[Math.Min(i, mask.Length)..]}\".");
        }
        return new(saying, mask, Solve(stage, mask, file, entry.Line), IsNew: false);
    }

    static PlayerModel.Result Solve(Stage stage, string mask, string file, int line)
    {
        var board = new ModelBoard(stage.Saying, mask);
        if (board.Slips is [var slip, ..]) throw new ContentMistake(file, line, slip);
        var solution = stage.Player.Solve(board);
        if (solution.IsSolvable) return solution;
        var last = solution.Steps.Count > 0 ? $" after \"{solution.Steps[^1].Thought}\"" : "";
        var reason = board.IsLost ? "A bomb leaves too few moves" : "Thinking is not enough";
        throw new ContentMistake(file, line, $"{reason} to solve this{last}. Give another letter.");
    }
}
