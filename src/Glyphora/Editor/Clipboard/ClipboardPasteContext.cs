namespace Halvane;

/// <summary>Where something is being pasted. It can get only those styles that are there already.</summary>
public sealed class ClipboardPasteContext(GlyphoraEditable? editable)
{
    readonly List<StyleBinding> bindings = SourceMarkup.FindStyleBindings(editable is { IsSecret: false } ? editable.TextComponent : null);

    public GlyphoraEditable? Editable { get; } = editable;

    /// <summary>
    /// The styles of the field that other formats have a word for and that have markup: what only finds addresses can make no link of a word. One that does more
    /// besides comes last, and only for the sake of a value, as a size or an address: where just headings are bold, bold words stay plain and don't become headings.
    /// Nor does text that only has a size: see <see cref="PartsOf"/>.
    /// </summary>
    public IReadOnlyList<(StyleBinding Binding, ModifierClipboardSchema Schema)> StyleSchemas => field ??= CollectSchemas();

    /// <summary>Whether it goes into a cell. There, other tables are text.</summary>
    internal bool IsInTable { get; } = editable is not null
        && editable.markupView.ToDocument(editable.Selection) is var place && editable.Document.Tables.HasInside(place.Start, place.End);

    /// <summary>What makes a list item; null in a field without lists.</summary>
    internal StyleBinding? ListItem => Find(IsListItem);

    /// <summary>What makes a link of any word; null in a field without one.</summary>
    internal StyleBinding? Link => Find(static binding => binding.Modifier is LinkModifier && SourceMarkup.CanWrite(binding.Rule));

    /// <summary>How the field writes tables; null in one without.</summary>
    internal TabularParseRule? Tables =>
        bindings.Select(static binding => CompositeParseRule.FindLeaf<TabularParseRule>(binding.Rule)).FirstOrDefault(static rule => rule is not null);

    /// <summary>All that a style does, which has to be meant where it is pasted. What a link or a quote looks like is the field's own affair.</summary>
    internal IEnumerable<StyleBinding> PartsOf(StyleBinding binding) =>
        binding.Modifier is LinkModifier || IsBlock(binding.Modifier) ? [binding] : bindings.Where(other => other.Rule == binding.Rule);

    internal static bool IsBlock(BaseModifier modifier) => ClipboardModifierBindMap.GetSchema(modifier)?.Html is { } html && HtmlReader.IsBlock(html.RecognizedElements[0]);

    StyleBinding? Find(Predicate<StyleBinding> isMeant) => bindings.FindIndex(isMeant) is >= 0 and var index ? bindings[index] : null;

    static bool IsListItem(StyleBinding binding) => CompositeParseRule.FindLeaf<MarkdownListParseRule>(binding.Rule) is not null;

    List<(StyleBinding, ModifierClipboardSchema)> CollectSchemas()
    {
        var found = new List<(StyleBinding, ModifierClipboardSchema)>();
        foreach (var binding in bindings)
            if (!IsListItem(binding) && SourceMarkup.CanWrite(binding.Rule) && ClipboardModifierBindMap.GetSchema(binding.Modifier) is { } schema
                && (CountParts(binding) == 1 || schema.Html is { HasValuePlaceholder: true } || IsBlock(binding.Modifier))) found.Add((binding, schema));
        return [.. found.OrderBy(style => CountParts(style.Item1))];

        int CountParts(StyleBinding binding) => bindings.Count(other => other.Rule == binding.Rule);
    }
}
