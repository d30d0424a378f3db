namespace Halvane;

/// <summary>What is being copied.</summary>
public sealed class ClipboardCopyContext(
    GlyphoraBase? textComponent, GlyphoraEditable? editable, string? selectedSource, string? selectedPlainText, string? visibleText,
    ClipboardSpan[]? spans, int selectionStart, int selectionLength)
{
    public GlyphoraBase? TextComponent { get; } = textComponent;

    /// <summary>Null for a text that can only be selected.</summary>
    public GlyphoraEditable? Editable { get; } = editable;

    /// <summary>The selection as markup.</summary>
    public string SelectedSource { get; } = selectedSource ?? "";

    /// <summary>The selection as the user sees it, for other programs: as long as <see cref="VisibleText"/>, but its lines end as theirs do.</summary>
    public string SelectedPlainText { get; } = GlyphoraClipboard.WithLineFeeds(selectedPlainText) ?? "";

    public int SelectionStart { get; } = selectionStart;
    public int SelectionLength { get; } = selectionLength;

    /// <summary>The selection without any markup.</summary>
    public string VisibleText { get; } = visibleText ?? "";

    /// <summary>Of <see cref="VisibleText"/>, in <see cref="ClipboardAdapterDefaults.SpanOrder"/>.</summary>
    public IReadOnlyList<ClipboardSpan> Spans { get; } = spans ?? [];

    /// <summary>Only the markup can tell of them.</summary>
    internal bool HasTables { get; init; }

    /// <summary>By the text and its styles alone, a field would write it otherwise than it was.</summary>
    internal bool HasOwnMarkup { get; init; }

    /// <summary>Where cells of a table stand in <see cref="SelectedPlainText"/>, with tabs and line ends between them.</summary>
    internal IReadOnlyList<ClipboardTable> Tables { get; init; } = [];

    /// <summary>It consists of whole rows of a table, and goes into another one as such.</summary>
    internal bool IsOfRows { get; init; }

    /// <summary>A single cell is text.</summary>
    internal bool IsTable(in ClipboardTable table) => SelectedPlainText.AsSpan(table.Start..table.End).ContainsAny('\t', '\n');

    internal bool IsStyled => HasTables || IsOfRows || Spans.Count > 0 || Tables.Any(table => IsTable(table));
}
