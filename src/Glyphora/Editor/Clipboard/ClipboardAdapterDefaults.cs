namespace Halvane;

/// <summary>The formats in which styled text is copied and pasted.</summary>
public static class ClipboardAdapterDefaults
{
    /// <summary>In the order in which they are written.</summary>
    public static IReadOnlyList<IClipboardAdapter> All { get; } =
        [PlainTextClipboardAdapter.Instance, GlyphoraSourceClipboardAdapter.Instance, TagHtmlClipboardAdapter.Instance, MarkdownClipboardAdapter.Instance];

    /// <summary>In the order in which a paste tries them.</summary>
    internal static IReadOnlyList<IClipboardAdapter> ByPriority { get; } = [.. All.OrderByDescending(adapter => adapter.Priority)];

    /// <summary>By start; a span comes before those inside it.</summary>
    public static Comparison<ClipboardSpan> SpanOrder { get; } =
        static (a, b) => a.Offset != b.Offset ? a.Offset.CompareTo(b.Offset) : b.End.CompareTo(a.End);

    /// <summary>Puts a copy on the clipboard in all formats at once; false when none had anything to say.</summary>
    public static bool Write(ClipboardCopyContext context)
    {
        var items = new List<ClipboardItem>(All.Count);
        foreach (var adapter in All)
            if (adapter.SerializeCopy(context) is { Length: > 0 } payload) items.Add(new(adapter.Format, payload));
        if (items.Count > 0) GlyphoraClipboard.Write(items);
        return items.Count > 0;
    }
}
