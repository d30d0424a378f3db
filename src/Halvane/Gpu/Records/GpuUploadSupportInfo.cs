/*
 * Holds the answer to a support query and keeps it consistent: the constructor copies what was
 * asked about and the layout in any case, but the supported aspects, flags and alignments only
 * when uploads are supported.
 */
namespace Halvane;

/// <summary>What the plug-in says about uploads into one aspect of a texture. One that isn't supported has neither flags nor alignments.</summary>
public readonly record struct GpuUploadSupportInfo
{
    public GpuUploadSupportInfo(bool supported, GpuUploadFormat format, GpuUploadDimension dimension, GpuUploadResourceKind resourceKind,
        GpuUploadAspect aspect, GpuUploadAspectMask supportedAspects, GpuUploadFormatLayout layout, GpuUploadSupportFlags flags,
        int stagingRowPitchAlignment, int stagingOffsetAlignment)
    {
        (Supported, Format, Dimension, ResourceKind, Aspect, Layout) = (supported, format, dimension, resourceKind, aspect, layout);
        // Leaves SupportedAspects, Flags and both alignments at zero, whatever was passed in. An
        // alignment of 0 can't be divided by, so look at Supported before calculating with one.
        if (!supported) return;
        (SupportedAspects, Flags, StagingRowPitchAlignment, StagingOffsetAlignment) =
            (supportedAspects, flags, stagingRowPitchAlignment, stagingOffsetAlignment);
    }

    public bool Supported { get; }
    public GpuUploadFormat Format { get; }
    public GpuUploadDimension Dimension { get; }
    public GpuUploadResourceKind ResourceKind { get; }
    public GpuUploadAspect Aspect { get; }
    public GpuUploadAspectMask SupportedAspects { get; }
    public GpuUploadFormatLayout Layout { get; }
    public GpuUploadSupportFlags Flags { get; }
    public int StagingRowPitchAlignment { get; }
    public int StagingOffsetAlignment { get; }

    /// <summary>
    /// False for an unsupported aspect too, because its Flags are empty.
    /// </summary>
    public bool RequiresPaddedRowRepack => (Flags & GpuUploadSupportFlags.PaddedRowRepack) != 0;
}
