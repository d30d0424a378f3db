namespace Halvane;

/// <summary>One piece of a range that pointers and rules can act on.</summary>
public readonly record struct InteractiveRange(RangeIdentity Identity, RangeSegment Segment)
{
    public static InteractiveRange None => default;

    public RangePayloadView Payload { get; init; }

    /// <summary>A link's address, or whatever else the range stands for.</summary>
    public string? PrimaryValue { get; init; }
    public InteractiveRangeSettings Settings { get; init; }
    public RangeChannel? Channel { get; init; }
    public RangeSource? Source { get; init; }
    public TextRevision Revision { get; init; }

    /// <summary>A code point of what is laid out, as a hit tells it: see <see cref="GlyphoraBase.ToDocument"/>.</summary>
    public int Start => Segment.Range.start;
    public int End => Segment.Range.End;
    public bool IsValid => Identity.IsValid && Segment.Id.IsValid && Source is not null;

    public bool Contains(int cluster) => Segment.Range.Contains(cluster);
}

public readonly struct InteractiveRangeHit(InteractiveRange range, TextHitResult textHit)
{
    public readonly bool hit = true;
    public readonly InteractiveRange range = range;
    public readonly TextHitResult textHit = textHit;

    public static InteractiveRangeHit None => default;
}
