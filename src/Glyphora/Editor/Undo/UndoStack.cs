using System.Runtime.InteropServices;
using Zarnock.Engine.Loop;

namespace Halvane;

/// <summary>The history of a document. Edits of one kind that follow each other closely become one step, so that typing is undone by words.</summary>
sealed class UndoStack(AttributedDocument document)
{
    const int BackwardDeleteCoalesceCapChars = 4096;

    readonly List<UndoEntry> entries = [];

    /// <summary>The entries before this one can be undone, the others redone.</summary>
    int undoPointer;

    long liveBytes;
    int coalescingEpoch;
    int groupDepth, activeGroupId, lastGroupId;
    double activeGroupTimestamp;

    /// <summary>What the undo of a step that has no entry yet is to select, in the text and in the markup that may be shown of it.</summary>
    (TextSelection Text, TextSelection Markup)? selectionBeforeGroup;

    /// <summary>All annotations as the entries on either side of the pointer know them, if the markup was read anew since.</summary>
    AttributedDocumentState? known;

    public bool CanUndo => undoPointer > 0;
    public bool CanRedo => undoPointer < entries.Count;

    Span<UndoEntry> Entries => CollectionsMarshal.AsSpan(entries);

    static double Now => GameHost.Current.Time.RealNow;

    /// <summary>Whatever comes next begins a step of its own.</summary>
    public void BreakCoalescing() => coalescingEpoch++;

    public void Clear()
    {
        entries.Clear();
        (undoPointer, liveBytes, known) = (0, 0, null);
    }

    /// <summary>All that is recorded until the result is disposed is one step.</summary>
    /// <param name="isAlone">Else it may join the one before it.</param>
    /// <param name="selection">What its undo selects, in the text and in the markup that may be shown of it; null for what its first edit began with.</param>
    public Group BeginGroup(bool isAlone = false, (TextSelection Text, TextSelection Markup)? selection = null)
    {
        if (isAlone) BreakCoalescing();
        if (groupDepth++ == 0) (activeGroupId, activeGroupTimestamp, selectionBeforeGroup) = (++lastGroupId, Now, selection);
        return new(this, isAlone);
    }

    public readonly struct Group(UndoStack stack, bool isAlone) : IDisposable
    {
        public void Dispose()
        {
            stack.EndGroup();
            if (isAlone) stack.BreakCoalescing();
        }
    }

    /// <summary>Notes an edit that the document has just gone through.</summary>
    /// <param name="splice">The edit.</param>
    /// <param name="stateBefore">The annotations before it.</param>
    /// <param name="presentation">The edit of the markup that led to it.</param>
    public void Record(in TextSplice splice, AttributedDocumentState stateBefore, TextSplice? presentation = null) =>
        Record(splice, AnnotationChange.Between(stateBefore, document.CaptureState(), splice.Shape), stateBefore, presentation);

    public void Record(TextSplice splice, AnnotationChange annotations, AttributedDocumentState? stateBefore = null, TextSplice? presentation = null)
    {
        if (selectionBeforeGroup is var (text, markup))
        {
            splice.SelectionBefore = text;
            if (presentation is { } shown) presentation = shown with { SelectionBefore = markup };
            selectionBeforeGroup = null;
        }
        var entry = new UndoEntry
        {
            splice = splice,
            annotations = annotations,
            presentation = presentation,
            tokenClass = (presentation ?? splice).TokenClass,
            timestamp = groupDepth > 0 ? activeGroupTimestamp : Now,
            coalescingEpoch = coalescingEpoch,
            groupId = activeGroupId,
        };
        if (known is not null) entry.gap = (known, stateBefore ?? Before(entry, document.CaptureState()));
        known = null;
        // The styles of what was typed are a part of that.
        var isOfLast = groupDepth > 0 && CanUndo && entries[undoPointer - 1].groupId == activeGroupId && splice is { Removed: "", Added: "" };
        if (!(isOfLast ? TryJoin(entry) : TryCoalesce(entry)))
        {
            Drop(undoPointer, entries.Count - undoPointer);
            Push(entry);
        }
        var limit = GlyphoraSettings.UndoMemoryLimitBytes;
        // Half a step would leave the text as it never was. A long paste goes only when all that came since is as long.
        while (limit > 0 && liveBytes > limit && entries.FindIndex(1, entry => !IsSameStep(entries[0], entry)) is > 0 and var next
            && liveBytes - entries.Take(next).Sum(static entry => entry.Bytes) > limit) Drop(0, next);
    }

    /// <summary>The markup was read anew, and the text stayed as it was.</summary>
    public void NoteReading(AttributedDocumentState stateBefore)
    {
        if (entries.Count > 0) known ??= stateBefore;
        BreakCoalescing();
    }

    /// <summary>Takes a step back, or makes it again. What no longer fits the document is forgotten, with all that lies beyond it.</summary>
    /// <param name="isUndo">Back.</param>
    /// <param name="applied">Hears of each change of the document.</param>
    /// <returns>The last entry of the step; null for none.</returns>
    public UndoEntry? Replay(bool isUndo, Action<EditShape> applied)
    {
        UndoEntry? last = null;
        while ((isUndo ? CanUndo : CanRedo) && entries[isUndo ? undoPointer - 1 : undoPointer] is var entry && IsSameStep(last, entry))
        {
            if (!isUndo && entry.gap is var (_, found)) known = found;
            if (TryReplay(entry, isUndo) is not { } shape)
            {
                if (isUndo) Drop(0, undoPointer);
                else Drop(undoPointer, entries.Count - undoPointer);
                break;
            }
            (last, undoPointer) = (entry, isUndo ? undoPointer - 1 : undoPointer + 1);
            if (isUndo && entry.gap is var (left, _)) known = left;
            applied(shape);
        }
        BreakCoalescing();
        return last;
    }

    /// <summary>Moves the history past an edit that is no part of it, as far as the two don't touch.</summary>
    public void Rebase(EditShape shape)
    {
        // What comes below a line stays behind all that was deleted at its end.
        var isBelow = shape.Removed == 0 && document.Text.GetCodepointAt(shape.Start) == '\n';
        var (foreign, index) = (shape, undoPointer);
        while (index < entries.Count && TryRebase(ref Entries[index], ref foreign, isDone: false, isBelow)) index++;
        Drop(index, entries.Count - index);

        (foreign, index) = (shape, undoPointer);
        while (index > 0 && TryRebase(ref Entries[index - 1], ref foreign, isDone: true, isBelow)) index--;
        Drop(0, index);
        known = null;
        BreakCoalescing();
    }

    static bool IsSameStep(UndoEntry? previous, in UndoEntry entry) => previous is not { groupId: var id } || id != 0 && id == entry.groupId;

    EditShape? TryReplay(in UndoEntry entry, bool isUndo)
    {
        var (index, remove, add) = isUndo ? (entry.splice.Index, entry.splice.Added, entry.splice.Removed) : (entry.splice.Index, entry.splice.Removed, entry.splice.Added);
        var (text, edit) = (document.Text, new EditShape(index, Utf16.CountCodepoints(remove), Utf16.CountCodepoints(add)));
        if (index < 0 || index + edit.Removed > text.CodepointCount || !text.ContentEquals(text.CodepointToCharIndex(index), remove)) return null;
        if (known is null) return document.Replay(edit, add, entry.annotations, isUndo) ?? document.Replace(index, edit.Removed, add);
        var (state, followsText) = (entry.annotations.Replay(known, edit, isUndo), entry.annotations.IsMove);
        known = followsText ? state : null;
        return followsText || state is null ? document.Replace(index, edit.Removed, add) : document.Replace(index, edit.Removed, add, state);
    }

    /// <summary>The annotations before an entry, by those after it.</summary>
    static AttributedDocumentState Before(in UndoEntry entry, AttributedDocumentState after)
    {
        var (index, removed, inserted) = entry.splice.Shape;
        return entry.annotations.Replay(after, new(index, inserted, removed), isUndo: true) ?? after;
    }

    /// <param name="entry">The entry.</param>
    /// <param name="foreign">The edit as the document on this side of the entry sees it; afterwards as the one on its far side does.</param>
    /// <param name="isDone">The document holds the entry's new text.</param>
    /// <param name="isBelow">The edit adds lines behind one.</param>
    static bool TryRebase(ref UndoEntry entry, ref EditShape foreign, bool isDone, bool isBelow)
    {
        ref var splice = ref entry.splice;
        var (present, other) = (Utf16.CountCodepoints(splice.Added), Utf16.CountCodepoints(splice.Removed));
        if (!isDone) (present, other) = (other, present);
        var (near, foreignEnd) = (foreign, foreign.Start + foreign.Removed);
        if (!entry.annotations.ReplacesNone || near.Start < splice.Index + present && splice.Index < foreignEnd) return false;

        (entry.annotations, entry.gap) = (AnnotationChange.None, null);
        if (foreignEnd < splice.Index || foreignEnd == splice.Index && !isBelow) splice.Index += near.Delta;
        else foreign = near with { Start = near.Start + other - present };
        var (before, after) = isDone ? (foreign, near) : (near, foreign);
        var selection = splice.SelectionBefore;
        splice.SelectionBefore = new(before.MapIndex(selection.Anchor), before.MapIndex(selection.Focus), selection.Affinity);
        splice.CaretAfter = after.MapIndex(splice.CaretAfter);
        return true;
    }

    /// <summary>Typing, or deleting, goes on with what the last entry has of it.</summary>
    bool TryCoalesce(in UndoEntry entry)
    {
        if (CanRedo || !CanUndo || entry.groupId != 0 && entry.groupId != entries[^1].groupId || !CanCoalesce(entries[^1], entry)) return false;
        var isBackward = entry.splice.Index < entries[^1].splice.Index;
        return !(isBackward && entries[^1].splice.Removed.Length + entry.splice.Removed.Length > BackwardDeleteCoalesceCapChars) && TryJoin(entry);
    }

    /// <summary>Makes the newest edit a part of the last entry.</summary>
    bool TryJoin(in UndoEntry entry)
    {
        ref var target = ref Entries[^1];
        if (entry.gap is not null || entry.presentation is not null || target.presentation is not null || target.splice.Then(entry.splice) is not { } joined) return false;
        liveBytes -= target.Bytes;
        // A style that begins or ends within words that took the place of others doesn't move along with those that are typed behind them.
        var (start, end) = (joined.Index, entry.splice.Index);
        var isParted = joined.Operation is EditOpType.Replace
            && document.Annotations.Exists((in one) => start < one.start && one.start < end || start < one.end && one.end <= end, start, end);
        if (isParted || !entry.annotations.IsMove || !target.annotations.IsMove)
        {
            var after = document.CaptureState();
            target.annotations = AnnotationChange.Between(Before(target, Before(entry, after)), after, joined.Shape);
        }
        (target.splice, target.timestamp) = (joined, entry.timestamp);
        liveBytes += target.Bytes;
        return true;
    }

    static bool CanCoalesce(in UndoEntry earlier, in UndoEntry later) =>
        later.tokenClass is not Utf16TokenClass.Mixed && later.tokenClass == earlier.tokenClass && later.coalescingEpoch == earlier.coalescingEpoch
        && later.timestamp - earlier.timestamp <= GlyphoraSettings.UndoCoalesceTimeout && later.Authored.Continues(earlier.Authored);

    void EndGroup()
    {
        if (--groupDepth > 0) return;
        (var id, activeGroupId, selectionBeforeGroup) = (activeGroupId, 0, null);
        if (!CanUndo || entries[^1].groupId != id) return;
        if (StartOfStep(entries.Count - 1) == entries.Count - 1)
        {
            var typed = entries[^1] with { groupId = 0 };
            Drop(entries.Count - 1, 1);
            if (TryCoalesce(typed)) return;
            Push(typed);
        }
        CoalesceCompletedGroup();
    }

    /// <summary>Makes the last step a part of the one before it, if its typing goes on with that one's.</summary>
    void CoalesceCompletedGroup()
    {
        var start = StartOfStep(entries.Count - 1);
        if (start == 0) return;
        var previousStart = StartOfStep(start - 1);
        var first = entries.FindIndex(start, IsTyping);
        var last = entries.FindLastIndex(start - 1, start - previousStart, IsTyping);
        if (first < 0 || last < 0 || !CanCoalesce(entries[last], entries[first])) return;

        var id = entries[last].groupId is not 0 and var existing ? existing : ++lastGroupId;
        foreach (ref var entry in Entries[last..]) entry.groupId = id;

        static bool IsTyping(UndoEntry entry) => entry.tokenClass is not Utf16TokenClass.Mixed;
    }

    int StartOfStep(int index)
    {
        while (index > 0 && IsSameStep(entries[index], entries[index - 1])) index--;
        return index;
    }

    void Push(in UndoEntry entry)
    {
        entries.Add(entry);
        liveBytes += entry.Bytes;
        undoPointer++;
    }

    void Drop(int start, int count)
    {
        foreach (ref var entry in Entries.Slice(start, count)) liveBytes -= entry.Bytes;
        entries.RemoveRange(start, count);
        undoPointer -= Math.Clamp(undoPointer - start, 0, count);
    }
}
