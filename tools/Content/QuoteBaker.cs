namespace Zarnock.Tools.Content;

/// <summary>Sayings, one a line: who says it, a colon, what they say. Lines that begin with "#" are remarks.</summary>
sealed class QuoteBaker() : Baker("quotes", "*.txt")
{
    public override IEnumerable<Job> Plan(IReadOnlyList<string> files) => files.Select(file => Single("text", file, () =>
    {
        foreach (var (line, text) in File.ReadLines(file).Index())
        {
            if (text.Trim() == "" || text.StartsWith('#')) continue;
            if (text.Split(": ", 2) is not [var author, var saying] || author.Trim() == "" || saying.Trim() == "")
                throw new ContentMistake(file, line + 1, "A saying is written \"Who: what they say\".");
        }
        return File.ReadAllBytes(file);
    }));
}
