/*
 * Names the one plane of a texture that a region or query addresses.
 */
namespace Halvane;

public enum GpuUploadAspect
{
    Color,
    Depth,
    Stencil,
}
