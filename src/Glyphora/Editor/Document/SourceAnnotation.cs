using System.Runtime.CompilerServices;

namespace Halvane;

/// <summary>A piece of markup: the code points of the shown text that it covers, and how it is written.</summary>
public struct SourceAnnotation
{
    public int start;
    public int end;
    public BaseModifier? modifier;
    public ParseRule? rule;

    /// <summary>The rule whose syntax this is, where <see cref="rule"/> consists of several.</summary>
    public ParseRule? sourceRule;

    public string? parameter;

    /// <summary>What the modifier gets, where that is more than <see cref="parameter"/>.</summary>
    internal StrongBox<ModifierParameters>? fullParameters;

    /// <summary>The parameter with what the text's style has for one that isn't written.</summary>
    internal readonly string EffectiveParameter => EffectiveOf(parameter, fullParameters);

    internal static string EffectiveOf(string? parameter, StrongBox<ModifierParameters>? full) =>
        (full is null ? parameter : full.Value.PrimaryValue ?? full.Value.ResolvedValue) ?? "";

    /// <summary>The opening markup as it was written; all of it for a replacement. Null for a style that a command added.</summary>
    public string? prefix;

    /// <summary>The closing markup as it was written; null where there is none.</summary>
    public string? suffix;

    /// <summary>What a replacement shows.</summary>
    public string? replacement;

    public SourceAnnotationKind kind;

    /// <summary>Greater for newer ones. The pieces of a style that was cut keep theirs.</summary>
    public long order;

    /// <summary>Its markers were typed, and took effect: in code that is closed around them, they are text after all.</summary>
    internal bool isTyped;

    /// <summary>It is being pasted, and was copied from a longer one.</summary>
    internal bool isPart;

    /// <summary>Greater than the order of anything that an edit brings.</summary>
    internal const long BehindInserted = 1L << 62;

    /// <summary>Markup that stands for a text of its own, whatever that shows.</summary>
    internal static SourceAnnotation Replacing(int start, int end, ParseRule? rule, string markup, string? shown) => new()
    {
        start = start, end = end, kind = SourceAnnotationKind.Replacement, rule = rule, sourceRule = rule, prefix = markup, suffix = "", replacement = shown,
    };

    public readonly bool IsAtomic => kind is SourceAnnotationKind.Replacement;

    internal readonly bool IsStyle => kind is SourceAnnotationKind.Style;

    /// <summary>The name that links find it by; null without one.</summary>
    internal readonly string? Label => prefix is not null && sourceRule is TagParseRule tag ? tag.LabelIn(prefix) : null;

    /// <summary>Its markup can be written around each of several pieces.</summary>
    internal readonly bool CanSplit => prefix is null ? rule is { CanWrap: true } : suffix is not null;

    /// <summary>Belongs to what stands on lines of its own: whether that needs a line end there depends on its neighbours.</summary>
    internal readonly bool IsOfBlock => IsOfTable || sourceRule is MathParseRule { Delimiters: MathDelimiters.LatexDisplay };

    internal readonly bool IsOfTable => IsAtomic && sourceRule is TabularParseRule;

    /// <summary>What a piece of a table is written as; null for anything else.</summary>
    internal readonly string? TableMarkup => IsOfTable ? prefix : null;

    /// <summary>Other markup in it, as a bold word in a link, would be text.</summary>
    internal readonly bool ProtectsContent => (sourceRule ?? rule)?.ProtectsContent == true;

    /// <summary>A picture or a formula in it would be read as text. So its markup goes around them.</summary>
    internal readonly bool IsTextOnly => !IsAtomic && suffix != ""
        && (prefix is null ? CompositeParseRule.WriterOf(sourceRule ?? rule, parameter) : sourceRule ?? rule) is MarkdownLinkParseRule or CodeSpanRule or NoparseTagRule;

    /// <summary>A picture, a formula, or whatever else stands in the text without being text.</summary>
    internal readonly bool IsThing => IsAtomic && rule?.ProvidesLiteralEscape != true;

    /// <summary>With another label, or without any. Only tags can have one.</summary>
    internal readonly SourceAnnotation WithLabel(string? label)
    {
        if (label == Label || CompositeParseRule.WriterOf(sourceRule ?? rule, parameter) is not TagParseRule tag) return this;
        if (IsAtomic) return this with { prefix = tag.WithLabel(tag.SelfClosing(parameter)!, label) };
        var closing = $"</{tag.TagName}>";
        return this with
        {
            sourceRule = tag, prefix = label is null ? null : tag.WithLabel(tag.Apply("", parameter)![..^closing.Length], label), suffix = label is null ? null : closing,
            fullParameters = new((fullParameters?.Value ?? ModifierParameters.Explicit(parameter)).WithLabel(label)),
        };
    }

    /// <summary>A text that markup puts in is copied as text.</summary>
    internal readonly bool IsObject => this is { IsAtomic: true, replacement: UnicodeData.ObjectReplacementCharacterString };

    /// <summary>Other fields can have it in the way in which they write it.</summary>
    internal readonly bool IsCopiedAsSpan => start < end && modifier is not null && rule is not null && (IsObject || !IsOfBlock);

    internal readonly bool Overlaps(int from, int to) => from < end && start < to;

    /// <summary>The edit takes out something of it.</summary>
    internal readonly bool IsReachedBy(in EditShape edit) => edit.Start < end && start < edit.Start + edit.Removed;

    /// <summary>Only the start of a line can have its markup, as that of a list item.</summary>
    internal readonly bool BeginsLine => !IsAtomic && prefix is not null && suffix is null;

    /// <summary>
    /// The order of a document: by start; at one start the outer before the inner, and over one range the newer is the outer. Commands that show nothing,
    /// as those before a table, stay as they were written.
    /// </summary>
    public static int CompareAnnotations(SourceAnnotation a, SourceAnnotation b)
    {
        return a.start != b.start ? a.start.CompareTo(b.start) : a.end != b.end ? b.end.CompareTo(a.end) : Turn(a).CompareTo(Turn(b));

        static long Turn(in SourceAnnotation one) => one.IsAtomic && one.start == one.end ? one.order : long.MaxValue - one.order;
    }

    /// <summary>Most edits only move what lies behind them, which leaves thousands of styles in their order.</summary>
    internal static void Sort(Span<SourceAnnotation> all)
    {
        for (var i = 1; i < all.Length; i++)
            if (all[i - 1].start >= all[i].start && CompareAnnotations(all[i - 1], all[i]) > 0)
            {
                all.Sort(CompareAnnotations);
                return;
            }
    }

    /// <summary>Follows an edit of the text; false when nothing is left of it. What is typed at an edge stays outside.</summary>
    internal bool TryRemap(in EditShape edit)
    {
        var editEnd = edit.Start + edit.Removed;
        if (edit.Start >= end) return true;
        if (start >= editEnd)
        {
            (start, end) = (start + edit.Delta, end + edit.Delta);
            return true;
        }
        // The markup of a replacement can't say that something was put into its text or taken out of it.
        if (IsAtomic) return false;
        // What replaces a whole paragraph doesn't get every style that some word in it had.
        if (start > edit.Start && end <= editEnd) return false;
        (start, end) = (Math.Min(start, edit.Start), end > editEnd ? end + edit.Delta : edit.Start + edit.Inserted);
        return start < end;
    }
}
