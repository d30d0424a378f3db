using System.Runtime.InteropServices;

namespace Halvane;

/// <summary>Turns the styles that come with pasted text into annotations, whose places count from its start.</summary>
static class PasteAnnotations
{
    /// <param name="content">What the clipboard has.</param>
    /// <param name="skipped">So many units at its start are left out.</param>
    /// <param name="parser">Reads the markup of the text that they are pasted into.</param>
    public static List<SourceAnnotation> Build(ClipboardPasteContent content, int skipped, AttributeParser? parser)
    {
        var annotations = new List<SourceAnnotation>();
        if (content.Spans.Count == 0) return annotations;
        using var text = Rope.FromChars(content.Text.AsSpan(skipped));
        foreach (var span in content.Spans)
        {
            if (span.End <= skipped || span.IsAtomic && span.Offset < skipped) continue;
            var code = CompositeParseRule.FindLeaf<CodeSpanRule>(span.Rule) is null ? null : CodeSpanRule.MarkerFor(content.Text.AsSpan(span.Offset, span.Length));
            var annotation = new SourceAnnotation
            {
                start = text.CharToCodepointIndex(Math.Max(0, span.Offset - skipped)), end = text.CharToCodepointIndex(span.End - skipped),
                modifier = span.Modifier, rule = span.Rule, sourceRule = span.Rule, parameter = span.Parameter,
                prefix = code ?? CompositeParseRule.FindLeaf<MarkdownListParseRule>(span.Rule)?.MarkerOf(span.Parameter), suffix = code,
            };
            if (!span.IsAtomic)
            {
                // What a tag says by itself isn't written into it.
                var isDefault = parser?.ReadBack(span.Rule, null) is { Value: var defaults } && defaults.ResolvedValue == span.Parameter;
                var parameter = isDefault ? null : span.Parameter;
                annotations.Add(annotation with { parameter = parameter, fullParameters = parser?.ReadBack(span.Rule, parameter) });
            }
            else if (RuleForObjects(span.Rule) is { } rule && rule.SelfClosing(span.Parameter) is { } markup)
                annotations.Add(annotation with
                {
                    kind = SourceAnnotationKind.Replacement, sourceRule = rule, prefix = markup, replacement = content.Text[span.Offset..span.End],
                });
        }
        return annotations;
    }

    static ParseRule? RuleForObjects(ParseRule rule) =>
        CompositeParseRule.FindLeaf<TagParseRule>(rule) ?? (ParseRule?)CompositeParseRule.FindLeaf<MathParseRule>(rule);

    /// <summary>The styles still fit a text that a filter changed letter by letter, or cut short. Of any other they are dropped.</summary>
    public static void Remap(List<SourceAnnotation> annotations, string original, string filtered, bool isMoved)
    {
        var count = Utf16.CountCodepoints(filtered);
        var isCut = count != Utf16.CountCodepoints(original);
        if (isMoved || isCut && !original.StartsWith(filtered, StringComparison.Ordinal)) annotations.Clear();
        // Without its end, a table would go on with what stands behind it.
        annotations.RemoveAll(annotation => annotation.end > count && (annotation.IsAtomic || annotation.start >= count) || isCut && annotation.IsOfTable);
        foreach (ref var annotation in CollectionsMarshal.AsSpan(annotations)) annotation.end = Math.Min(annotation.end, count);
    }
}
