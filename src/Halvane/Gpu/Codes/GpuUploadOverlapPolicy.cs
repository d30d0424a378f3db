namespace Halvane;

/// <summary>Whether the regions of a batch may write the same texels.</summary>
public enum GpuUploadOverlapPolicy
{
    ValidateNonOverlapping,
    AssumeNonOverlapping,
    OrderedOverlaps,
}
