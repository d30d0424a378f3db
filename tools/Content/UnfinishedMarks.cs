/*
 * Prints the place and text of each Unfinished attribute in the sources under src, then their
 * number. The result is 0 however many there are, so marks don't count as a failure.
 */
using System.Text.RegularExpressions;

namespace Zarnock.Tools.Content;

/// <summary>What the code itself says is not done yet.</summary>
static partial class UnfinishedMarks
{
    public static int List()
    {
        var marks = 0;
        foreach (var file in Directory.EnumerateFiles("src", "*.cs", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            if (file.Contains($"{Path.DirectorySeparatorChar}obj{Path.DirectorySeparatorChar}")) continue;
            foreach (var (line, text) in File.ReadLines(file).Index())
            {
                if (Mark().Match(text) is not { Success: true } match) continue;
                marks++;
                Console.WriteLine($"{file}:{line + 1}: {match.Groups[1].Value}");
            }
        }
        Console.WriteLine($"{marks} unfinished");
        return 0;
    }

    /// <summary>
    /// Other attributes may stand before it in the same brackets, but the line must begin with
    /// them.
    /// </summary>
    [GeneratedRegex("""^\s*\[(?:.*,\s*)?Unfinished\("(.*?)"\)""")]
    private static partial Regex Mark();
}
