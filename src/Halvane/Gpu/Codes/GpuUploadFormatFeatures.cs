/*
 * Marks traits of a format; Depth and Stencil equal their GpuUploadAspectMask values, which are
 * cast to these.
 */
namespace Halvane;

[Flags]
public enum GpuUploadFormatFeatures
{
    None = 0,
    Compressed = 1,
    Depth = 2,
    Stencil = 4,
    Pvrtc = 8,
}
