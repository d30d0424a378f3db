/*
 * Turns each range reported for one snapshot into a RangeSourceMatch stamped with that snapshot's
 * revision, and appends it to a list handed in by the creator. Calls without an id go through
 * AddAnonymous and leave the source alone; calls with one go through AddStable or AdoptSegments,
 * which involve the source in the id and its segments. A kept match is appended as it is, after
 * its checks. Copies of the writer share the same list, and a call that throws leaves earlier
 * matches in it.
 */
namespace Halvane;

/// <summary>
/// Takes the ranges that a source finds in a text. With an id the range stays the same one for ever; without, the parser knows it again by its
/// match key, or by its place.
/// </summary>
public readonly ref struct RangeMatchWriter
{
    /// <summary>Every range without an id has it; the parser gives it its own.</summary>
    static readonly RangeSegmentId anonymousSegment = new(1);

    readonly RangeSource source;
    readonly TextSnapshot snapshot;
    readonly List<RangeSourceMatch> output;

    internal RangeMatchWriter(RangeSource source, TextSnapshot snapshot, List<RangeSourceMatch> output)
    {
        this.source = source;
        this.snapshot = snapshot;
        this.output = output;
    }

    public void Add(
        TextRange range, string? parameter = null, string? defaultParameter = null, RangeChannel? channel = null, object? payload = null,
        string? matchKey = null, RangePointAffinity pointAffinity = RangePointAffinity.After, RangeTracking tracking = default) =>
        AddAnonymous(range, ModifierParameters.Positional(parameter, defaultParameter), channel, payload, matchKey, pointAffinity, tracking);

    /// <summary>The value counts as a whole, whatever it holds: a link's address, for instance.</summary>
    public void AddOpaque(
        TextRange range, string? value, string? defaultValue = null, RangeChannel? channel = null, object? payload = null,
        string? matchKey = null, RangePointAffinity pointAffinity = RangePointAffinity.After, RangeTracking tracking = default) =>
        AddAnonymous(range, ModifierParameters.OpaquePrimary(value, defaultValue), channel, payload, matchKey, pointAffinity, tracking);

    public void Add(
        RangeId id, TextRange range, string? parameter = null, string? defaultParameter = null, RangeChannel? channel = null,
        object? payload = null, RangePointAffinity pointAffinity = RangePointAffinity.After, RangeTracking tracking = default) =>
        AddStable(id, range, ModifierParameters.Positional(parameter, defaultParameter), channel, payload, pointAffinity, tracking);

    public void AddOpaque(
        RangeId id, TextRange range, string? value, string? defaultValue = null, RangeChannel? channel = null, object? payload = null,
        RangePointAffinity pointAffinity = RangePointAffinity.After, RangeTracking tracking = default) =>
        AddStable(id, range, ModifierParameters.OpaquePrimary(value, defaultValue), channel, payload, pointAffinity, tracking);

    /// <summary>
    /// The source receives the id, the segments and the snapshot together, and the array it returns
    /// is what the match carries. Neither ReserveRangeId nor Validate is called from here.
    /// </summary>
    public void Add(
        RangeId id, RangeSegment[] segments, string? parameter = null, string? defaultParameter = null, RangeChannel? channel = null,
        object? payload = null) =>
        output.Add(new(id, source.AdoptSegments(id, segments, snapshot), channel, payload, snapshot.Revision, ModifierParameters.Positional(parameter, defaultParameter)));

    /// <summary>Adds a range that the source kept from before.</summary>
    internal void Add(in RangeSourceMatch match)
    {
        // Positions only mean something in the text they were measured in, so a match stamped with
        // revision 4 is refused by a writer for revision 5. The source has to bring a kept match
        // up to date first.
        if (match.Revision != snapshot.Revision)
            throw new InvalidOperationException($"Range match revision {match.Revision} does not match snapshot revision {snapshot.Revision}.");
        // This also turns away what AddAnonymous produces, since those matches have HasRangeId
        // false.
        if (!match.HasRangeId || !match.RangeId.IsValid)
            throw new InvalidOperationException("A retained range match requires a stable range identity.");
        // All segments are checked before the match is added, so one bad segment keeps the whole
        // match out of the list.
        foreach (var segment in match.Segments) Validate(segment.Range);
        output.Add(match);
    }

    void AddAnonymous(
        TextRange range, ModifierParameters parameters, RangeChannel? channel, object? payload, string? matchKey,
        RangePointAffinity pointAffinity, RangeTracking tracking)
    {
        Validate(range);
        RangeSegment[] segments = [new(anonymousSegment, range, pointAffinity, tracking)];
        output.Add(new(default, segments, channel, payload, snapshot.Revision, parameters, matchKey, HasRangeId: false));
    }

    void AddStable(
        RangeId id, TextRange range, ModifierParameters parameters, RangeChannel? channel, object? payload, RangePointAffinity pointAffinity,
        RangeTracking tracking)
    {
        // The bounds come first, so a range outside the text throws before its id is reserved in
        // the source.
        Validate(range);
        source.ReserveRangeId(id);
        RangeSegment[] segments = [new(source.GetPrimarySegmentId(id), range, pointAffinity, tracking)];
        output.Add(new(id, segments, channel, payload, snapshot.Revision, parameters));
    }

    void Validate(TextRange range)
    {
        // A range is accepted only if clipping leaves it unchanged. With 10 codepoints, a range
        // starting at 8 with length 5 would reach 13, so it throws instead of being shortened. The
        // message adds in long so that a huge length cannot wrap the printed end.
        if (range.ClipTo(snapshot.CodepointCount) != range)
            throw new ArgumentOutOfRangeException(
                nameof(range),
                $"Range [{range.start}, {range.start + (long)range.length}) is outside snapshot revision {snapshot.Revision} with {snapshot.CodepointCount} codepoints.");
    }
}
