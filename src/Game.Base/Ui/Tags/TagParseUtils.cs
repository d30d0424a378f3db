using System.Text.RegularExpressions;
using Zarnock.Engine;

namespace Zarnock.Game.Ui.Tags;

/// <summary>
/// Reads the tags of a level's text: <c>ab &lt;lock n=2&gt;cd&lt;/lock&gt;</c>. Any closing tag ends the part, and parts do not nest.
/// </summary>
public static partial class TagParseUtils
{
    const char SpaceSymbol = ' ';

    // In turn: the opening tag, its name, its parameters, the marked text, the closing tag.
    [GeneratedRegex(@"(<([^> ]*) ?(.*?)>)(.*?)(<\/[^>]*>)")]
    private static partial Regex TagRegex { get; }

    [GeneratedRegex("<.*?>")]
    private static partial Regex TagStripRegex { get; }

    public static List<TagParseData> ParseTags(string text) => ParseTags(text, out _);

    public static List<TagParseData> ParseTags(string text, out string textWithoutTags)
    {
        textWithoutTags = RemoveTagsInTest(text);
        var tags = new List<TagParseData>();
        var spaces = Array.Empty<int>();
        var tagsLength = 0;
        foreach (Match match in TagRegex.Matches(text))
        {
            if (tags.Count == 0) spaces = BuildSpacePrefixSums(textWithoutTags);
            var (opening, content) = (match.Groups[1], match.Groups[4]);
            var start = content.Index - tagsLength - opening.Length;
            var end = start + content.Length - 1;
            tags.Add(new TagParseData
            {
                Tag = match.Groups[2].Value,
                StartIndexResultText = start,
                EndIndexResultText = end,
                ResultText = content.Value,
                Parameters = ParseParameters(match.Groups[3].Value, opening.Value),
                StartCellIndex = start - GetSpaceCount(spaces, start),
                EndCellIndex = end - GetSpaceCount(spaces, end),
            });
            tagsLength += opening.Length + match.Groups[5].Length;
        }
        return tags;
    }

    public static string RemoveTagsInTest(string text) => TagStripRegex.Replace(text, "");

    /// <summary>The cell of a character: spaces have none.</summary>
    public static int GetCellIndexBySymbolIndex(string fullText, int symbolIndex) => symbolIndex - GetSymbolCount(fullText, SpaceSymbol, symbolIndex);

    /// <summary>How often a character occurs before an index, or with −1 in the whole text.</summary>
    public static int GetSymbolCount(string text, char targetSymbol, int maxIndex = -1) =>
        maxIndex < -1 ? 0 : text.AsSpan(0, maxIndex == -1 ? text.Length : Math.Min(maxIndex, text.Length)).Count(targetSymbol);

    /// <summary>For each index, how many spaces lie before it; one more for the end.</summary>
    public static int[] BuildSpacePrefixSums(string text)
    {
        var sums = new int[text.Length + 1];
        for (var i = 0; i < text.Length; i++) sums[i + 1] = sums[i] + (text[i] == SpaceSymbol ? 1 : 0);
        return sums;
    }

    /// <summary>The number of spaces before an index; with −1, of all.</summary>
    public static int GetSpaceCount(int[] spacePrefixSums, int maxIndex) =>
        maxIndex < -1 ? 0 : maxIndex == -1 || maxIndex >= spacePrefixSums.Length ? spacePrefixSums[^1] : spacePrefixSums[maxIndex];

    static Dictionary<string, string> ParseParameters(string text, string tag)
    {
        var parameters = new Dictionary<string, string>();
        foreach (var piece in text.Split(SpaceSymbol, StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = piece.Split('=');
            if (parts.Length < 2 || !parameters.TryAdd(parts[0], parts[1])) Log.Warning($"The parameter \"{piece}\" of {tag} is left out.");
        }
        return parameters;
    }
}
