namespace Zarnock.Tools.Content;

/// <summary>What people who write levels want to see and do.</summary>
static class LevelTable
{
    /// <param name="numbers">As players count: how these are solved is shown too.</param>
    public static int Show(string source, string[] numbers) => ForEach(source, file =>
    {
        var campaign = new Campaign(file);
        foreach (var (index, level) in campaign.Levels.Index())
        {
            var solution = level.Solution;
            Console.WriteLine($"{index + 1,4}  {solution.Effort,4:0}  {campaign.Difficulties[index],-8}  hardest {solution.Hardest,4:0.0}  "
                + $"{level.Mask.Count(letter => letter == '#') * 100 / level.Saying.LetterCount,3} % hidden  {level.TaggedMask}");
            if (!numbers.Contains($"{index + 1}")) continue;
            foreach (var step in solution.Steps) Console.WriteLine($"{step.Effort,16:0.0}  {step.Thought}");
        }
    });

    public static int WriteMasks(string source, bool anew) => ForEach(source, file =>
    {
        var campaign = new Campaign(file, anew);
        MaskFile.Write(MaskFile.PathOf(file), campaign.Levels.Select(level => (level.Saying.Written, level.Mask)));
        Console.WriteLine($"{campaign.Levels.Count(level => level.IsNew)} of {campaign.Levels.Count} masks are new.");
    });

    static int ForEach(string source, Action<string> action)
    {
        try
        {
            foreach (var file in new LevelBaker().Find(source)) action(file);
            return 0;
        }
        catch (ContentMistake mistake)
        {
            Console.Error.WriteLine(mistake);
            return 1;
        }
    }
}
