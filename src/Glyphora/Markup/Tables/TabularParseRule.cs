using System.Globalization;

namespace Halvane;

/// <summary>
/// LaTeX tables with the floats and captions around them. Cells become paragraphs; when a table ends, each cell and caption is a range
/// with a <see cref="TableCellSpec"/>. What can't be read stays text, and the table says so in its warnings.
/// </summary>
public sealed partial class TabularParseRule : ParseRule
{
    const string ParagraphBreak = "\u2029";
    const string LineBreak = "\u2028";

    /// <summary>How a table has a backslash as text: two of them end a row.</summary>
    internal const string Backslash = @"\textbackslash{}";

    /// <summary>Keeps a space, or a bracket, at the edge of a cell, which would be taken for a part of the markup there.</summary>
    internal const string Nothing = "{}";

    /// <summary>A line end in a cell, where one in the markup is a space.</summary>
    internal const string CellLineBreak = @"\newline{}";

    /// <summary>They begin a comment, another cell and a group.</summary>
    internal const string Signs = "%&{}";

    /// <summary>Each table around another is one more walk over all of them.</summary>
    const int MaxDepth = 16;

    enum CloseKind : byte { Group, Caption, Box }

    /// <summary>A closing brace that the rule waits for.</summary>
    readonly record struct PendingClose(int Position, CloseKind Kind);

    /// <summary>The caption whose text is being read.</summary>
    readonly record struct OpenCaption(int Start, int ContentFrom);

    /// <summary>Stands before every caption; {0} is the table's number.</summary>
    [StateProperty(nameof(NotifyChanged))] string? captionFormat = "Table {0}: ";

    readonly List<TableBuilder> tables = [];
    readonly List<Scope> scopes = [];

    /// <summary>The innermost brace is the last.</summary>
    readonly List<PendingClose> closes = [];
    readonly LatexGroups groups = new();
    PooledList<ParsedRange> results = null!;
    OpenCaption? caption;

    /// <summary>The text after the last break that the rule made, or after the last line that it took out whole.</summary>
    int lastBreakEnd;

    /// <summary>The text after the last table or float.</summary>
    int blockEnd;

    /// <summary>The last comments that were taken out, one after the other, with their line ends.</summary>
    (int Start, int End) comment;
    float arrayStretch = 1;
    bool centering;
    int tableNumber;

    public override int Priority => 30;
    public override string SourceToken => "tabular";
    public override string MarkupTriggers => "\\&%{}\n\r";
    internal override string FarTriggers => "\\";
    public override string TypingTriggers => "\\&%{}";

    TableBuilder? CurrentTable => tables is [.., var last] ? last : null;
    Scope? CurrentScope => scopes is [.., var last] ? last : null;
    bool InLatexText => tables.Count > 0 || caption is not null;
    int GroupDepth => closes.Count - (CurrentTable?.closeBase ?? 0);

    internal override bool JoinsLines => InLatexText;
    internal override bool BreaksAtBackslashes => tables.Count > 0;

    /// <summary>A table needs all of its rows, and its float.</summary>
    internal override int? UndividedFrom => scopes is [var scope, ..] ? scope.start : tables is [var table, ..] ? table.start : null;

    /// <summary>The rows that follow are a table like the one that they belong to.</summary>
    internal override string Reopen(ReadOnlySpan<char> text) =>
        tables is [var table] ? string.Concat(scopes.Select(static scope => $@"\begin{{{scope.name}}}")) + text[table.start..table.contentStart].ToString() : "";

    // A number always comes last: a letter or a line end behind the other commands would be taken for a part of them.
    internal override string Continuation => (centering, arrayStretch, tableNumber) is (false, 1, 0) ? "" : (centering ? @"\centering" : "")
        + string.Create(CultureInfo.InvariantCulture, $@"\renewcommand{{\arraystretch}}{{{arrayStretch}}}\setcounter{{table}}{{{tableNumber}}}");

    public override void Reset()
    {
        tables.Clear();
        scopes.Clear();
        closes.Clear();
        groups.Reset();
        (caption, lastBreakEnd, blockEnd, comment, arrayStretch, centering, tableNumber) = (null, 0, 0, default, 1, false, 0);
    }

    public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
    {
        this.results = results;
        while (closes is [.., var passed] && passed.Position < index) PopClose();

        switch (text[index])
        {
            case '\\': return MatchCommand(text, index);
            case '}': return MatchClosingBrace(text, index);
            case var _ when !InLatexText: return index;
            case '\n' or '\r': return MatchNewline(text, index);
            case '%':
                comment = (comment.End == index ? comment.Start : index, LatexSyntax.SkipSpaces(text, Math.Min(LatexSyntax.EndOfLine(text, index) + 1, text.Length)));
                return Remove(index, comment.End);
            case '&' when CurrentTable is { } table && GroupDepth == 0: return EndCell(table, text, EndOfWords(text, index), index + 1);
            case '{' when text[index..].StartsWith(Nothing): return Remove(index, index + Nothing.Length);
            case '{':
                if (groups.FindClosing(text, index + 1) is >= 0 and var close) closes.Add(new(close, CloseKind.Group));
                return Remove(index, index + 1);
            default: return index;
        }
    }

    public override void Finalize(ReadOnlySpan<char> text, PooledList<ParsedRange> results)
    {
        this.results = results;
        caption = null;
        while (CurrentTable is { } table)
        {
            if (Walk is not { IsPart: true }) LatexSyntax.Warn(table.warnings, $@"\begin{{{table.environment}}} without \end{{{table.environment}}}");
            FinishTable(table, text, text.Length);
        }
        scopes.Clear();
        closes.Clear();
    }

    int Replace(int start, int end, string inserted, BlockEdge edge = BlockEdge.None)
    {
        results.Add(ParsedRange.SelfClosing(start, end, inserted) with { edge = edge });
        return end;
    }

    int Remove(int start, int end) => Replace(start, end, "");

    CloseKind PopClose()
    {
        var kind = closes[^1].Kind;
        closes.RemoveAt(closes.Count - 1);
        if (kind == CloseKind.Caption) caption = null;
        return kind;
    }

    int MatchClosingBrace(ReadOnlySpan<char> text, int index)
    {
        if (closes is not [.., var expected] || expected.Position != index) return InLatexText ? Remove(index, index + 1) : index;
        var open = caption;
        return PopClose() switch
        {
            CloseKind.Caption => CloseCaption(open!.Value, text, index),
            // The table in the box has left its line end to it.
            CloseKind.Box when blockEnd <= index && text[blockEnd..index].IsWhiteSpace() => EndBlock(text, blockEnd, index + 1),
            // What is said about the cell, as how many columns it has, stands around its words.
            CloseKind.Group when GroupDepth == 0 && IsBoundaryAt(text, LatexSyntax.SkipWhitespace(text, index + 1)) => Remove(RemoveSpace(text, index), index + 1),
            _ => Remove(index, index + 1),
        };
    }

    /// <summary>Takes out the space before the end of a cell, where that has markup of its own.</summary>
    int RemoveSpace(ReadOnlySpan<char> text, int index) => EndOfWords(text, index) is var start && start < index ? Remove(start, index) : index;

    int MatchCommand(ReadOnlySpan<char> text, int index)
    {
        if (index + 1 >= text.Length) return index;
        var table = CurrentTable;
        if (InLatexText && text[index + 1] is '%' or '&' or '{' or '}') return Replace(index, index + 2, text[index + 1].ToString());
        if (table is not null && text[index + 1] == '\\')
            return GroupDepth == 0 ? EndRow(table, text, EndOfWords(text, index), index + 2) : Replace(index, index + 2, LineBreak);

        var name = LatexSyntax.CommandName(text, index);
        if (name.IsEmpty) return index;
        var end = index + 1 + name.Length;
        if (table is not null && text[index..].StartsWith(Backslash)) return Replace(index, index + Backslash.Length, @"\");
        if (table is not null && caption is null && MatchTableCommand(table, name, text, index, end) is var next && next > index) return next;
        if (caption is not null) return index;
        return name switch
        {
            "begin" => MatchBegin(text, index, end),
            "end" => MatchEnd(text, index, end),
            _ when table is not null => index,
            "caption" when CurrentScope is not null => MatchCaption(text, index, end),
            "renewcommand" => MatchArrayStretch(text, index, end),
            "centering" => MatchCentering(text, index, end),
            "setcounter" => MatchTableNumber(text, index, end),
            _ when CurrentScope is not null => MatchScopeNoise(name, text, index, end),
            _ => index,
        };
    }

    int MatchTableCommand(TableBuilder table, ReadOnlySpan<char> name, ReadOnlySpan<char> text, int index, int end)
    {
        switch (name)
        {
            case "tabularnewline": return GroupDepth == 0 ? EndRow(table, text, EndOfWords(text, index), end) : Replace(index, end, LineBreak);
            case "newline": return Replace(index, text[index..].StartsWith(CellLineBreak) ? index + CellLineBreak.Length : end, LineBreak);
            case "kill": return KillRow(table, text, end);
            // The marker of a section ends its last row.
            case "endfirsthead" or "endhead" or "endfoot" or "endlastfoot" when GroupDepth == 0 && table.HasOpenRow(text, index):
                return EndRow(table, text, index, index);
            case "multicolumn": return MatchMultiColumn(table, text, index, end);
            case "multirow": return MatchMultiRow(table, text, index, end);
            case "caption": return MatchCaption(text, index, end);
            case "centering": table.cellAlign = HorizontalAlignment.Center; break;
            case "raggedleft": table.cellAlign = HorizontalAlignment.End; break;
            case "raggedright": table.cellAlign = HorizontalAlignment.Start; break;
            case "arraybackslash": break;
            case "cellcolor" or "label":
                groups.TryReadOptional(text, end, out _, out _, out end);
                if (!groups.TryRead(text, end, out _, out _, out end)) return index;
                break;
            default:
                end = ReadRule(table, name, text, index);
                if (end == index) return index;
                break;
        }
        return Remove(index, LatexSyntax.SkipSpaces(text, end));
    }

    static int TrimEnd(ReadOnlySpan<char> text, int start, int end) => start + text[start..end].TrimEnd(" \t\r\n").Length;
}
