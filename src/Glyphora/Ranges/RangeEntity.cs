/*
 * Carries one range out of a MutableRangeSource, whose ToEntity fills it with a copy of the
 * match's segments. The constructor insists on a valid identity and at least one segment.
 */
namespace Halvane;

/// <summary>A copy of one range as its source holds it.</summary>
public readonly struct RangeEntity
{
    readonly RangeSegment[]? segments;

    internal RangeEntity(RangeIdentity identity, RangeSegment[] segments, RangeChannel? channel, object? payload, TextRevision revision)
    {
        if (!identity.IsValid) throw new ArgumentException("Range identity is invalid.", nameof(identity));
        if (segments is not { Length: > 0 }) throw new ArgumentException("A range entity requires at least one segment.", nameof(segments));
        this.segments = segments;
        Identity = identity;
        Channel = channel;
        Payload = new(payload);
        Revision = revision;
    }

    public RangeIdentity Identity { get; }
    /// <summary>
    /// A default value never ran the constructor and has null here, as when TryGetEntity finds
    /// nothing; callers then get an empty list.
    /// </summary>
    public IReadOnlyList<RangeSegment> Segments => segments ?? [];
    public RangeChannel? Channel { get; }
    public RangePayloadView Payload { get; }

    /// <summary>The text that the segments refer to.</summary>
    public TextRevision Revision { get; }
}
