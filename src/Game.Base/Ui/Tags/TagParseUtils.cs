using System.Text;
using Zarnock.Engine;

namespace Zarnock.Game.Ui.Tags;

/// <summary>
/// Reads the tags of a level's text: <c>ab &lt;lock n=2&gt;cd&lt;/lock&gt;</c>. Any closing tag in its line ends the part, and parts do not nest.
/// </summary>
public static class TagParseUtils
{
    const char SpaceSymbol = ' ';

    public static List<TagParseData> ParseTags(string text) => ParseTags(text, out _);

    public static List<TagParseData> ParseTags(string text, out string textWithoutTags)
    {
        textWithoutTags = RemoveTagsInTest(text);
        var tags = new List<TagParseData>();
        var spaces = Array.Empty<int>();
        var (tagsLength, lineEnd) = (0, -1);
        // Each search begins where the last one has ended: a text full of tags that never close takes no longer than another.
        for (var at = 0; text.IndexOf('<', at) is >= 0 and var opening; )
        {
            if (opening > lineEnd) lineEnd = text.IndexOf('\n', opening) is >= 0 and var feed ? feed : text.Length;
            if (FindInLine(">", opening) is not { } openingEnd || FindInLine("</", openingEnd) is not { } closing || FindInLine(">", closing) is not { } closingEnd)
            {
                at = lineEnd;
                continue;
            }
            at = closingEnd + 1;
            if (tags.Count == 0) spaces = BuildSpacePrefixSums(textWithoutTags);
            var (name, parameters) = text[(opening + 1)..openingEnd].Split(SpaceSymbol, 2) is [var first, var rest] ? (first, rest) : (text[(opening + 1)..openingEnd], "");
            var content = text[(openingEnd + 1)..closing];
            var start = opening - tagsLength;
            var end = start + content.Length - 1;
            tags.Add(new TagParseData
            {
                Tag = name,
                StartIndexResultText = start,
                EndIndexResultText = end,
                ResultText = content,
                Parameters = ParseParameters(parameters, text[opening..(openingEnd + 1)]),
                StartCellIndex = start - GetSpaceCount(spaces, start),
                EndCellIndex = end - GetSpaceCount(spaces, end),
            });
            tagsLength += openingEnd + 1 - opening + at - closing;
        }
        return tags;

        int? FindInLine(string mark, int from) => text.IndexOf(mark, from, lineEnd - from, StringComparison.Ordinal) is >= 0 and var place ? place : null;
    }

    public static string RemoveTagsInTest(string text)
    {
        var plain = new StringBuilder(text.Length);
        var at = 0;
        while (text.IndexOf('<', at) is >= 0 and var opening && text.AsSpan(opening).IndexOfAny('>', '\n') is >= 0 and var length)
        {
            var (end, isTag) = (opening + length, text[opening + length] == '>');
            plain.Append(text, at, (isTag ? opening : end) - at);
            at = isTag ? end + 1 : end;
        }
        return plain.Append(text, at, text.Length - at).ToString();
    }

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
