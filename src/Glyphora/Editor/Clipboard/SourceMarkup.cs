using System.Text;

namespace Halvane;

/// <summary>Writes a text with its spans in another format.</summary>
interface IClipboardSpanRenderer
{
    void Literal(StringBuilder output, ReadOnlySpan<char> text);
    void Object(StringBuilder output, in ClipboardSpan span);

    /// <summary>Wraps what is already written in the format.</summary>
    void Styled(StringBuilder output, in ClipboardSpan span, StringBuilder inner);
}

/// <summary>What the formats of the clipboard share.</summary>
static class SourceMarkup
{
    /// <summary>Deeper than this, nothing is styled.</summary>
    public const int MaxDepth = 64;

    /// <summary>With one of these in it, a parameter could end its markup and begin other markup.</summary>
    const string ParameterBreakers = "\n\r<>\\";

    /// <summary>What the markup of a text can apply, wherever the text has its styles from.</summary>
    public static List<StyleBinding> FindStyleBindings(GlyphoraBase? text)
    {
        var bindings = new List<StyleBinding>();
        foreach (var style in text?.GetStylesOfType<BaseModifier>() ?? [])
            if (style is { Modifier: { } modifier, Source: ParseRule rule }) AddLeafBindings(new(modifier, modifier, rule, 0), bindings);
        return bindings;
    }

    static void AddLeafBindings(StyleBinding binding, List<StyleBinding> bindings)
    {
        var (children, isRoot) = (binding.Modifier.Children, binding.Modifier == WithoutPreset(binding.AppliedModifier));
        if (children is null) bindings.Add(binding);
        for (var i = 0; i < children?.Count; i++)
            if (children[i] is { } child) AddLeafBindings(binding with { Modifier = child, ChildIndex = isRoot ? i : binding.ChildIndex }, bindings);
    }

    /// <summary>A text can get such markup. Code and list items have markers that depend on what is in them, or where.</summary>
    public static bool CanWrite(ParseRule rule) => rule.Apply("", "x") is not null
        || CompositeParseRule.FindLeaf<CodeSpanRule>(rule) is not null || CompositeParseRule.FindLeaf<MarkdownListParseRule>(rule) is not null;

    /// <summary>A preset hands its parameters on as they are.</summary>
    static BaseModifier? WithoutPreset(BaseModifier? modifier) => modifier is ModifierGraphModifier { Children: [var root] } ? WithoutPreset(root) : modifier;

    /// <summary>A parameter for one part of a modifier that has several.</summary>
    public static string? SlotParameter(int slot, string? value) => slot < 1 || string.IsNullOrEmpty(value) ? value : new string(';', slot) + value;

    /// <summary>Takes them out, but for the backslash that keeps a comma or a semicolon from parting values.</summary>
    public static string? SanitizeParameter(string? parameter) => parameter.AsSpan().ContainsAny(ParameterBreakers)
        ? string.Concat(parameter!.Where((c, i) => !ParameterBreakers.Contains(c) || c == '\\' && parameter.AsSpan(i + 1) is [',' or ';', ..]))
        : parameter;

    /// <summary>Other formats have no word for a modifier that consists of several, as a heading's, but for those.</summary>
    public static List<ClipboardSpan> InParts(IReadOnlyList<ClipboardSpan> spans)
    {
        var parts = new List<ClipboardSpan>();
        foreach (var span in spans)
            if (span.IsAtomic || span.Modifier.Children is null || CompositeParseRule.FindLeaf<MarkdownListParseRule>(span.Rule) is not null) parts.Add(span);
            else if (span.Rule.Recall(span.Parameter).Parameters is var whole) AddParts(span, whole.PrimaryValue, span.Modifier, whole);
        return parts;

        // An address that is read as a whole is no list of values for the parts: the link takes it, wherever it stands.
        void AddParts(in ClipboardSpan span, string? address, BaseModifier modifier, in ModifierParameters parameters)
        {
            if (modifier.Children is null)
            {
                var parameter = modifier is LinkModifier && address is not null ? address : parameters.ResolvedValue;
                parts.Add(new(span.Offset, span.Length, modifier, span.Rule, parameter, sourceToken: span.SourceToken));
            }
            for (var i = 0; i < modifier.Children?.Count; i++)
                if (modifier.Children[i] is { } child) AddParts(span, address, child, modifier.ParametersOfChild(i, parameters));
        }
    }

    /// <summary>A formula as programs without any have it; null for another object, of which nothing is left there.</summary>
    public static string? FormulaOf(in ClipboardSpan span) => CompositeParseRule.FindLeaf<MathParseRule>(span.Rule) switch
    {
        null => null,
        { Delimiters: MathDelimiters.LatexDisplay } => $"$${span.Parameter}$$",
        _ => $"${span.Parameter}$",
    };

    /// <summary>Null for an empty text.</summary>
    public static string? RenderSpans(string text, IEnumerable<ClipboardSpan> all, IClipboardSpanRenderer renderer)
    {
        var (next, spans) = (0, Nest(WithinItems([.. all])));
        return text.Length == 0 ? null : Render(0, text.Length, depth: 0).ToString();

        StringBuilder Render(int from, int to, int depth)
        {
            var output = new StringBuilder();
            while (next < spans.Count && spans[next].Offset < to)
            {
                var span = spans[next++];
                if (span.Offset < from || depth >= MaxDepth) continue;
                renderer.Literal(output, text.AsSpan(from..span.Offset));
                from = Math.Min(span.End, to);
                if (span.IsAtomic) renderer.Object(output, span);
                else renderer.Styled(output, span, Render(span.Offset, from, depth + 1));
            }
            renderer.Literal(output, text.AsSpan(from..to));
            return output;
        }
    }

    /// <summary>A list item stands around the styles of its words, also where they go on from one to the next. Only what has lines of its own stands around a list.</summary>
    static List<ClipboardSpan> WithinItems(List<ClipboardSpan> all)
    {
        var parted = all.FindAll(IsItem);
        var edges = new SortedSet<int>(parted.SelectMany(static item => (int[])[item.Offset, item.End]));
        foreach (var span in all)
        {
            if (IsItem(span)) continue;
            var (from, inside) = (span.Offset, ClipboardPasteContext.IsBlock(span.Modifier) ? [] : edges.GetViewBetween(span.Offset + 1, span.End));
            foreach (var edge in inside.Append(span.End))
                if (from < edge) parted.Add(Piece(span, from, from = edge));
        }
        return [.. parted.Order(Comparer<ClipboardSpan>.Create(ClipboardAdapterDefaults.SpanOrder))];

        static bool IsItem(ClipboardSpan span) => CompositeParseRule.FindLeaf<MarkdownListParseRule>(span.Rule) is not null;
    }

    /// <summary>Markup can't cross: of two styles that overlap, the later is closed and opened again.</summary>
    static List<ClipboardSpan> Nest(List<ClipboardSpan> nested)
    {
        var ends = new Stack<int>();
        for (var i = 0; i < nested.Count; i++)
        {
            var span = nested[i];
            while (ends.TryPeek(out var passed) && passed <= span.Offset) ends.Pop();
            if (ends.TryPeek(out var end) && end < span.End)
            {
                var (first, rest) = (Piece(span, span.Offset, end), Piece(span, end, span.End));
                var place = nested.FindIndex(i + 1, other => ClipboardAdapterDefaults.SpanOrder(rest, other) <= 0);
                nested.Insert(place < 0 ? nested.Count : place, rest);
                nested[i] = span = first;
            }
            ends.Push(span.End);
        }
        return nested;
    }

    public static ClipboardSpan Piece(in ClipboardSpan span, int from, int to) =>
        new(from, to - from, span.Modifier, span.Rule, span.Parameter, span.IsAtomic, span.SourceToken);
}
