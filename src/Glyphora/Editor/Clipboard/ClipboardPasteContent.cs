namespace Halvane;

/// <summary>What an adapter has read.</summary>
public sealed class ClipboardPasteContent
{
    public ClipboardPasteContent(string text, params IReadOnlyList<ClipboardSpan> spans)
    {
        ArgumentNullException.ThrowIfNull(text);
        (Text, Spans) = (text, spans ?? []);
        foreach (var span in Spans)
        {
            if (span.Length <= 0) throw new ArgumentException("A formatting span is not initialized.", nameof(spans));
            if (span.Length > text.Length - span.Offset) throw new ArgumentException("A formatting span exceeds the text.", nameof(spans));
            if (!IsScalarBoundary(text, span.Offset) || !IsScalarBoundary(text, span.End))
                throw new ArgumentException("A formatting span splits a surrogate pair.", nameof(spans));
        }
    }

    public string Text { get; }
    public IReadOnlyList<ClipboardSpan> Spans { get; }

    /// <summary>Those of the text, in place of spans, if it was read from markup.</summary>
    internal List<SourceAnnotation>? Annotations { get; init; }

    /// <summary>The annotations have the escapes that the text needs.</summary>
    internal bool HasEscapes { get; init; }

    /// <summary>What it takes the place of, in the text without markup; null for the selection.</summary>
    internal TextSelection? Replaced { get; init; }

    /// <summary>Where the caret goes in the text, if that isn't its end.</summary>
    internal int? Caret { get; init; }

    /// <summary>What goes into several places in the text, in their order, in place of the whole.</summary>
    internal List<ClipboardPasteContent>? Parts { get; init; }

    public static bool IsScalarBoundary(ReadOnlySpan<char> text, int index) =>
        index <= 0 || index >= text.Length || !char.IsSurrogatePair(text[index - 1], text[index]);
}
