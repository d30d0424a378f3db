/*
 * Handles what stands around tables: scopes, alignment, row stretch, numbering, captions and
 * commands that show nothing. Scopes hold the placement and the stretch to go back to, and
 * BeginTable picks up the values in force when a table opens. A caption is opened by MatchCaption,
 * goes on as text, and is turned into a mark by CloseCaption; the mark then goes to the open
 * table, to the scope's last table, or waits in the scope for the next one.
 */
using System.Globalization;

namespace Halvane;

partial class TabularParseRule
{
    HorizontalAlignment? CurrentPlacement
    {
        get
        {
            // Goes from the innermost scope outwards and skips those without a placement, so a
            // table environment inside center is still centred. The flag for the whole text comes
            // last.
            for (var i = scopes.Count - 1; i >= 0; i--)
                if (scopes[i].placement is { } placement) return placement;
            return centering ? HorizontalAlignment.Center : null;
        }
    }

    int BeginScope(ReadOnlySpan<char> text, int index, string name, int next)
    {
        // An adjustbox must have its group of options and stays text without it; for the others a
        // bracket is passed if there is one.
        if (name != "adjustbox") next = SkipOptional(text, next);
        else if (!groups.TryRead(text, next, out _, out _, out next)) return index;
        HorizontalAlignment? placement = name switch
        {
            "center" => HorizontalAlignment.Center,
            "flushleft" => HorizontalAlignment.Left,
            "flushright" => HorizontalAlignment.Right,
            _ => null,
        };
        // Keeps the stretch from before the scope, since EndScope puts it back.
        scopes.Add(new(index, name, placement, arrayStretch));
        next = LatexSyntax.SkipWhitespace(text, next);
        BeginBlock(text, index, next);
        return next;
    }

    int EndScope(Scope scope, ReadOnlySpan<char> text, int index, int next)
    {
        // Taken off before EndBlock, which looks at the open scopes to decide whether a break is
        // needed.
        scopes.RemoveAt(scopes.Count - 1);
        arrayStretch = scope.savedStretch;
        return EndBlock(text, index, next);
    }

    int MatchCentering(ReadOnlySpan<char> text, int index, int end)
    {
        // Holds for the rest of the innermost scope, or, outside of scopes, for the text that
        // follows.
        if (CurrentScope is { } scope) scope.placement = HorizontalAlignment.Center;
        else centering = true;
        return ConsumeCommandLine(text, index, end);
    }

    /// <summary>«\renewcommand{\arraystretch}{1.5}»; other macros are text.</summary>
    int MatchArrayStretch(ReadOnlySpan<char> text, int index, int end)
    {
        if (!groups.TryRead(text, end, out var start, out var stop, out end) || text[start..stop].Trim() is not @"\arraystretch"
            || !groups.TryRead(text, end, out start, out stop, out end)
            || !float.TryParse(text[start..stop].Trim(), NumberStyles.Float, CultureInfo.InvariantCulture, out var stretch)
            || !float.IsFinite(stretch)) return index;
        // A negative factor becomes 0; NaN and infinity were turned away above and leave the
        // command as text. Only tables that begin later use the new value.
        arrayStretch = Math.Max(stretch, 0);
        return ConsumeCommandLine(text, index, end);
    }

    /// <summary>«\setcounter{table}{3}»: the next caption has number 4.</summary>
    int MatchTableNumber(ReadOnlySpan<char> text, int index, int end)
    {
        if (!groups.TryRead(text, end, out var start, out var stop, out end) || text[start..stop].Trim() is not "table"
            || !groups.TryRead(text, end, out start, out stop, out end) || !TryReadInteger(text[start..stop], out var number)) return index;
        // TakeLabel counts up before it uses the number, so the value is stored as written.
        tableNumber = number;
        return Remove(index, lastBreakEnd = end);
    }

    int MatchScopeNoise(ReadOnlySpan<char> name, ReadOnlySpan<char> text, int index, int end)
    {
        // A result of -1 means that it is none of the skipped commands, or lacks a group; then it
        // may still be a box around content.
        var next = SkipScopeNoise(name, text, end);
        return next >= 0 ? ConsumeCommandLine(text, index, next) : OpenBoxWrapper(name, text, index, end);
    }

    /// <summary>Passes a command that only matters on paper; -1 for any other.</summary>
    int SkipScopeNoise(ReadOnlySpan<char> name, ReadOnlySpan<char> text, int end)
    {
        // The number of groups in braces that belong to the command and vanish with it.
        var groupCount = name switch
        {
            "small" or "footnotesize" or "scriptsize" or "tiny" or "normalsize" or "large" or "Large" or "LARGE" or "huge" or "Huge"
                or "smallskip" or "medskip" or "bigskip" or "par" or "noindent" => 0,
            "label" or "vspace" or "hspace" or "arrayrulecolor" => 1,
            "setlength" => 2,
            "rowcolors" => 3,
            _ => -1,
        };
        // Commands without groups end right at their name, so a star or bracket after \small stays
        // text.
        if (groupCount <= 0) return groupCount < 0 ? -1 : end;
        // Passes forms such as \vspace*{1em} before the groups are counted off.
        end = SkipOptional(text, SkipStar(text, end));
        for (; groupCount > 0; groupCount--)
            if (!groups.TryRead(text, end, out _, out _, out end)) return -1;
        return end;
    }

    static int SkipStar(ReadOnlySpan<char> text, int index) => index < text.Length && text[index] == '*' ? index + 1 : index;

    /// <summary>«\resizebox{w}{h}{…}» and «\scalebox{f}{…}» leave their content as it is.</summary>
    int OpenBoxWrapper(ReadOnlySpan<char> name, ReadOnlySpan<char> text, int index, int end)
    {
        if (name is "resizebox")
        {
            if (!groups.TryRead(text, SkipStar(text, end), out _, out _, out end) || !groups.TryRead(text, end, out _, out _, out end)) return index;
        }
        else if (name is "scalebox")
        {
            if (!groups.TryRead(text, end, out _, out _, out end)) return index;
            end = SkipOptional(text, end);
        }
        else return index;
        if (!groups.TryRead(text, end, out var start, out var close, out _)) return index;
        // Only the head is taken out now. The brace is noted so that it can go when the text
        // reaches it, and the content is read as usual.
        closes.Add(new(close, CloseKind.Box));
        end = LatexSyntax.SkipWhitespace(text, start);
        return NeedsBreakBefore(text, index) ? Remove(index, end) : lastBreakEnd = Remove(IndentStart(text, index), end);
    }

    int MatchCaption(ReadOnlySpan<char> text, int index, int end)
    {
        var isNumbered = SkipStar(text, end) == end;
        // Checked before TakeLabel, which uses up a number; a broken caption must not do that.
        if (!groups.TryRead(text, SkipOptional(text, SkipStar(text, end)), out var start, out var close, out _)) return index;
        var label = isNumbered ? TakeLabel() : "";

        // Among cells a caption is a cell of its own across the rest of the row.
        if (CurrentTable is { } table && (table.cells.Count > 0 || table.HasOpenRow(text, index)))
        {
            // With 4 columns and the caption in column 1, it spans 3. It covers at least one, even
            // when the row is already full.
            table.spanColumns = Math.Max(1, table.columns.Count - table.column);
            table.spanSpec = TableColumnSpec.Auto(HorizontalAlignment.Center);
            return OpenContent(text, index, start, close, label);
        }
        var contentFrom = LatexSyntax.SkipWhitespace(text, start);
        // Keeps where the label went as the caption's start, so that the mark made later covers
        // the label and the words.
        caption = new(BeginBlock(text, index, contentFrom, label), contentFrom);
        closes.Add(new(close, CloseKind.Caption));
        return contentFrom;
    }

    string TakeLabel()
    {
        // The number belongs to the open table, or else to the scope, so one of them has to be
        // there.
        ref var number = ref CurrentTable is { } table ? ref table.number : ref CurrentScope!.number;
        // Zero means not numbered yet. With tableNumber at 3, the first caption gets 4, and
        // another in the same table or scope repeats it.
        if (number == 0) number = ++tableNumber;
        return captionFormat?.Replace("{0}", number.ToString(CultureInfo.InvariantCulture)) ?? "";
    }

    int CloseCaption(OpenCaption open, ReadOnlySpan<char> text, int index)
    {
        // White space before the brace is left out, but the end never falls before the content's
        // start, so an empty caption keeps its label.
        var mark = new CaptionMark(open.Start, Math.Max(open.ContentFrom, TrimEnd(text, Math.Min(open.ContentFrom, index), index)));
        if (CurrentTable is { } table)
        {
            table.captions.Add(mark);
            var next = LatexSyntax.SkipWhitespace(text, index + 1);
            // Labels and one row break behind the caption belong to it; left alone, the break
            // would make an empty row.
            while (LatexSyntax.IsCommand(text, next, "label", out var label) && groups.TryRead(text, label, out _, out _, out label))
                next = LatexSyntax.SkipWhitespace(text, label);
            if (text[next..].StartsWith(@"\\")) next = ReadBreakOptions(text, next + 2, out _);
            else if (LatexSyntax.IsCommand(text, next, "tabularnewline", out var end)) next = end;
            return StartNextRow(table, text, index, next);
        }
        // A caption below its table goes to that table at once; one above has to wait until
        // EmitTable has a spec for it.
        if (CurrentScope is { lastTable: { } lastTable }) EmitCaption(mark, lastTable);
        else CurrentScope?.pendingCaptions.Add(mark);
        return EndBlock(text, index, index + 1);
    }
}
