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
    const string OpenTag = "<math>", CloseTag = "</math>", LineBreak = "\u2028";
    const string InlineIdentity = $"{nameof(Halvane)}.{nameof(MathParseRule)}:inline", DisplayIdentity = $"{nameof(Halvane)}.{nameof(MathParseRule)}:display";

    static readonly object BreakRole = MathRangeRole.Break, DisplayRole = MathRangeRole.Display;

    [StateProperty(nameof(NotifyChanged))] MathDelimiters delimiters;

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

    public override void Reset() => lastBreakEnd = 0;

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
        FindWithin(Standing is { } standing ? text[..standing.EndOfFormula(index, text.Length)] : text, index);

    Match? FindWithin(ReadOnlySpan<char> text, int index) => delimiters switch
    {
        MathDelimiters.LatexInline => MatchInline(text, index) is { } match && !IsHalfTyped(text, index, match.Next) ? match : null,
        MathDelimiters.LatexDisplay => MatchDisplay(text, index),
        _ => MatchTag(text, index),
    };

    static Match? MatchTag(ReadOnlySpan<char> text, int index)
    {
        if (!text[index..].StartsWith(OpenTag, StringComparison.OrdinalIgnoreCase)) return null;
        var start = index + OpenTag.Length;
        var length = text[start..].IndexOf(CloseTag, StringComparison.OrdinalIgnoreCase);
        return length < 0 ? null : new(start, start + length, start + length + CloseTag.Length);
    }

    static Match? MatchInline(ReadOnlySpan<char> text, int index) => text[index..] switch
    {
        ['\\', '(', ..] => FindClose(text, index + 2, @"\)"),
        ['$', not '$' and var first, ..] when !char.IsWhiteSpace(first) => FindInlineDollar(text, index + 1),
        _ => null,
    };

    /// <summary>Somebody may be typing «$$x$$», whose last dollar is still to come.</summary>
    bool IsHalfTyped(ReadOnlySpan<char> text, int index, int next) =>
        Standing is { } standing && standing.IsTyped(next - 1) && text[..(index + 1)] is [.., '$', '$'] && standing.IsText(index - 1);

    static Match? MatchDisplay(ReadOnlySpan<char> text, int index) => text[index..] switch
    {
        ['\\', '[', ..] => FindClose(text, index + 2, @"\]"),
        ['$', '$', ..] => FindClose(text, index + 2, "$$"),
        _ => MatchEnvironment(text, index),
    };

    /// <summary>A dollar after a space or before a digit is that of a price. No formula outlasts its paragraph, or goes on where the next one begins.</summary>
    static Match? FindInlineDollar(ReadOnlySpan<char> text, int start)
    {
        for (var i = start; i < text.Length; i = Next(text, i))
        {
            if (text[i] == '\n' && text[LatexSyntax.SkipSpaces(text, i + 1)..] is ['\n' or '\r', ..]) break;
            if (text[i] != '$' || i + 1 < text.Length && char.IsDigit(text[i + 1])) continue;
            if (!char.IsWhiteSpace(text[i - 1])) return new(start, i, i + 1);
            if (i + 1 < text.Length && !char.IsWhiteSpace(text[i + 1])) break;
        }
        return null;
    }

    static Match? FindClose(ReadOnlySpan<char> text, int start, string close)
    {
        for (var i = start; i < text.Length; i = Next(text, i))
            if (text[i..].StartsWith(close)) return new(start, i, i + close.Length);
        return null;
    }

    static Match? MatchEnvironment(ReadOnlySpan<char> text, int index)
    {
        var name = EnvironmentName(text, index, "begin", out var start);
        if (name is not ("equation" or "equation*" or "displaymath")) return null;
        for (var i = start; i < text.Length; i = Next(text, i))
            if (EnvironmentName(text, i, "end", out var next).SequenceEqual(name)) return new(start, i, next);
        return null;
    }

    /// <summary>Empty unless the command stands there.</summary>
    static ReadOnlySpan<char> EnvironmentName(ReadOnlySpan<char> text, int index, string command, out int next) =>
        LatexSyntax.IsCommand(text, index, command, out next) && LatexSyntax.TryReadGroup(text, next, out var start, out var end, out next) ? text[start..end] : [];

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
