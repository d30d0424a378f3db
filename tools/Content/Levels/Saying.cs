using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Tags;

namespace Zarnock.Tools.Content;

/// <summary>What somebody says, and the line of the file where it stands.</summary>
/// <param name="Written">With the tags of its mechanics.</param>
sealed record Saying(string Author, string Written, int Line)
{
    /// <summary>No row of the largest board holds more characters.</summary>
    const int LongestWord = 12;

    public string Text { get; } = LevelVariant.RemoveTags(Written);
    public IReadOnlyList<TagParseData> Tags { get; } = TagParseUtils.ParseTags(Written);

    /// <summary>It is no level of its own, but the next stage of the one before.</summary>
    public bool IsNextStage { get; init; }

    public int LetterCount => Text.Count(char.IsAsciiLetter);

    /// <summary>Two sayings are the same when these are, however they are set.</summary>
    public string Letters => string.Concat(Text.Where(char.IsLetter)).ToLowerInvariant();

    public TagParseData[] TagsOf(string name) => [.. Tags.Where(tag => tag.Tag == name)];

    /// <summary>A file of sayings, such as "calendar.may.en.txt", and its other sets: "calendar.may.2.en.txt" and so on, if they are there.</summary>
    public static IEnumerable<string> SetsOf(string file) =>
        Enumerable.Range(2, 9).Select(set => file.Replace(".en.txt", $".{set}.en.txt")).TakeWhile(File.Exists).Prepend(file);

    /// <summary>One a line: who says it, a colon, what they say. After "+" they go on, in another stage. Lines that begin with "#" are remarks.</summary>
    /// <exception cref="ContentMistake">With the place of the first mistake.</exception>
    public static List<Saying> ReadAll(string file)
    {
        var sayings = new List<Saying>();
        foreach (var (index, content) in File.ReadLines(file).Index())
        {
            var (line, text) = (index + 1, content.Trim());
            if (text == "" || text[0] == '#') continue;
            var isNextStage = text.StartsWith("+ ", StringComparison.Ordinal) && sayings.Count > 0;
            if (isNextStage) text = $"{sayings[^1].Author}:{text[1..]}";
            if (text.Split(": ", 2) is not [var author, var written] || author == "" || written == "")
                throw new ContentMistake(file, line, "A saying is written \"Who: what they say\".");
            if (TagRules.FindMistake(written) is { } mistake) throw new ContentMistake(file, line, mistake);

            var saying = new Saying(author, written, line) { IsNextStage = isNextStage };
            if (saying.Text.Split(' ').Contains("") || saying.Text.AsSpan().ContainsAny('#', '>'))
                throw new ContentMistake(file, line, "Words are parted by single spaces, and \"#\", \"<\" and \">\" have a meaning of their own.");
            if (Array.Find(saying.Text.Split(' '), word => word.Length > LongestWord) is { } tooLong)
                throw new ContentMistake(file, line, $"\"{tooLong}\" is wider than the board: a word has {LongestWord} characters at most.");
            if (sayings.Find(known => known.Letters == saying.Letters) is { } twin) throw new ContentMistake(file, line, $"Line {twin.Line} says the same.");
            sayings.Add(saying);
        }
        return sayings;
    }
}
