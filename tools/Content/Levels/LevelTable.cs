namespace Zarnock.Tools.Content;

/// <summary>What people who write levels want to see and do.</summary>
static class LevelTable
{
    /// <param name="numbers">As players count: how these are solved is shown too.</param>
    public static int Show(string source, string[] numbers) => ForEach(source, (file, plan) =>
    {
        var campaign = new Campaign(file, evenPlan: plan);
        foreach (var (index, level) in campaign.Levels.Index())
            foreach (var (stageIndex, stage) in level.Stages.Index())
            {
                var head = stageIndex == 0 ? $"{index + 1,4}  {level.Effort,4:0}  {campaign.Difficulties[index],-8}" : $"{"+",4}";
                Console.WriteLine($"{head,-20}  hardest {stage.Solution.Hardest,4:0.0}  "
                    + $"{stage.Mask.Count(letter => letter == '#') * 100 / stage.Saying.LetterCount,3} % hidden  {stage.TaggedMask}");
                if (!numbers.Contains($"{index + 1}")) continue;
                foreach (var step in stage.Solution.Steps) Console.WriteLine($"{step.Effort,16:0.0}  {step.Thought}");
            }
    });

    public static int WriteMasks(string source, bool anew) => ForEach(source, (file, plan) =>
    {
        var boards = new Campaign(file, anew, plan).LevelsFor.Values.SelectMany(levels => levels).SelectMany(level => level.Stages).ToList();
        MaskFile.Write(MaskFile.PathOf(file), boards.GroupBy(board => board.Saying.Written, (saying, same) => (saying, same.Select(board => board.Mask))));
        Console.WriteLine($"{boards.Count(board => board.IsNew)} of {boards.Count} masks are new.");
        foreach (var saying in boards.Select(board => board.Saying).Distinct())
            foreach (var row in LoneRows.FindIn(saying.Text)) Console.WriteLine($"{file}({saying.Line}): by itself, a row says \"{row}\".");
    });

    static int ForEach(string source, Action<string, LevelPlan?> action)
    {
        try
        {
            foreach (var baker in Baker.All)
                foreach (var (file, plan) in baker.FindSayings(baker.Find(source))) action(file, plan);
            return 0;
        }
        catch (ContentMistake mistake)
        {
            Console.Error.WriteLine(mistake);
            return 1;
        }
    }
}
