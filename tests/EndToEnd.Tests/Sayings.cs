using System.Text.RegularExpressions;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>The sayings as they were written down.</summary>
static partial class Sayings
{
    /// <summary>One for each level, with its speaker and its tags; later stages are left out.</summary>
    public static string[] In(string file) =>
        [.. File.ReadLines(SourceFile.Beside($"../../content/quotes/{file}.en.txt")).Where(line => line is not ("" or ['#' or '+', ..]))];

    public static string LettersOf(string line) => string.Concat(Tag().Replace(line.Split(": ", 2)[1], "").Where(char.IsLetter));

    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Tag();
}
