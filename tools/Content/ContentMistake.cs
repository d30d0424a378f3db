namespace Zarnock.Tools.Content;

/// <summary>Something that a person has to put right in a file. The build shows it with its place.</summary>
sealed class ContentMistake(string file, int line, string message) : Exception(message)
{
    /// <summary>Found at the same time.</summary>
    public IReadOnlyList<ContentMistake> Others { get; set; } = [];

    public override string ToString() => string.Join('\n', [$"{file}({Math.Max(line, 1)}): error CONTENT: {Message}", .. Others]);
}
