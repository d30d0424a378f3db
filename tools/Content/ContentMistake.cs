using Zarnock.Engine.Platform;

namespace Zarnock.Tools.Content;

/// <summary>Something that a person has to put right in a file. The build shows it with its place.</summary>
sealed class ContentMistake(string file, int line, string message) : Exception(message)
{
    /// <summary>Found at the same time.</summary>
    IReadOnlyList<ContentMistake> Others { get; set; } = [];

    public static void ThrowIfAny(IEnumerable<ContentMistake?> mistakes)
    {
        if (mistakes.OfType<ContentMistake>().ToArray() is not [var first, .. var others]) return;
        first.Others = others;
        throw first;
    }

    /// <summary>What is wrong with a file that has to know all languages of the game. Null when it does.</summary>
    /// <param name="need">Such as "The guided start has no levels in".</param>
    public static ContentMistake? FindMissing(string file, string need, IEnumerable<string> languages)
    {
        var missing = Language.All.Select(language => language.Name).Except(languages).ToArray();
        return missing is [] ? null : new(file, 1, $"{need} {string.Join(", ", missing)}.");
    }

    public override string ToString() => string.Join('\n', [$"{file}({Math.Max(line, 1)}): error CONTENT: {Message}", .. Others]);
}
