namespace Halvane;

// Edits from outside: all go through TextEdits.
partial class GlyphoraEditable
{
    /// <summary>
    /// Raised at once for each edit, before the caret has its place behind it. Who corrects what is typed does so in <see cref="InputFilter"/>: another edit from
    /// here would leave the caret at the wrong letter.
    /// </summary>
    public event Action<EditShape> EditApplied { add => edits.Applied += value; remove => edits.Applied -= value; }

    public TypingMarkupPolicy TypingMarkup { get; set; }

    public bool CanUndo => History.CanUndo;
    public bool CanRedo => History.CanRedo;

    /// <summary>Reads what is typed or pasted; null for a secret, in which nothing is markup.</summary>
    internal AttributeParser? InputParser => IsSecret ? null : Parser;

    public void SetText(string? value) => SetTextProgrammatic(value);

    /// <summary>What somebody inserts as it will be seen: where markup is edited, that may be less than what is inserted.</summary>
    internal string SeenOf(string inserted) => HasMarkupView ? AttributedDocumentMarkup.Import(InputParser, inserted, []) : inserted;

    /// <summary>Takes other markup, past the filters, and puts the caret at its end.</summary>
    /// <param name="value">The markup.</param>
    /// <param name="recordUndo">The user can take it back.</param>
    /// <param name="preserveHistory">If he can't, he can still undo what he did to other parts of the text.</param>
    /// <param name="reason">For <see cref="DocumentChanged"/>.</param>
    public void SetTextProgrammatic(string? value, bool recordUndo = false, bool preserveHistory = false, string? reason = null)
    {
        PrepareParser();
        edits.SetText(value, recordUndo, preserveHistory, reason);
        // Who clears a form wants no message to stay, not even that of a field that was empty.
        judged = default;
    }

    /// <summary>
    /// Puts a text in place of the selection, as if it had been typed: a field of one line drops its line breaks, unless the reason is a paste. An empty text
    /// replaces nothing: for that there is <see cref="DeleteSelection"/>. At either end of a heading, a link or a bold word it stays outside, unless there was an
    /// <see cref="ApplyStyle(BaseModifier, ParseRule, string)"/> before. What replaces its end or its start, also with plain letters beside that, is a part of it.
    /// </summary>
    public void InsertText(string? text, string reason = EditReasons.Type)
    {
        if (!string.IsNullOrEmpty(text)) edits.Insert(text, reason, null);
    }

    public void InsertText(ReadOnlySpan<char> text, string reason = EditReasons.Type) => InsertText(text.ToString(), reason);

    /// <summary>
    /// A heading ends with its line. Behind an item of a list begins the next one, and at its start one above it. An item in which nothing was written moves a
    /// level out, and ends the list.
    /// </summary>
    void EndLine()
    {
        if (BeginEdit() && !Selection.IsCollapsed && styleEdits.HasHeadingEnd(markupView.ToDocument(Selection)))
        {
            // What takes the place of a word gets its styles, but the next line is no heading.
            using var step = History.BeginGroup();
            DeleteSelection();
            EndLine();
            return;
        }
        if (Selection.IsCollapsed) styleEdits.EndHeadings();
        if (!EditsSource && Selection.IsCollapsed && BeginEdit() && document.FindItemAt(markupView.ToDocument(CaretPosition)) is { } item) EndItem(item);
        else
        {
            // Who sees the marker of a heading has the caret behind it, and means the line above all the same.
            using var hidden = !EditsSource && Selection.IsCollapsed && IsBeforeHeading(markupView.ToDocument(CaretPosition)) ? markupView.Leave() : default(MarkupView.Pause?);
            InsertText("\n");
        }
    }

    bool IsBeforeHeading(int place) => document.FindMarkedLine(place) is { } heading && heading.start == place && place < heading.end;

    void EndItem(in SourceAnnotation item)
    {
        using var hidden = markupView.Leave();
        if (document.Text.GetCodepointAt(item.start) is 0 or '\n')
        {
            if (MarkdownListParseRule.LevelOf(item.parameter) == 0 || !styleEdits.MoveItems(-1)) styleEdits.RemoveMarker(item.start);
            return;
        }
        // The marker comes with its line, or what stands behind the caret might be one: "5. floor".
        var isAbove = item.start == CaretPosition;
        var place = isAbove ? 0 : 1;
        edits.Insert("\n", EditReasons.Type, null, [item with { start = place, end = place, prefix = isAbove ? item.prefix : MarkdownListParseRule.MarkerBehind(item) }]);
    }

    /// <summary>
    /// A list item has its marker already when somebody types one more there by habit, and so has a heading that is typed over. False where a space is just a space, as
    /// in an item that begins with a date.
    /// </summary>
    bool RenewMarker()
    {
        if (HasMarkupView || TypingMarkup is not TypingMarkupPolicy.Parse || !Selection.IsCollapsed || InputParser is not { } parser) return false;
        var caret = CaretPosition;
        if (document.FindMarkedLine(caret) is not { } marked || marked.start == caret) return false;
        var (typed, read) = (this.Read(marked.start, caret) + " ", new List<SourceAnnotation>());
        if (typed.IndexOf(' ') < typed.Length - 1) return false;
        var isSame = marked.prefix!.TrimStart() == typed;
        if (AttributedDocumentMarkup.Import(parser, typed, read) != "" || read is not [{ BeginsLine: true, sourceRule: var rule }]) return false;
        if (!isSame && (rule is MarkdownListParseRule || rule?.GetType() != marked.sourceRule?.GetType()) || !BeginEdit()) return false;
        using var step = History.BeginGroup();
        edits.Delete(marked.start, caret, marked.start, EditReasons.Type);
        if (isSame) return true;
        styleEdits.RemoveMarker(marked.start);
        InsertMarker(typed);
        return true;
    }

    /// <summary>The marker of a list item is one also where what is typed stays text.</summary>
    internal void InsertMarker(string? marker)
    {
        var policy = TypingMarkup;
        TypingMarkup = TypingMarkupPolicy.Parse;
        try { InsertText(marker); }
        finally { TypingMarkup = policy; }
    }

    /// <summary>Moves list items a level in (1) or out (-1), or leads to another cell of a table. False where there is neither.</summary>
    internal bool MoveByTab(int step)
    {
        if (IsComposing || HasMarkupView && (EditsSource || !IsInListOrTable) || !BeginEdit()) return false;
        using var hidden = markupView.Leave();
        return styleEdits.MoveItems(step) || MoveToCell(step);
    }

    /// <summary>
    /// Selects what another cell of a table says, for somebody who writes there one after the other. Behind the last one of a row that has fewer than others, its next
    /// one begins, and behind that of the table another row. False outside of a table.
    /// </summary>
    bool MoveToCell(int cells)
    {
        if (document.Tables.FindAround(Selection) is not { } table) return false;
        var next = table.Cells.FindLastIndex(cell => cell.Start <= CaretPosition) + cells;
        var row = table.Rows.FindLastIndex(row => row.Start <= CaretPosition);
        if (cells > 0 && table.Cells[next - 1].End == table.Rows[row].End && table.CountMissing(row, table.Columns) > 0) AddCell(table, table.Rows[row].End);
        else if (next >= table.Cells.Count) AddRow(table);
        else if (next >= 0) Select(table.Cells[next].Start, table.Cells[next].End);
        return true;
    }

    /// <summary>Whoever presses Tab or Shift+Tab there means an item or a cell, even where none can move.</summary>
    internal bool IsInListOrTable => markupView.ToDocument(Selection).Focus is var caret && !ReadOnly
        && (document.FindItemAround(caret) is not null || document.Tables.HasInside(caret, caret));

    void AddCell(TableScope table, int rowEnd)
    {
        var place = Math.Min(rowEnd, CodepointCount);
        if (!edits.Filter("\u2029", place, place, EditReasons.Paste, out var edit)) return;
        using var step = BeginUndoStep();
        edits.Apply(edit, Selection, edit.Is("\u2029", place, place) ? [TableEdits.Border(table.Rule, 0, "&")] : null);
    }

    void AddRow(TableScope table)
    {
        var line = table.Line;
        // Neither a line nor another cell would tell that there is a row.
        if (table.Columns == 1 && line == "") return;
        var (before, count) = (Selection, CodepointCount);
        using var step = BeginUndoStep();
        MoveCaretTo(table.End);
        InsertMarkupText(@"\\" + line);
        // A filter may have refused it.
        if (CodepointCount == count) Select(before.Anchor, before.Focus);
    }

    /// <summary>
    /// All edits until the result is disposed are one step, as when every place that a search has found is replaced. Its undo brings back what is selected now.
    /// </summary>
    public IDisposable BeginUndoStep() => History.BeginGroup(isAlone: true, (markupView.ToDocument(Selection), Selection));

    /// <summary>Takes back what belongs together: see <see cref="GlyphoraSettings.UndoCoalesceTimeout"/>.</summary>
    public void Undo() => Replay(isUndo: true);
    public void Redo() => Replay(isUndo: false);
    public void ClearUndoHistory() => History.Clear();

    void Replay(bool isUndo)
    {
        if (ReadOnly) return;
        CancelComposition();
        if (!(isUndo ? CanUndo : CanRedo)) return;
        // What was changed in many places may be in view already: whoever has the focus stays there.
        caretView.ShowsRange = edits.Replay(History, isUndo) == 1;
    }
}
