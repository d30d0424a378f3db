/*
 * Combines aspects as bits, since one format can hold depth and stencil.
 */
namespace Halvane;

[Flags]
public enum GpuUploadAspectMask
{
    None = 0,
    Color = 1,
    Depth = 2,
    Stencil = 4,
}
