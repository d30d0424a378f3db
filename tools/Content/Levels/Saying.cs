namespace Zarnock.Tools.Content;

/// <summary>What somebody says, and the line of the file where it stands.</summary>
sealed record Saying(string Author, string Text, int Line)
{
    public int LetterCount { get; } = Text.Count(char.IsAsciiLetter);

    /// <summary>One a line: who says it, a colon, what they say. Lines that begin with "#" are remarks.</summary>
    /// <exception cref="ContentMistake">With the place of the first mistake.</exception>
    public static List<Saying> ReadAll(string file)
    {
        var sayings = new List<Saying>();
        foreach (var (index, content) in File.ReadLines(file).Index())
        {
            var (line, text) = (index + 1, content.Trim());
            if (text == "" || text[0] == '#') continue;
            if (text.Split(": ", 2) is not [var author, var saying] || author == "" || saying == "")
                throw new ContentMistake(file, line, "A saying is written \"Who: what they say\".");
            if (saying.Contains("  ") || saying.AsSpan().ContainsAny('#', '<', '>'))
                throw new ContentMistake(file, line, "Words are parted by single spaces, and \"#\", \"<\" and \">\" have a meaning of their own.");
            if (sayings.Find(known => known.Text == saying) is { } twin) throw new ContentMistake(file, line, $"Line {twin.Line} says the same.");
            sayings.Add(new(author, saying, line));
        }
        return sayings;
    }
}
