/*
 * Turns a LaTeX column specification into a list of columns and a list of the vertical rules
 * around them. ParseColumnSpec empties both lists and starts a ColumnReader, whose ReadItems goes
 * through the specification item by item: lines change the last rule, «@» and «>» leave values for
 * a column to come, and a letter adds a column through ReadColumn. Repetitions call ReadItems
 * again on their content, with the same lists and one shared budget. The helpers for \hspace and
 * alignment commands search the text of a group and ignore whatever else it holds.
 */
using System.Globalization;

namespace Halvane;

partial class LatexSyntax
{
    internal const int MaxColumns = 256;
    const int MaxRepeats = 64;
    const int MaxDepth = 8;

    /// <summary>
    /// Reads a column specification such as «|l|c|p{3cm}|». Problems are noted and read past; a table gets no more than 256 columns.
    /// </summary>
    public static void ParseColumnSpec(ReadOnlySpan<char> spec, List<TableColumnSpec> columns, List<TableVerticalRule> verticalRules, List<string>? warnings)
    {
        columns.Clear();
        verticalRules.Clear();
        // There is one rule more than there are columns: the first stands before column 0, and a
        // new one follows behind each added column. AddLine relies on this entry, as a line may
        // come before any column.
        verticalRules.Add(default);
        new ColumnReader(columns, verticalRules, warnings).ReadItems(spec, depth: 0);
    }

    /// <summary>The width of the first \hspace in an argument, in em.</summary>
    static float HSpaceIn(ReadOnlySpan<char> text)
    {
        var start = text.IndexOf(@"\hspace");
        if (start < 0) return 0;
        start += @"\hspace".Length;
        // The starred form counts the same: «\hspace*{2em}» gives 2. A width relative to the line
        // gives 0.
        if (start < text.Length && text[start] == '*') start++;
        return TryReadGroup(text, start, out var from, out var to, out _) ? ReadEm(text[from..to], 0) : 0;
    }

    /// <summary>A length in em; the standard value for one that is relative or can't be read.</summary>
    internal static float ReadEm(ReadOnlySpan<char> text, float standard) =>
        TryParseLength(text, out var length) && !length.relative ? length.value : standard;

    /// <summary>
    /// The order of the tests decides, not the order in the text: with both \centering and
    /// \raggedright, the result is Center. Text that is ragged on the left is flush at its end,
    /// hence End for \raggedleft. Null means that no alignment was declared.
    /// </summary>
    static HorizontalAlignment? DeclaredAlignment(ReadOnlySpan<char> text) =>
        text.Contains(@"\centering", StringComparison.Ordinal) ? HorizontalAlignment.Center
        : text.Contains(@"\raggedleft", StringComparison.Ordinal) ? HorizontalAlignment.End
        : text.Contains(@"\raggedright", StringComparison.Ordinal) ? HorizontalAlignment.Start
        : null;

    sealed class ColumnReader(List<TableColumnSpec> columns, List<TableVerticalRule> verticalRules, List<string>? warnings)
    {
        /// <summary>Repetitions may repeat repetitions: this bounds them all together.</summary>
        int repeatsLeft = 16 * MaxRepeats;

        public void ReadItems(ReadOnlySpan<char> spec, int depth)
        {
            // NaN stands for no padding given, since 0 is a real value that «@{}» sets.
            var pendingPad = float.NaN;
            HorizontalAlignment? pendingAlign = null;
            for (var i = 0; i < spec.Length;)
            {
                var item = spec[i++];
                switch (item)
                {
                    case ' ' or '\t' or '\r' or '\n':
                        break;
                    case '|':
                        AddLine(dashed: false);
                        break;
                    case ':':
                        AddLine(dashed: true);
                        break;
                    case ';':
                        AddLine(dashed: true);
                        TakeGroup(spec, ref i);
                        break;
                    case '!' or '<':
                        TakeGroup(spec, ref i);
                        break;
                    case '@':
                        // «@» replaces the padding on both sides of a column boundary: the column
                        // before gets 0 at its end, and the next one gets the \hspace as its
                        // start. After «l@{\hspace{1em}}r», l has padEnd 0 and r has padStart 1.
                        pendingPad = HSpaceIn(TakeGroup(spec, ref i));
                        SetLastEndPad(0);
                        break;
                    case '>':
                        // A group without an alignment keeps an earlier one:
                        // «>{\centering}>{\bfseries}l» is still centered.
                        pendingAlign = DeclaredAlignment(TakeGroup(spec, ref i)) ?? pendingAlign;
                        break;
                    case '{':
                        // A group that no item has taken is skipped whole, so its letters don't
                        // become columns. The index is already behind the brace, where
                        // FindClosingBrace wants to start; without a closing brace, the rest of
                        // the specification is dropped.
                        i = FindClosingBrace(spec, i) is >= 0 and var close ? close + 1 : spec.Length;
                        break;
                    case '*':
                        if (!TryRepeat(spec, ref i, depth)) return;
                        break;
                    default:
                        // This return ends one level only. Repetitions around it may go on and
                        // come here again, but they add no column, and Warn keeps the message
                        // single.
                        if (columns.Count == MaxColumns)
                        {
                            Warn(warnings, $"a table with more than {MaxColumns} columns");
                            return;
                        }
                        var column = ReadColumn(item, spec, ref i);
                        // A declared alignment wins over that of the letter:
                        // «>{\raggedleft}p{3cm}» ends up as End.
                        if (pendingAlign is { } align) (column.align, column.paragraphAlign) = (align, false);
                        if (!float.IsNaN(pendingPad)) column.padStart = pendingPad;
                        (pendingAlign, pendingPad) = (null, float.NaN);
                        columns.Add(column);
                        verticalRules.Add(default);
                        break;
                }
            }
            // No column followed the last «@», so its space goes to the end of the last column,
            // over the 0 set before.
            if (!float.IsNaN(pendingPad)) SetLastEndPad(pendingPad);
        }

        void AddLine(bool dashed)
        {
            // The rule is a value in a list, so a changed copy has to be written back. Two bars
            // give a count of 2, and one dashed line makes the whole rule dashed.
            var rule = verticalRules[^1];
            rule.count++;
            rule.dashed |= dashed;
            verticalRules[^1] = rule;
        }

        void SetLastEndPad(float pad)
        {
            if (columns.Count > 0) columns[^1] = columns[^1] with { padEnd = pad };
        }

        static ReadOnlySpan<char> TakeGroup(ReadOnlySpan<char> spec, ref int index)
        {
            // Without a group, the index stays where it is and the result is empty, which callers
            // read as no \hspace or no alignment.
            if (!TryReadGroup(spec, index, out var start, out var end, out var next)) return default;
            index = next;
            return spec[start..end];
        }

        /// <summary>«*{3}{c|}»</summary>
        bool TryRepeat(ReadOnlySpan<char> spec, ref int index, int depth)
        {
            if (!TryReadGroup(spec, index, out var start, out var end, out var next)
                || !int.TryParse(spec[start..end].Trim(), NumberStyles.Integer, CultureInfo.InvariantCulture, out var count)
                || !TryReadGroup(spec, next, out start, out end, out index))
            {
                Warn(warnings, "a malformed *{n}{columns} repetition");
                return false;
            }
            // Three limits keep nested repetitions short: the depth, 64 rounds for each, and 1024
            // rounds for the whole reader. «*{100}{c}» gives 64 columns; a count of zero or less
            // gives none. Content nested too deeply is passed over without a warning, and reading
            // goes on behind it.
            if (depth < MaxDepth)
                for (count = Math.Min(count, MaxRepeats); count > 0 && repeatsLeft > 0; count--, repeatsLeft--) ReadItems(spec[start..end], depth + 1);
            return true;
        }

        TableColumnSpec ReadColumn(char letter, ReadOnlySpan<char> spec, ref int index)
        {
            var column = TableColumnSpec.Auto(HorizontalAlignment.Start);
            switch (letter)
            {
                case 'l' or 'L':
                    break;
                case 'c' or 'C':
                    column.align = HorizontalAlignment.Center;
                    break;
                case 'r' or 'R':
                    column.align = HorizontalAlignment.End;
                    break;
                case 'J':
                    column.align = HorizontalAlignment.Justify;
                    break;
                case 'S':
                    column.align = HorizontalAlignment.Center;
                    // Options in brackets are skipped; without them, the call hands back the same
                    // index.
                    TryReadOptional(spec, index, out _, out _, out index);
                    break;
                case 'D':
                    column.align = HorizontalAlignment.Center;
                    // Skips up to three arguments, as in «D{.}{,}{2}», which would otherwise be
                    // met as loose groups.
                    for (var i = 0; i < 3; i++) TakeGroup(spec, ref index);
                    break;
                case 'X':
                    (column.kind, column.flexWeight, column.paragraphAlign) = (TableColumnKind.Flex, 1, true);
                    break;
                case 'p' or 'm' or 'b' or 'P' or 'M' or 'B':
                    // The index moves only after the width was read. For «p{foo}», the column
                    // stays automatic and aligned to the start, and ReadItems then skips «{foo}»
                    // as a loose group.
                    if (!TryReadGroup(spec, index, out var start, out var end, out var next) || !TryParseLength(spec[start..end], out var width))
                    {
                        Warn(warnings, $"a {letter} column without a readable width");
                        break;
                    }
                    index = next;
                    (column.kind, column.width, column.paragraphAlign) = (TableColumnKind.Fixed, width, char.IsAsciiLetterLower(letter));
                    if (!column.paragraphAlign) column.align = HorizontalAlignment.Center;
                    // Setting bit 0x20 makes an ASCII letter lower case, so that «M» and «m» share
                    // a case.
                    column.verticalAlign = (letter | 0x20) switch
                    {
                        'm' => TableCellVerticalAlign.Middle,
                        'b' => TableCellVerticalAlign.Bottom,
                        _ => TableCellVerticalAlign.Baseline,
                    };
                    break;
                case 'w' or 'W':
                    // The alignment comes first, then the width, as in «w{r}{2cm}». If either
                    // fails, neither group is consumed, and ReadItems skips them.
                    if (!TryReadGroup(spec, index, out var alignStart, out var alignEnd, out next)
                        || !TryReadGroup(spec, next, out start, out end, out next) || !TryParseLength(spec[start..end], out width))
                    {
                        Warn(warnings, $"a {letter} column without a readable alignment and width");
                        break;
                    }
                    index = next;
                    (column.kind, column.width) = (TableColumnKind.Fixed, width);
                    column.align = spec[alignStart..alignEnd].Trim() switch
                    {
                        "c" => HorizontalAlignment.Center,
                        "r" => HorizontalAlignment.End,
                        _ => HorizontalAlignment.Start,
                    };
                    break;
                // An unknown letter still yields a column, aligned to the start, so that the cells
                // behind it keep their places.
                default:
                    Warn(warnings, $"the column type '{letter}'");
                    break;
            }
            return column;
        }
    }
}
