namespace Zarnock.Tools.Content;

/// <summary>Nobody in town says what another has said already: not in the calendar, the campaign, an event or the guided start.</summary>
sealed class TwinChecker() : Baker("quotes", "*.en.txt")
{
    public override IEnumerable<Job> Plan(IReadOnlyList<string> files) => [];

    public override void Check(IReadOnlyList<string> files)
    {
        var places = new Dictionary<string, string>();
        foreach (var file in files.Concat(files.Take(1).Select(GuidedStartOf).Where(File.Exists)))
            foreach (var saying in Saying.ReadAll(file))
                if (!places.TryAdd(saying.Letters, $"Line {saying.Line} of {Path.GetFileName(file)}"))
                    throw new ContentMistake(file, saying.Line, $"{places[saying.Letters]} says the same.");
    }

    static string GuidedStartOf(string file) => Served.Source(file, "tutorial/English.txt");
}
