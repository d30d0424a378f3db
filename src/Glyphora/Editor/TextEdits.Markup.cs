using System.Runtime.InteropServices;

namespace Halvane;

// Edits that are markup: where it is hidden, markup that is typed becomes annotations at once; where it is edited itself, the document is read from it anew.
partial class TextEdits
{
    /// <summary>What the markup was read with: the revisions are those of the parser's rules and of the text component's styles.</summary>
    (AttributeParser? Parser, int Rules, int Styles) reader;

    /// <summary>The marker of a list item was typed there before a space, where it may yet become a number: the next edit tells, if it is made in that line.</summary>
    (int Place, int Change) markerPutOff;

    (AttributeParser? Parser, int Rules, int Styles) CurrentReader =>
        editor.Parser is { } parser ? (parser, parser.RulesRevision, editor.TextComponent!.StyleGraphRevision) : default;

    /// <summary>
    /// Reads the markup anew if it means something else by now. Styles that are no markup, as the marks of a search, come and go while somebody types.
    /// </summary>
    /// <param name="initial">The markup of an editor that has none yet.</param>
    public void FollowStyles(string initial)
    {
        var current = CurrentReader;
        // A text component that was switched off comes back with another parser for the same styles.
        var isSame = current.Parser == reader.Parser || current.Rules == 0 || reader.Rules == 0 ? current.Rules == reader.Rules : current.Styles == reader.Styles;
        if (!document.IsInitialized || !isSame) ReadAgain(document.IsInitialized ? document.SourceText : initial);
        else (reader, document.Parser) = (current, editor.InputParser);
    }

    /// <summary>Nothing in a secret is markup: what was, is now read as it is written. A secret that is none any more still says what it said.</summary>
    public void FollowSecrecy()
    {
        if (document.Parser == editor.InputParser) return;
        var written = document.SourceText;
        document.Parser = editor.InputParser;
        if (document is { Parser: null, Annotations.Length: > 0 }) ReadAgain(written);
    }

    void ReadAgain(string markup)
    {
        editor.CancelComposition();
        using var _ = view.Leave();
        var state = document.CaptureState();
        var shape = ReplaceAll(markup);
        if (shape.ChangesText) History.Rebase(shape);
        else History.NoteReading(state);
        Announce(shape);
        editor.StoreSelection(editor.Selection, SelectionEvents.Clamp);
    }

    EditShape ReplaceAll(string? markup)
    {
        editor.styleEdits.DiscardForTyping();
        return Read(UnicodeData.NormalizeNewlines(markup) ?? "");
    }

    /// <returns>What it did to the document's text.</returns>
    EditShape Read(string markup)
    {
        var text = view.Read(editor.InputParser, markup, scratch);
        document.OpenTags = editor.InputParser?.OpenMarkupAtEnd;
        (reader, document.Parser) = (CurrentReader, editor.InputParser);
        editor.MarkTextDirty();
        return document.Set(text, CollectionsMarshal.AsSpan(scratch), markup);
    }

    void EditMarkup(in TextSplice splice, in EditShape shape)
    {
        var (before, state, selection) = (document.Text.ToString(), document.CaptureState(), view.ToDocument(splice.SelectionBefore));
        view.Text.Replace(editor.CharAt(shape.Start), splice.Removed.Length, splice.Added);
        view.Follow(shape);
        var documentShape = Read(view.Text.ToString());
        // Whoever had selected nothing has typed, even if that took the place of a spare backslash.
        var isTyped = splice is { SelectionBefore.IsCollapsed: true, Added: not "" };
        var authored = isTyped ? splice with { Index = splice.Index + shape.Removed, Removed = "" } : splice;
        using (History.BeginGroup())
            History.Record(TextSplice.Between(before, document.Text.ToString(), selection, view.ToDocument(splice.CaretAfter)), state, authored);
        Announce(shape, documentShape);
    }

    /// <summary>Most typing is far from any character of the markup, and needs no parser.</summary>
    bool CanTypeMarkup(in TextSplice splice, in EditShape shape, string reason)
    {
        if (editor.TypingMarkup is not TypingMarkupPolicy.Parse || !EditReasons.EditsTypedMarkup(reason) || editor.InputParser is not { } parser) return false;
        if (parser.TypingTriggers is not { } triggers) return true;
        if (FindMarkerPutOff(shape) is null && KeepsLineStarts(splice, shape, triggers)) triggers = parser.InlineTypingTriggers!;
        return splice.Added.AsSpan().ContainsAny(triggers)
            || editor.Read(Math.Max(0, shape.Start - 1), shape.Start + shape.Removed + 1).AsSpan().ContainsAny(triggers);
    }

    int? FindMarkerPutOff(in EditShape edit) => markerPutOff is var (place, change) && change == changeCount && change > 0
        && !editor.Read(Math.Min(place, edit.Start), Math.Max(place, edit.Start)).Contains('\n') ? place : null;

    /// <summary>
    /// No line begins with other markup after the edit, or every space and line end would be a reason to read a text that may have lists. In a table's cell, no item begins.
    /// </summary>
    bool KeepsLineStarts(in TextSplice splice, in EditShape shape, string triggers)
    {
        if (document.Tables.FindRuleOfCell(shape.Start, shape.Removed, splice.Added) is not null) return true;
        var behind = document.Text.GetCodepointAt(shape.Start + shape.Removed);
        for (var i = splice.Added.IndexOf('\n'); i >= 0; i = splice.Added.IndexOf('\n', i + 1))
            if (!IsPlain(i + 1 < splice.Added.Length ? splice.Added[i + 1] : behind)) return false;

        var place = shape.Start - 1;
        for (; place >= 0 && document.Text.GetCodepointAt(place) is var c && !UnicodeData.IsMandatoryBreakChar(c); place--)
            if (IsOfWord(c)) return true;
        // Behind nothing but "1.", a space makes an item. Behind a whole marker that is text, nothing does.
        if (place != shape.Start - 1) return MarkdownListParseRule.BeginsWithMarker(editor.Read(place + 1, shape.Start));
        var first = splice.Added is [var added, ..] ? added : behind;
        return splice.ChangesLines ? IsPlain(first) : IsOfWord(first) && IsOfWord(document.Text.GetCodepointAt(shape.Start));

        bool IsPlain(int c) => c is 0 or '\n' || IsOfWord(c);
        bool IsOfWord(int c) => c > char.MaxValue || c > 0 && !triggers.Contains((char)c);
    }

    /// <summary>
    /// In a table, a percent sign begins a comment, an ampersand another cell, and a brace a group: the rest of the row would vanish from the screen behind who types
    /// "50 %", or move on behind "Tom &amp; Jerry". Only a command that is written at once has its own. Null for none.
    /// </summary>
    List<SourceAnnotation>? BuildTableSigns(string text, int place)
    {
        if (view.IsShown || editor.TypingMarkup is TypingMarkupPolicy.Literal) return null;
        if (!text.AsSpan().ContainsAny(TabularParseRule.Signs) || !document.Tables.HasCellAt(place)) return null;
        var (escapes, written) = (new List<SourceAnnotation>(), LatexSyntax.FindCommands(text));
        AttributedDocumentMarkup.AddLiteralAnnotations(editor.InputParser, text, escapes);
        return escapes.FindAll(escape => TabularParseRule.Signs.Contains(escape.replacement!) && !written.Exists(command => command.Contains(escape.start)));
    }

    /// <summary>Adds the markup for the line ends in a table's cell: by itself, each would be a space there.</summary>
    List<SourceAnnotation>? WithLineBreaks(List<SourceAnnotation>? annotations, string text, in EditShape shape)
    {
        if (view.IsShown || !text.Contains('\n') || annotations?.Exists(static one => one.IsOfBlock || one.BeginsLine) == true) return annotations;
        if (document.Tables.FindRuleOfCell(shape.Start, shape.Removed, text) is not { } rule) return annotations;
        annotations = [.. annotations ?? BuildLiteralAnnotations(text, shape.Start)];
        var position = 0;
        foreach (var rune in text.EnumerateRunes())
        {
            if (rune.Value == '\n') annotations.Add(SourceAnnotation.Replacing(position, position + 1, rule, TabularParseRule.CellLineBreak, "\n"));
            position++;
        }
        annotations.Sort(SourceAnnotation.CompareAnnotations);
        return annotations;
    }

    /// <summary>What stands on lines of its own, as a formula or a list item, may need others after the edit.</summary>
    bool ChangesLayout(in TextSplice splice, in EditShape shape, List<SourceAnnotation>? added)
    {
        if (added?.Exists(static annotation => annotation.IsOfBlock || annotation.BeginsLine) == true) return true;
        if (document.Annotations.IsEmpty) return false;
        // A line that begins with a blank belongs to the item above it, if there is more in it.
        var lineStart = shape.Start;
        while (document.Text.GetCodepointAt(lineStart - 1) is ' ' or '\t') lineStart--;
        var behind = document.Text.GetCodepointAt(shape.Start + shape.Removed);
        var changesIndent = !document.IsWithinLine(lineStart)
            && (splice.Added is [' ' or '\t', ..] || splice.Removed is [' ' or '\t', ..] || behind is ' ' or '\t' || lineStart < shape.Start && behind is '\n' or 0);
        var changesLines = splice.ChangesLines;
        // Spaces alone are no line before a block, nor behind one. In a cell, a line end belongs to the table.
        var (start, end) = (shape.Start, shape.Start + shape.Removed);
        while (document.Text.GetCodepointAt(end) is ' ' or '\t') end++;
        if (changesLines && document.Tables.HasCellAt(start)) start = 0;
        while (changesLines && start > 0 && document.Text.GetCodepointAt(start - 1) is ' ' or '\t' or '\n' or '\u2028' or '\u2029') start--;
        return document.Annotations.Exists(static (in one) => one.IsOfBlock, start, end)
            || (changesLines || changesIndent) && document.Annotations.Exists(static (in one) => one.BeginsLine, lineStart, end);
    }

    /// <summary>Does an edit that may be markup, or change what other markup is.</summary>
    /// <returns>Null, with nothing done, where somebody is still writing.</returns>
    (TextSelection Inserted, int Caret)? TypeMarkup(in TextSplice splice, in EditShape shape, List<SourceAnnotation> annotations, string reason)
    {
        var lines = EditedLines.Find(editor.InputParser, document, splice, annotations);
        var (state, part) = (document.CaptureState(), document.CopyPart(lines));
        using var partText = part.Text;
        var (before, first) = (partText.ToString(), lines.start);
        var isTyped = shape.Inserted > 0 && annotations.Count == 0;
        var read = new EditedMarkup(
            editor.InputParser, part, before, splice with { Index = shape.Start - first }, annotations, FindMarkerPutOff(shape) - first,
            isLiteral: reason is EditReasons.Paste || editor.TypingMarkup is TypingMarkupPolicy.Literal);
        if (isTyped && read.MarkerTooSoon is { } sign && !ChangesLayout(splice, shape, added: null))
        {
            markerPutOff = (first + sign, changeCount + 1);
            return null;
        }
        if (isTyped) read.LeaveTypedBackslashOpen();

        var after = read.Text;
        var beyond = after.Length == before.Length ? FindPlaceBeyond(shape, splice.SelectionBefore.Focus) : null;
        if (beyond is { } passed && after == before) return (TextSelection.Caret(passed), passed);

        var items = ItemsOf(part);
        part.Set(after, CollectionsMarshal.AsSpan(read.Annotations), source: null, kept: read.FindStyles());
        var inserted = new TextSelection(Map(shape.Start), Map(shape.Start + shape.Inserted));
        // What has become markup is no text any more, and gets no styles.
        if (!typingStylesFollow || inserted.IsCollapsed) part.SettleStyles();
        var documentShape = document.ReplacePart(lines, part);
        if (splice.ChangesLines || !ItemsOf(part).SequenceEqual(items))
        {
            var seen = shape with { Inserted = shape.Inserted + Utf16.CountCodepoints(after) - Utf16.CountCodepoints(read.Edited) };
            ListNumbers.CountOn(document, state.annotations, seen, bringsItems: annotations.Exists(static annotation => annotation.BeginsLine));
        }

        var (isText, caret) = (after == read.Edited, beyond ?? Map(splice.CaretAfter));
        // Between two tables, the line end of the first stands before the one that is typed: that ends the new line.
        if (splice.Added == "\n" && caret == shape.Start + 2 && document.Tables.BeginsAt(caret)) caret--;
        if (isText) History.Record(splice, state);
        else
        {
            var changed = TextSplice.Between(before, after, splice.SelectionBefore, caret);
            History.Record(changed with { Index = changed.Index + first }, state);
        }
        Announce(isText ? shape : documentShape);
        return (inserted, caret);

        int Map(int place) => after == read.Edited ? place : first + read.Map(place - first);

        static string?[] ItemsOf(AttributedDocument lines) => [.. from one in lines.Annotations.ToArray() where one.BeginsLine select one.prefix];
    }

    /// <summary>The line end beside a formula comes back when it is deleted. Who does that goes on with what stands beyond. Null for other edits.</summary>
    static int? FindPlaceBeyond(in EditShape edit, int caret)
    {
        var removedEnd = edit.Start + edit.Removed;
        return edit.Inserted > 0 || caret < edit.Start || caret > removedEnd ? null : caret == edit.Start ? removedEnd : edit.Start;
    }
}
