using System.Runtime.InteropServices;

namespace Halvane;

/// <summary>
/// What an edit did to a document's annotations beyond moving them along with the text. Most of them only move, so this stays small in a text that has
/// thousands.
/// </summary>
sealed class AnnotationChange
{
    /// <summary>Not known by now: they follow the text as in any other edit.</summary>
    public static readonly AnnotationChange None = new([], [], [], default);

    /// <summary>So many annotations only moved, and got other numbers at most. Then so many were taken out, and others put in.</summary>
    readonly record struct Run(int Kept, long Renumbered, int Removed, int Added);

    /// <summary>What differs of the markup as it was read; all of it, without a place, where only one side was read.</summary>
    readonly record struct Markup(int? Place, string? Before, string? After);

    readonly Run[] runs;
    readonly SourceAnnotation[] removed, added;
    readonly Markup markup;

    AnnotationChange(Run[] runs, SourceAnnotation[] removed, SourceAnnotation[] added, Markup markup) =>
        (this.runs, this.removed, this.added, this.markup) = (runs, removed, added, markup);

    /// <summary>Whether it would mean anything to other annotations.</summary>
    public bool ReplacesNone => removed.Length + added.Length == 0;

    /// <summary>All of them only moved along.</summary>
    public bool IsMove => ReplacesNone && Array.TrueForAll(runs, static run => run.Renumbered == 0);

    public long Bytes => AttributedDocumentState.BytesPerAnnotation * (removed.Length + added.Length) + sizeof(long) * 3 * runs.Length
        + (markup.Place is null ? 0 : sizeof(char) * ((long)markup.Before!.Length + markup.After!.Length));

    public static AnnotationChange Between(AttributedDocumentState before, AttributedDocumentState after, in EditShape edit) =>
        Between(before.annotations, before.source, after.annotations, after.source, edit);

    /// <param name="old">The annotations that the edit may have changed, as they were.</param>
    /// <param name="source">The markup before it, if it was just read from that.</param>
    /// <param name="now">What became of them.</param>
    /// <param name="sourceNow">The markup after it, likewise.</param>
    /// <param name="edit">The edit.</param>
    /// <param name="before">So many others stand before them.</param>
    /// <param name="behind">So many behind them.</param>
    public static AnnotationChange Between(
        SourceAnnotation[] old, string? source, SourceAnnotation[] now, string? sourceNow, in EditShape edit, int before = 0, int behind = 0)
    {
        var (runs, removed, added) = (new List<Run> { new(before, 0, 0, 0) }, new List<SourceAnnotation>(), new List<SourceAnnotation>());
        for (int i = 0, j = 0; i < old.Length || j < now.Length;)
        {
            var (start, renumbered) = (i, IsKept(edit) ? now[j].order - old[i].order : 0);
            for (; IsKept(edit) && now[j].order - old[i].order == renumbered; j++) i++;
            var (kept, firstRemoved, firstAdded) = (i - start, i, j);
            while ((i < old.Length || j < now.Length) && !IsKept(edit))
                if (j == now.Length || i < old.Length && SourceAnnotation.CompareAnnotations(Moved(old[i], edit), now[j]) <= 0) i++;
                else j++;
            runs.Add(new(kept, renumbered, i - firstRemoved, j - firstAdded));
            removed.AddRange(old.AsSpan(firstRemoved, i - firstRemoved));
            added.AddRange(now.AsSpan(firstAdded, j - firstAdded));

            bool IsKept(in EditShape edit) => i < old.Length && j < now.Length && HasOnlyMoved(old[i], now[j], edit);
        }
        return new([.. runs, new(behind, 0, 0, 0)], [.. removed], [.. added], Compare(source, sourceNow));
    }

    /// <param name="from">All annotations, as the edit left them or, to do it again, as it found them.</param>
    /// <param name="edit">What is done to the text now.</param>
    /// <param name="isUndo">The edit is taken back.</param>
    /// <returns>All annotations afterwards; null if those before are others than this is about.</returns>
    public AttributedDocumentState? Replay(AttributedDocumentState from, EditShape edit, bool isUndo)
    {
        if (this == None) return new(Array.ConvertAll(from.annotations, one => Moved(one, edit)), null);
        List<SourceAnnotation> all = [.. from.annotations];
        return TryReplay(all, edit, isUndo) ? new([.. all], ReplayMarkup(from.source, isUndo)) : null;
    }

    /// <summary>The same in place.</summary>
    public bool TryReplay(List<SourceAnnotation> all, in EditShape edit, bool isUndo)
    {
        if (runs.Sum(run => run.Kept + (isUndo ? run.Added : run.Removed)) != all.Count) return false;
        var place = 0;
        ReadOnlySpan<SourceAnnotation> put = isUndo ? removed : added;
        foreach (var (kept, renumbered, oldCount, newCount) in runs)
        {
            foreach (ref var one in CollectionsMarshal.AsSpan(all).Slice(place, kept))
            {
                Move(ref one, edit);
                one.order += isUndo ? -renumbered : renumbered;
            }
            place += kept;
            var (taken, given) = isUndo ? (newCount, oldCount) : (oldCount, newCount);
            all.RemoveRange(place, taken);
            all.InsertRange(place, put[..given]);
            place += given;
            put = put[given..];
        }
        return true;
    }

    public string? ReplayMarkup(string? from, bool isUndo)
    {
        var (old, now) = isUndo ? (markup.After, markup.Before) : (markup.Before, markup.After);
        if (markup.Place is not { } place) return now;
        return from?.Length >= place + old!.Length ? string.Concat(from.AsSpan(0, place), now, from.AsSpan(place + old.Length)) : null;
    }

    static Markup Compare(string? before, string? after)
    {
        if (before is null || after is null) return new(null, before, after);
        Utf16.GetChangedRange(before, after, out var start, out var removed, out var added);
        return new(start, before.Substring(start, removed), after.Substring(start, added));
    }

    /// <summary>What begins at an edit goes behind it, unless that replaces the words with which it begins; and what ends there stays before it.</summary>
    static void Move(ref SourceAnnotation one, in EditShape edit)
    {
        if (one.start > edit.Start || one.start == edit.Start && edit is not { Removed: > 0, Inserted: > 0 }) one.start += edit.Delta;
        if (one.end > edit.Start) one.end += edit.Delta;
    }

    static SourceAnnotation Moved(SourceAnnotation one, in EditShape edit)
    {
        Move(ref one, edit);
        return one;
    }

    /// <summary>Whether one tells the other, either way.</summary>
    static bool HasOnlyMoved(in SourceAnnotation old, in SourceAnnotation now, in EditShape edit)
    {
        var (there, back) = (Moved(old, edit), Moved(now, new(edit.Start, edit.Inserted, edit.Removed)));
        return (there.start, there.end, back.start, back.end) == (now.start, now.end, old.start, old.end)
            && (old.kind, old.modifier, old.rule, old.sourceRule) == (now.kind, now.modifier, now.rule, now.sourceRule)
            && (old.parameter, old.prefix, old.suffix, old.replacement) == (now.parameter, now.prefix, now.suffix, now.replacement);
    }
}
