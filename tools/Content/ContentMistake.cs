namespace Zarnock.Tools.Content;

/// <summary>Something that a person has to put right in a file. The build shows it with its place.</summary>
sealed class ContentMistake(string file, int line, string message) : Exception(message)
{
    public override string ToString() => $"{file}({Math.Max(line, 1)}): error CONTENT: {Message}";
}
