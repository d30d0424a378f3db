namespace Halvane;

/// <summary>Where something is being pasted. It can get only those styles that are there already.</summary>
public sealed class ClipboardPasteContext(GlyphoraEditable? editable)
{
    public GlyphoraEditable? Editable { get; } = editable;

    /// <summary>
    /// The styles of the field that other formats have a word for. Those that do more besides come last: bold text becomes a heading only in a field that has
    /// no other bold.
    /// </summary>
    public IReadOnlyList<(StyleBinding Binding, ModifierClipboardSchema Schema)> StyleSchemas => field ??= CollectSchemas();

    /// <summary>What makes a list item; null in a field without lists. Known with <see cref="StyleSchemas"/>.</summary>
    internal StyleBinding? ListItem { get; private set; }

    /// <summary>How the field writes tables; null in one without. Known with <see cref="StyleSchemas"/>.</summary>
    internal TabularParseRule? Tables { get; private set; }

    List<(StyleBinding, ModifierClipboardSchema)> CollectSchemas()
    {
        var (bindings, found) = (new List<StyleBinding>(), new List<(StyleBinding, ModifierClipboardSchema)>());
        SourceMarkup.CollectStyleBindings(Editable is { IsSecret: false } ? Editable.TextComponent : null, bindings);
        foreach (var binding in bindings)
        {
            Tables ??= CompositeParseRule.FindLeaf<TabularParseRule>(binding.Rule);
            if (CompositeParseRule.FindLeaf<MarkdownListParseRule>(binding.Rule) is not null) ListItem ??= binding;
            else if (ClipboardModifierBindMap.GetSchema(binding.Modifier) is { } schema) found.Add((binding, schema));
        }
        return [.. found.OrderBy(style => bindings.Count(other => other.Rule == style.Item1.Rule))];
    }
}
