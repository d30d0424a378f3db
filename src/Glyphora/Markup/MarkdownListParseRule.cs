using System.Globalization;

namespace Halvane;

/// <summary>
/// List items at the start of a line: «- », «* », «+ », «1. » or «1) ». The parameter is the level, for numbered items followed by the
/// number. Lines that are indented deeper belong to the item. A tab indents up to the next multiple of four spaces.
/// </summary>
public sealed partial class MarkdownListParseRule : ParseRule
{
    const int MaxDigits = 9, MaxIndent = 40, TabWidth = 4;
    internal const int MaxNumber = 999_999_999;
    const string Blanks = " \t";

    static readonly string[] levelStrings = ["0", "1", "2", "3", "4", "5", "6", "7", "8", "9"];

    const int MostCachedParameters = 1024;

    [ThreadStatic] static Dictionary<(int Level, int Number), string>? orderedParamCache;

    /// <summary>So many spaces before an item are a level. Below "1. ", an editor writes three of them, since other programs want that.</summary>
    [StateProperty(nameof(NotifyChanged))] int spacesPerLevel = 2;

    public override string MarkupTriggers => "-*+0123456789";
    internal override string InlineMarkupTriggers => "";
    public override string TypingTriggers => "-*+0123456789.) \t\n";
    internal override string InlineTypingTriggers => "";

    public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
    {
        var lineStart = text[..index].TrimEnd(Blanks).Length;
        if (lineStart > 0 && text[lineStart - 1] != '\n') return index;
        var marker = lineStart + CountBlanks(text[lineStart..]);
        if (marker < index || marker >= text.Length) return index;

        var indent = WidthOf(text[lineStart..marker]);
        // One tab is one level, however wide it is.
        var isTabbed = indent > 0 && !text[lineStart..marker].Contains(' ');
        var level = spacesPerLevel < 1 ? 0 : isTabbed ? marker - lineStart : indent / spacesPerLevel;
        int contentStart;
        string parameter;
        if (text[marker] is '-' or '*' or '+' && marker + 1 < text.Length && text[marker + 1] == ' ')
            (contentStart, parameter) = (marker + 2, GetLevelString(level));
        else if (TryParseOrderedMarker(text, marker, out contentStart, out var number)) parameter = GetOrderedParam(level, number);
        else return index;

        results.Add(new(contentStart, FindEndOfListItem(text, contentStart, indent), parameter) { openStart = lineStart, openEnd = contentStart });
        return contentStart;
    }

    /// <summary>What stands before an item with such a parameter, which may come from another program.</summary>
    internal string MarkerOf(string? parameter) => IndentOf(LevelOf(parameter)) + (NumberOf(parameter) is { } number ? $"{number}. " : "- ");

    string IndentOf(int level) => new(' ', Math.Clamp(level * spacesPerLevel, 0, MaxIndent));
    internal static string TabsOf(int level) => new('\t', Math.Clamp(level, 0, MaxIndent / TabWidth));

    /// <summary>As far as the level allows, an item begins below the words of the one that it belongs to.</summary>
    internal string IndentBelow(string? marker, int level) => IndentOf(level).PadRight(Math.Min(WidthOf(marker), (level + 1) * spacesPerLevel - 1));

    internal static string IndentOf(in SourceAnnotation item) => item.prefix![..CountBlanks(item.prefix)];
    static string MarkerOf(in SourceAnnotation item) => item.prefix![CountBlanks(item.prefix)..];

    /// <summary>An item with another level or number, and the marker for that.</summary>
    /// <param name="item">The item.</param>
    /// <param name="level">Its level from now on.</param>
    /// <param name="number">Its number; null for a bullet.</param>
    /// <param name="model">Has the marker for an item that had a bullet and gets a number, or the other way round.</param>
    /// <param name="indent">What stands before the marker from now on; null for no other than before.</param>
    internal static SourceAnnotation Rewrite(SourceAnnotation item, int level, int? number, in SourceAnnotation? model = null, string? indent = null)
    {
        indent ??= IndentOf(item);
        var marker = MarkerOf(model is { } other && NumberOf(item.parameter) is null != number is null ? other : item);
        if (number is not null) marker = number.Value.ToString(CultureInfo.InvariantCulture) + marker[marker.AsSpan().IndexOfAny('.', ')')..];
        return item with { prefix = indent + marker, parameter = ParameterOf(level, number), fullParameters = null };
    }

    /// <summary>What the item behind another one begins with.</summary>
    internal static string MarkerBehind(in SourceAnnotation item) => NumberOf(item.parameter) is { } number
        ? item.prefix!.Replace(number.ToString(CultureInfo.InvariantCulture), (number + 1).ToString(CultureInfo.InvariantCulture)) : item.prefix!;

    internal static int LevelOf(string? parameter) =>
        int.TryParse((parameter ?? "").Split(',')[0], CultureInfo.InvariantCulture, out var level) ? level : 0;

    /// <summary>Null for an item that has a bullet.</summary>
    internal static int? NumberOf(string? parameter) =>
        parameter?.Split(',') is [_, .., var last] && int.TryParse(last, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : null;

    /// <summary>A digit has no escape: that of "1. " stands before the full stop. Other markup may begin right behind that.</summary>
    internal override bool IsKeptOffAt(ReadOnlySpan<char> text, int backslash) =>
        backslash > 0 && char.IsDigit(text[backslash - 1]) && text[backslash + 1] is '.' or ')';

    /// <summary>Whether a character stands behind the number of an item.</summary>
    internal static bool EndsMarker(ReadOnlySpan<char> text, int index)
    {
        var lineStart = text[..index].LastIndexOfAny('\n', '\u2028', '\u2029') + 1;
        return TryParseOrderedMarker(text, lineStart + CountBlanks(text[lineStart..index]), out var contentStart, out _) && contentStart == index + 2;
    }

    /// <summary>Whether a character is a bullet, or would be with a space behind the text.</summary>
    internal static bool IsBullet(ReadOnlySpan<char> text, int index) =>
        (index + 1 == text.Length || text[index + 1] == ' ') && text[..index].TrimEnd(Blanks) is [] or [.., '\n' or '\u2028' or '\u2029'];

    /// <summary>Whether a character is the last sign of a marker that an item could begin with.</summary>
    internal static bool IsMarker(ReadOnlySpan<char> text, int index) => text[index] switch
    {
        '.' or ')' => EndsMarker(text, index),
        '-' or '*' or '+' => index + 1 < text.Length && IsBullet(text, index),
        _ => false,
    };

    internal static bool BeginsWithMarker(ReadOnlySpan<char> line) => line.IndexOfAnyExcept(" \t0123456789") is >= 0 and var sign && IsMarker(line, sign);

    static int CountBlanks(ReadOnlySpan<char> text) => text.IndexOfAnyExcept(Blanks) is >= 0 and var count ? count : text.Length;

    /// <summary>How many spaces would indent a line as far.</summary>
    static int WidthOf(ReadOnlySpan<char> indent)
    {
        var width = 0;
        foreach (var c in indent) width += c == '\t' ? TabWidth - width % TabWidth : 1;
        return width;
    }

    static bool TryParseOrderedMarker(ReadOnlySpan<char> text, int start, out int contentStart, out int number)
    {
        var end = start;
        while (end < text.Length && end - start < MaxDigits && char.IsDigit(text[end])) end++;
        contentStart = end + 2;
        return int.TryParse(text[start..end], NumberStyles.None, CultureInfo.InvariantCulture, out number)
            && end + 1 < text.Length && text[end] is '.' or ')' && text[end + 1] == ' ';
    }

    /// <summary>The start of the first line after the item that is blank or not indented deeper.</summary>
    static int FindEndOfListItem(ReadOnlySpan<char> text, int contentStart, int currentIndent)
    {
        var line = contentStart;
        while (text[line..].IndexOf('\n') is >= 0 and var length)
        {
            line += length + 1;
            if (FindIndent(text[line..]) <= currentIndent) return line;
        }
        return text.Length;
    }

    /// <summary>How far the line is indented that a text begins with; -1 for a blank one, which ends all items above it.</summary>
    internal static int FindIndent(ReadOnlySpan<char> text) => CountBlanks(text) is var blanks && blanks < text.Length && text[blanks] == '\n' ? -1 : WidthOf(text[..blanks]);

    internal static string ParameterOf(int level, int? number) => number is null ? GetLevelString(level) : GetOrderedParam(level, number.Value);

    static string GetLevelString(int level) =>
        level < levelStrings.Length ? levelStrings[level] : level.ToString(CultureInfo.InvariantCulture);

    static string GetOrderedParam(int level, int number)
    {
        orderedParamCache ??= new(64);
        if (orderedParamCache.Count >= MostCachedParameters) orderedParamCache.Clear();
        if (!orderedParamCache.TryGetValue((level, number), out var parameter))
            orderedParamCache[(level, number)] = parameter = string.Create(CultureInfo.InvariantCulture, $"{level},{number}");
        return parameter;
    }
}
