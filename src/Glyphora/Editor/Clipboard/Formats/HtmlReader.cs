using System.Net;
using System.Text;

namespace Halvane;

/// <summary>Reads HTML from anywhere, and never fails: what it doesn't understand is text, and what is left open ends with the input.</summary>
sealed class HtmlReader(string html, ClipboardPasteContext context)
{
    const string WhiteSpace = " \t\n\r";
    const int LongestEntity = 13;

    /// <summary>The greys of pages often have a trace of blue: so far may the red, green and blue in one be apart.</summary>
    const int GreatestTint = 32;

    static readonly string[] borders = ["border", "border-top", "border-left", "border-right", "border-bottom"];
    static readonly string[] lineStyles = ["solid", "double", "dashed", "dotted", "groove", "ridge", "inset", "outset"];

    enum HtmlElementKind { Inline, Cell, Block, Pre, LineBreak, Void, Skipped }

    readonly record struct Tag(string Name, Range Attributes, int End, bool IsClose, bool IsSelfClosing);

    readonly record struct OpenElement(string Name, HtmlElementKind Kind, int ContentStart, List<(StyleBinding Binding, string? Value)> Styles)
    {
        public bool IsList => Name is "ul" or "ol";

        /// <summary>The number of a list's next item, or of the first column behind a row's last cell.</summary>
        public int Next { get; init; }

        public bool KeepsSpace { get; init; }
    }

    readonly StringBuilder output = new();
    readonly List<(int Start, int End, StyleBinding Binding, string? Value)> found = [];
    readonly List<OpenElement> open = [];
    readonly Stack<Table> openTables = [];
    readonly List<ClipboardTable> tables = [];
    readonly int lastBracket = html.LastIndexOf('>');

    /// <summary>A table that is being read, and how much of it there is.</summary>
    sealed class Table
    {
        const int MostColumns = 1000, MostRows = 65534;

        /// <summary>For each column, the row from which on it is free: its last cell ends above that.</summary>
        readonly List<int> freeFrom = [];

        /// <summary>For each column, the letters of its cells: l, c or r.</summary>
        readonly List<List<char>> alignments = [];

        int row, lastColumn;

        /// <summary>As most cells of each column are.</summary>
        public string Alignment => string.Concat(alignments.Select(static cells => IsMost(cells, 'r') ? 'r' : IsMost(cells, 'c') ? 'c' : 'l'));

        /// <summary>What is written of it. A row that only has cells from above isn't.</summary>
        public int Start, Rows, Cells;

        /// <summary>There are lines between its cells.</summary>
        public bool HasLines;

        public void BeginRow() => row++;

        /// <summary>No cell reaches out of the head or the body of its table.</summary>
        public void BeginPart() => freeFrom.Clear();

        /// <summary>Aligns the last cell.</summary>
        public void Align(char letter)
        {
            if (lastColumn > 0) alignments[lastColumn - 1][^1] = letter;
        }

        static bool IsMost(List<char> cells, char letter) => cells.Count > 0 && cells.Count(cell => cell == letter) * 2 >= cells.Count;

        /// <summary>Finds the column of a cell, from the given one on: the next that no other cell reaches into. One of 0 rows goes through all that follow.</summary>
        public int Place(int column, int columns, int rows)
        {
            while (column <= freeFrom.Count && freeFrom[column - 1] > row) column++;
            for (var i = column; i - column < columns && i <= MostColumns; i++)
            {
                while (i > freeFrom.Count) freeFrom.Add(0);
                freeFrom[i - 1] = row + (rows is 0 or > MostRows ? MostRows : rows);
            }
            while (alignments.Count < column) alignments.Add([]);
            alignments[(lastColumn = column) - 1].Add('l');
            return column;
        }
    }

    int place, preDepth;

    /// <summary>So many elements are open beyond those that are kept track of.</summary>
    int skipDepth;

    /// <summary>How many empty cells the rows of tables get that have fewer than others.</summary>
    long missingCells;

    /// <summary>White space was read. It becomes one space if text follows on the line.</summary>
    bool pendingSpace;

    /// <summary>So many styles had ended when that space was read: it belongs to all that have ended since.</summary>
    int endedBeforeSpace;

    /// <summary>Where the last cell begins that goes on with a row: a paragraph in it stays on that line.</summary>
    int cellStart = -1;

    bool IsAtCellStart => output.Length == cellStart;
    bool IsAtLineStart => output.Length == 0 || output[^1] == '\n';

    public ClipboardPasteContent? Read()
    {
        while (place < html.Length)
        {
            if (html[place] == '&') ReadEntity();
            else if (html[place] == '<') ReadMarkup();
            else if (preDepth > 0 || !WhiteSpace.Contains(html[place])) Write(html.AsSpan(place++, 1));
            else
            {
                NoteSpace();
                place++;
            }
        }
        while (open.Count > 0) Pop();

        var text = output.ToString().TrimEnd('\n', '\r');
        var spans = new List<ClipboardSpan>();
        foreach (var (start, end, binding, value) in found)
        {
            var isWhole = ClipboardPasteContent.IsScalarBoundary(text, start) && ClipboardPasteContent.IsScalarBoundary(text, end);
            if (start < Math.Min(end, text.Length) && isWhole) spans.Add(binding.CreateSpan(start, Math.Min(end, text.Length), value));
        }
        var content = text.Length == 0 ? null : new ClipboardPasteContent(text, spans);
        if (content is null || tables.Count == 0 || context.Tables is not { } rule) return content;
        var isAllOfIt = tables is [{ Start: 0 } only] && only.End == text.Length;
        if (isAllOfIt && PasteAnnotations.IntoTable(PasteAnnotations.FillRows(content, tables).Content, context.Editable) is { } cells) return cells;
        tables.RemoveAll(table => !output.ToString(table.Start, table.End - table.Start).Contains('\t'));
        return context.IsInTable ? content : PasteAnnotations.WithTables(content, tables, rule, context.Editable?.InputParser);
    }

    static HtmlElementKind KindOf(string name) => name switch
    {
        "style" or "script" or "title" or "xml" or "noscript" or "template" => HtmlElementKind.Skipped,
        "area" or "base" or "col" or "embed" or "hr" or "img" or "input" or "link" or "meta" or "param" or "source" or "track" or "wbr" =>
            HtmlElementKind.Void,
        "br" => HtmlElementKind.LineBreak,
        "p" or "div" or "li" or "tr" or "h1" or "h2" or "h3" or "h4" or "h5" or "h6" or "blockquote" => HtmlElementKind.Block,
        "address" or "article" or "aside" or "caption" or "dd" or "dt" or "figcaption" or "figure" or "footer" or "header" or "main" or "nav" or "section"
            or "summary" => HtmlElementKind.Block,
        "td" or "th" => HtmlElementKind.Cell,
        "pre" => HtmlElementKind.Pre,
        _ => HtmlElementKind.Inline,
    };

    /// <summary>Such an element has lines of its own.</summary>
    internal static bool IsBlock(string name) => KindOf(name) is HtmlElementKind.Block or HtmlElementKind.Pre;

    void NoteSpace()
    {
        if (!pendingSpace) endedBeforeSpace = found.Count;
        pendingSpace = true;
    }

    void Write(ReadOnlySpan<char> text)
    {
        if (pendingSpace && !IsAtLineStart && !IsAtCellStart)
        {
            output.Append(' ');
            for (var i = endedBeforeSpace; i < found.Count; i++) found[i] = found[i] with { End = output.Length };
        }
        pendingSpace = false;
        output.Append(text);
    }

    void BreakLine(bool evenAtLineStart)
    {
        pendingSpace = false;
        if (evenAtLineStart || !IsAtLineStart) output.Append('\n');
    }

    void ReadEntity()
    {
        var entity = html.Substring(place, html.IndexOf(';', place, Math.Min(LongestEntity, html.Length - place)) is >= 0 and var end ? end + 1 - place : 1);
        var decoded = WebUtility.HtmlDecode(entity);
        // In "R&D<br>;" only the ampersand is text.
        if (decoded == entity || entity.AsSpan(1).ContainsAny('&', '<')) (entity, decoded) = ("&", "&");
        Write(decoded);
        place += entity.Length;
    }

    void ReadMarkup()
    {
        if (html.AsSpan(place).StartsWith("<!--")) place = Behind("-->", place + 4);
        else if (html.AsSpan(place).StartsWith("<!") || html.AsSpan(place).StartsWith("<?")) place = Behind(">", place);
        else if (ScanTag() is not { } tag) Write(html.AsSpan(place++, 1));
        else
        {
            place = tag.End;
            if (tag.IsClose) Close(tag.Name);
            else Open(tag);
        }
    }

    int Behind(string text, int from) => html.IndexOf(text, from, StringComparison.OrdinalIgnoreCase) is >= 0 and var at ? at + text.Length : html.Length;

    Tag? ScanTag()
    {
        if (place + 2 > lastBracket) return null;
        var isClose = html[place + 1] == '/';
        var nameStart = place + (isClose ? 2 : 1);
        var nameEnd = nameStart;
        while (char.IsAsciiLetterOrDigit(html[nameEnd]) || html[nameEnd] is '-' or '_' or ':') nameEnd++;
        if (nameEnd == nameStart || html[nameEnd] is not ('/' or '>') && !WhiteSpace.Contains(html[nameEnd])) return null;

        for (var i = nameEnd; i <= lastBracket; i++)
        {
            if (html[i] is '"' or '\'' && (i = html.IndexOf(html[i], i + 1)) < 0) return null;
            if (html[i] != '>') continue;
            var attributes = html.AsSpan(nameEnd..i).TrimEnd(WhiteSpace);
            var isSelfClosing = attributes.EndsWith('/');
            var attributesEnd = nameEnd + attributes.Length - (isSelfClosing ? 1 : 0);
            return new(html[nameStart..nameEnd].ToLowerInvariant(), nameEnd..attributesEnd, i + 1, isClose, isSelfClosing);
        }
        return null;
    }

    void Open(in Tag tag)
    {
        var kind = KindOf(tag.Name);
        if (tag.Name == "img" && ModifierClipboardSchema.ExtractAttribute(html[tag.Attributes], "alt") is { } name && IsEmoji(name)) Write(name);
        if (kind is HtmlElementKind.Skipped) place = Behind(">", Behind("</" + tag.Name, place));
        else if (kind is HtmlElementKind.LineBreak) BreakLine(evenAtLineStart: true);
        if (tag.IsSelfClosing || kind is not (HtmlElementKind.Inline or HtmlElementKind.Cell or HtmlElementKind.Block or HtmlElementKind.Pre))
            return;

        if (skipDepth == 0) EndCellsBefore(tag.Name);
        if (kind is HtmlElementKind.Cell) PartCells(html[tag.Attributes]);
        else if (kind is HtmlElementKind.Inline) Write("");
        else if (!IsAtCellStart || tag.Name == "tr") BreakLine(evenAtLineStart: false);
        if (open.Count == SourceMarkup.MaxDepth || skipDepth > 0)
        {
            skipDepth++;
            return;
        }
        var styles = ResolveMatches(tag);
        // The head of a column is bold without this.
        styles.RemoveAll(style => style.Binding.Modifier is BoldModifier && open.Exists(element => element.Name == "th" && element.Styles.Contains(style)));
        if (tag.Name == "li" && context.ListItem is { } item) styles.Add((item, NextItem()));
        var start = tag.Name == "ol" ? ModifierClipboardSchema.ExtractNumber(html[tag.Attributes], "start") ?? 1 : 1;
        var keepsSpace = kind is HtmlElementKind.Pre
            || ModifierClipboardSchema.ExtractCssProperty(html[tag.Attributes], "white-space") is "pre" or "pre-wrap" or "break-spaces";
        open.Add(new(tag.Name, kind, output.Length, styles) { Next = start, KeepsSpace = keepsSpace });
        if (tag.Name == "table") openTables.Push(new() { HasLines = ModifierClipboardSchema.ExtractNumber(html[tag.Attributes], "border") > 0 });
        else if (openTables.TryPeek(out var table))
        {
            if (tag.Name == "tr") table.BeginRow();
            else if (tag.Name is "thead" or "tbody" or "tfoot") table.BeginPart();
            var isInCell = open.Exists(static element => element.Kind is HtmlElementKind.Cell);
            if (isInCell && ModifierClipboardSchema.ExtractAlignment(html[tag.Attributes]) is { } letter) table.Align(letter);
            table.HasLines |= kind is HtmlElementKind.Cell && HasBorder(html[tag.Attributes]);
        }
        if (keepsSpace) preDepth++;
    }

    /// <summary>Chats show emoji as pictures.</summary>
    static bool IsEmoji(string name) => !name.Any(static c => char.IsLetter(c) || char.IsWhiteSpace(c))
        && EmojiSequenceClassifier.IsEmojiCluster([.. name.EnumerateRunes().Select(static rune => rune.Value)]);

    /// <summary>Offices write each side of a cell by itself.</summary>
    static bool HasBorder(string attributes) => borders.Any(side => ModifierClipboardSchema.ExtractCssProperty(attributes, side) is { } line
        && !line.StartsWith('0') && lineStyles.Any(style => line.Contains(style, StringComparison.OrdinalIgnoreCase)));

    /// <summary>Cells and rows need no closing tag before the next: without this, all behind a head cell would be bold.</summary>
    void EndCellsBefore(string name)
    {
        var beginsCell = name is "td" or "th";
        if (!beginsCell && name is not ("tr" or "thead" or "tbody" or "tfoot")) return;
        var first = open.FindIndex(
            open.FindLastIndex(static element => element.Name == "table") + 1, element => element.Kind is HtmlElementKind.Cell || !beginsCell && element.Name == "tr");
        while (first >= 0 && open.Count > first) Pop();
    }

    /// <summary>
    /// A tab parts them, as in the plain text of a spreadsheet, and one more stands for each column that another cell reaches into: so all values stay under their
    /// headings. A paragraph before it has ended the line already.
    /// </summary>
    void PartCells(string attributes)
    {
        if (open.FindLastIndex(static element => element.Name == "tr") is not (>= 0 and var index))
        {
            NoteSpace();
            Write("");
            return;
        }
        var (row, table) = (open[index], open.FindLastIndex(static element => element.Name == "table") < index ? openTables.FirstOrDefault() : null);
        var column = table?.Place(
            row.Next, ModifierClipboardSchema.ExtractNumber(attributes, "colspan") ?? 1, ModifierClipboardSchema.ExtractNumber(attributes, "rowspan") ?? 1) ?? row.Next;
        pendingSpace = false;
        open[index] = row with { Next = column + 1 };
        // However far its cells reach, a page doesn't get much longer than it was.
        var tabs = Math.Min(column - Math.Max(row.Next - 1, 1), Math.Max(html.Length - output.Length, 1));
        if (table is not null)
        {
            if (row.Next == 1 && table.Rows++ == 0) table.Start = output.Length;
            table.Cells += row.Next == 1 ? tabs + 1 : tabs;
        }
        if (tabs == 0) return;
        if (output.Length > row.ContentStart && IsAtLineStart) output.Length--;
        output.Append('\t', tabs);
        cellStart = output.Length;
    }

    /// <summary>The level of a list item, and its number where it has one.</summary>
    string NextItem()
    {
        var (level, list) = (Math.Max(0, open.Count(static element => element.IsList) - 1), open.FindLastIndex(static element => element.IsList));
        if (list < 0 || open[list].Name == "ul") return MarkdownListParseRule.ParameterOf(level, number: null);
        open[list] = open[list] with { Next = open[list].Next + 1 };
        return MarkdownListParseRule.ParameterOf(level, open[list].Next - 1);
    }

    /// <summary>The styles of the field that an element stands for: each with all that it does, and nothing twice.</summary>
    List<(StyleBinding Binding, string? Value)> ResolveMatches(Tag tag)
    {
        var styles = new List<(StyleBinding Binding, string? Value)>();
        foreach (var (binding, _) in context.StyleSchemas)
            if (Means(tag, binding, out var value) && context.PartsOf(binding).All(part => Means(tag, part, out _)
                && !styles.Exists(style => style.Binding.Rule == part.Rule || style.Binding.Modifier.SignatureMatches(part.Modifier))))
                styles.Add((binding, value));
        return styles;
    }

    bool Means(in Tag tag, in StyleBinding binding, out string? value)
    {
        value = null;
        // A spreadsheet has the style of a text at its cell.
        var name = KindOf(tag.Name) is HtmlElementKind.Cell ? "span" : tag.Name;
        // The head of a column is bold by itself.
        if (tag.Name == "th" && binding.Modifier is BoldModifier) name = "b";
        if (ClipboardModifierBindMap.GetSchema(binding.Modifier) is not { Html: { } form } schema || !form.Recognizes(name)) return false;
        if (schema.MatchesSourceTagName && !name.EqualsIgnoreCase(binding.SourceToken)) return false;
        value = form.ExtractParameter?.Invoke(name, html[tag.Attributes]);
        return value is null ? form.ExtractParameter is null : binding.Modifier is not ColorModifier || IsChosen(value);
    }

    /// <summary>A grey, black or white is what a page writes its ordinary text in, and no colour that somebody chose. The field has an ink of its own.</summary>
    static bool IsChosen(string color) => ColorParsing.TryParse(color, out var ink)
        && Math.Max(ink.R, Math.Max(ink.G, ink.B)) - Math.Min(ink.R, Math.Min(ink.G, ink.B)) > GreatestTint;

    void Close(string name)
    {
        if (skipDepth > 0) skipDepth--;
        else if (open.FindLastIndex(element => element.Name == name) is >= 0 and var index)
            while (open.Count > index) Pop();
    }

    void Pop()
    {
        var element = open[^1];
        open.RemoveAt(open.Count - 1);
        if (element.KeepsSpace) preDepth--;
        if (element.Name == "tr") EndRow(element);
        // Its line end belongs to an item.
        if (element.Name == "li") BreakLine(evenAtLineStart: false);
        if (output.Length > element.ContentStart || pendingSpace)
            foreach (var (binding, value) in element.Styles) found.Add((element.ContentStart, output.Length, binding, value));
        if (element.Kind is HtmlElementKind.Block or HtmlElementKind.Pre) BreakLine(evenAtLineStart: false);
        if (element.Name == "table") NoteTable(openTables.Pop());
    }

    /// <summary>A row with nothing in it parts others in a table with several columns. Elsewhere it only takes up room.</summary>
    void EndRow(in OpenElement row)
    {
        if (row.Next == 1 || output.Length > row.ContentStart || !openTables.TryPeek(out var table)) return;
        if (table.Cells > table.Rows) BreakLine(evenAtLineStart: true);
        else (table.Rows, table.Cells) = (table.Rows - 1, table.Cells - 1);
    }

    /// <summary>One with paragraphs in its cells, or with a single column, only places things on a page. But in a table, a column fills another.</summary>
    void NoteTable(Table table)
    {
        // Cells without a row may have taken back what was written before the table, or belong to the one around it.
        if (context.Tables is null || output.Length <= table.Start || output[^1] != '\n' || tables is [.., var last] && table.Start < last.End) return;
        var rows = output.ToString(table.Start, output.Length - table.Start - 1).Split('\n');
        if (table.Cells <= table.Rows && (table.Rows == 1 || !context.IsInTable) || rows.Length != table.Rows || rows.Sum(CountTabs) != table.Cells - table.Rows) return;
        var columns = rows.Max(CountTabs) + 1;
        missingCells += (long)columns * rows.Length - table.Cells;
        if (missingCells > html.Length - output.Length) return;
        tables.Add(new(table.Start, output.Length - 1, table.HasLines, table.Alignment));
    }

    static int CountTabs(string row) => row.Count(static c => c == '\t');
}
