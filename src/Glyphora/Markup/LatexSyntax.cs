/*
 * Finds commands, groups, options and lengths in LaTeX text by plain scanning, without any state
 * between calls. Positions are UTF-16 indices, except in the ranges from FindCommands. The readers
 * of groups and options report where the content starts and ends and where to read on, and
 * FindCommands chains them to collect the arguments of a command. TryParseLength turns a number
 * and a unit into em or a part of the width.
 */
using System.Globalization;

namespace Halvane;

/// <summary>Reads the pieces that LaTeX commands are made of.</summary>
public static partial class LatexSyntax
{
    /// <summary>
    /// Ten points make one em here, and the units below that are based on points go through this
    /// value: an inch is 72.27 points, so 7.227 em.
    /// </summary>
    const float EmPerPoint = 0.1f;
    const float EmPerEx = 0.43f;

    static readonly Dictionary<string, float> emPerUnit = new()
    {
        ["em"] = 1,
        ["ex"] = EmPerEx,
        ["pt"] = EmPerPoint,
        ["in"] = 72.27f * EmPerPoint,
        ["sp"] = EmPerPoint / 65536,
        ["bp"] = 72.27f / 72 * EmPerPoint,
        ["pc"] = 12 * EmPerPoint,
        ["dd"] = 1238f / 1157 * EmPerPoint,
        ["cc"] = 12 * 1238f / 1157 * EmPerPoint,
        ["mu"] = 1f / 18,
        ["mm"] = 72.27f / 25.4f * EmPerPoint,
        ["cm"] = 72.27f / 2.54f * EmPerPoint,
    };

    /// <summary>
    /// Finds a unit by a span, without making a string of it. It has to stay below emPerUnit,
    /// because static fields are initialized in the order of the text.
    /// </summary>
    static readonly Dictionary<string, float>.AlternateLookup<ReadOnlySpan<char>> emPerUnitName = emPerUnit.GetAlternateLookup<ReadOnlySpan<char>>();

    public static bool IsLetter(char c) => char.IsAsciiLetter(c);

    public static int SkipSpaces(ReadOnlySpan<char> text, int index)
    {
        while (index < text.Length && text[index] is ' ' or '\t') index++;
        return index;
    }

    /// <summary>Skips the spaces behind a block. In front of a word, those stay that were there before somebody typed the block: the caret stands before them.</summary>
    internal static int SkipSpaces(ReadOnlySpan<char> text, int index, StandingMarkup? standing)
    {
        var end = SkipSpaces(text, index);
        // At the end of the text or of a line no word follows, so the spaces are skipped.
        // Otherwise the result is the first space that stood there before, or the word itself if
        // none did.
        if (standing is null || end == text.Length || text[end] is '\n' or '\r') return end;
        while (index < end && !standing.StoodThere(index)) index++;
        return index;
    }

    /// <summary>Skips line ends and comments too.</summary>
    public static int SkipWhitespace(ReadOnlySpan<char> text, int index)
    {
        // For a comment, the index goes to the character before the line end and the loop steps
        // onto that line end, which is skipped like a space. In «%a\n{» it goes from 0 to 1, then
        // 2, and the result is 3.
        for (; index < text.Length; index++)
            if (text[index] == '%') index = EndOfLine(text, index) - 1;
            else if (text[index] is not (' ' or '\t' or '\n' or '\r')) break;
        return index;
    }

    internal static int EndOfLine(ReadOnlySpan<char> text, int index) => text[index..].IndexOf('\n') is >= 0 and var length ? index + length : text.Length;

    /// <summary>The letters after a backslash.</summary>
    public static ReadOnlySpan<char> CommandName(ReadOnlySpan<char> text, int index)
    {
        // Empty without a backslash, and also for a command made of a sign, such as «\%».
        if (index >= text.Length || text[index] != '\\') return default;
        var end = index + 1;
        while (end < text.Length && IsLetter(text[end])) end++;
        return text[(index + 1)..end];
    }

    /// <summary>The text ends in the name of a command, which a letter behind it would belong to.</summary>
    internal static bool EndsInCommand(ReadOnlySpan<char> text)
    {
        var end = text.Length;
        while (end > 0 && IsLetter(text[end - 1])) end--;
        return end < text.Length && end > 0 && text[end - 1] == '\\';
    }

    /// <summary>The commands in a text, with the groups right behind them; places are code points.</summary>
    internal static List<TextRange> FindCommands(ReadOnlySpan<char> text)
    {
        var commands = new List<TextRange>();
        // Two counters run side by side: i in UTF-16 units and position in code points. The body
        // moves both behind the command with its groups, so commands inside those groups get no
        // range of their own.
        for (int i = 0, position = 0; text[i..].IndexOf('\\') is >= 0 and var distance;)
        {
            position += Utf16.CountCodepoints(text.Slice(i, distance));
            var (start, end) = (i + distance, Math.Min(i + distance + 2, text.Length));
            // With a name, options and groups are taken in any order until neither reads.
            // «a\textbf{x}» gives start 1, name length 6 and end 8, then 11 behind the group: a
            // range of 10 code points at 1. Without a name, the command is the backslash and one
            // character.
            if (CommandName(text, start) is { Length: > 0 and var length })
                for (end = start + 1 + length; TryReadOptional(text, end, out _, out _, out var next) || TryReadGroup(text, end, out _, out _, out next);) end = next;
            var count = Utf16.CountCodepoints(text[start..end]);
            commands.Add(new(position, count));
            (i, position) = (end, position + count);
        }
        return commands;
    }

    public static bool IsCommand(ReadOnlySpan<char> text, int index, ReadOnlySpan<char> name, out int end)
    {
        end = index;
        if (name.IsEmpty || index >= text.Length || text[index] != '\\' || !text[(index + 1)..].StartsWith(name)) return false;
        var after = index + 1 + name.Length;
        // A name of letters must end where the command ends: «\quad» isn't found in «\quadx». A
        // name that ends in a sign needs no such test.
        if (IsLetter(name[^1]) && after < text.Length && IsLetter(text[after])) return false;
        end = after;
        return true;
    }

    /// <summary>The brace that closes the group whose content starts here; -1 without one.</summary>
    public static int FindClosingBrace(ReadOnlySpan<char> text, int index)
    {
        // The start has to be behind the opening brace, so depth 0 means its own group. From 1 in
        // «{a{b}c}», the brace at 4 only brings the depth back to 0, and the one at 6 is returned.
        // Whatever follows a backslash is skipped, so «\}» closes nothing.
        var depth = 0;
        for (; index < text.Length; index++)
            switch (text[index])
            {
                case '\\': index++; break;
                case '{': depth++; break;
                case '}' when depth-- == 0: return index;
            }
        return -1;
    }

    /// <summary>A group in braces, after any white space.</summary>
    public static bool TryReadGroup(ReadOnlySpan<char> text, int index, out int contentStart, out int contentEnd, out int next)
    {
        // On failure, the three places are behind the white space, not at index; a caller that
        // wants to stay put must keep its own index.
        contentStart = contentEnd = next = SkipWhitespace(text, index);
        if (next >= text.Length || text[next] != '{' || FindClosingBrace(text, next + 1) is not (>= 0 and var close)) return false;
        (contentStart, contentEnd, next) = (next + 1, close, close + 1);
        return true;
    }

    /// <summary>A group that begins in the text is still open at its end.</summary>
    public static bool EndsInGroup(ReadOnlySpan<char> text)
    {
        var depth = 0;
        for (var i = 0; i < text.Length; i++)
            switch (text[i])
            {
                case '\\': i++; break;
                case '{': depth++; break;
                case '}': depth--; break;
            }
        return depth > 0;
    }

    /// <summary>An argument in brackets on the same line.</summary>
    public static bool TryReadOptional(ReadOnlySpan<char> text, int index, out int contentStart, out int contentEnd, out int next)
    {
        // Unlike TryReadGroup, a failure leaves the places at index, with the spaces not skipped.
        contentStart = contentEnd = next = index;
        var open = SkipSpaces(text, index);
        if (open >= text.Length || text[open] != '[') return false;
        var depth = 0;
        for (var i = open + 1; i < text.Length; i++)
            switch (text[i])
            {
                case '{': depth++; break;
                case '}': depth--; break;
                // An end inside braces belongs to the content: «[a{]}b]» is read up to the last
                // bracket.
                case ']' when depth < 1:
                    (contentStart, contentEnd, next) = (open + 1, i, i + 1);
                    return true;
            }
        return false;
    }

    /// <summary>A number with its unit, or a part of the width as in «.5\textwidth».</summary>
    public static bool TryParseLength(ReadOnlySpan<char> text, out LatexLength length)
    {
        length = default;
        text = text.Trim();
        if (text.IsEmpty) return false;
        var sign = text[0] == '-' ? -1 : 1;
        if (text[0] is '+' or '-') text = text[1..];

        var digits = 0;
        while (digits < text.Length && (char.IsDigit(text[digits]) || text[digits] is '.' or ',')) digits++;
        // Without digits the factor is 1, which only the width commands accept: «-\textwidth» is
        // -1 of the width, while «cm» alone fails.
        var factor = 1f;
        if (digits > 0 && !TryParseNumber(text[..digits], out factor)) return false;

        var unit = text[digits..].Trim();
        // The sign was cut off before the number and is put back here. «-1,5pc» becomes -1 × 1.5 ×
        // 1.2 = -1.8 em.
        if (unit is @"\textwidth" or @"\linewidth" or @"\columnwidth" or @"\hsize") length = new(sign * factor, relative: true);
        else if (digits > 0 && emPerUnitName.TryGetValue(unit, out var em)) length = LatexLength.Em(sign * factor * em);
        else return false;
        return true;
    }

    static bool TryParseNumber(ReadOnlySpan<char> text, out float value)
    {
        Span<char> number = stackalloc char[32];
        value = 0;
        // The comma is replaced in a buffer of 32 characters, so longer numbers are refused.
        // Several separators, as in «1.2.3», pass the scan for digits but fail in the parser.
        if (text.Length > number.Length) return false;
        text.Replace(number, ',', '.');
        return float.TryParse(number[..text.Length], NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out value);
    }

    /// <summary>Notes a problem once.</summary>
    public static void Warn(List<string>? warnings, string problem)
    {
        // Without a list the comparison is null == false, which isn't true, so nothing happens.
        if (warnings?.Contains(problem) == false) warnings.Add(problem);
    }
}
