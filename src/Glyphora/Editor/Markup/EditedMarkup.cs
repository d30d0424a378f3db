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
    public EditedMarkup(
        AttributeParser? parser, AttributedDocument document, string before, in TextSplice splice, List<SourceAnnotation> inserted, int? newMarker)
    {
        (edit, escape) = (splice.Shape, document.Escape);
        var charStart = document.Text.CodepointToCharIndex(edit.Start);
        charEnd = charStart + splice.Added.Length;
        Edited = string.Concat(before.AsSpan(0, charStart), splice.Added, before.AsSpan(charStart + splice.Removed.Length));

        document.CopyAnnotationsAfterEdit(edit, splice.Added, CollectionsMarshal.AsSpan(inserted), carried);
        var order = SourceAnnotation.BehindInserted - inserted.Count;
        foreach (var one in inserted) carried.Add(one with { start = one.start + edit.Start, end = one.end + edit.Start, order = order++ });

        var typed = new TextRange(edit.Start, edit.Inserted);
        AttributedDocumentMarkup.AddProtectedLiterals(parser, Edited, carried);
        var loose = AttributedDocumentMarkup.AddLooseEscapes(parser, Edited, typed, carried);
        projection = AttributedDocumentMarkup.BuildSyntaxInputProjection(Edited, CollectionsMarshal.AsSpan(carried), escape);
        var standing = new StandingMarkup(CollectionsMarshal.AsSpan(carried), projection, typed) { WasMarker = WasMarker };
        Text = AttributedDocumentMarkup.Import(parser, projection.Source, Annotations, out map, standing);
        if (loose.Count > 0) LeaveOpen(loose);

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

    /// <summary>The marker of a list item was typed before a space that was there: "-5" would be one after its first character.</summary>
    public bool BeginsItemTooSoon => charEnd < Edited.Length && Edited[charEnd] == ' '
        && Map(End) is var start && start == Map(End + 1) && Annotations.Exists(item => item.BeginsLine && item.start == start);

    int End => edit.Start + edit.Inserted;

    /// <summary>Where a place of the edited text is seen.</summary>
    public int Map(int position) => Find(projection.Insertion, position);

    int Find(int[] places, int position) => map.ToDocument(SourceMap.At(places, position));

    /// <summary>The next letter may complete markup behind such a backslash, which is then an escape after all.</summary>
    void LeaveOpen(List<int> backslashes)
    {
        var places = backslashes.ConvertAll(position => Find(projection.After, position));
        Annotations.RemoveAll(item => item is { rule.ProvidesLiteralEscape: true, replacement: [var shown] } && shown == escape && places.Contains(item.start));
    }

    /// <summary>A backslash that was written twice for the sake of the markup behind it may still begin markup of its own.</summary>
    public void LeaveTypedBackslashOpen()
    {
        if (Edited[charEnd - 1] == escape && projection.Before[End] > projection.After[End - 1] + 1)
            Annotations.RemoveAll(item => item.rule is { ProvidesLiteralEscape: true } && item.start == Map(End - 1));
    }

    public void PutBackStyles()
    {
        foreach (var style in carried.Where(static one => one is { IsStyle: true, BeginsLine: false }).OrderBy(static one => one.order))
            if (Find(projection.After, style.start) is var start && Find(projection.Before, style.end) is var end && start < end)
                Annotations.Add(style with { start = start, end = end });
    }
}
