using Zarnock.Engine;

namespace Halvane;

/// <summary>One piece of a range that pointers and rules can act on.</summary>
[Unfinished("only what identifies the range")]
public readonly struct InteractiveRange(RangeIdentity identity, RangeSegment segment)
{
    public RangeIdentity Identity { get; } = identity;
    public RangeSegment Segment { get; } = segment;
}
