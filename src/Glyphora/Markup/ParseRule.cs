namespace Halvane;

/// <summary>
/// Finds ranges in a text by one kind of markup. For each text the parser calls <see cref="Reset"/>, then <see cref="TryMatch"/> from
/// left to right, <see cref="Finalize"/> at the end, and <see cref="PostParse"/> with the text as it is shown.
/// </summary>
public abstract class ParseRule : RangeSource
{
    public enum TriggerKind : byte { Markup, Scan, Typing }

    /// <summary>At one place the rule with the highest priority is asked first.</summary>
    public virtual int Priority => 0;

    /// <summary>Written before a character, it makes that one plain text; '\0' when the rule has no such thing.</summary>
    public virtual char EscapePrefix => '\0';
    public bool ProvidesLiteralEscape => EscapePrefix != '\0';
    public virtual bool IsEscapable(char c) => false;

    /// <summary>The rule can write its markup around a text.</summary>
    public virtual bool CanWrap => false;

    /// <summary>The rule has its effect without a modifier.</summary>
    public virtual bool IsStandalone => false;

    /// <summary>Nothing inside the markup is other markup.</summary>
    public virtual bool ProtectsContent => false;

    /// <summary>Names the syntax in the clipboard, so that pasting can write the markup again.</summary>
    public virtual string? SourceToken => null;

    /// <summary>The characters that can begin the markup: null for any, empty when the rule finds ranges in plain text.</summary>
    public virtual string? MarkupTriggers => null;

    /// <summary>Those of them that can do so not only where a line begins.</summary>
    internal virtual string? InlineMarkupTriggers => MarkupTriggers;

    /// <summary>The characters of which one is in each end of markup that can begin in one line and end in another; null for any, empty for markup that can't.</summary>
    internal virtual string? FarTriggers => InlineMarkupTriggers;

    /// <summary>The characters whose typing can begin or complete the markup; null for any.</summary>
    public virtual string? TypingTriggers => null;

    /// <summary>Those of them that do so behind a word, too, and not only where a line begins.</summary>
    internal virtual string? InlineTypingTriggers => TypingTriggers;

    /// <summary>The characters at which the rule wants to be asked; null for all. A rule that finds ranges in plain text is quicker if it names some.</summary>
    public virtual string? ScanTriggers => MarkupTriggers is "" ? null : MarkupTriggers;

    /// <summary>
    /// Adds what ends here to the results and returns where the walk goes on. No place after the index means no match.
    /// </summary>
    public abstract int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results);

    /// <summary>Adds what is still open at the end of the text.</summary>
    public virtual void Finalize(ReadOnlySpan<char> text, PooledList<ParsedRange> results) { }

    /// <summary>Adds ranges of the text without its markup.</summary>
    public virtual void PostParse(ReadOnlySpan<char> cleanText, PooledList<ParsedRange> results) { }

    /// <summary>The markup was closed by its own end, not by that of the text.</summary>
    public virtual bool IsCompleteMatch(in ParsedRange range) => range.IsSelfClosing || range.closeStart < range.closeEnd || range.closeStart < 0;

    /// <summary>Forgets what is open.</summary>
    public virtual void Reset() { }

    /// <summary>What the text has already where more is being typed; null for a text that is read as it is. Set for each text.</summary>
    internal virtual StandingMarkup? Standing { get; set; }

    /// <summary>The walk that the rule takes part in.</summary>
    internal virtual MarkupRules? Walk { get; set; }

    /// <summary>Where something open begins that can't go on in another text, as markup can; null for nothing.</summary>
    internal virtual int? UndividedFrom => null;

    /// <summary>What has to stand before the rest of that where it is too long to be read as a whole.</summary>
    internal virtual string Reopen(ReadOnlySpan<char> text) => "";

    /// <summary>Line ends of the text end no lines at the place that the walk has reached.</summary>
    internal virtual bool JoinsLines => false;

    /// <summary>Two backslashes break a line at that place, and are no escape.</summary>
    internal virtual bool BreaksAtBackslashes => false;

    /// <summary>A backslash begins markup of this rule, and is no escape of what follows it.</summary>
    internal virtual bool BeginsAtBackslash(ReadOnlySpan<char> text, int index) => false;

    /// <summary>Adds the parts of a typed text that are markup of this rule now that they are whole, and in which backslashes are never escapes of text.</summary>
    internal virtual void FindOwnBackslashes(ReadOnlySpan<char> text, List<(int Start, int End)> parts) { }

    /// <summary>Without the backslash at a place, the character behind it would take part in what this rule finds, though it begins no markup.</summary>
    internal virtual bool IsKeptOffAt(ReadOnlySpan<char> text, int backslash) => false;

    /// <summary>A whole tag stands there, whether or not another one belongs to it.</summary>
    internal virtual bool IsTagAt(ReadOnlySpan<char> text, int index) => false;

    /// <summary>Where a piece of text without markup of its own, as an address, ends before markup of this rule that could be taken for a part of it.</summary>
    internal virtual int EndBeforeMarker(ReadOnlySpan<char> text, int start, int end) => end;

    /// <summary>Markup that has the rule go on in another text as it would here.</summary>
    internal virtual string Continuation => "";

    /// <summary>The markup that this rule would read as one range around the content; null when it writes none.</summary>
    public virtual string? Apply(string content, string? parameter) => null;

    /// <summary>The markup of a single thing in the text, as of a picture; null when the rule has none.</summary>
    public virtual string? SelfClosing(string? parameter) => null;

    /// <summary>What a modifier gets in an editor, which keeps ranges apart from their markup and of that only the parameter.</summary>
    internal virtual (ModifierParameters Parameters, object? Payload) Recall(string? parameter) => (ModifierParameters.Explicit(parameter), null);

    public static string? MarkupTriggerUnion(IReadOnlyList<ParseRule?> rules) => TriggerUnion(rules, TriggerKind.Markup);
    public static string? ScanTriggerUnion(IReadOnlyList<ParseRule?> rules) => TriggerUnion(rules, TriggerKind.Scan);
    public static string? TypingTriggerUnion(IReadOnlyList<ParseRule?> rules) => TriggerUnion(rules, TriggerKind.Typing);

    /// <summary>Every trigger once; null as soon as one rule may be triggered by anything.</summary>
    public static string? TriggerUnion(IReadOnlyList<ParseRule?> rules, TriggerKind kind) => TriggerUnion(rules, kind switch
    {
        TriggerKind.Markup => static rule => rule.MarkupTriggers,
        TriggerKind.Scan => static rule => rule.ScanTriggers,
        _ => static rule => rule.TypingTriggers,
    });

    internal static string? TriggerUnion(IReadOnlyList<ParseRule?> rules, Func<ParseRule, string?> triggersOf)
    {
        var union = "";
        foreach (var rule in rules)
        {
            if (rule is null) continue;
            if (triggersOf(rule) is not { } triggers) return null;
            foreach (var trigger in triggers)
                if (!union.Contains(trigger)) union += trigger;
        }
        return union;
    }

    /// <summary>The prefix and the name as one string, made anew only when the name is another one.</summary>
    protected static string? CachedIdentity(string prefix, string? name, ref string? cacheKey, ref string? cacheValue)
    {
        if (string.IsNullOrEmpty(name)) return null;
        if (!ReferenceEquals(cacheKey, name)) (cacheKey, cacheValue) = (name, prefix + name);
        return cacheValue;
    }
}
