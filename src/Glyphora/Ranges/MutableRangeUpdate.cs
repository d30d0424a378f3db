/*
 * Collects changes to the ranges of a MutableRangeSource in a dictionary of its own and hands them
 * back in one go. The source creates it with the text revision and the version of its ranges at
 * that moment. Adding, moving and setting go through Match, which refuses them once the text has
 * moved on; Commit has the source check both numbers again before it takes the dictionary over.
 * After a successful Commit, or Dispose, the source is null and further changes throw.
 */
namespace Halvane;

/// <summary>Changes of a <see cref="MutableRangeSource"/> that count together from <see cref="Commit"/> on, or not at all.</summary>
public sealed class MutableRangeUpdate : IDisposable
{
    readonly TextRevision revision;
    readonly int version;
    readonly Dictionary<RangeId, RangeSourceMatch> ranges;
    MutableRangeSource? source;
    /// <summary>
    /// Set by Clear and not taken back by later adds. On commit it makes the source forget the cut
    /// ranges that an undo would have brought back.
    /// </summary>
    bool startsOver;

    internal MutableRangeUpdate(MutableRangeSource source, TextRevision revision, int version, Dictionary<RangeId, RangeSourceMatch> ranges)
    {
        this.source = source;
        this.revision = revision;
        this.version = version;
        this.ranges = ranges;
    }

    MutableRangeSource Source
    {
        get
        {
            ObjectDisposedException.ThrowIf(source is null, this);
            return source;
        }
    }

    public RangeId Add(
        TextRange range, string? parameter = null, string? defaultParameter = null, RangeChannel? channel = null, object? payload = null,
        RangeTracking tracking = default, RangePointAffinity pointAffinity = RangePointAffinity.After) =>
        AddNew(range, ModifierParameters.Positional(parameter, defaultParameter), channel, payload, tracking, pointAffinity);

    /// <summary>The value counts as a whole, whatever it holds.</summary>
    public RangeId AddOpaque(
        TextRange range, string? value, string? defaultValue = null, RangeChannel? channel = null, object? payload = null,
        RangeTracking tracking = default, RangePointAffinity pointAffinity = RangePointAffinity.After) =>
        AddNew(range, ModifierParameters.OpaquePrimary(value, defaultValue), channel, payload, tracking, pointAffinity);

    /// <summary>
    /// Throws when the update already has a range with this id; nothing is replaced.
    /// </summary>
    public void Add(
        RangeId id, TextRange range, string? parameter = null, string? defaultParameter = null, RangeChannel? channel = null,
        object? payload = null, RangeTracking tracking = default, RangePointAffinity pointAffinity = RangePointAffinity.After)
    {
        RangeSegment[] segments = [new(Source.GetPrimarySegmentId(id), range, pointAffinity, tracking)];
        ranges.Add(id, Match(id, segments, channel, payload, ModifierParameters.Positional(parameter, defaultParameter)));
    }

    public void Add(
        RangeId id, RangeSegment[] segments, string? parameter = null, string? defaultParameter = null, RangeChannel? channel = null,
        object? payload = null) =>
        ranges.Add(id, Match(id, segments, channel, payload, ModifierParameters.Positional(parameter, defaultParameter)));

    /// <summary>
    /// Works only for a range of exactly one segment. The segment keeps its id, affinity and
    /// tracking, so it follows later edits of the text as before.
    /// </summary>
    public void Move(RangeId id, TextRange range)
    {
        var match = Find(id);
        if (match.Segments is not [var segment])
            throw new InvalidOperationException("Use the segment overload to move a multi-segment entity.");
        Move(id, [new RangeSegment(segment.Id, range, segment.PointAffinity, segment.Tracking)]);
    }

    /// <summary>
    /// Replaces the whole list of segments, while channel, payload and parameters stay.
    /// </summary>
    public void Move(RangeId id, RangeSegment[] segments)
    {
        var match = Find(id);
        ranges[id] = Match(id, segments, match.Channel, match.Payload, match.Parameters);
    }

    public void SetParameters(RangeId id, string? parameter, string? defaultParameter = null) =>
        SetParameters(id, ModifierParameters.Positional(parameter, defaultParameter));

    public void SetOpaqueValue(RangeId id, string? value, string? defaultValue = null) =>
        SetParameters(id, ModifierParameters.OpaquePrimary(value, defaultValue));

    /// <summary>
    /// Sets both values together: whoever changes only the payload must pass the present channel
    /// again, as null takes it away.
    /// </summary>
    public void SetPayload(RangeId id, RangeChannel? channel, object? payload)
    {
        var match = Find(id);
        ranges[id] = Match(id, match.Segments, channel, payload, match.Parameters);
    }

    /// <summary>
    /// An unknown id gives false here, whereas moving or setting it throws.
    /// </summary>
    public bool Remove(RangeId id)
    {
        // Read only for its check, so that an ended update throws instead of changing a dictionary
        // that nobody will commit.
        _ = Source;
        return ranges.Remove(id);
    }

    public void Clear()
    {
        _ = Source;
        ranges.Clear();
        startsOver = true;
    }

    public void Commit()
    {
        // When the source refuses, the exception leaves before Dispose, and the update stays open
        // until its owner disposes it.
        Source.Commit(version, revision, ranges, startsOver);
        Dispose();
    }

    /// <summary>Ends an update that was not committed without a trace.</summary>
    public void Dispose() => source = null;

    RangeId AddNew(
        TextRange range, ModifierParameters parameters, RangeChannel? channel, object? payload, RangeTracking tracking,
        RangePointAffinity pointAffinity)
    {
        var id = Source.AllocateRangeId();
        RangeSegment[] segments = [new(Source.AllocateSegmentId(), range, pointAffinity, tracking)];
        ranges.Add(id, Match(id, segments, channel, payload, parameters));
        return id;
    }

    void SetParameters(RangeId id, ModifierParameters parameters)
    {
        var match = Find(id);
        ranges[id] = Match(id, match.Segments, match.Channel, match.Payload, parameters);
    }

    /// <summary>
    /// Looks in the update's own dictionary, so it finds ranges added earlier in the same update
    /// and misses those removed in it.
    /// </summary>
    RangeSourceMatch Find(RangeId id)
    {
        _ = Source;
        return ranges.TryGetValue(id, out var match) ? match : throw new KeyNotFoundException($"Range {id} does not exist in this source.");
    }

    /// <summary>
    /// Builds a new match for each change instead of altering the old one, which the source may
    /// still hold. It is stamped with the update's revision, which CollectRanges later compares
    /// with that of the rendered text.
    /// </summary>
    RangeSourceMatch Match(RangeId id, RangeSegment[] segments, RangeChannel? channel, object? payload, ModifierParameters parameters)
    {
        var snapshot = Source.RequireSnapshot(revision);
        if (!id.IsValid) throw new ArgumentException("Range identity is invalid.", nameof(id));
        return new(id, Source.AdoptSegments(id, segments, snapshot), channel, payload, revision, parameters);
    }
}
