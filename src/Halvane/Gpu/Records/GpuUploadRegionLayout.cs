namespace Halvane;

/// <summary>
/// The extent of a region in blocks and bytes: as the caller's data lies in the slot (source) and as the plug-in needs it for the card (staging).
/// </summary>
public readonly record struct GpuUploadRegionLayout
{
    public int BlockColumns { get; init; }
    public int BlockRows { get; init; }
    public int BlockSlices { get; init; }
    public ulong RowBytes { get; init; }
    public ulong SourceRowPitch { get; init; }
    public ulong SourceImagePitch { get; init; }
    public ulong SourceLayerPitch { get; init; }
    /// <summary>From the first byte to the last one, gaps included.</summary>
    public ulong SourceSpanBytes { get; init; }
    public ulong PayloadBytes { get; init; }
    public ulong StagingRowPitch { get; init; }
    public ulong StagingImagePitch { get; init; }
    public ulong StagingLayerPitch { get; init; }
    public ulong StagingBytes { get; init; }
    public bool RequiresPaddedRowRepack { get; init; }
}
