namespace Halvane;

/// <summary>How one aspect of a format lies in memory. Plain formats have blocks of a single texel.</summary>
public readonly record struct GpuUploadFormatLayout(GpuUploadFormat Format, GpuUploadAspect Aspect, GpuUploadAspectMask Aspects,
    GpuUploadFormatFeatures Features, int BlockWidth, int BlockHeight, int BlockDepth, int BytesPerBlock, int MinimumBlocksX, int MinimumBlocksY,
    int MinimumBlocksZ);
