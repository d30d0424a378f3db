using System.Runtime.InteropServices;

namespace Halvane;

/// <summary>
/// What an edit makes of a document, read as markup. The styles are kept apart while it is read, so that nothing of their own markup is taken for what was typed,
/// and put back around what is left.
/// </summary>
sealed class EditedMarkup
{
    readonly EditShape edit;
    readonly char? escape;

    /// <summary>Where the edit ends in the text, in UTF-16.</summary>
    readonly int charEnd;

    readonly List<SourceAnnotation> carried = [];
    readonly AttributedDocumentMarkup.Projection projection;
    readonly SourceMap map;

    /// <param name="parser">Reads the markup.</param>
    /// <param name="document">As it is before the edit.</param>
    /// <param name="before">Its text.</param>
    /// <param name="splice">The edit.</param>
    /// <param name="inserted">The annotations that come with its text.</param>
    /// <param name="newMarker">The place of a list item's marker that was text only until this edit.</param>
    /// <param name="isLiteral">What comes as text stays that, also beside a marker.</param>
    public EditedMarkup(
        AttributeParser? parser, AttributedDocument document, string before, in TextSplice splice, List<SourceAnnotation> inserted, int? newMarker, bool isLiteral)
    {
        (edit, escape) = (splice.Shape, document.Escape);
        var charStart = document.Text.CodepointToCharIndex(edit.Start);
        charEnd = charStart + splice.Added.Length;
        Edited = string.Concat(before.AsSpan(0, charStart), splice.Added, before.AsSpan(charStart + splice.Removed.Length));

        document.CopyAnnotationsAfterEdit(edit, splice.Added, CollectionsMarshal.AsSpan(inserted), carried);
        foreach (var one in inserted) carried.Add(one with { start = one.start + edit.Start, end = one.end + edit.Start, order = document.TakeOrder() });

        var isBacktick = splice.Added == "`" && inserted.Count == 0;
        if (isBacktick) OpenCodeBefore(edit.Start, document.Text);
        (Text, projection, map) = Read();
        if (inserted.Count == 0 && WriteMarkersInside()) (Text, projection, map) = Read();
        for (var i = 0; i < Annotations.Count; i++)
            if (Annotations[i] is { IsStyle: true, BeginsLine: false } style) Annotations[i] = style with { isTyped = true };

        (string, AttributedDocumentMarkup.Projection, SourceMap) Read()
        {
            var (all, typed) = (new List<SourceAnnotation>(carried), new TextRange(edit.Start, edit.Inserted));
            AttributedDocumentMarkup.AddProtectedLiterals(parser, Edited, all);
            var loose = AttributedDocumentMarkup.AddLooseEscapes(parser, Edited, typed, all);
            var written = AttributedDocumentMarkup.BuildSyntaxInputProjection(Edited, CollectionsMarshal.AsSpan(all), escape);
            var standing = new StandingMarkup(CollectionsMarshal.AsSpan(all), written, typed)
            {
                WasMarker = WasMarker, HasCode = parser?.HasCode == true, IsLiteral = isLiteral,
            };
            var text = AttributedDocumentMarkup.Import(parser, written.Source, Annotations, out var places, standing);
            if (loose.Count > 0) LeaveOpen(loose.ConvertAll(position => places.ToDocument(SourceMap.At(written.After, position))));
            return (text, written, places);
        }

        bool WasMarker(int place)
        {
            if (place >= edit.Start + edit.Inserted) place -= edit.Delta;
            return place != newMarker && MarkdownListParseRule.IsMarker(before, document.Text.CodepointToCharIndex(place));
        }
    }

    /// <summary>The text with what was typed, before it was read.</summary>
    public string Edited { get; }

    /// <summary>What is seen of it.</summary>
    public string Text { get; }

    public List<SourceAnnotation> Annotations { get; } = [];

    /// <summary>
    /// The last sign of a list item's marker that was typed before a space that was there, or before a full stop: "-5" and "12." would be one after their first character.
    /// Null for none.
    /// </summary>
    public int? MarkerTooSoon => (Edited.AsSpan(charEnd) is [' ', ..] ? End - 1 : Edited.AsSpan(charEnd) is ['.' or ')', ' ', ..] ? End : -1) is >= 0 and var sign
        && Map(End) is var start && start == Map(End + 1) && Annotations.Exists(item => item.BeginsLine && item.start == start) ? sign : null;

    int End => edit.Start + edit.Inserted;

    /// <summary>Where a place of the edited text is seen.</summary>
    public int Map(int position) => Find(projection.Insertion, position);

    int Find(int[] places, int position) => map.ToDocument(SourceMap.At(places, position));

    /// <summary>The next letter may complete markup behind such a backslash, which is then an escape after all.</summary>
    void LeaveOpen(List<int> backslashes) => Annotations.RemoveAll(
        item => item is { rule.ProvidesLiteralEscape: true, replacement: [var shown] } && shown == escape && backslashes.Contains(item.start));

    /// <summary>
    /// Another backtick may end code that began earlier, or with more of them. So that code is read again which ends right before it, or has a backtick before its own.
    /// </summary>
    void OpenCodeBefore(int place, ITextDocument text)
    {
        var markers = new List<SourceAnnotation>();
        carried.RemoveAll(one =>
        {
            if (one is not { IsAtomic: false, sourceRule: CodeSpanRule, prefix: { } prefix, suffix: { } suffix } || one.start == one.end || one.end > place) return false;
            if (one.end < place && !IsBehindBacktick(one.start)) return false;
            markers.AddRange([Written(one.start, one.start, prefix), Written(one.end, one.end, suffix)]);
            // A backslash in code is one, whatever stands behind it.
            for (var i = one.start; i < one.end; i++)
                if (text.GetCodepointAt(i) == escape) markers.Add(Written(i, i + 1, escape.ToString()!));
            return true;
        });
        carried.AddRange(markers);

        bool IsBehindBacktick(int start) => text.GetCodepointAt(start - 1) == '`' && !carried.Exists(one => one.IsAtomic && one.Overlaps(start - 1, start));

        static SourceAnnotation Written(int start, int end, string markup) => SourceAnnotation.Replacing(start, end, rule: null, markup, shown: null);
    }

    /// <summary>
    /// What stands in code, in a formula or in an address is as it was typed: markers that took effect before its end was there are written again.
    /// </summary>
    /// <returns>Whether there are any.</returns>
    bool WriteMarkersInside()
    {
        var (found, source, typedEnd) = (false, projection.Source, projection.Before[End]);
        foreach (var outer in Annotations)
        {
            if (outer is not { prefix: { } prefix, suffix: { } suffix }) continue;
            var isSeen = outer.sourceRule is CodeSpanRule or NoparseTagRule && outer.start < outer.end;
            if (!isSeen && outer.sourceRule is not (MathParseRule or MarkdownLinkParseRule)) continue;
            // A blank behind a formula is a part of its markup, but doesn't complete it.
            var end = (outer.IsAtomic ? prefix : suffix).TrimEnd();
            if (isSeen ? outer.start != Map(edit.Start) && outer.end != Map(End) : !source.AsSpan(0, typedEnd).EndsWith(end)) continue;
            foreach (ref var style in CollectionsMarshal.AsSpan(carried))
            {
                if (style is not { IsStyle: true, isTyped: true, suffix: not null }) continue;
                if (!IsInside(projection.After[style.start]) && !IsInside(projection.Before[style.end])) continue;
                (style.kind, found) = (SourceAnnotationKind.Protection, true);
            }

            // At the edges of what is seen, the place inside the markup counts, and the one beyond it doesn't.
            bool IsInside(int place) => !isSeen ? typedEnd - end.Length < place && place < typedEnd
                : map.ToDocument(place) is var seen && outer.start <= seen && seen <= outer.end
                    && (seen > outer.start || source.AsSpan(0, place).EndsWith(prefix)) && (seen < outer.end || source.AsSpan(place).StartsWith(suffix));
        }
        return found;
    }

    /// <summary>A backslash that was written twice for the sake of the markup behind it may still begin markup of its own.</summary>
    public void LeaveTypedBackslashOpen()
    {
        if (Edited[charEnd - 1] == escape && projection.Before[End] > projection.After[End - 1] + 1)
            Annotations.RemoveAll(item => item.rule is { ProvidesLiteralEscape: true } && item.start == Map(End - 1));
    }

    /// <summary>Those that were there before, around what is left of their text.</summary>
    public List<SourceAnnotation> FindStyles()
    {
        var styles = new List<SourceAnnotation>();
        foreach (var style in carried)
            if (style is { IsStyle: true, BeginsLine: false } && Find(projection.After, style.start) is var start && Find(projection.Before, style.end) is var end && start < end)
                styles.Add(style with { start = start, end = end });
        return styles;
    }
}
