namespace Halvane;

/// <summary>One unbroken piece of a range, counted in code points.</summary>
public readonly record struct RangeSegment
{
    public RangeSegment(RangeSegmentId id, TextRange range, RangePointAffinity pointAffinity = RangePointAffinity.After, RangeTracking tracking = default)
    {
        if (!id.IsValid) throw new ArgumentException("Segment identity is invalid.", nameof(id));
        if (range.start < 0 || range.length < 0) throw new ArgumentOutOfRangeException(nameof(range));
        Id = id;
        Range = range;
        PointAffinity = pointAffinity;
        Tracking = tracking.OrDefault;
    }

    public RangeSegmentId Id { get; }
    public TextRange Range { get; }

    /// <summary>Counts while the piece is empty, <see cref="Tracking"/> otherwise.</summary>
    public RangePointAffinity PointAffinity { get; }
    public RangeTracking Tracking { get; }

    public bool IsPoint => Range.length == 0;
}
