namespace Halvane;

partial class AttributeParser
{
    readonly Dictionary<(RangeIdentity, RangeSegmentId), (BaseModifier? Modifier, ModifierParameters Parameters)> parametersByRange = [];
    int parametersGeneration = -1;

    /// <summary>Adds the ranges of a modifier, in code points.</summary>
    public void CollectRangesFor(BaseModifier? target, List<ModifierRange> results)
    {
        if (target is null) return;
        foreach (var span in spans)
            if (span.HasAttribution && ParametersFor(target, span.modifier, span.parameters) is { } parameters)
                results.Add(new(target, span.Attribution.identity, span.segmentId, CodepointRange(span), span.parameters.PrimaryValue, span.channel, parameters));
    }

    /// <summary>Whether the text has a range for a modifier.</summary>
    internal bool Applies(BaseModifier modifier) => spans.Exists(span => ContainsModifier(span.modifier, modifier));

    /// <summary>What markup and style say to a modifier for a range; nothing for one that isn't there.</summary>
    public ModifierParameters ParametersOf(BaseModifier modifier, RangeIdentity identity, RangeSegmentId segment)
    {
        if (parametersGeneration != ParseGeneration)
        {
            parametersGeneration = ParseGeneration;
            parametersByRange.Clear();
            foreach (var span in spans)
                if (span.HasAttribution) parametersByRange.TryAdd((span.Attribution.identity, span.segmentId), (span.modifier, span.parameters));
        }
        var (root, parameters) = parametersByRange.GetValueOrDefault((identity, segment));
        return ParametersFor(modifier, root, parameters) ?? default;
    }

    /// <summary>What a modifier gets of the parameters of its root; null when it is no part of that.</summary>
    static ModifierParameters? ParametersFor(BaseModifier target, BaseModifier? root, in ModifierParameters parameters)
    {
        if (root == target) return parameters;
        for (var i = 0; i < root?.Children?.Count; i++)
            if (ParametersFor(target, root.Children[i], root.ParametersOfChild(i, parameters)) is { } found) return found;
        return null;
    }

    /// <summary>The code points of the first span with a label.</summary>
    public bool TryGetLabeledSpan(string? label, out TextRange range)
    {
        range = default;
        if (string.IsNullOrEmpty(label)) return false;
        foreach (var span in spans)
        {
            if (span.parameters.Label != label) continue;
            range = CodepointRange(span);
            return true;
        }
        return false;
    }

    /// <summary>
    /// Adds the modifiers that apply to all code points of a range, each with its parameter and whether that is the same everywhere.
    /// </summary>
    /// <param name="startCp">Where the range begins.</param>
    /// <param name="endCp">Where it ends.</param>
    /// <param name="into">Gets the modifiers.</param>
    /// <param name="parameters">Gets their parameters.</param>
    /// <param name="inOnePiece">Only those that apply to what is put into the range, too: not where two pieces of a style touch in it.</param>
    public void CollectModifiersCovering(
        int startCp, int endCp, List<BaseModifier> into, List<(string? Parameter, bool IsUniform)> parameters, bool inOnePiece = false) =>
        CollectModifiersCovering(
            spans, clean.CleanCodepointToCleanChar(startCp), clean.CleanCodepointToCleanChar(endCp), i => clean.Span[i], into, parameters, inOnePiece);

    /// <summary>The same for a range of a document of which only a part is parsed.</summary>
    internal void CollectModifiersCovering(
        AttributedDocument document, int startCp, int endCp, List<BaseModifier> into, List<(string? Parameter, bool IsUniform)> parameters, bool inOnePiece)
    {
        var styles = new List<AttributeSpan>();
        var length = document.Text.CodepointToCharIndex(endCp) - document.Text.CodepointToCharIndex(startCp);
        document.CollectRenderAttributes(startCp, endCp, styles, []);
        AddWholeTextSpans(styles, length);
        CollectModifiersCovering(styles, 0, length, i => document.Text[document.Text.CodepointToCharIndex(startCp) + i], into, parameters, inOnePiece);
    }

    static void CollectModifiersCovering(
        List<AttributeSpan> spans, int start, int end, Func<int, char> charAt, List<BaseModifier> into, List<(string? Parameter, bool IsUniform)> parameters, bool inOnePiece)
    {
        var seen = new HashSet<BaseModifier>(into);
        foreach (var span in spans)
        {
            if (span.modifier is not { } modifier || start < span.start || start >= span.end || !seen.Add(modifier)) continue;
            var (parameter, isUniform) = ((string?)null, true);
            if (!inOnePiece)
            {
                if (!UnionCovers(spans, modifier, start, end, charAt, out parameter, out isUniform)) continue;
            }
            else if (spans.FindIndex(piece => piece.modifier == modifier && piece.start <= start && end <= piece.end) is >= 0 and var innermost)
                parameter = spans[innermost].parameter;
            else continue;
            into.Add(modifier);
            parameters.Add((parameter, isUniform));
        }
    }

    static bool UnionCovers(List<AttributeSpan> spans, BaseModifier modifier, int start, int end, Func<int, char> charAt, out string? parameter, out bool isUniform)
    {
        (parameter, isUniform) = (null, true);
        var parts = new List<(int Start, int End)>();
        foreach (var span in spans)
        {
            if (span.modifier != modifier || span.start >= end || span.end <= start) continue;
            // Inner ones come first, and nothing is seen of one that they hide.
            if (Cover(parts, Math.Max(start, span.start), Math.Min(end, span.end))) continue;
            if (parts.Count == 0) parameter = span.parameter;
            else if (parameter != span.parameter) isUniform = false;
            parts.Add((span.start, span.end));
        }
        if (!isUniform) parameter = null;
        return Cover(parts, start, end, charAt);
    }

    /// <param name="parts">The parts.</param>
    /// <param name="start">Where the range begins.</param>
    /// <param name="end">Where it ends.</param>
    /// <param name="charAt">Given, the line ends between two parts don't count: they show no style.</param>
    static bool Cover(List<(int Start, int End)> parts, int start, int end, Func<int, char>? charAt = null)
    {
        parts.Sort();
        foreach (var part in parts)
        {
            while (charAt is not null && start < part.Start && UnicodeData.IsMandatoryBreakChar(charAt(start))) start++;
            if (part.Start <= start) start = Math.Max(start, part.End);
        }
        return start >= end;
    }

    /// <summary>Fills the list with what was taken out of the source text, from its start to its end.</summary>
    public void CollectProjectedRanges(List<ProjectedRange> into)
    {
        into.Clear();
        edits.Sort();
        foreach (var edit in edits) into.Add(new(edit.Start, edit.End - edit.Start, edit.Text));
    }

    /// <summary>Fills the list with the spans for somebody who wants to look at them.</summary>
    public void CollectSpansForInspection(List<(TextRange Range, BaseModifier? Modifier, string? Parameter)> output)
    {
        output.Clear();
        foreach (var span in spans) output.Add((CodepointRange(span), span.modifier, span.parameter));
    }

    /// <summary>What a part of a source text shows.</summary>
    public string GetRenderedText(ReadOnlySpan<char> source, int start, int end)
    {
        var removed = new List<MarkupEdit>();
        var visitor = new EditVisitor(removed);
        Prepared.rules.Walk(source, ref visitor);
        var output = new PooledBuffer<char>();
        try
        {
            CleanText.Project(source, start, end, removed, ref output, map: []);
            return output.Span.ToString();
        }
        finally
        {
            output.Return();
        }
    }

    /// <summary>A modifier by its identity, in the graph that holds another one.</summary>
    public BaseModifier ResolveModifierNode(BaseModifier anchor, StateNodeId nodeId)
    {
        ArgumentNullException.ThrowIfNull(anchor);
        if (!nodeId.IsValid) throw new ArgumentException("Modifier node identity is invalid.", nameof(nodeId));
        var index = GetModifierRegistrationOrder(anchor);
        if (index < 0) throw new InvalidOperationException($"{anchor.GetType().Name} is not attached to a registered modifier graph.");
        return ModifierGraph.FindNode(registrations[index].Modifier, nodeId)
            ?? throw new InvalidOperationException($"Modifier node '{nodeId}' was not found in the graph.");
    }
}
