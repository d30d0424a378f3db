using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Halvane.Tests.Editor;

/// <summary>A letter, or what else takes the place of one.</summary>
/// <param name="Text">
/// A letter; "\n" where a line ends, " &amp; " where a cell does, " \\ " where a row does and " / " where a line in a cell does; or "" for the end of the page.
/// </param>
/// <param name="Styles">What it looks like, as "bold" or "color red". Of two colours, the last is seen.</param>
/// <param name="Begun">Those of its styles that begin with it: between two words that are bold each by itself, nothing is.</param>
/// <param name="Marker">What the line begins with that ends here: "- " for an item of a list.</param>
sealed record Sign(string Text, string[] Styles, string[]? Begun = null, string Marker = "")
{
    public bool EndsLine => Text is "\n" or "" || EndsCell;
    public bool EndsCell => Text is " & " or @" \\ ";
    public bool IsOfWord => !EndsLine && Text.EnumerateRunes().All(static c => !Rune.IsWhiteSpace(c) && !Rune.IsPunctuation(c) && !Rune.IsSymbol(c));

    public bool IsFormula => Text is ['$', _, ..] or ['\\', '(' or '[', ..];

    /// <summary>A formula with a line of its own.</summary>
    public bool IsDisplayed => Text is ['$', '$', ..] or ['\\', '[', ..];

    /// <summary>With more styles. A letter has one colour, and leads to one address.</summary>
    public Sign With(string[] more) => this with { Styles = [.. Styles.Where(style => !more.Any(other => KindOf(other) == KindOf(style))), .. more] };

    public Sign Without(string kind) => this with { Styles = [.. Styles.Where(style => KindOf(style) != kind)] };

    /// <summary>A line that begins with a blank belongs to the item above it.</summary>
    public const string GoesOn = "| ";

    /// <summary>The end of a line that is there only because a displayed formula has its own.</summary>
    public const string OnlyShown = "\u2028";

    /// <summary>What begins there is a cell of a table.</summary>
    public const string Cell = "¦";

    public static bool IsOfList(string marker) => marker is not ("" or GoesOn or Cell) && marker[0] != '#';

    public static int LevelOf(string marker) => (marker.Length - marker.TrimStart().Length) / 2;
    public static string AtLevel(string marker, int level) => new string(' ', 2 * level) + marker.TrimStart();

    /// <summary>Of several, the one that is seen.</summary>
    public string? LastOf(string kind) => Styles.LastOrDefault(style => KindOf(style) == kind);

    public static string KindOf(string style) => style.Split(' ')[0];
}

/// <summary>
/// What somebody sees in a field, and what each deed makes of it. It knows no markup, and nothing of the editor. Places count the signs.
/// </summary>
sealed partial class Page(Sign[] signs)
{
    [GeneratedRegex(@"\[[^\n]*]\([^\n]*\)")] private static partial Regex BracketsOfLink { get; }

    readonly Sign[] signs = signs;

    public int Length => signs.Length - 1;

    /// <summary>What is typed looks like what is around it: at the edge of a bold word it is plain. In place of others, it looks like the first of them.</summary>
    public Page Type(int start, int end, string text)
    {
        var look = LookOver(start, end);
        return Replace(start, end, Letters(text).Select(letter => letter.With(look)));
    }

    /// <summary>What is typed over a range looks like the first letter of it, and like what begins in it and goes on behind.</summary>
    string[] LookOver(int start, int end)
    {
        if (start == end || signs[start].EndsCell && !IsWhole(start, start, end)) return Around(start);
        // Where it leads out of a table, it ends with the first cell.
        var behind = Enumerable.Range(start, end - start).FirstOrDefault(
            i => signs[i].EndsCell && !IsInOneTable(start, end) && !IsWhole(i, start, end) || Stays(i, start, end, isDeleted: false), end);
        return signs[start].With([.. Around(behind).Except(signs[start].Styles)]).Styles;
    }

    /// <summary>
    /// What markup becomes that is typed by itself between blanks; null where there is something else that it could belong to. Of a line's marker, the signs aren't there.
    /// </summary>
    public Page? TypeMarkup(int place, string written) =>
        signs.Any(static sign => sign.Text is ['`' or '*' or '~' or '$' or '<' or '[' or '\\' or '-' or '#']) || HasTable || Around(place).Length > 0
            || !BeginsLine(place) && signs[place - 1] is not { Text: " ", Styles: [] } || !signs[place].EndsLine && signs[place].Text != " " ? null
        : written switch
        {
            // A line that begins with a blank becomes an item by the first star.
            "*a*" when !BeginsLine(place) || signs[place].EndsLine => Replace(place, place, [new("a", ["italic"])]),
            "**b**" => Replace(place, place, [new("b", ["bold"])]),
            "<u>x</u>" => Replace(place, place, [new("x", ["underline"])]),
            "`x`" => Replace(place, place, [new("x", ["highlight"])]),
            "$x$" => Replace(place, place, [new("$x$", [])]),
            "https://x.org" => Type(place, place, written),
            "- " or "# " when BeginsLine(place) && signs[EndOfLine(place)].Marker == "" && signs[place].EndsLine => WithMarker(place, written),
            _ => null,
        };

    public Page Delete(int start, int end)
    {
        (start, end) = WithEmptyRows(start, end);
        return Replace(start, end, []);
    }

    /// <summary>Who deletes at or in rows without a word means the rows.</summary>
    (int Start, int End) WithEmptyRows(int start, int end)
    {
        if (start == end || !IsInTable(start) || !IsInOneTable(start, end)) return (start, end);
        var (first, last) = (start, end);
        if (first < last && EndsRow(first)) first++;
        if (first < last && EndsRow(last - 1)) last--;
        (first, last) = (RowAt(first).First, RowAt(last).Last);
        if (!signs[first..last].All(static sign => sign.EndsCell)) return (start, end);
        // With them goes what parts them from the others.
        return !EndsTable(last) ? (first, last + 1) : !BeginsTable(first) ? (first - 1, last) : (start, end);
    }

    /// <summary>Takes the letter before a place, with its accents; before the first letter of an item, its marker; but first an empty line above a heading.</summary>
    public Page Backspace(int place)
    {
        if (BeginsLine(place) && signs[EndOfLine(place)].Marker is not ("" or Sign.GoesOn or Sign.Cell) and var marker)
            return Sign.IsOfList(marker) || place == 0 || !BeginsLine(place - 1) || signs[place - 1].Marker != "" ? WithMarker(place, "") : Delete(place - 1, place);
        var start = place - 1;
        while (start >= 0 && IsAccent(start)) start--;
        return place == 0 ? this : Delete(start, place);
    }

    bool IsAccent(int place) => !BeginsLine(place) && signs[place - 1].Text != " / "
        && Rune.GetUnicodeCategory(signs[place].Text.EnumerateRunes().First()) is UnicodeCategory.NonSpacingMark;

    /// <summary>Begins a line, and in a list another item. One in which nothing was written ends the list.</summary>
    public Page Enter(int place)
    {
        var marker = signs[EndOfLine(place)].Marker;
        var isItem = Sign.IsOfList(marker);
        if (isItem && BeginsLine(place) && signs[place].EndsLine) return Sign.LevelOf(marker) > 0 ? Tab(place, place, -1) : WithMarker(place, "");
        if (BeginsLine(place)) return new Page([.. signs[..place], new("\n", [], Marker: isItem ? marker : ""), .. signs[place..]]).WithLinesOfItems();
        return Replace(place, place, [new("\n", [], Marker: isItem ? marker : "")], isItem ? marker : "");
    }

    /// <summary>
    /// Tab leads from cell to cell, and behind the last to a new row. At the start of an item, it moves that below the one before it, and on several lines all their items.
    /// Shift+Tab moves them out again. What lies below an item goes along.
    /// </summary>
    public Page Tab(int start, int end, int levels)
    {
        if (IsInTable(start)) return levels > 0 && EndsTable(EndOfLine(start)) ? WithRow(start) : this;
        while (!BeginsLine(start)) start--;
        var isOneLine = EndOfLine(start) >= end;
        var (moved, by, last, isAsked) = (-1, 0, -1, default(int?));
        var changed = signs.ToArray();
        for (int i = 0, place = 0; i < signs.Length; place = ++i)
        {
            while (!signs[i].EndsLine) i++;
            if (!Sign.IsOfList(signs[i].Marker))
            {
                (moved, last, isAsked) = (-1, -1, null);
                continue;
            }
            var level = Sign.LevelOf(signs[i].Marker);
            if (moved < 0 || level <= moved)
            {
                (moved, by) = (-1, 0);
                if (isOneLine ? place == start : start <= place && place < end)
                {
                    isAsked ??= levels < 0 ? -1 : last >= level ? 1 : 0;
                    (moved, by) = (level, Math.Max(isAsked.Value, -level));
                }
            }
            last = level;
            changed[i] = signs[i] with { Marker = Sign.AtLevel(signs[i].Marker, level + by) };
        }
        return new(changed);
    }

    /// <summary>With another row behind the last cell of a table.</summary>
    Page WithRow(int place)
    {
        var (first, end) = TableAt(place);
        var columns = signs[first..end].TakeWhile(static sign => sign.Text != @" \\ ").Count(static sign => sign.EndsCell);
        // Nothing would tell that there is another one.
        if (columns == 0) return this;
        var row = Enumerable.Repeat(new Sign(" & ", [], Marker: Sign.Cell), columns).Prepend(new(@" \\ ", [], Marker: Sign.Cell));
        return new([.. signs[..end], .. row, .. signs[end..]]);
    }

    Page WithMarker(int place, string marker) => new Page([.. signs.Select((sign, i) => i == EndOfLine(place) ? sign with { Marker = marker } : sign)]).WithLinesOfItems();

    public Page PutOn(int start, int end, string style) => Change(start, end, sign => sign.With([style]));
    public Page TakeOff(int start, int end, string kind) => Change(start, end, sign => sign.Without(kind));

    Page Change(int start, int end, Func<Sign, Sign> change) =>
        new([.. signs.Select((sign, i) => start <= i && i < end && !sign.EndsLine ? change(sign) : sign)]);

    /// <summary>What is copied looks the same wherever it is pasted. Into the midst of a style, it gets that, too.</summary>
    public Page Paste(int start, int end, Page copy)
    {
        var look = copy.HasStyles ? Through(start, end) : LookOver(start, end);
        var pasted = copy.signs.Select(sign => (sign with { Styles = look }).With(sign.Styles)).ToArray();
        // Lines that are pasted into a list are items of it, but for blank ones between them.
        var marker = signs[EndOfLine(start)].Marker;
        if (Sign.IsOfList(marker) && copy.Lines.All(static line => line.Marker == ""))
            pasted = [.. pasted.Select((sign, i) => sign.Text == "" || sign.EndsLine && (i == 0 || !pasted[i - 1].EndsLine) ? sign with { Marker = marker } : sign)];
        // What is left of an item behind them is one, too.
        else if (Sign.IsOfList(marker) && pasted.Length > 1 && pasted[^2].EndsLine && !signs[end].EndsLine) pasted[^1] = pasted[^1] with { Marker = marker };
        return Replace(start, end, pasted[..^1], pasted[^1].Marker);
    }

    /// <summary>Whether a range has several cells of a table, and begins with the first of a row.</summary>
    public bool AreRows(int start, int end) => start < Length && IsInTable(start) && BeginsRow(start)
        && IsInOneTable(start, Math.Min(end, Length)) && signs[start..Math.Min(end, Length)].Any(static sign => sign.EndsCell);

    /// <summary>
    /// Beside other text, rows become a table on lines of its own, with a cell in each of its columns. At the start or the end of a row in another one, they are rows of that. Null
    /// elsewhere in one, and right beside it; and with lines in a cell, which nobody could tell from rows.
    /// </summary>
    public Page? PasteRows(int place, Page rows)
    {
        var isInTable = IsInTable(place);
        if (!isInTable && (BeginsBehindTable(place) || EndsBesideTable(place)) || Around(place).Length > 0 || rows.signs.Any(static sign => sign.Text == " / ")) return null;
        var cells = rows.signs[..^1].ToList();
        var (columns, last) = (cells.TakeWhile(static sign => sign.Text != @" \\ ").Count(static sign => sign.EndsCell), cells.FindLastIndex(static sign => sign.Text == @" \\ "));
        if (last >= 0) cells.AddRange(Enumerable.Repeat(new Sign(" & ", [], Marker: Sign.Cell), columns - cells[(last + 1)..].Count(static sign => sign.EndsCell)));
        if (isInTable)
        {
            var (first, behind, border) = (RowAt(place).First, RowAt(place).Last, new Sign(@" \\ ", [], Marker: Sign.Cell));
            if (signs[first..behind].All(static sign => sign.EndsCell) || signs[first..behind].Count(static sign => sign.EndsCell) != columns) return null;
            return BeginsRow(place) ? new([.. signs[..place], .. cells, border, .. signs[place..]])
                : EndsRow(place) ? new([.. signs[..place], border, .. cells, .. signs[place..]]) : null;
        }
        var end = new Sign("\n", [], Marker: Sign.Cell);
        return new([.. signs[..place], .. BeginsLine(place) ? [] : (Sign[])[new("\n", [])], .. cells, end, .. signs[(signs[place].Text == "\n" ? place + 1 : place)..]]);
    }

    /// <summary>A line comes with its marker, but not if it is one among others.</summary>
    public Page Copy(int start, int end)
    {
        var copied = new Page([.. signs[start..end], signs[EndOfLine(end)] with { Text = "", Styles = [] }]);
        if (copied.Lines.Count() == 1 && end - start < Length || BeginsLine(end)) copied.signs[^1] = new("", []);
        if (!BeginsLine(start) && copied.EndOfLine(0) is var first && first < copied.Length) copied.signs[first] = copied.signs[first] with { Marker = "" };
        return copied.WithLinesOfItems();
    }

    /// <summary>What a format has no word for is gone.</summary>
    public Page Only(params string[] kinds) => new([.. signs.Select(sign => sign with { Styles = [.. sign.Styles.Where(style => kinds.Contains(Sign.KindOf(style)))] })]);

    /// <summary>Blanks have only the styles that go on from the letter before them to the one behind; but a link has blanks at its ends.</summary>
    public Page WithPlainBlanks()
    {
        return new([.. signs.Select((sign, i) => sign.Text is not (" " or "\n") ? sign : sign with { Styles = [.. sign.Styles.Where(style => Stays(style, i))] })]);

        bool Stays(string style, int i) => Sign.KindOf(style) == "link" || i > 0 && signs[i - 1].Styles.Contains(style) && signs[i + 1].Styles.Contains(style);
    }

    /// <summary>Where only that tells how far an item is indented, below which others it lies.</summary>
    public Page WithLevelsOfItsOwn()
    {
        var above = new Stack<int>();
        return new([.. signs.Select(sign =>
        {
            if (sign is { EndsLine: true, Marker: "" }) above.Clear();
            if (!Sign.IsOfList(sign.Marker)) return sign;
            while (above.TryPeek(out var level) && level >= Sign.LevelOf(sign.Marker)) above.Pop();
            above.Push(Sign.LevelOf(sign.Marker));
            return sign with { Marker = Sign.AtLevel(sign.Marker, above.Count - 1) };
        })]);
    }

    public Page Without(string kind) => new([.. signs.Select(sign => sign.Without(kind))]);

    /// <summary>Whether a range goes beyond a cell, or beyond the line end that a table needs on either side.</summary>
    public bool HasCells(int start, int end) => Enumerable.Range(start, end - start).Any(i => signs[i].EndsCell || signs[i].EndsLine && EndsBesideTable(i));

    /// <summary>Whether the line of a place ends in a table, or above one.</summary>
    public bool EndsBesideTable(int place) => EndOfLine(place) is var end && signs[end].Text == "\n" && (IsInTable(end) || IsInTable(end + 1));

    public bool BeginsWithFormula(int place) => signs[place].IsDisplayed && BeginsLine(place);
    public bool BeginsBehindFormula(int place) => place > 0 && signs[place - 1].Text == Sign.OnlyShown;
    public bool BeginsBehindTable(int place) => place > 0 && signs[place - 1].Text == "\n" && IsInTable(place - 1);

    /// <summary>Such a line may become a part of the table's markup.</summary>
    public bool HasBlankLineAboveTable => Enumerable.Range(0, Length).Any(i => signs[i].Text == "\n" && IsInTable(i + 1) && !IsInTable(i) && !BeginsLine(i) && IsBlank(i - 1));

    bool IsBlank(int place) => signs[place].Text is " " or "\t" && (BeginsLine(place) || IsBlank(place - 1));

    /// <summary>What parts cells and tables has no look of its own, but a style may go on over it.</summary>
    public bool IsStyledBorder(int place) => signs[place] is { EndsLine: true, Styles: not [] } && (signs[place].EndsCell || EndsBesideTable(place));

    /// <summary>
    /// What it looks like depends on how it was written: not every link can have code in it, and blanks above a displayed formula may be a part of its markup. Where typing makes
    /// markup, so may a line end before a dash, and two pairs of brackets are a link.
    /// </summary>
    public bool IsUnclear(bool readsMarkup)
    {
        if (readsMarkup && BracketsOfLink.IsMatch(string.Concat(signs.Select(static sign => sign.Text)))) return true;
        for (var i = 0; i < Length; i++)
            if (signs[i].Styles.Contains("highlight") && signs[i].Styles.Any(static style => Sign.KindOf(style) == "link")
                || signs[i].Text == " " && i + 2 < Length && signs[i + 1].Text is Sign.OnlyShown && signs[i + 2].IsDisplayed
                || readsMarkup && signs[i].Text is "-" or "*" or "+" or "#" or ")" && EndsMarker(i)) return true;
        return false;
    }

    bool EndsMarker(int place) =>
        signs[place + 1].Text == " " && (BeginsLine(place) || IsBlank(place - 1) || signs[place - 1].Text is "\\" or [>= '0' and <= '9']);

    /// <summary>Right behind a formula, blanks may be a part of its markup.</summary>
    bool IsOfFormula(int place) => signs[place].Text is " " or "\t" or Sign.OnlyShown && place > 0 && (signs[place - 1].IsDisplayed || IsOfFormula(place - 1));

    public bool IsInTable(int place) => signs[EndOfLine(place)].Marker == Sign.Cell;

    public bool IsInOneTable(int start, int end) => !signs[start..end].Any(static sign => sign.Text == "\n");

    /// <summary>Whether a range joins items of several levels.</summary>
    public bool HasLevels(int start, int end) =>
        signs[start..(EndOfLine(end) + 1)].Where(static sign => Sign.IsOfList(sign.Marker)).DistinctBy(static sign => Sign.LevelOf(sign.Marker)).Count() > 1;

    /// <summary>Whether a range leads from a line that goes on with an item to another item.</summary>
    public bool JoinsLineOfItem(int start, int end) =>
        EndOfLine(start) < end && signs[EndOfLine(start)].Marker == Sign.GoesOn && Sign.IsOfList(signs[EndOfLine(end)].Marker);

    /// <summary>Whether a range is in a heading, or leads from one line to another of which one has a marker.</summary>
    public bool HasItems(int start, int end) => signs[EndOfLine(start)].Marker is ['#', ..]
        || EndOfLine(start) < EndOfLine(end) && signs[start..(EndOfLine(end) + 1)].Any(static sign => sign.Marker != "");

    /// <summary>Whether an item lies more than a level below the line above it. How far others then go is for the editor to say.</summary>
    public bool LeavesOutLevels => Lines.Select(static line => Sign.IsOfList(line.Marker) ? Sign.LevelOf(line.Marker) : -1).ToArray() is var levels
        && levels.Where((level, i) => level > (i > 0 ? levels[i - 1] : -1) + 1).Any();

    /// <summary>An item that comes to others gets a number or a dash as they have.</summary>
    public bool MixesMarkers => Lines.Select(static line => line.Marker.TrimStart()).Where(Sign.IsOfList).Distinct().Count() > 1;

    public bool HasLineOfItem => signs.Any(static sign => sign.Marker == Sign.GoesOn);
    public bool HasBlock => signs.Any(static sign => sign.Marker == Sign.Cell || sign.IsDisplayed);

    /// <summary>
    /// Whether two styles end within a word that are both of some kinds, or struck out: of two markers that stand there, one would be text. Nor is one clear that ends in code.
    /// </summary>
    public bool HasMarkersInWord(params string[] kinds)
    {
        return signs.Zip(signs.Skip(1)).Any(pair => EndsAsBoth(pair.First, pair.Second) || EndsAsBoth(pair.Second, pair.First) || EndsInCode(pair.First, pair.Second));

        bool EndsInCode(Sign first, Sign second) =>
            first.Styles.Contains("highlight") && second.Styles.Contains("highlight") && !first.Styles.Intersect(kinds).SequenceEqual(second.Styles.Intersect(kinds));

        bool EndsAsBoth(Sign styled, Sign plain) =>
            plain.IsOfWord && styled.Styles.Except(plain.Styles).ToArray() is var ended && ended.Intersect([.. kinds, "strikethrough"]).Count() > 1;
    }

    public bool HasTable => signs.Any(static sign => sign.Marker == Sign.Cell);

    /// <summary>Whether the first line has a marker and no words, or the last.</summary>
    public bool EndsInEmptyItem => signs[0] is { EndsLine: true, Marker: not "" } || signs[^1].Marker != "" && BeginsLine(Length);

    public bool HasItem => signs.Any(static sign => Sign.IsOfList(sign.Marker));

    /// <summary>What becomes of headings, of blanks that begin a line and of a line end behind all, is for each format to say.</summary>
    public bool LosesByFormats =>
        HasFormula || HasLineOfItem || Enumerable.Range(0, Length).Any(IsBlank) || Length > 0 && signs[Length - 1].EndsLine || signs.Any(static sign => sign.Marker is ['#', ..]);

    public bool HasBlankAt(int place) => signs[place].Text == " ";
    public bool HasLines => signs[..^1].Any(static sign => sign.EndsLine || sign.Text is " / " or "\t" or Sign.OnlyShown);

    /// <summary>Characters that are text, but could be markup with the right ones around them.</summary>
    public bool HasMarkers => signs.Count(static sign => sign.Text is ['`' or '*' or '~' or '$' or '<' or '>' or '[' or '\\']) > 1;
    public bool HasFormula => signs.Any(static sign => sign.IsFormula);
    public bool HasStyles => signs.Any(static sign => sign.Styles.Length > 0);

    /// <summary>Between another letter and code or a link, a marker like "~~" is text.</summary>
    bool EndsThing(int place, int next)
    {
        // It may leave out a blank.
        if (signs[next].Text == " " && next > 0 && !signs[2 * next - place].EndsLine) next += next - place;
        return !signs[next].EndsLine && signs[next].Text is not ("`" or "[" or "]" or Sign.OnlyShown) && !IsOfFormula(next) && (Ends("highlight") || Ends("link"));

        bool Ends(string kind) => signs[place].LastOf(kind) is { } thing && signs[next].LastOf(kind) != thing;
    }

    IEnumerable<Sign> Lines => signs.Where(static sign => sign.EndsLine);

    /// <summary>All else stays as it is.</summary>
    /// <param name="start">The first that is replaced.</param>
    /// <param name="end">The first behind that.</param>
    /// <param name="inserted">What comes there.</param>
    /// <param name="lastMarker">What the last of several lines begins with that come there.</param>
    Page Replace(int start, int end, IEnumerable<Sign> inserted, string lastMarker = "")
    {
        var isDeleted = !inserted.Any();
        var borders = Enumerable.Range(start, end - start).Where(i => Stays(i, start, end, isDeleted)).ToArray();
        if (borders.Length > 0)
        {
            // What began a line at either end does so still, but for a table that is gone.
            var (place, behind) = (EndOfLine(end), borders.Select(i => signs[i] with { Marker = MarkerAt(i == borders[0] ? start : i, start, end) }));
            return new([.. signs[..start], .. inserted, .. behind, .. signs[end..place], signs[place] with { Marker = MarkerAt(end, start, end) }, .. signs[(place + 1)..]]);
        }
        var (added, lineEnd) = (inserted.ToArray(), EndOfLine(end));
        var marker = MarkerOfJoined(start, end, isDeleted: added.Length == 0);
        if (Array.FindIndex(added, static sign => sign.EndsLine) is >= 0 and var first)
        {
            // The words that were there keep their marker.
            var own = BeginsLine(start) && (added[first].Marker != "" || EndOfLine(start) == lineEnd && !signs[end].EndsLine) ? added[first].Marker : marker;
            if (EndOfLine(start) < lineEnd) marker = lastMarker == "" && (BeginsLine(end) || !signs[end].EndsLine) ? signs[lineEnd].Marker : lastMarker;
            else if (marker == "" || !BeginsLine(start) || signs[end].EndsLine) marker = lastMarker;
            added[first] = added[first] with { Marker = own };
        }
        else if (Length == 0 && lastMarker != "") marker = lastMarker;
        return new Page([.. WithLinesOfFormulas([.. signs[..start], .. added, .. signs[end..lineEnd], signs[lineEnd] with { Marker = marker }, .. signs[(lineEnd + 1)..]])])
            .WithLinesOfItems();
    }

    IEnumerable<Sign> WithLinesOfFormulas(Sign[] edited)
    {
        var (last, hasFormulas) = (new Sign("", []), signs.Concat(edited).Any(static sign => sign.IsDisplayed));
        foreach (var sign in edited.Where(sign => !hasFormulas || sign.Text != Sign.OnlyShown))
        {
            if ((sign.IsDisplayed || last.IsDisplayed) && !sign.EndsLine && !last.EndsLine) yield return new(Sign.OnlyShown, []);
            yield return last = sign;
        }
    }

    /// <summary>
    /// Who deletes words in several cells leaves the cells, and the table on lines of its own. Whole rows go with what parts them, and so does a whole table.
    /// </summary>
    bool Stays(int place, int start, int end, bool isDeleted)
    {
        if (signs[place].Text == "\n")
        {
            if (IsInTable(place) && !IsWhole(place, start, end)) return true;
            if (!IsInTable(place + 1) || IsWhole(place + 1, start, end)) return false;
            // Whole lines above a table can go like any others.
            var line = Array.FindLastIndex(signs[..place], static sign => sign.Text == "\n") + 1;
            return place + 1 < end || !(isDeleted && BeginsLine(start)) && !(line > start && Stays(line - 1, start, end, isDeleted));
        }
        if (!signs[place].EndsCell || IsWhole(place, start, end)) return false;
        if (IsInOneTable(start, end) && IsInTable(start))
            return !(BeginsRow(start) && EndsRow(end - 1) || EndsRow(start) && EndsRow(end));
        // From a table into the text beside it, or back: only a row that is left in part keeps what parts its cells.
        var (first, last) = RowAt(place);
        return !EndsRow(place) && (first <= start || end <= last);
    }

    /// <summary>Whether a whole table is in a range, and not just the words of its only cell.</summary>
    bool IsWhole(int place, int start, int end)
    {
        var (first, last) = TableAt(place);
        return start <= first && last <= end && (start < first || last < end || signs[first..last].Any(static sign => sign.EndsCell));
    }

    (int First, int Last) TableAt(int place) => Find(place, BeginsTable, EndsTable);
    (int First, int Last) RowAt(int place) => Find(place, BeginsRow, EndsRow);

    static (int First, int Last) Find(int place, Predicate<int> begins, Predicate<int> ends)
    {
        var (first, last) = (place, place);
        while (!begins(first)) first--;
        while (!ends(last)) last++;
        return (first, last);
    }

    bool BeginsTable(int place) => place == 0 || signs[place - 1].Text == "\n";
    bool EndsTable(int place) => signs[place].Text is "\n" or "";
    public bool IsBesideRow(int place) => BeginsRow(place) || EndsRow(place);
    bool BeginsRow(int place) => BeginsTable(place) || signs[place - 1].Text == @" \\ ";
    bool EndsRow(int place) => EndsTable(place) || signs[place].Text == @" \\ ";

    /// <summary>Whole lines go with their markers. Of several that are joined, the last tells whether there is one, and the first which.</summary>
    string MarkerOfJoined(int start, int end, bool isDeleted)
    {
        var (lineEnd, first, last) = (EndOfLine(start), MarkerAt(start, start, end), MarkerAt(end, start, end));
        // Who empties an item is about to write another, but not who deletes all there is.
        if (isDeleted && end - start == Length && Length > 1) return "";
        if (lineEnd >= end || !BeginsLine(start)) return first;
        // What is left of an item is one.
        if (last == Sign.GoesOn) last = signs[start..end].LastOrDefault(HasItsLine)?.Marker ?? (first == "" ? "" : Sign.GoesOn);
        if (isDeleted && BeginsLine(end)) return last;
        if (isDeleted && last == "") return "";
        return first != "" || signs[end].EndsLine && !BeginsLine(end) ? first : last;

        // It belongs to an item that it stands further in than. Below a number, others begin further in than below a dash.
        bool HasItsLine(Sign item) => Sign.IsOfList(item.Marker)
            && (item.Marker.EndsWith(". ") ? 3 : 2) * Sign.LevelOf(item.Marker) < signs[StartOfLine(end)..].TakeWhile(static sign => sign.Text == " ").Count();
    }

    string MarkerAt(int place, int start, int end) => IsInTable(place) && IsWhole(place, start, end) ? "" : signs[EndOfLine(place)].Marker;

    Page WithLinesOfItems()
    {
        for (int i = 0, start = 0, outermost = 0; i < signs.Length; i++)
        {
            if (!signs[i].EndsLine) continue;
            var blanks = signs[start..i].TakeWhile(static sign => sign.Text == " ").Count();
            var isInList = start > 0 && (signs[start - 1].Marker == Sign.GoesOn || Sign.IsOfList(signs[start - 1].Marker));
            // It has to begin further in than the outermost item.
            var goesOn = isInList && blanks > 2 * outermost && (start + blanks < i || signs[i].Text == "")
                // The blanks before a formula may be a part of its markup.
                || signs[start].IsDisplayed && signs[i].Marker == Sign.GoesOn;
            if (signs[i].Marker is "" or Sign.GoesOn) signs[i] = signs[i] with { Marker = goesOn ? Sign.GoesOn : "" };
            else outermost = Math.Min(isInList ? outermost : int.MaxValue, Sign.LevelOf(signs[i].Marker));
            start = i + 1;
        }
        return this;
    }

    /// <summary>Whether the lines and cells above and below those that were edited are as before, but for the ones right beside them, and for the numbers of a list.</summary>
    public bool KeepsLinesOf(Page before, int start, int end)
    {
        // With tabs between them, words that are pasted fill the cells of a table.
        if (signs.Any(static sign => sign.Text == "\t")) return true;
        (start, end) = (Math.Min(start, before.Length), Math.Min(end, before.Length));
        var above = before.StartOfLine(before.StartOfLine(start) - 1);
        var below = before.Length - before.EndOfLine(Math.Min(before.Length, before.EndOfLine(end) + 1));
        return above <= signs.Length && below <= signs.Length
            && Describe(before.signs[..above]) == Describe(signs[..above]) && Describe(before.signs[^below..]) == Describe(signs[^below..]);

        static string Describe(Sign[] part) =>
            new Page([.. part.Select(static sign => sign with { Marker = sign.Marker == Sign.Cell ? Sign.Cell : "" }), new("", [])]).Describe("italic", "strikethrough");
    }

    int StartOfLine(int place) => place <= 0 ? 0 : Array.FindLastIndex(signs, place - 1, static sign => sign.EndsLine) + 1;

    bool BeginsLine(int place) => place == 0 || signs[place - 1].EndsLine;
    int EndOfLine(int place) => Array.FindIndex(signs, place, static sign => sign.EndsLine);

    /// <summary>The styles that go on from one sign to the next.</summary>
    string[] Around(int place) =>
        place == 0 ? [] : [.. signs[place].Styles.Where(style => signs[place - 1].Styles.Contains(style) && signs[place].Begun?.Contains(style) != true)];

    /// <summary>Whether two bold words meet when what is between them goes. Some markup makes one of them.</summary>
    public bool HasStylesThatMeet(int start, int end) => start > 0 && signs[start - 1].Styles.Intersect(signs[end].Styles).Except(Through(start, end)).Any();

    /// <summary>Those that go on from before a range to behind it.</summary>
    string[] Through(int start, int end) => [.. Around(start).Where(style => Enumerable.Range(start, end - start + 1).All(i => Around(i).Contains(style)))];

    static IEnumerable<Sign> Letters(string text) => text.EnumerateRunes().Select(static letter => new Sign(letter.ToString(), []));

    /// <param name="loose">
    /// The styles that a field can't give to a comma or a dash alone. There they don't matter, nor does any for a blank. Code can't end with a backtick, a link has no
    /// bracket alone, and formulas are in some.
    /// </param>
    public string Describe(params ReadOnlySpan<string> loose)
    {
        var (written, look) = (new StringBuilder(), Array.Empty<string>());
        for (var i = 0; i < signs.Length; i++)
        {
            var (sign, last) = (signs[i], look);
            if (IsOfFormula(i)) continue;
            if (i > 0 && IsOfFormula(i - 1) && !sign.EndsLine) written.Append('\n');
            if (sign.EndsLine || sign.Text is Sign.OnlyShown) look = [];
            else if (!string.IsNullOrWhiteSpace(sign.Text)) look = [.. sign.Styles.GroupBy(Sign.KindOf).Select(static kind => kind.Last()).Order()];
            if (!sign.EndsLine && (!sign.IsOfWord || EndsThing(i, i + 1) || i > 0 && EndsThing(i, i - 1)))
                foreach (var kind in sign.Text is "`" or "[" or "]" || sign.IsFormula ? [.. loose, "highlight", "link"] : loose)
                    look = [.. look.Where(style => Sign.KindOf(style) != kind).Concat(last.Where(style => Sign.KindOf(style) == kind)).Order()];
            if (!look.SequenceEqual(last)) written.Append(last is [] ? "" : "]").Append(look is [] ? "" : $"[{string.Join(", ", look)}: ");
            if (BeginsLine(i)) written.Append(signs[EndOfLine(i)].Marker.Replace(' ', '·'));
            written.Append(sign.Text is "\u00A0" ? " " : sign.Text is Sign.OnlyShown ? "\n" : sign.Text);
        }
        return written.ToString();
    }
}
