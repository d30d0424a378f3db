using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Halvane;

/// <summary>
/// What an editor edits: the text as it is seen, and annotations that remember its markup. The markup is written anew when somebody asks for it.
/// All places are code points.
/// </summary>
sealed class AttributedDocument
{
    /// <summary>The order of what is about to be removed.</summary>
    const long Gone = -1;

    readonly List<SourceAnnotation> annotations = [];
    long nextOrder;

    /// <summary>The orders of styles that were cut into pieces.</summary>
    readonly HashSet<long> parted = [];

    string? sourceText;

    /// <summary>The markup, as long as it is what was read.</summary>
    string? readSource;

    /// <summary>The annotations as they were captured since the last change. Each of many edits in a row needs them as the one before left them.</summary>
    AttributedDocumentState? captured;

    TableMap? tables;
    TableCells? cells;
    int parserRevision;

    /// <summary>The sorted list read as a balanced tree: for each node, the last end below it.</summary>
    int[] annotationEnds = [];
    int annotationIndexVersion = -1;

    public Rope Text { get; } = new();

    /// <summary>In the order of <see cref="SourceAnnotation.CompareAnnotations"/>.</summary>
    public ReadOnlySpan<SourceAnnotation> Annotations => CollectionsMarshal.AsSpan(annotations);

    /// <summary>Reads the markup; null where nothing is markup.</summary>
    public AttributeParser? Parser
    {
        get;
        set
        {
            (field, parserRevision) = (value, value?.RulesRevision ?? 0);
            Escape = value?.LiteralEscapeRule()?.EscapePrefix;
        }
    }

    /// <summary>Written before a character of the markup, it makes that one text.</summary>
    public char? Escape { get; private set; }

    /// <summary>The tags that the markup left open when it was read, one after the other. Those that are typed later are text.</summary>
    public string? OpenTags { get; set; }

    public bool IsInitialized { get; private set; }
    public int Version { get; private set; }

    /// <summary>The markup: until the first change, exactly what was read.</summary>
    public string SourceText => sourceText ??= WriteSource();

    /// <summary>The markup with the ways between its places and those of the text.</summary>
    public AttributedDocumentMarkup.Projection BuildProjection()
    {
        var text = Text.ToString();
        return AttributedDocumentMarkup.BuildProjection(text, WithNeededEscapes(text), Escape);
    }

    /// <summary>Takes styles off the characters at their ends where markup couldn't say that they have them, as "~~" can't for a space.</summary>
    public void SettleStyles()
    {
        if (annotations.Count == 0) return;
        var text = Text.ToString();
        TakeThingsOutOfText();
        if (Annotations.Exists(static (in one) => one is { BeginsLine: true, sourceRule: MarkdownListParseRule })) SettleItems(text);
        UniteMarkers();
        while (HasMarkers && AttributedDocumentMarkup.FindDeadMarkers(text, Annotations, Escape) is { Count: > 0 } dead)
        {
            var isSettled = true;
            foreach (var (style, start, end) in dead) isSettled &= !RemoveStyles(start, end, other => other.order == style.order && other.rule == style.rule);
            if (isSettled) return;
        }
    }

    /// <summary>
    /// Lines that are indented deeper than an item belong to it, as they will when the text is opened again. With markup beside its blanks, such a line wouldn't, or would
    /// though it is empty.
    /// </summary>
    void SettleItems(string text)
    {
        var all = CollectionsMarshal.AsSpan(annotations);
        var (marked, open, indents, next) = (new Dictionary<int, int>(), new Stack<(int Item, int Indent)>(), new HashSet<int>(), 0);
        var tableEnds = Annotations.FindAll(static (in one) => one.TableMarkup?.EndsWith('\n') == true).ConvertAll(static one => one.start);
        for (var i = 0; i < all.Length; i++)
            if (all[i].BeginsLine || all[i].IsAtomic && !marked.ContainsKey(all[i].start)) marked[all[i].start] = i;
        foreach (var line in text.AsSpan().SplitAny('\n', '\u2029'))
        {
            var place = next;
            next += Utf16.CountCodepoints(text.AsSpan(line)) + 1;
            // The line end behind a table is written with that. What parts its cells is none.
            if (place > 0 && text[line.Start.Value - 1] != '\n' && !tableEnds.Contains(place - 1)) continue;
            var first = marked.GetValueOrDefault(place, -1);
            var rest = text.AsSpan(line.Start.Value);
            if (first < 0 && open.Count > 0) indents.UnionWith(Enumerable.Range(place, rest.Length - rest.TrimStart(" \t").Length));
            var indent = MarkdownListParseRule.FindIndent(first < 0 ? rest : all[first].prefix);
            while (open.TryPeek(out var above) && indent <= above.Indent) all[open.Pop().Item].end = place;
            if (first >= 0 && all[first].sourceRule is MarkdownListParseRule) open.Push((first, indent));
        }
        foreach (var (item, _) in open) all[item].end = Text.CodepointCount;
        foreach (ref var style in all)
        {
            if (!style.IsStyle || style.BeginsLine || style.start == style.end) continue;
            if (IsInIndent(style.start)) while (style.start < style.end && Text.GetCodepointAt(style.start) is ' ' or '\t' or '\n') style.start++;
            if (IsInIndent(style.end)) while (style.start < style.end && Text.GetCodepointAt(style.end - 1) is ' ' or '\t' or '\n') style.end--;
            // Nothing is left of one that has no letters.
            if (style.start == style.end) style.order = Gone;
        }
        annotations.RemoveAll(static one => one.order == Gone);
        MarkChanged();

        bool IsInIndent(int place) => indents.Contains(place) || indents.Contains(place - 1);
    }

    /// <summary>
    /// A picture or a formula parts the markup of a link or of code that it is put into, and so does one of those the other. So it looks at once as it will when the text is
    /// opened again.
    /// </summary>
    void TakeThingsOutOfText()
    {
        var inside = new List<SourceAnnotation>();
        foreach (var style in Annotations.FindAll(static (in one) => one.IsTextOnly))
        {
            CollectAnnotations(style.start, style.end, inside);
            foreach (var thing in inside)
                if (thing.IsThing || thing.IsTextOnly && thing.IsStyle && thing.order > style.order)
                    RemoveStyles(thing.start, thing.end, style => style.IsTextOnly && (thing.IsThing || style.order < thing.order));
        }
    }

    /// <summary>Some style is written with markers that depend on what stands beside them.</summary>
    public bool HasMarkers => Annotations.Exists(static (in one) => MarkersOf(one) is not null);

    /// <summary>
    /// An edit may change markup that it doesn't touch: it takes a piece out of a table, or changes what stands beside such markers, or parts the line between them. Items end
    /// with the last that lies in them, also where that had no letter yet.
    /// </summary>
    public bool HasFarEffects(EditShape edit, bool addsLines)
    {
        var (first, last) = (edit.Start - 1, edit.Start + edit.Removed + 1);
        if (Annotations.Exists((in one) => one.IsOfTable && one.IsReachedBy(edit) || one.BeginsLine && one.start == one.end, first, last)) return true;
        // Where a style ends in another, the markers of that are written anew.
        return Annotations.Exists(static (in one) => MarkersOf(one) is not null, first, last)
            && (addsLines || Annotations.Exists((in one) => one.start >= first || one.end <= last, first, last));
    }

    public TableMap Tables => tables ??= HasTables ? new(Annotations) : TableMap.None;
    public bool HasTables => Annotations.Exists(static (in one) => one.IsOfTable);

    public AttributedDocumentState CaptureState() => captured ??= new([.. annotations], readSource);

    /// <summary>Takes another text. The shape is that of the part that differs. What is read now is newer than what is kept.</summary>
    public EditShape Set(ReadOnlySpan<char> visible, ReadOnlySpan<SourceAnnotation> replacements, string? source, params List<SourceAnnotation> kept)
    {
        var shape = Text.SetText(visible);
        annotations.Clear();
        annotations.AddRange(kept);
        Append(replacements, offset: 0);
        IsInitialized = true;
        MarkChanged(source);
        return shape;
    }

    /// <summary>A document of its own with some lines of this one, and what stands whole in them.</summary>
    public AttributedDocument CopyPart(params ReadOnlySpan<TextRange> lines)
    {
        var part = new AttributedDocument { Parser = Parser, IsInitialized = true, nextOrder = nextOrder };
        foreach (var range in lines)
        {
            var delta = part.Text.CodepointCount - range.start;
            part.Text.InsertAtCodepoint(part.Text.CodepointCount, Text.GetCodepointRange(range.start, range.length));
            var (first, count) = FindAnnotations(range);
            foreach (ref readonly var one in Annotations.Slice(first, count))
                if (one.end <= range.End) part.annotations.Add(one with { start = one.start + delta, end = one.end + delta });
        }
        return part;
    }

    /// <summary>Puts such a part back, as it is by now. The shape is that of what differs.</summary>
    public EditShape ReplacePart(TextRange lines, AttributedDocument part)
    {
        var (before, after) = (Text.GetCodepointRange(lines.start, lines.length), part.Text.ToString());
        Utf16.GetChangedRange(before, after, out var start, out var removed, out var added);
        var (first, count) = FindAnnotations(lines);
        var shape = Text.Replace(Text.CodepointToCharIndex(lines.start) + start, removed, after.AsSpan(start, added));
        annotations.RemoveRange(first, count);
        Move(CollectionsMarshal.AsSpan(annotations)[first..], shape.Delta);
        annotations.InsertRange(first, part.annotations);
        Move(CollectionsMarshal.AsSpan(annotations).Slice(first, part.annotations.Count), lines.start);
        nextOrder = part.nextOrder;
        parted.UnionWith(part.parted);
        MarkChanged();
        return shape;
    }

    static void Move(Span<SourceAnnotation> all, int delta)
    {
        foreach (ref var one in all) (one.start, one.end) = (one.start + delta, one.end + delta);
    }

    /// <summary>Those of some lines stand one after the other. Markup without content begins the line below.</summary>
    (int First, int Count) FindAnnotations(TextRange lines)
    {
        var all = Annotations;
        var first = 0;
        while (first < all.Length && all[first].start < lines.start) first++;
        var end = first;
        while (end < all.Length && (all[end].start < lines.End || lines.End == Text.CodepointCount)) end++;
        return (first, end - first);
    }

    /// <summary>Replaces a range. The places of the annotations that come with the text count from its start.</summary>
    public EditShape Replace(int start, int removed, ReadOnlySpan<char> text, ReadOnlySpan<SourceAnnotation> inserted = default)
    {
        var shape = ShapeOf(start, removed, text);
        if (!shape.ChangesText && inserted.IsEmpty) return default;
        AnnotationRemap.Apply(annotations, Text, shape, text, inserted);
        Splice(shape, text);
        Append(JoinStyles(inserted, shape), shape.Start);
        MarkChanged();
        return shape;
    }

    /// <summary>
    /// What comes into the midst of a link or a bold sentence, and has that style itself, goes on with it: with markup of its own, each cut and paste there would leave more.
    /// So does a part of one beside the rest.
    /// </summary>
    /// <returns>The annotations that stay by themselves.</returns>
    ReadOnlySpan<SourceAnnotation> JoinStyles(ReadOnlySpan<SourceAnnotation> inserted, EditShape edit)
    {
        var (start, end, joined, rest) = (edit.Start, edit.Start + edit.Inserted, new HashSet<long>(), new List<SourceAnnotation>());
        // A marker can stand beside no space: "**" has left that out when the word beyond it went.
        var (first, last) = (Text.GetCodepointAt(start - 1) is ' ' ? start - 1 : start, Text.GetCodepointAt(end) is ' ' ? end + 1 : end);
        foreach (var one in inserted)
        {
            var isWhole = one is { start: 0, IsStyle: true, BeginsLine: false } && one.end == edit.Inserted;
            var i = isWhole ? annotations.FindIndex(style => GoesOn(style, one)) : -1;
            if (i < 0)
            {
                rest.Add(one with { isPart = false });
                continue;
            }
            var style = annotations[i];
            annotations[i] = style with { start = Math.Min(style.start, start), end = Math.Max(style.end, end) };
            joined.Add(style.order);
        }
        return CollectionsMarshal.AsSpan(rest);

        bool GoesOn(in SourceAnnotation style, in SourceAnnotation one) => style.IsStyle && !joined.Contains(style.order)
            && (one.isPart ? style.start <= last && first <= style.end : style.start < start && end < style.end)
            && style.modifier == one.modifier && style.rule == one.rule && style.EffectiveParameter == one.EffectiveParameter;
    }

    /// <summary>Replaces a range, and tells what that did to the annotations, if it can change only those that it touches.</summary>
    public AnnotationChange ReplaceNoting(EditShape edit, ReadOnlySpan<char> text)
    {
        var all = Annotations;
        var (start, end, removedEnd) = (0, all.Length, edit.Start + edit.Removed);
        while (end > 0 && all[end - 1].start > removedEnd) end--;
        while (start < end && (all[start].end < edit.Start || IsAround(all[start]))) start++;
        // Pieces that grow together may come to stand before what begins where they do.
        while (start > 0 && start < end && all[start - 1].start == all[start].start) start--;
        var (touched, behind, source) = (all[start..end].ToArray(), all.Length - end, readSource);
        Replace(edit.Start, edit.Removed, text);
        return AnnotationChange.Between(touched, source, Annotations[start..^behind].ToArray(), null, edit, start, behind);

        // Such a style only gets longer or shorter.
        bool IsAround(in SourceAnnotation style) => !style.IsAtomic && style.start < edit.Start && removedEnd < style.end;
    }

    /// <summary>Takes an edit back, or makes it again. Null, with nothing done, where the annotations are others by now.</summary>
    public EditShape? Replay(in EditShape edit, ReadOnlySpan<char> text, AnnotationChange change, bool isUndo)
    {
        if (!change.TryReplay(annotations, edit, isUndo)) return null;
        Splice(edit, text);
        MarkChanged(change.ReplayMarkup(readSource, isUndo));
        return edit;
    }

    /// <summary>Replaces a range, and all annotations by those of an earlier moment.</summary>
    public EditShape Replace(int start, int removed, ReadOnlySpan<char> text, AttributedDocumentState restored)
    {
        var shape = ShapeOf(start, removed, text);
        Splice(shape, text);
        annotations.Clear();
        annotations.AddRange(restored.annotations);
        MarkChanged(restored.source);
        captured = restored;
        return shape;
    }

    public void AddAnnotation(SourceAnnotation annotation)
    {
        annotation.start = Math.Clamp(annotation.start, 0, Text.CodepointCount);
        annotation.end = Math.Clamp(annotation.end, annotation.start, Text.CodepointCount);
        Append([annotation], offset: 0);
        MarkChanged();
    }

    /// <summary>Puts styles that have exactly this range around all others that have it, if their markup allows others in it.</summary>
    public void MoveOut(int start, int end, Predicate<SourceAnnotation> predicate) => ChangeStyles(
        style => style.start == start && style.end == end && style is { CanSplit: true, ProtectsContent: false } && predicate(style),
        style => style with { order = nextOrder++ });

    /// <summary>Takes styles off a range. What they cover outside it keeps them, if their markup allows that.</summary>
    public bool RemoveStyles(int start, int end, Predicate<SourceAnnotation>? predicate = null)
    {
        var ((from, to), kept) = (WithWholeObjects(start, end), new List<SourceAnnotation>());
        var count = annotations.RemoveAll(style =>
        {
            if (!style.IsStyle || !style.Overlaps(from, to) || predicate?.Invoke(style) == false) return false;
            if (style.CanSplit && style.start < from) kept.Add(style with { end = from });
            if (style.CanSplit && to < style.end) kept.Add(style with { start = to });
            return true;
        });
        if (count == 0) return false;
        foreach (var piece in kept)
        {
            var (first, last) = WithoutShownLineEnds(piece.start, piece.end);
            if (first >= last) continue;
            annotations.Add(piece with { start = first, end = last });
            parted.Add(piece.order);
        }
        MarkChanged();
        return true;
    }

    /// <summary>
    /// The range that a style can have: a reading stands over all of its text, and would be there twice if a style parted it. Nor is there a place for
    /// markup in what other markup puts in, as the number of a caption.
    /// </summary>
    public (int Start, int End) WithWholeObjects(int start, int end)
    {
        var (first, last) = (start, end);
        foreach (ref readonly var one in Annotations)
            if ((one.IsAtomic || one.sourceRule is RubyParseRule) && one.Overlaps(start, end)) (first, last) = (Math.Min(first, one.start), Math.Max(last, one.end));
        return (first, last);
    }

    /// <summary>Markup for a line end that is only shown, as beside a table, would stand on the line below or in the block.</summary>
    public (int Start, int End) WithoutShownLineEnds(int start, int end)
    {
        foreach (ref readonly var one in Annotations)
            if (one is { IsAtomic: true, prefix: "", replacement: "\u2028" or "\u2029" } && one.Overlaps(start, end))
                (start, end) = (one.start == start ? one.end : start, one.end == end ? one.start : end);
        return (start, end);
    }

    /// <summary>Whether more than spaces and tabs stands before a place in its line.</summary>
    public bool IsWithinLine(int place)
    {
        while (place > 0 && Text.GetCodepointAt(place - 1) is ' ' or '\t') place--;
        return place > 0 && !UnicodeData.IsMandatoryBreakChar(Text.GetCodepointAt(place - 1));
    }

    /// <summary>The list item in whose first line a place is.</summary>
    public SourceAnnotation? FindItemAt(int place) => FindMarkedLine(place) is { sourceRule: MarkdownListParseRule } item ? item : null;

    /// <summary>The list item or the heading that begins on the line of a place.</summary>
    public SourceAnnotation? FindMarkedLine(int place) => Annotations.Find((in one) =>
        one.BeginsLine && !Text.GetCodepointRange(one.start, place - one.start).AsSpan().ContainsAny('\n', '\u2029'), place, place);

    /// <summary>A heading of Markdown ends there. On the same line, a table would be a part of it.</summary>
    public bool EndsHeading(int place) => Annotations.Exists((in one) => one.BeginsLine && one.sourceRule is not MarkdownListParseRule && one.end == place, place, place);

    /// <summary>The innermost item that a place is in, also on the lines that belong to it.</summary>
    public SourceAnnotation? FindItemAround(int place)
    {
        var last = place > 0 && Text.GetCodepointAt(place - 1) != '\n' ? place : place + 1;
        return Annotations.FindLast((in item) => item is { BeginsLine: true, sourceRule: MarkdownListParseRule } && last <= item.end, place, place) ?? FindItemAt(place);
    }

    /// <summary>The items before a place, as far as nothing stands between them and it.</summary>
    public List<SourceAnnotation> FindListBefore(int place)
    {
        var items = Annotations.FindAll(static (in one) => one is { BeginsLine: true, sourceRule: MarkdownListParseRule }, end: place - 1);
        var first = items.Count;
        while (first > 0 && items[first - 1].end >= place) place = items[--first].start;
        return items[first..];
    }

    public int RemoveAnnotations(Predicate<SourceAnnotation> predicate)
    {
        var count = annotations.RemoveAll(predicate);
        if (count > 0) MarkChanged();
        return count;
    }

    public bool ExtendStylesEndingAt(int position, int newEnd, Predicate<SourceAnnotation>? predicate = null) =>
        ChangeStyles(style => style.end == position && predicate?.Invoke(style) != false, style => style with { end = newEnd });

    public bool ExtendStylesStartingAt(int position, int newStart, Predicate<SourceAnnotation>? predicate = null) =>
        ChangeStyles(style => style.start == position && predicate?.Invoke(style) != false, style => style with { start = newStart });

    /// <summary>Fills a list with the annotations as an edit would leave them, without those that come with its text.</summary>
    public void CopyAnnotationsAfterEdit(
        in EditShape edit, ReadOnlySpan<char> added, ReadOnlySpan<SourceAnnotation> inserted, List<SourceAnnotation> destination)
    {
        destination.Clear();
        destination.AddRange(annotations);
        AnnotationRemap.Apply(destination, Text, edit, added, inserted);
        destination.Sort(SourceAnnotation.CompareAnnotations);
    }

    /// <summary>Fills a list with the annotations that overlap a range.</summary>
    public void CollectAnnotations(int start, int end, List<SourceAnnotation> destination)
    {
        destination.Clear();
        if (start >= end || annotations.Count == 0) return;
        if (annotationIndexVersion != Version)
        {
            if (annotationEnds.Length < annotations.Count) annotationEnds = new int[Math.Max(annotations.Count, annotationEnds.Length * 2)];
            IndexEnds(0, annotations.Count);
            annotationIndexVersion = Version;
        }
        Collect(0, annotations.Count);

        void Collect(int first, int last)
        {
            var node = first + (last - first) / 2;
            if (first >= last || annotations[first].start >= end || annotationEnds[node] <= start) return;
            Collect(first, node);
            if (annotations[node].Overlaps(start, end)) destination.Add(annotations[node]);
            Collect(node + 1, last);
        }
    }

    /// <summary>For a component that draws a part of the text without its markup: the styles, and the characters that aren't to be read as markup.</summary>
    public void CollectRenderAttributes(int start, int end, List<AttributeSpan> spans, List<(int Start, int End)> protectedRanges)
    {
        var overlapping = new List<SourceAnnotation>();
        CollectAnnotations(start, end, overlapping);
        // Nothing was written yet in the last item of a list.
        if (end == Text.CodepointCount && annotations is [.., { BeginsLine: true } item] && item.start == end) overlapping.Add(item);
        // In the order in which a parser would find them in the markup: as they close.
        overlapping.Sort(static (a, b) => (a.end, b.start, a.order).CompareTo((b.end, a.start, b.order)));
        var offset = Text.CodepointToCharIndex(start);
        foreach (var annotation in overlapping)
        {
            var from = Text.CodepointToCharIndex(Math.Max(annotation.start, start)) - offset;
            var to = Text.CodepointToCharIndex(Math.Min(annotation.end, end)) - offset;
            if (!annotation.IsStyle && !IsOwnEscape(annotation)) protectedRanges.Add((from, to));
            // An undo can bring back a style that the text has lost since.
            if (annotation.modifier is not { Owner: not null } modifier) continue;
            var (parameters, payload) = ParametersOf(annotation);
            spans.Add(new(from, to, modifier, parameters, annotation.sourceRule ?? annotation.rule!, payload: payload)
            {
                place = TextRange.Between(annotation.start, annotation.end),
            });
        }
        protectedRanges.Sort();
        foreach (var (place, match, cell) in Cells.In(start, end))
            if (match.modifier is { Owner: not null } modifier)
                spans.Add(new(
                    Text.CodepointToCharIndex(place.start) - offset, Text.CodepointToCharIndex(place.End) - offset, modifier, match.range.Parameters, match.rule,
                    payload: cell) { place = place });
    }

    static (ModifierParameters Parameters, object? Payload) ParametersOf(in SourceAnnotation annotation) =>
        annotation.fullParameters is { Value: var full } ? (full, null) : (annotation.sourceRule ?? annotation.rule!).Recall(annotation.parameter);

    /// <summary>The styles of the list item and of the table's cell that a place is in. What is typed at their edges gets them, and what is typed into an empty one.</summary>
    public void CollectBlockStyles(int place, List<BaseModifier> modifiers, List<(string? Parameter, bool IsUniform)> parameters)
    {
        if (FindItemAround(place) is { modifier: { Owner: not null } list } item) Add(list, ParametersOf(item).Parameters.ResolvedValue);
        if (Tables.FindCellAt(place) is { } cell && Annotations[cell.First].modifier is { Owner: not null } table) Add(table, null);

        void Add(BaseModifier modifier, string? parameter)
        {
            modifiers.Add(modifier);
            parameters.Add((parameter, true));
        }
    }

    /// <summary>The table that goes on at a place, and is to be laid out as a whole; null where none does.</summary>
    public TextRange? FindTableAround(int place) => Cells.FindAround(place);

    TableCells Cells => cells ??= Parser is not null && HasTables ? ReadCells(Parser) : TableCells.None;

    /// <summary>Of a long text, only the lines with tables need be written and read for them.</summary>
    TableCells ReadCells(AttributeParser parser)
    {
        var lines = EditedLines.FindTables(this);
        var part = CopyPart(CollectionsMarshal.AsSpan(lines));
        using var text = part.Text;
        return TableCells.Read(parser, part.SourceText, text.ToString(), lines)
            ?? TableCells.Read(parser, SourceText, Text.ToString(), [new(0, Text.CodepointCount)]) ?? TableCells.None;
    }

    /// <summary>An escape that an editor writes by itself, before a character of markup. An address may have it, and is one all the same.</summary>
    bool IsOwnEscape(in SourceAnnotation annotation) => AttributedDocumentMarkup.IsOwnEscape(Parser, annotation);

    static MarkdownWrapRule? MarkersOf(in SourceAnnotation annotation) =>
        annotation.IsStyle ? CompositeParseRule.FindLeaf<MarkdownWrapRule>(annotation.sourceRule ?? annotation.rule) : null;

    /// <summary>Nothing tells which of several equal markers in a row opens and which closes: styles that touch or overlap become one.</summary>
    void UniteMarkers()
    {
        var count = annotations.Count;
        for (var i = 1; i < annotations.Count; i++)
        {
            if (MarkersOf(annotations[i]) is not { } markers) continue;
            var (right, known) = (annotations[i], annotations.FindLastIndex(i - 1, left => MarkersOf(left) == markers));
            if (known < 0 || annotations[known].end < right.start) continue;
            annotations[known] = annotations[known] with { end = Math.Max(annotations[known].end, right.end) };
            annotations.RemoveAt(i--);
        }
        if (annotations.Count < count) MarkChanged();
    }

    string WriteSource()
    {
        var text = Text.ToString();
        return AttributedDocumentMarkup.Export(text, AttributedDocumentMarkup.WithWholeEnd(Parser, text, WithNeededEscapes(text), Escape), Escape);
    }

    /// <summary>With other rules than it was read with, nobody can tell what needs an escape: the text is about to be read anew.</summary>
    ReadOnlySpan<SourceAnnotation> WithNeededEscapes(string text) =>
        AttributedDocumentMarkup.WithNeededEscapes(Parser?.RulesRevision == parserRevision ? Parser : null, text, Annotations, Escape, OpenTags);

    EditShape ShapeOf(int start, int removed, ReadOnlySpan<char> added)
    {
        start = Math.Clamp(start, 0, Text.CodepointCount);
        return new(start, Math.Clamp(removed, 0, Text.CodepointCount - start), Utf16.CountCodepoints(added));
    }

    void Splice(in EditShape edit, ReadOnlySpan<char> added)
    {
        var from = Text.CodepointToCharIndex(edit.Start);
        Text.Replace(from, Text.CodepointToCharIndex(edit.Start + edit.Removed) - from, added);
    }

    void Append(ReadOnlySpan<SourceAnnotation> added, int offset)
    {
        foreach (var annotation in added)
            annotations.Add(annotation with { start = annotation.start + offset, end = annotation.end + offset, order = TakeOrder() });
    }

    public long TakeOrder() => nextOrder++;

    public bool ChangeStyles(Predicate<SourceAnnotation> isMeant, Func<SourceAnnotation, SourceAnnotation> change)
    {
        var isChanged = false;
        foreach (ref var annotation in CollectionsMarshal.AsSpan(annotations))
            if (annotation.IsStyle && isMeant(annotation)) (annotation, isChanged) = (change(annotation), true);
        if (!isChanged) return false;
        MarkChanged();
        return true;
    }

    /// <summary>
    /// Every change ends here, with the annotations in their order: undo finds them again by that, and an inner style would be written around its outer one. Pieces of
    /// a style that touch again are one. Styles that were applied one by one stay apart.
    /// </summary>
    void MarkChanged(string? source = null)
    {
        do SourceAnnotation.Sort(CollectionsMarshal.AsSpan(annotations));
        while (JoinPieces());
        AssertInOrder();
        sourceText = readSource = source;
        (captured, tables, cells) = (null, null, null);
        Version++;
    }

    /// <summary>Also where the piece of another style begins between theirs: the next edit would join them wherever it is made, and its undo wouldn't know.</summary>
    bool JoinPieces()
    {
        if (parted.Count == 0) return false;
        var (count, known) = (annotations.Count, new Dictionary<long, int>());
        for (var i = 0; i < annotations.Count; i++)
        {
            var piece = annotations[i];
            if (!parted.Contains(piece.order)) continue;
            if (known.TryGetValue(piece.order, out var left) && annotations[left] is var first && first.end >= piece.start)
            {
                annotations[left] = first with { end = Math.Max(first.end, piece.end) };
                annotations.RemoveAt(i--);
            }
            else known[piece.order] = i;
        }
        return annotations.Count < count;
    }

    /// <summary>So each test that edits anything checks it, too.</summary>
    [Conditional("DEBUG")]
    void AssertInOrder()
    {
        var last = default(SourceAnnotation?);
        foreach (var one in annotations)
        {
            if (one.start < 0 || one.end < one.start || Text.CodepointCount < one.end || last is { } before && SourceAnnotation.CompareAnnotations(before, one) >= 0)
                throw new InvalidOperationException($"{one.prefix ?? one.rule?.GetType().Name} at {one.start} to {one.end} stands out of order among the annotations of a text.");
            last = one;
        }
    }

    int IndexEnds(int first, int last)
    {
        if (first >= last) return 0;
        var node = first + (last - first) / 2;
        return annotationEnds[node] = Math.Max(annotations[node].end, Math.Max(IndexEnds(first, node), IndexEnds(node + 1, last)));
    }
}
