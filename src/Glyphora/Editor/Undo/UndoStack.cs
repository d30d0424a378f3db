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

    public bool CanUndo => undoPointer > 0;
    public bool CanRedo => undoPointer < entries.Count;

    Span<UndoEntry> Entries => CollectionsMarshal.AsSpan(entries);

    static double Now => GameHost.Current.Time.RealNow;

    /// <summary>Whatever comes next begins a step of its own.</summary>
    public void BreakCoalescing() => coalescingEpoch++;

    public void Clear()
    {
        entries.Clear();
        (undoPointer, liveBytes) = (0, 0);
    }

    /// <summary>All that is recorded until the result is disposed is one step, which may join the one before it.</summary>
    public Group BeginGroup()
    {
        if (groupDepth++ == 0) (activeGroupId, activeGroupTimestamp) = (++lastGroupId, Now);
        return new(this);
    }

    public readonly struct Group(UndoStack stack) : IDisposable
    {
        public void Dispose() => stack.EndGroup();
    }

    /// <summary>Notes an edit that the document has just gone through.</summary>
    /// <param name="splice">The edit.</param>
    /// <param name="stateBefore">The annotations before it, if they can't be told from the text.</param>
    /// <param name="presentation">The edit of the markup that led to it.</param>
    public void Record(in TextSplice splice, AttributedDocumentState? stateBefore = null, TextSplice? presentation = null)
    {
        var entry = new UndoEntry
        {
            splice = splice,
            stateBefore = stateBefore,
            stateAfter = stateBefore is null ? null : document.CaptureState(),
            presentation = presentation,
            tokenClass = (presentation ?? splice).TokenClass,
            timestamp = groupDepth > 0 ? activeGroupTimestamp : Now,
            coalescingEpoch = coalescingEpoch,
            groupId = activeGroupId,
        };
        if (!TryCoalesce(entry))
        {
            Drop(undoPointer, entries.Count - undoPointer);
            entries.Add(entry);
            liveBytes += entry.Bytes;
            undoPointer++;
        }
        var limit = GlyphoraSettings.UndoMemoryLimitBytes;
        // Half a step would leave the text as it never was.
        while (limit > 0 && liveBytes > limit && entries.FindIndex(1, entry => !IsSameStep(entries[0], entry)) is > 0 and var next) Drop(0, next);
    }

    /// <summary>Takes a step back. What no longer fits the document is forgotten, with all that lies beyond it.</summary>
    /// <param name="applied">Hears of each change of the document.</param>
    /// <returns>The last entry that was taken back; null for none.</returns>
    public UndoEntry? Undo(Action<EditShape> applied)
    {
        UndoEntry? last = null;
        while (CanUndo && entries[undoPointer - 1] is var entry && IsSameStep(last, entry))
        {
            if (!TryReplay(entry.splice.Index, entry.splice.Added, entry.splice.Removed, entry.stateBefore, out var shape))
            {
                Drop(0, undoPointer);
                break;
            }
            (last, undoPointer) = (entry, undoPointer - 1);
            applied(shape);
        }
        BreakCoalescing();
        return last;
    }

    public UndoEntry? Redo(Action<EditShape> applied)
    {
        UndoEntry? last = null;
        while (CanRedo && entries[undoPointer] is var entry && IsSameStep(last, entry))
        {
            if (!TryReplay(entry.splice.Index, entry.splice.Removed, entry.splice.Added, entry.stateAfter, out var shape))
            {
                Drop(undoPointer, entries.Count - undoPointer);
                break;
            }
            (last, undoPointer) = (entry, undoPointer + 1);
            applied(shape);
        }
        BreakCoalescing();
        return last;
    }

    /// <summary>Moves the history past an edit that is no part of it, as far as the two don't touch.</summary>
    public void Rebase(EditShape shape)
    {
        var (foreign, index) = (shape, undoPointer);
        while (index < entries.Count && TryRebase(ref Entries[index], ref foreign, isDone: false)) index++;
        Drop(index, entries.Count - index);

        (foreign, index) = (shape, undoPointer);
        while (index > 0 && TryRebase(ref Entries[index - 1], ref foreign, isDone: true)) index--;
        Drop(0, index);
        BreakCoalescing();
    }

    static bool IsSameStep(UndoEntry? previous, in UndoEntry entry) => previous is not { groupId: var id } || id != 0 && id == entry.groupId;

    bool TryReplay(int index, string remove, string add, AttributedDocumentState? state, out EditShape shape)
    {
        var (text, count) = (document.Text, Utf16.CountCodepoints(remove));
        var fits = index >= 0 && index + count <= text.CodepointCount && text.ContentEquals(text.CodepointToCharIndex(index), remove);
        shape = !fits ? default : state is null ? document.Replace(index, count, add) : document.Replace(index, count, add, state);
        return fits;
    }

    /// <param name="entry">The entry.</param>
    /// <param name="foreign">The edit as the document on this side of the entry sees it; afterwards as the one on its far side does.</param>
    /// <param name="isDone">The document holds the entry's new text.</param>
    static bool TryRebase(ref UndoEntry entry, ref EditShape foreign, bool isDone)
    {
        ref var splice = ref entry.splice;
        var (present, other) = (Utf16.CountCodepoints(splice.Added), Utf16.CountCodepoints(splice.Removed));
        if (!isDone) (present, other) = (other, present);
        var (near, foreignEnd) = (foreign, foreign.Start + foreign.Removed);
        if (entry.stateBefore is not null || near.Start < splice.Index + present && splice.Index < foreignEnd) return false;

        if (foreignEnd <= splice.Index) splice.Index += near.Delta;
        else foreign = near with { Start = near.Start + other - present };
        var (before, after) = isDone ? (foreign, near) : (near, foreign);
        var selection = splice.SelectionBefore;
        splice.SelectionBefore = new(before.MapIndex(selection.Anchor), before.MapIndex(selection.Focus), selection.Affinity);
        splice.CaretAfter = after.MapIndex(splice.CaretAfter);
        return true;
    }

    bool TryCoalesce(in UndoEntry entry)
    {
        if (CanRedo || !CanUndo) return false;
        ref var target = ref Entries[^1];
        if (entry.presentation is not null || target.presentation is not null || entry.groupId != target.groupId
            || entry.stateBefore is null != target.stateBefore is null || !CanCoalesce(target, entry)) return false;

        var (earlier, later) = (target.splice, entry.splice);
        var isBackward = later.Index < earlier.Index;
        if (isBackward && earlier.Removed.Length + later.Removed.Length > BackwardDeleteCoalesceCapChars) return false;
        // Typed markup leaves the caret elsewhere than behind what it changed.
        if (later.Operation is EditOpType.Insert && later.Index != earlier.Index + Utf16.CountCodepoints(earlier.Added)) return false;

        liveBytes -= target.Bytes;
        target.splice = isBackward
            ? earlier with { Index = later.Index, Removed = later.Removed + earlier.Removed, CaretAfter = later.CaretAfter }
            : earlier with { Removed = earlier.Removed + later.Removed, Added = earlier.Added + later.Added, CaretAfter = later.CaretAfter };
        (target.timestamp, target.stateAfter) = (entry.timestamp, entry.stateAfter);
        liveBytes += target.Bytes;
        return true;
    }

    static bool CanCoalesce(in UndoEntry earlier, in UndoEntry later) =>
        later.tokenClass is not Utf16TokenClass.Mixed && later.tokenClass == earlier.tokenClass && later.coalescingEpoch == earlier.coalescingEpoch
        && later.timestamp - earlier.timestamp <= GlyphoraSettings.UndoCoalesceTimeout && later.Authored.Continues(earlier.Authored);

    void EndGroup()
    {
        if (--groupDepth > 0) return;
        if (CanUndo && entries[^1].groupId == activeGroupId) CoalesceCompletedGroup();
        activeGroupId = 0;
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

    void Drop(int start, int count)
    {
        foreach (ref var entry in Entries.Slice(start, count)) liveBytes -= entry.Bytes;
        entries.RemoveRange(start, count);
        undoPointer -= Math.Clamp(undoPointer - start, 0, count);
    }
}
