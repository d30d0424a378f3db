namespace Halvane;

partial class AttributeParser
{
    const int AsciiCount = 128;

    readonly MarkupRules rules = new();
    readonly Dictionary<ParseRule, BaseModifier?> ruleToModifier = [];

    /// <summary>Rules that find ranges in plain text: they also work where a text comes without markup.</summary>
    readonly MarkupRules derivedRules = new();
    readonly Dictionary<ParseRule, BaseModifier> derivedModifiers = [];

    readonly bool[] literalEscapeTable = new bool[AsciiCount];
    readonly Dictionary<char, (string Text, string Escaped)> literalEscapeText = [];
    ParseRule? literalEscapeRule;

    /// <summary>Any markup may be meant as text: where the styles have no rule for that, this is it.</summary>
    BackslashEscapeRule? ownEscapeRule;
    string? markupTriggers = "", inlineMarkupTriggers = "", typingTriggers = "", inlineTypingTriggers = "", scanTriggers = "";
    int rulesRevision;

    /// <summary>The styles may have other rules, or a rule finds something else.</summary>
    bool rulesDirty, ruleChanged;

    /// <summary>What the rules were prepared for.</summary>
    (ParseRule, BaseModifier?)[] preparedRules = [];

    /// <summary>Null when any character can begin markup, as for <see cref="TypingTriggers"/>.</summary>
    public string? MarkupTriggers => Prepared.markupTriggers;
    public string? TypingTriggers => Prepared.typingTriggers;
    internal string? InlineTypingTriggers => Prepared.inlineTypingTriggers;
    public string? ScanTriggers => Prepared.scanTriggers;

    /// <summary>Of the markup triggers above ASCII, those that may need an escape; null when any character can begin markup.</summary>
    public string? NonAsciiLiteralEscapeTriggers => MarkupTriggers is { } triggers ? string.Concat(triggers.Where(c => c >= AsciiCount)) : null;

    /// <summary>Which ASCII characters must be escaped to be plain text.</summary>
    public ReadOnlySpan<bool> LiteralEscapeTable => Prepared.literalEscapeTable;

    /// <summary>Whether a character can begin markup only at the start of a line, as the "-" of a list item: within one it needs no escape.</summary>
    internal bool BeginsOnlyLines(char c) => Prepared.inlineMarkupTriggers?.Contains(c) == false && markupTriggers!.Contains(c);

    /// <summary>Counts how often markup came to mean something else; 0 as long as nothing is markup. Styles that come and go at places of their own don't count.</summary>
    public int RulesRevision => Prepared.rulesRevision;

    public ParseRule? LiteralEscapeRule() => Prepared.literalEscapeRule;

    /// <summary>What makes links of bare addresses; null where they are text.</summary>
    internal BaseModifier? AddressModifier => Prepared.derivedModifiers.FirstOrDefault(static pair => pair.Key is RawUrlParseRule).Value;

    /// <summary>Some rule finds ranges in plain text, as addresses and names.</summary>
    internal bool HasDerivedRules => Prepared.derivedModifiers.Count > 0;

    /// <summary>Where something would begin in plain text if nothing stood before it, the place of the character that makes it that; or else -1.</summary>
    internal int FindFalseStart(ReadOnlySpan<char> text, int index)
    {
        if (index == 0 || text[index] <= ' ' || !char.IsLetterOrDigit(text[index - 1]) && text[index - 1] != '_') return -1;
        var (found, sign) = (new PooledList<ParsedRange>(1), -1);
        foreach (var rule in Prepared.derivedModifiers.Keys)
        {
            if (rule is not (RawUrlParseRule or TriggerWordParseRule) || rule.TryMatch(text, index, found) > index || rule.TryMatch(text[index..], 0, found) == 0) continue;
            sign = rule is RawUrlParseRule ? index + text[index..].IndexOfAny(':', '.') : index;
        }
        found.Return();
        return sign;
    }

    /// <summary>Widens a range of a text to the whole of the names in it: behind the markup of a style, none goes on.</summary>
    internal (int Start, int End) WithWholeNames(ReadOnlySpan<char> text, int start, int end)
    {
        var (first, last, found) = (start, end, new PooledList<ParsedRange>(1));
        foreach (var rule in Prepared.derivedModifiers.Keys)
        {
            if (rule is not TriggerWordParseRule) continue;
            var next = start;
            while (next > 0 && !char.IsWhiteSpace(text[next - 1])) next--;
            while (next < end)
            {
                var (place, behind) = (next, rule.TryMatch(text, next, found));
                if (behind > place && behind > start) (first, last) = (Math.Min(first, place), Math.Max(last, behind));
                next = Math.Max(behind, place + 1);
            }
        }
        found.Return();
        return (first, last);
    }

    /// <summary>A rule that can write markup for such a modifier, with its own one.</summary>
    internal (ParseRule Rule, BaseModifier Modifier)? FindWrapRule(BaseModifier modifier)
    {
        foreach (var (rule, other) in Prepared.ruleToModifier)
            if (rule.CanWrap && other is not null && other.MatchesStyle(modifier)) return (rule, other);
        return null;
    }

    /// <summary>The characters that make text of those behind them, as code points and in UTF-16.</summary>
    internal List<(int Position, int Index)> FindEscapes(ReadOnlySpan<char> text)
    {
        var found = new List<(int, int)>();
        if (LiteralEscapeRule() is not { } escape) return found;
        foreach (var rule in rules.Rules)
        {
            rule.Reset();
            rule.Standing = null;
        }
        for (int i = 0, position = 0; i + 1 < text.Length; i += Utf16.SizeAt(text, i), position++)
            if (text[i] == escape.EscapePrefix && escape.IsEscapable(text[i + 1]) && IsEscape(escape, text, i)) found.Add((position, i));
        return found;
    }

    bool IsEscape(ParseRule escape, ReadOnlySpan<char> text, int index)
    {
        if (escape is not BackslashEscapeRule { OnlyBeforeMarkup: var isOwn }) return true;
        foreach (var rule in rules.Rules)
            if (rule.BeginsAtBackslash(text, index)) return false;
        return !isOwn || rules.StandsBeforeMarkup(text, index);
    }

    /// <summary>Some rule takes what is in its markup for text.</summary>
    internal bool ProtectsContent => Prepared.ruleToModifier.Keys.Any(static rule => rule.ProtectsContent);

    internal bool HasCode => Prepared.ruleToModifier.Keys.Any(static rule => CompositeParseRule.FindLeaf<CodeSpanRule>(rule) is not null);

    /// <summary>Whether markup could begin in a part of a text and end in what stands above or below it, or the other way round.</summary>
    internal bool CanReach(ReadOnlySpan<char> part, ReadOnlySpan<char> above, ReadOnlySpan<char> below)
    {
        foreach (var rule in Prepared.rules.Rules)
            if (rule.FarTriggers is not { } triggers || part.ContainsAny(triggers) && (above.ContainsAny(triggers) || below.ContainsAny(triggers))) return true;
        return false;
    }

    /// <inheritdoc cref="ParseRule.FindOwnBackslashes"/>
    internal List<(int Start, int End)> FindOwnBackslashes(ReadOnlySpan<char> text)
    {
        var parts = new List<(int Start, int End)>();
        foreach (var rule in Prepared.rules.Rules) rule.FindOwnBackslashes(text, parts);
        return parts;
    }

    /// <inheritdoc cref="ParseRule.IsTagAt"/>
    internal bool IsTagAt(ReadOnlySpan<char> text, int index)
    {
        foreach (var rule in Prepared.rules.Rules)
            if (rule.IsTagAt(text, index)) return true;
        return false;
    }

    /// <summary>A character as a string, plain and escaped.</summary>
    public (string Text, string Escaped) GetLiteralEscape(char c)
    {
        var rule = LiteralEscapeRule();
        // In LaTeX, two backslashes begin another line.
        if (c == '\\' && rule is LatexTextRule) return (@"\", TabularParseRule.Backslash);
        if (!literalEscapeText.TryGetValue(c, out var escape)) literalEscapeText[c] = escape = (c.ToString(), $"{rule?.EscapePrefix ?? '\0'}{c}");
        return escape;
    }

    AttributeParser Prepared
    {
        get
        {
            if (rulesDirty) PrepareRules();
            return this;
        }
    }

    void PrepareRules()
    {
        rulesDirty = false;
        (ParseRule, BaseModifier?)[] current = [.. from style in registrations where style.Rule is not null select (style.Rule, style.Modifier)];
        if (!ruleChanged && current.SequenceEqual(preparedRules)) return;
        (preparedRules, ruleChanged) = (current, false);

        ruleToModifier.Clear();
        derivedModifiers.Clear();
        var all = new List<ParseRule>();
        foreach (var (rule, modifier) in current)
        {
            all.Add(rule);
            ruleToModifier[rule] = modifier;
            if (modifier is not null) AddDerivedRules(rule, modifier);
        }
        if (!all.Exists(static rule => rule.ProvidesLiteralEscape) && ParseRule.MarkupTriggerUnion(all) != "")
            all.Add(ownEscapeRule ??= new() { OnlyBeforeMarkup = true });
        rules.Prepare(all);
        derivedRules.Prepare(derivedModifiers.Keys);

        markupTriggers = ParseRule.MarkupTriggerUnion(all);
        inlineMarkupTriggers = ParseRule.TriggerUnion(all, static rule => rule.InlineMarkupTriggers);
        typingTriggers = ParseRule.TypingTriggerUnion(all);
        inlineTypingTriggers = ParseRule.TriggerUnion(all, static rule => rule.InlineTypingTriggers);
        scanTriggers = ParseRule.ScanTriggerUnion(all);
        literalEscapeRule = all.Find(static rule => rule.ProvidesLiteralEscape);
        for (var c = '\0'; c < AsciiCount; c++)
            literalEscapeTable[c] = literalEscapeRule is { } escape
                && (c == escape.EscapePrefix || (markupTriggers?.Contains(c) ?? true) && escape.IsEscapable(c));
        literalEscapeText.Clear();
        rulesRevision++;
    }

    void AddDerivedRules(RangeSource? source, BaseModifier modifier)
    {
        if (source is CompositeParseRule composite)
            foreach (var nested in composite.Children) AddDerivedRules(nested, modifier);
        else if (source is ParseRule { MarkupTriggers: "" } rule) derivedModifiers.TryAdd(rule, modifier);
    }
}
