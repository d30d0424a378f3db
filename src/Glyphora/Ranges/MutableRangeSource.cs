namespace Halvane;

/// <summary>
/// Ranges that code sets while the program runs. They follow the text through its edits: one whose words are deleted is gone, and back when the user undoes that.
/// Changes are made in one go by an update, which is refused when the text or the ranges have changed since it began.
/// </summary>
public sealed partial class MutableRangeSource : RangeSource
{
    /// <summary>So many ranges come back at most.</summary>
    const int MostCut = 1000;

    [StateField(nameof(NotifyChanged))] string? identity;

    /// <summary>Sorted by id; replaced as a whole, so that a reader needs no lock.</summary>
    RangeSourceMatch[] matches = [];
    int version;

    /// <summary>What ranges were before an edit took letters from them, and the hash of the text that they were in.</summary>
    readonly List<(ulong Text, RangeSourceMatch Range)> cut = [];

    /// <summary>The name given, else that of the class.</summary>
    public override string? Identity => string.IsNullOrEmpty(identity) ? base.Identity : identity;

    public void SetIdentity(string? value) => SetIdentityState(value);

    public int Count
    {
        get { lock (gate) return matches.Length; }
    }

    public RangeEntity[] CaptureEntities()
    {
        lock (gate) return Array.ConvertAll(matches, match => ToEntity(match));
    }

    public bool TryGetEntity(RangeId id, out RangeEntity entity)
    {
        lock (gate)
        {
            var index = Array.FindIndex(matches, match => match.RangeId == id);
            entity = index >= 0 ? ToEntity(matches[index]) : default;
            return index >= 0;
        }
    }

    public MutableRangeUpdate BeginUpdate(TextSnapshot textSnapshot) =>
        textSnapshot.IsValid ? BeginUpdate(textSnapshot.Revision) : throw new ArgumentException("Text snapshot is invalid.", nameof(textSnapshot));

    public MutableRangeUpdate BeginUpdate(TextRevision revision)
    {
        lock (gate)
        {
            RequireSnapshot(revision);
            return new(this, revision, version, matches.ToDictionary(match => match.RangeId));
        }
    }

    /// <summary>Replaces all ranges by plain ones.</summary>
    /// <param name="revision">That of the text in which they were found: see <see cref="GlyphoraBase.CaptureTextSnapshot"/>.</param>
    /// <param name="ranges">Counted as for any style: see <see cref="GlyphoraBase.ToSnapshot"/>.</param>
    public void SetRanges(TextRevision revision, IEnumerable<TextRange> ranges)
    {
        ArgumentNullException.ThrowIfNull(ranges);
        using var update = BeginUpdate(revision);
        update.Clear();
        foreach (var range in ranges) update.Add(range);
        update.Commit();
    }

    protected internal override void CollectRanges(TextSnapshot current, RangeMatchWriter writer)
    {
        RangeSourceMatch[] committed;
        lock (gate) committed = matches;
        foreach (var match in committed)
        {
            if (match.Revision != current.Revision)
                throw new InvalidOperationException(
                    $"Range source '{Identity}' contains revision {match.Revision} while the rendered text is {current.Revision}.");
            writer.Add(in match);
        }
    }

    /// <summary>Carries the ranges over to the new text. It is being parsed just now, so nobody needs to be told.</summary>
    protected override void OnSnapshotChanged(TextSnapshot previous, TextSnapshot current)
    {
        if (!previous.IsValid || matches.Length + cut.Count == 0) return;
        var changes = TextChanges.Between(previous, current);
        var kept = new List<RangeSourceMatch>(matches.Length);
        ulong? text = null;
        foreach (var match in matches)
        {
            var (segments, isCut) = (new List<RangeSegment>(match.Segments.Length), false);
            foreach (var segment in match.Segments)
            {
                var remapped = Remap(segment, changes, current.CodepointCount);
                if (remapped is { } left) segments.Add(left);
                isCut |= remapped is not { } rest || rest.Range.length < segment.Range.length;
            }
            if (segments.Count > 0) kept.Add(match with { Segments = [.. segments], Revision = current.Revision });
            // Only what is edited can be undone.
            if (isCut && current.Edits is not null) cut.Add((text ??= HashOf(previous), match));
        }
        if (current.Edits is { HasReplay: true }) BringBack(kept, current);
        cut.RemoveRange(0, Math.Max(0, cut.Count - MostCut));
        matches = [.. kept];
        version++;
    }

    /// <summary>The text is what it was before an edit: so are the ranges that this had cut.</summary>
    void BringBack(List<RangeSourceMatch> ranges, in TextSnapshot current)
    {
        if (cut.Count == 0) return;
        var text = HashOf(current);
        foreach (var (_, range) in cut.Where(one => one.Text == text))
        {
            ranges.RemoveAll(other => other.RangeId == range.RangeId);
            ranges.Add(range with { Revision = current.Revision });
        }
        cut.RemoveAll(one => one.Text == text);
        ranges.Sort(static (one, other) => one.RangeId.Value.CompareTo(other.RangeId.Value));
    }

    static ulong HashOf(in TextSnapshot text) => XxHash64.Hash(text.Text, 0);

    internal TextSnapshot RequireSnapshot(TextRevision revision)
    {
        var current = Snapshot;
        if (!current.IsValid)
            throw new InvalidOperationException("MutableRangeSource is not bound to a Glyphora component with a completed parse.");
        return current.Revision == revision
            ? current
            : throw new InvalidOperationException($"Range update targets stale text revision {revision}; current revision is {current.Revision}.");
    }

    /// <param name="expectedVersion">That of the ranges when the update began.</param>
    /// <param name="revision">That of the text.</param>
    /// <param name="ranges">All that there are from now on.</param>
    /// <param name="startsOver">None of the former ones comes back.</param>
    internal void Commit(int expectedVersion, TextRevision revision, Dictionary<RangeId, RangeSourceMatch> ranges, bool startsOver)
    {
        lock (gate)
        {
            RequireSnapshot(revision);
            if (version != expectedVersion)
                throw new InvalidOperationException(
                    "MutableRangeSource changed after this update began. Start a new transaction from the current state.");
            if (startsOver) cut.Clear();
            // Whoever changes a range means it as it is now.
            cut.RemoveAll(one => Array.Find(matches, match => match.RangeId == one.Range.RangeId) != ranges.GetValueOrDefault(one.Range.RangeId));
            matches = [.. ranges.Values.OrderBy(match => match.RangeId.Value)];
            version++;
        }
        NotifyChanged();
    }

    /// <summary>Null for a piece that went with its text.</summary>
    static RangeSegment? Remap(RangeSegment segment, TextChanges changes, int count)
    {
        var range = segment.Range;
        if (segment.IsPoint)
        {
            var affinity = segment.PointAffinity == RangePointAffinity.After ? RangeBoundaryAffinity.After : RangeBoundaryAffinity.Before;
            return At(Map(range.start, affinity), 0);
        }
        if (segment.Tracking.DeletionBehavior == RangeDeletionBehavior.Remove && changes.Removes(range)) return null;
        var start = Map(range.start, segment.Tracking.StartAffinity);
        var end = Map(range.End, segment.Tracking.EndAffinity);
        return At(start, Math.Max(0, end - start));

        int Map(int position, RangeBoundaryAffinity affinity) => Math.Clamp(changes.MapPosition(position, affinity), 0, count);
        RangeSegment At(int place, int length) => new(segment.Id, new(place, length), segment.PointAffinity, segment.Tracking);
    }

    RangeEntity ToEntity(in RangeSourceMatch match) =>
        new(new(RuntimeId, match.RangeId), [.. match.Segments], match.Channel, match.Payload, match.Revision);
}
