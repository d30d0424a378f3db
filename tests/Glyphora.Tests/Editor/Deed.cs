using System.Text.RegularExpressions;

namespace Halvane.Tests.Editor;

/// <summary>Something that a person does in a field. It can be done to any text: places beyond its end are the end.</summary>
/// <param name="Name">What is done.</param>
/// <param name="Start">Where the selection begins.</param>
/// <param name="End">Where it ends.</param>
/// <param name="Text">What is typed, or the name of a style, or of the format that is pasted.</param>
/// <param name="Place">Where it is pasted.</param>
/// <param name="Over">Over how many letters.</param>
sealed partial record Deed(string Name, int Start, int End, string Text = "", int Place = 0, int Over = 0)
{
    [GeneratedRegex(@"\\end\{tabular}.|.\\begin\{tabular}")] private static partial Regex TableInLine { get; }

    /// <returns>What that should make of the page; null where that is for nobody to say.</returns>
    public Page? Do(GlyphoraEditable field, Page page)
    {
        var (start, end) = (Math.Min(Start, page.Length), Math.Min(End, page.Length));
        // As behind a click elsewhere, the next letter goes on with nothing, and is undone by itself.
        field.styleEdits.DiscardForTyping();
        field.History.BreakCoalescing();
        field.Select(start, end);
        var isTableInLine = TableInLine.IsMatch(field.Text);
        var expected = Do(field, page, start, end);
        // Where something typed can be markup, any letter may complete it, or go.
        var readsMarkup = field.TypingMarkup is TypingMarkupPolicy.Parse;
        if (readsMarkup && (Name is "type odd" || page.HasMarkers)) return null;
        return IsForNobodyToSay(page, start, end, isTableInLine) || expected?.HasBlankLineAboveTable == true || expected?.IsUnclear(readsMarkup) == true ? null : expected;
    }

    /// <summary>The lines beyond this stay as they are, whatever becomes of it. Null for what may change others: with a letter in it, markup may, and a row goes whole.</summary>
    public (int Start, int End)? FindTouched(Page page) => Name switch
    {
        "enter" => (Start, End),
        "type" when !Text.Contains('<') => (Start, End),
        // Cells that are pasted over some fill others below.
        "copy" when Over == 0 || !page.IsInTable(Math.Min(Place, page.Length)) => (Place, Place + Over),
        _ => null,
    };

    bool IsForNobodyToSay(Page page, int start, int end, bool isTableInLine)
    {
        if (Name is "backspace"
            && (page.EndsBesideTable(end) || (start == 0 ? page.IsInTable(0) : page.BeginsBehindTable(start - 1) || page.HasCells(start - 1, end)))) return true;
        if (Name is "enter" && (page.IsInTable(start) || page.EndsBesideTable(end))) return true;
        if (Name is "enter" or "tab" or "shift tab" && page.MixesMarkers) return true;
        // Blanks that come to light there were a part of the formula's markup.
        if (page.BeginsWithFormula(start)) return true;
        // A blank right beside a table is a part of its markup, and a line end may be there already.
        if ((Text is [' ', ..] || Name is "enter") && page.BeginsBehindTable(start)) return true;
        // Which of several levels items have that are joined.
        if (Name is "type" or "type odd" or "delete" or "cut" && (page.HasLevels(start, end) || page.JoinsLineOfItem(start, end))) return true;
        if (start == end) return false;
        if (page.IsStyledBorder(start) || page.IsStyledBorder(end - 1) || page.IsStyledBorder(end)) return true;
        // Where a table was put into a line, that is parted only as long as the table is there.
        return isTableInLine && (page.HasCells(start, end) || page.BeginsBehindTable(start) || page.EndsBesideTable(start));
    }

    Page? Do(GlyphoraEditable field, Page page, int start, int end)
    {
        switch (Name)
        {
            case "type odd" or "type":
                foreach (var letter in Text.EnumerateRunes()) field.HandleTextInput(letter.ToString());
                return page.Type(start, end, Text);
            case "delete":
                field.DeleteSelection();
                return page.Delete(start, end);
            case "backspace":
                field.DeletePrevious();
                return page.Backspace(start);
            case "enter":
                field.HandleTextInput("\n");
                return page.Enter(start);
            case "tab" or "shift tab":
                var levels = Name == "tab" ? 1 : -1;
                return field.MoveByTab(levels) ? page.HasCells(start, end) || page.HasLineOfItem || page.LeavesOutLevels ? null : page.Tab(start, end, levels) : page;
            case "no markup":
                field.TypingMarkup = TypingMarkupPolicy.Literal;
                return page;
            case "put on":
                field.SetStyle(Exemplar, null, start, end, on: true, Text.Split(' ').ElementAtOrDefault(1));
                return page.PutOn(start, end, Text);
            case "take off":
                field.SetStyle(Exemplar, null, start, end, on: false);
                return page.TakeOff(start, end, Sign.KindOf(Text));
            // Nobody puts a piece of a table into a cell, but rows beside others.
            case "copy" or "cut" when start == end || page.HasCells(start, end) && page.IsInTable(Name == "cut" ? start : Math.Min(Place, page.Length))
                && !(Name == "copy" && Text is "" or "html" && page.AreRows(start, end) && page.IsBesideRow(Math.Min(Place, page.Length))): return page;
            case "copy":
                field.Copy();
                return Paste(field, page, page.Copy(start, end));
            case "cut":
                field.Cut();
                field.Paste();
                var (cut, rest) = (page.Copy(start, end), page.Delete(start, end));
                var isOther = page.HasCells(start, end) || page.HasStylesThatMeet(start, end) || page.HasLineOfItem || page.BeginsBehindFormula(start)
                    || page.HasBlock && (cut.HasLines || cut.HasFormula);
                if (isOther || rest.IsUnclear(readsMarkup: true) || cut.IsUnclear(readsMarkup: true)) return null;
                // With the last letter beside a formula goes the line end between them, and comes back with it. So does all there is, as it was.
                if (cut.Length == page.Length) return page.EndsInEmptyItem ? null : page;
                return rest.Length < page.Length - cut.Length ? page : rest.Paste(start, start, cut);
            case "undo":
                field.Undo();
                return null;
            case "redo":
                field.Redo();
                return null;
            default: throw new ArgumentException(Name);
        }
    }

    Page? Paste(GlyphoraEditable field, Page page, Page copy)
    {
        var (start, end) = (Math.Min(Place, field.CodepointCount), Math.Min(Place + Over, field.CodepointCount));
        field.Select(start, end);
        // Without styles, a text is copied as text alone.
        var isStyled = copy.HasStyles || copy.HasItem || copy.HasTable;
        var format = Text == "html" && isStyled ? ClipboardFormat.Html : Text == "markdown" && isStyled ? ClipboardFormat.Markdown : ClipboardFormat.PlainText;
        if (Text == "") field.Paste();
        else field.PasteFromItems([new(format, GlyphoraClipboard.Provider.GetText(format)!)]);
        if (Text is "" or "html" && page.AreRows(Start, End)) return start == end && !copy.LosesByFormats ? page.PasteRows(start, WithStylesOf(Text, copy)) : null;
        // What becomes of lines in a table is for nobody to say, nor what takes the place of some.
        if (page.HasBlock && (copy.HasLines || page.HasCells(start, end))) return null;
        // Nor which of several items goes on with which of several lines.
        if (page.HasLevels(start, end) || copy.HasLines && (page.HasItems(start, end) || page.HasBlankAt(end))) return null;
        // A dash that is text is taken for the marker of an empty item.
        if ((Text == "plain" || !isStyled) && copy.IsUnclear(readsMarkup: true)) return null;
        if (Text == "") return page.Paste(start, end, copy);
        var isOther = Text == "plain" && copy.HasLines || copy.LosesByFormats || copy.Length == page.Length;
        return isOther ? null : page.Paste(start, end, WithStylesOf(Text, Text == "html" ? copy.WithLevelsOfItsOwn() : copy));
    }

    static Page WithStylesOf(string format, Page copy) => format switch
    {
        "" => copy,
        "plain" => copy.Only(),
        "markdown" => copy.Only("bold", "italic", "strikethrough", "link").WithPlainBlanks(),
        _ => copy.Only("bold", "italic", "strikethrough", "link", "underline", "color"),
    };

    BaseModifier Exemplar => Sign.KindOf(Text) switch
    {
        "bold" => new BoldModifier(),
        "italic" => new ItalicModifier(),
        "underline" => new UnderlineModifier(),
        "strikethrough" => new StrikethroughModifier(),
        "link" => new LinkModifier(),
        _ => new ColorModifier(),
    };
}
