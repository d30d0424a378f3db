namespace Halvane;

/// <summary>How a range follows edits of the text.</summary>
public readonly record struct RangeTracking
{
    readonly bool configured;

    public RangeTracking(RangeBoundaryAffinity startAffinity, RangeBoundaryAffinity endAffinity, RangeDeletionBehavior deletionBehavior)
    {
        configured = true;
        StartAffinity = startAffinity;
        EndAffinity = endAffinity;
        DeletionBehavior = deletionBehavior;
    }

    /// <summary>The range holds its own text only: what is typed at its ends stays outside, and it goes when all of it is deleted.</summary>
    public static RangeTracking Content { get; } = new(RangeBoundaryAffinity.After, RangeBoundaryAffinity.Before, RangeDeletionBehavior.Remove);

    public RangeBoundaryAffinity StartAffinity { get; }
    public RangeBoundaryAffinity EndAffinity { get; }
    public RangeDeletionBehavior DeletionBehavior { get; }

    internal RangeTracking OrDefault => configured ? this : Content;
}
