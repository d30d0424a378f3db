namespace Halvane;

public enum MathDelimiters : byte
{
    /// <summary>«&lt;math&gt;…&lt;/math&gt;».</summary>
    Tags,
    /// <summary>«$…$» and «\(…\)».</summary>
    LatexInline,
    /// <summary>«\[…\]», «$$…$$» and the equation environments.</summary>
    LatexDisplay,
}

/// <summary>A range of the rule is a delimiter of a displayed formula, or that formula. An inline formula has no role.</summary>
enum MathRangeRole : byte { Break, Display }

/// <summary>Finds formulas, leaves one placeholder for each, and hands their source to a <see cref="MathModifier"/>.</summary>
[TypeGroup("Tags"), TypeDescription("Parses <math>...</math> or LaTeX math delimiters for MathModifier.")]
public sealed partial class MathParseRule : ParseRule
{
    const string OpenTag = "<math>", CloseTag = "</math>", Dollar = "$", LineBreak = "\u2028";
    const string InlineIdentity = $"{nameof(Halvane)}.{nameof(MathParseRule)}:inline", DisplayIdentity = $"{nameof(Halvane)}.{nameof(MathParseRule)}:display";

    static readonly string[] environments = ["equation", "equation*", "displaymath"];
    static readonly object BreakRole = MathRangeRole.Break, DisplayRole = MathRangeRole.Display;

    [StateProperty(nameof(NotifyChanged))] MathDelimiters delimiters;

    /// <summary>
    /// For what ends a formula, the last part of the text in which there was none. One full of prices or brackets would otherwise be read to its end for each of them.
    /// </summary>
    readonly Dictionary<string, (int Start, int End, int TextLength)> vain = [];

    /// <summary>Where the text went on after the last displayed formula: a line begins there.</summary>
    int lastBreakEnd;

    public override string? Identity => delimiters switch
    {
        MathDelimiters.LatexInline => InlineIdentity,
        MathDelimiters.LatexDisplay => DisplayIdentity,
        _ => base.Identity,
    };

    public override int Priority => 10;
    public override bool CanWrap => true;
    public override string SourceToken => "math";
    public override string MarkupTriggers => delimiters == MathDelimiters.Tags ? "<" : "\\$";
    public override string TypingTriggers => delimiters == MathDelimiters.Tags ? "<>" : "\\$()[]{}";

    public override void Reset()
    {
        lastBreakEnd = 0;
        vain.Clear();
    }

    public override string Apply(string content, string? parameter) => delimiters switch
    {
        MathDelimiters.LatexInline => $@"\({content}\)",
        MathDelimiters.LatexDisplay => $@"\[{content}\]",
        _ => OpenTag + content + CloseTag,
    };

    /// <summary>With dollars rather than backslashes, which an editor takes for escapes; null unless all of it reads back as one formula.</summary>
    public override string? SelfClosing(string? formula)
    {
        if (string.IsNullOrEmpty(formula)) return null;
        var markup = delimiters switch
        {
            MathDelimiters.LatexInline => $"${formula}$",
            MathDelimiters.LatexDisplay => $"$${formula}$$",
            _ => Apply(formula, null),
        };
        Reset();
        return FindWithin(markup, 0)?.Next == markup.Length ? markup : null;
    }

    internal override (ModifierParameters Parameters, object? Payload) Recall(string? parameter) => (
        ModifierParameters.OpaquePrimary(parameter, null),
        delimiters != MathDelimiters.LatexDisplay ? null : string.IsNullOrEmpty(parameter) ? BreakRole : DisplayRole);

    internal override bool BeginsAtBackslash(ReadOnlySpan<char> text, int index) => text[index + 1] is '(' or '[' && FindFormula(text, index) is not null;

    public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
    {
        if (FindFormula(text, index) is not { } match) return index;
        if (delimiters == MathDelimiters.LatexDisplay) return AddDisplay(text, index, match, results);
        results.Add(Formula(index, match.Next, text[match.Start..match.End], null));
        return match.Next;
    }

    /// <summary>Where a formula lies between its delimiters, and where the second of them ends.</summary>
    readonly record struct Match(int Start, int End, int Next);

    Match? FindFormula(ReadOnlySpan<char> text, int index) =>
        FindWithin(Standing is { } standing ? text[..standing.EndBeforeFormula(index, text.Length)] : text, index);

    Match? FindWithin(ReadOnlySpan<char> text, int index) => delimiters switch
    {
        MathDelimiters.LatexInline => MatchInline(text, index) is { } match && !IsHalfTyped(text, index, match.Next) ? match : null,
        MathDelimiters.LatexDisplay => MatchDisplay(text, index),
        _ => MatchTag(text, index),
    };

    Match? MatchTag(ReadOnlySpan<char> text, int index) =>
        text[index..].StartsWith(OpenTag, StringComparison.OrdinalIgnoreCase) ? FindEnd(text, index + OpenTag.Length, CloseTag) : null;

    Match? MatchInline(ReadOnlySpan<char> text, int index) => text[index..] switch
    {
        ['\\', '(', ..] => FindEnd(text, index + 2, @"\)"),
        ['$', not '$' and var first, ..] when !char.IsWhiteSpace(first) => FindEnd(text, index + 1, Dollar),
        _ => null,
    };

    /// <summary>Somebody may be typing «$$x$$», whose last dollar is still to come.</summary>
    bool IsHalfTyped(ReadOnlySpan<char> text, int index, int next) =>
        Standing is { } standing && standing.IsTyped(next - 1) && text[..(index + 1)] is [.., '$', '$'] && standing.IsText(index - 1);

    Match? MatchDisplay(ReadOnlySpan<char> text, int index)
    {
        if (text[index..] is ['\\', '[', ..]) return FindEnd(text, index + 2, @"\]");
        if (text[index..] is ['$', '$', ..]) return FindEnd(text, index + 2, "$$");
        foreach (var name in environments)
            if (IsEnvironment(text, index, "begin", name, out var start)) return FindEnd(text, start, name);
        return null;
    }

    /// <param name="text">The text.</param>
    /// <param name="start">Where the formula starts.</param>
    /// <param name="close">What ends it, or the name of its environment.</param>
    Match? FindEnd(ReadOnlySpan<char> text, int start, string close)
    {
        if (vain.TryGetValue(close, out var part) && part.TextLength == text.Length && part.Start <= start && start < part.End) return null;
        var i = start;
        for (; i < text.Length && !(close == Dollar && IsBeyondInline(text, i)); i = close == CloseTag ? i + 1 : Next(text, i))
            if (IsEnd(text, i, close, out var next)) return new(start, i, next);
        vain[close] = (start, i, text.Length);
        return null;
    }

    /// <summary>A dollar after a space or before a digit is that of a price.</summary>
    static bool IsEnd(ReadOnlySpan<char> text, int index, string close, out int next)
    {
        if (char.IsLetter(close[0])) return IsEnvironment(text, index, "end", close, out next);
        next = index + close.Length;
        return text[index..].StartsWith(close, StringComparison.OrdinalIgnoreCase)
            && (close != Dollar || !char.IsWhiteSpace(text[index - 1]) && !(next < text.Length && char.IsDigit(text[next])));
    }

    /// <summary>No formula in a line outlasts its paragraph, or goes on where the next one begins.</summary>
    static bool IsBeyondInline(ReadOnlySpan<char> text, int index) => text[index..] switch
    {
        ['\n', ..] => text[LatexSyntax.SkipSpaces(text, index + 1)..] is ['\n' or '\r', ..],
        ['$', var next, ..] => char.IsWhiteSpace(text[index - 1]) && !char.IsWhiteSpace(next) && !char.IsDigit(next),
        _ => false,
    };

    static bool IsEnvironment(ReadOnlySpan<char> text, int index, string command, string name, out int next)
    {
        if (!LatexSyntax.IsCommand(text, index, command, out next)) return false;
        var start = LatexSyntax.SkipWhitespace(text, next);
        next = start + name.Length + 2;
        return next <= text.Length && text[start] == '{' && text[next - 1] == '}' && text[(start + 1)..].StartsWith(name);
    }

    /// <summary>A backslash takes the next character with it.</summary>
    static int Next(ReadOnlySpan<char> text, int index) => index + (text[index] == '\\' ? 2 : 1);

    /// <summary>Gives the formula a line of its own, with no more breaks than that needs.</summary>
    int AddDisplay(ReadOnlySpan<char> text, int index, Match match, PooledList<ParsedRange> results)
    {
        var indent = index;
        while (indent > lastBreakEnd && text[indent - 1] is ' ' or '\t') indent--;
        var breaksBefore = indent > lastBreakEnd && text[indent - 1] is not ('\n' or '\r' or '\u2028' or '\u2029');
        var (start, after) = (breaksBefore ? index : indent, AfterDisplay(text, match.Next));
        var breaksAfter = after < text.Length && text[after] is not ('\n' or '\r' or '\u2028' or '\u2029');

        var formula = text[match.Start..match.End].Trim();
        if (formula.IsEmpty) results.Add(Delimiter(start, after, breaksBefore || breaksAfter));
        else
        {
            results.Add(Delimiter(start, match.Start, breaksBefore, BlockEdge.FormulaStart));
            results.Add(Formula(match.Start, match.End, formula, DisplayRole));
            results.Add(Delimiter(match.End, after, breaksAfter, BlockEdge.FormulaEnd));
        }
        return lastBreakEnd = after;
    }

    /// <summary>Past the spaces, and past a «\\» with all that belongs to it: the line ends here anyway.</summary>
    int AfterDisplay(ReadOnlySpan<char> text, int index)
    {
        index = LatexSyntax.SkipSpaces(text, index, Standing);
        if (!text[index..].StartsWith(@"\\")) return index;
        index = SkipOptional(text, index + (text[index..].StartsWith(@"\\*") ? 3 : 2));
        var lineEnd = text[index..] switch { ['\r', '\n', ..] => 2, ['\r' or '\n', ..] => 1, _ => 0 };
        return lineEnd == 0 ? index : SkipOptional(text, index + lineEnd);
    }

    static int SkipOptional(ReadOnlySpan<char> text, int index) =>
        LatexSyntax.SkipSpaces(text, LatexSyntax.TryReadOptional(text, index, out _, out _, out var next) ? next : index);

    static ParsedRange Formula(int start, int end, ReadOnlySpan<char> formula, object? role) =>
        ParsedRange.SelfClosing(start, end, UnicodeData.ObjectReplacementCharacterString, formula.ToString()) with
        {
            parameterMode = ModifierParameterMode.OpaquePrimary, payload = role,
        };

    static ParsedRange Delimiter(int start, int end, bool breaks, BlockEdge edge = BlockEdge.None) =>
        ParsedRange.SelfClosing(start, end, breaks ? LineBreak : "") with { payload = BreakRole, edge = edge };
}
