/*
 * Replaces short pieces of LaTeX text with the characters they stand for. TryMatch compares the
 * text at one position with fixed signs and hands other commands to MatchWord, which knows the
 * line break commands and a table of names. A match becomes one self-closing range with the
 * inserted text, and the result is the place behind it; without a match the index comes back
 * unchanged. Options in brackets are looked up in a LatexGroups that keeps its pairs between
 * calls, so Reset has to come before another text.
 */
namespace Halvane;

/// <summary>LaTeX line breaks, escapes, ties, dashes, quotation marks and named characters.</summary>
public sealed class LatexTextRule : ParseRule
{
    const string LineBreak = "\u2028";

    static readonly Dictionary<string, string> namedCharacters = new()
    {
        ["ldots"] = "…", ["dots"] = "…", ["textellipsis"] = "…", ["textbackslash"] = "\\", ["textendash"] = "–", ["textemdash"] = "—",
        ["textdegree"] = "°", ["quad"] = "\u2003", ["qquad"] = "\u2003\u2003", ["S"] = "§", ["P"] = "¶", ["copyright"] = "©",
        ["textregistered"] = "®", ["texttrademark"] = "™", ["LaTeX"] = "LaTeX", ["TeX"] = "TeX",
    };

    /// <summary>
    /// Has to stay below namedCharacters, which must exist when this lookup is made.
    /// </summary>
    static readonly Dictionary<string, string>.AlternateLookup<ReadOnlySpan<char>> namedCharacter = namedCharacters.GetAlternateLookup<ReadOnlySpan<char>>();

    readonly LatexGroups groups = new();

    public override int Priority => 20;
    public override bool IsStandalone => true;
    public override char EscapePrefix => '\\';
    /// <summary>
    /// These signs have an arm in TryMatch that inserts the sign itself; the two lists have to
    /// agree.
    /// </summary>
    public override bool IsEscapable(char c) => c is '#' or '$' or '%' or '&' or '_' or '{' or '}';
    public override string MarkupTriggers => "\\~-`'";
    internal override string FarTriggers => "";
    public override string TypingTriggers => "\\~-`'";

    public override void Reset() => groups.Reset();

    public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
    {
        var rest = text[index..];
        // The arms are tried from top to bottom: three hyphens come before two, and the general
        // backslash comes after the fixed signs, since it would take them all.
        var (length, inserted) = rest switch
        {
            ['~', ..] => (1, "\u00A0"),
            ['`', '`', ..] => (2, "“"),
            ['\'', '\'', ..] => (2, "”"),
            ['-', '-', '-', ..] => (3, "—"),
            ['-', '-', ..] => (2, "–"),
            ['\\', ' ', ..] => (2, " "),
            ['\\', ',', ..] => (2, "\u2009"),
            ['\\', '-', ..] => (2, "\u00AD"),
            ['\\', '/' or '@', ..] => (2, ""),
            ['\\', '\\', ..] => (SkipBreakOptions(text, index + 2) - index, LineBreak),
            ['\\', '#', ..] => (2, "#"),
            ['\\', '$', ..] => (2, "$"),
            ['\\', '%', ..] => (2, "%"),
            ['\\', '&', ..] => (2, "&"),
            ['\\', '_', ..] => (2, "_"),
            ['\\', '{', ..] => (2, "{"),
            ['\\', '}', ..] => (2, "}"),
            ['\\', ..] => MatchWord(text, index),
            _ => (0, ""),
        };
        // The length decides, not the inserted text: «\/» and «\@» insert nothing but still have
        // to vanish from the text.
        if (length > 0) results.Add(ParsedRange.SelfClosing(index, index + length, inserted));
        return index + length;
    }

    (int Length, string Inserted) MatchWord(ReadOnlySpan<char> text, int index)
    {
        var name = LatexSyntax.CommandName(text, index);
        var end = index + 1 + name.Length;
        if (name is "newline") return (SkipLineEnd(text, end) - index, LineBreak);
        if (name is "linebreak")
        {
            // Without an option, end comes back as it was.
            groups.TryReadOptional(text, end, out _, out _, out end);
            return (SkipLineEnd(text, end) - index, LineBreak);
        }
        // An unknown command, or a backslash without a name, has length 0 and so counts as no
        // match.
        if (!namedCharacter.TryGetValue(name, out var inserted)) return (0, "");
        end = LatexSyntax.SkipSpaces(text, end);
        // The spaces behind a name belong to it, and so does an empty group after them: «\quad{}»
        // has length 7, and so has «\quad  x».
        return ((text[end..].StartsWith("{}") ? end + 2 : end) - index, inserted);
    }

    /// <summary>After two backslashes: a star and the extra space, which isn't used.</summary>
    int SkipBreakOptions(ReadOnlySpan<char> text, int index)
    {
        index = SkipLineEnd(text, index);
        if (index < text.Length && text[index] == '*') index = SkipLineEnd(text, index + 1);
        // A bracket that LatexGroups takes for a link stays in the text. For «a\\[2pt]», reading
        // starts at 3 and ends at 8, so the match is 7 long.
        groups.TryReadOptional(text, index, out _, out _, out index);
        return SkipLineEnd(text, index);
    }

    /// <summary>Spaces, at most one line end, and the indentation after it.</summary>
    static int SkipLineEnd(ReadOnlySpan<char> text, int index)
    {
        index = LatexSyntax.SkipSpaces(text, index);
        if (index == text.Length || text[index] is not ('\n' or '\r')) return index;
        // A carriage return with its line feed counts as one line end.
        index += UnicodeData.IsCrlfAt(text, index) ? 2 : 1;
        return LatexSyntax.SkipSpaces(text, index);
    }
}
