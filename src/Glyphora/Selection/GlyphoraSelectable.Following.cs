namespace Halvane;

// A text that is only read may change while something is selected: a log gets lines, and loses others.
partial class GlyphoraSelectable
{
    /// <summary>The text that the selection counts, while there is one.</summary>
    string? known;

    /// <summary>An editor moves the selection itself, and a document from outside tells of each edit.</summary>
    GlyphoraBase? TextToFollow => editingLayer is null && !Selection.IsCollapsed && TextComponent is { IsRunning: true, HasOwnText: true } text ? text : null;

    void NoteText() => known = TextToFollow is { } text ? known ?? text.KeepCountedText() : null;

    /// <summary>Has the selection go with its words when the text has become another one. What is no longer there isn't selected any more.</summary>
    void FollowText()
    {
        NoteText();
        if (known is not { } before || TextToFollow is not { } text || text.CountedText.SequenceEqual(before)) return;
        var (now, selection) = (known = text.KeepCountedText(), Selection.Clamp(Utf16.CountCodepoints(before)));
        // It was selected in this text already, which had not been read by then.
        if (selection != Selection) return;
        var (start, end) = ChangedText.Follow(before, now, Utf16.IndexOfCodepoint(before, selection.Start), Utf16.IndexOfCodepoint(before, selection.End));
        StoreFollowed(Utf16.CountCodepoints(now.AsSpan(0, start)), Utf16.CountCodepoints(now.AsSpan(0, end)));
    }

    void OnRopeEdited(EditShape edit)
    {
        if (Selection.IsCollapsed || editingLayer is not null) return;
        var (start, end) = ChangedText.Follow(edit, (Selection.Start, Selection.End));
        StoreFollowed(start, end);
    }

    void StoreFollowed(int start, int end)
    {
        // A drag goes on from the word that it began with, or from the other end.
        draggedWord = draggedWord == (Selection.Start, Selection.End) ? (start, end) : null;
        Store(Selection.Anchor <= Selection.Focus ? new(start, end, Selection.Affinity) : new(end, start, Selection.Affinity), SelectionEvents.Clamp);
    }
}
