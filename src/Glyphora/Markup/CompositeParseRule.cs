namespace Halvane;

/// <summary>Several kinds of markup for one modifier. The rules are asked in their order, whatever their priorities.</summary>
public sealed partial class CompositeParseRule : ParseRule
{
    [StateList(nameof(NotifyStructureChanged), Owned = true, Validator = nameof(ValidateRulesMutation))]
    TypedList<ParseRule>? rules = new();

    /// <summary>None: it equals no other rule.</summary>
    public override string? Identity => null;
    public override IReadOnlyList<RangeSource?> Children => Nested;

    public override int Priority => Nested.OfType<ParseRule>().Select(rule => rule.Priority).DefaultIfEmpty().Max();
    public override char EscapePrefix => EscapeRule?.EscapePrefix ?? '\0';
    public override bool IsEscapable(char c) => EscapeRule?.IsEscapable(c) ?? false;
    public override bool CanWrap => Nested.Any(rule => rule is { CanWrap: true });
    public override bool ProtectsContent => Nested.FirstOrDefault(rule => rule is { CanWrap: true }) is { ProtectsContent: true };
    public override string? SourceToken => Nested.Select(rule => rule?.SourceToken).FirstOrDefault(token => token is not null);
    public override string? MarkupTriggers => MarkupTriggerUnion(Nested);
    internal override string? InlineMarkupTriggers => TriggerUnion(Nested, static rule => rule.InlineMarkupTriggers);
    internal override string? FarTriggers => TriggerUnion(Nested, static rule => rule.FarTriggers);
    public override string? TypingTriggers => TypingTriggerUnion(Nested);
    internal override string? InlineTypingTriggers => TriggerUnion(Nested, static rule => rule.InlineTypingTriggers);
    public override string? ScanTriggers => ScanTriggerUnion(Nested);

    IReadOnlyList<ParseRule?> Nested => rules ?? (IReadOnlyList<ParseRule>)[];
    ParseRule? EscapeRule => Nested.FirstOrDefault(rule => rule is { ProvidesLiteralEscape: true });

    public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
    {
        var nested = Nested;
        for (var i = 0; i < nested.Count; i++)
        {
            if (nested[i] is not { } rule) continue;
            var before = results.Count;
            var next = rule.TryMatch(text, index, results);
            if (next <= index) continue;
            StampSource(rule, results, before);
            return next;
        }
        return index;
    }

    public override void Finalize(ReadOnlySpan<char> text, PooledList<ParsedRange> results)
    {
        foreach (var rule in Nested)
        {
            var before = results.Count;
            rule?.Finalize(text, results);
            if (rule is not null) StampSource(rule, results, before);
        }
    }

    public override void PostParse(ReadOnlySpan<char> cleanText, PooledList<ParsedRange> results)
    {
        foreach (var rule in Nested) rule?.PostParse(cleanText, results);
    }

    internal override StandingMarkup? Standing
    {
        set
        {
            foreach (var rule in Nested) rule?.Standing = value;
        }
    }

    internal override MarkupRules? Walk
    {
        set
        {
            foreach (var rule in Nested) rule?.Walk = value;
        }
    }

    internal override int? UndividedFrom => Nested.Min(rule => rule?.UndividedFrom);

    internal override string Reopen(ReadOnlySpan<char> text)
    {
        var markup = "";
        foreach (var rule in Nested) markup += rule?.Reopen(text);
        return markup;
    }

    internal override string Continuation => string.Concat(Nested.Select(rule => rule?.Continuation));

    internal override bool JoinsLines => Nested.Any(rule => rule is { JoinsLines: true });
    internal override bool BreaksAtBackslashes => Nested.Any(rule => rule is { BreaksAtBackslashes: true });

    internal override bool BeginsAtBackslash(ReadOnlySpan<char> text, int index)
    {
        foreach (var rule in Nested)
            if (rule?.BeginsAtBackslash(text, index) == true) return true;
        return false;
    }

    internal override void FindOwnBackslashes(ReadOnlySpan<char> text, List<(int Start, int End)> parts)
    {
        foreach (var rule in Nested) rule?.FindOwnBackslashes(text, parts);
    }

    internal override bool IsKeptOffAt(ReadOnlySpan<char> text, int backslash)
    {
        foreach (var rule in Nested)
            if (rule?.IsKeptOffAt(text, backslash) == true) return true;
        return false;
    }

    internal override bool IsTagAt(ReadOnlySpan<char> text, int index)
    {
        foreach (var rule in Nested)
            if (rule?.IsTagAt(text, index) == true) return true;
        return false;
    }

    internal override int EndBeforeMarker(ReadOnlySpan<char> text, int start, int end)
    {
        foreach (var rule in Nested) end = rule?.EndBeforeMarker(text, start, end) ?? end;
        return end;
    }

    public override void Reset()
    {
        foreach (var rule in Nested) rule?.Reset();
    }

    public override string? Apply(string content, string? parameter) =>
        Nested.Select(rule => rule?.Apply(content, parameter)).FirstOrDefault(markup => markup is not null);

    /// <summary>The first rule of a type in a tree of rules.</summary>
    public static T? FindLeaf<T>(ParseRule? root) where T : ParseRule =>
        root as T ?? (root as CompositeParseRule)?.Nested.Select(FindLeaf<T>).FirstOrDefault(found => found is not null);

    /// <summary>The rule that writes the markup of another one, which may consist of several.</summary>
    internal static ParseRule? WriterOf(ParseRule? rule, string? parameter) =>
        rule is CompositeParseRule composite ? WriterOf(composite.Nested.FirstOrDefault(nested => nested?.Apply("", parameter) is not null), parameter) : rule;

    /// <summary>Of nested composites, the innermost rule has already signed.</summary>
    static void StampSource(ParseRule rule, PooledList<ParsedRange> results, int from)
    {
        for (var i = from; i < results.Count; i++) results[i].sourceRule ??= rule;
    }

    void ValidateRulesMutation(in StateListMutation<ParseRule> edit)
    {
        if (edit.Contains(this)) throw new InvalidOperationException("A CompositeParseRule cannot contain itself.");
        ValidateGraphs(edit);
    }
}
