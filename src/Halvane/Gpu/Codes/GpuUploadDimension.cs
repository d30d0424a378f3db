/*
 * Lists texture shapes in an order that TryQuerySupport uses for its range check.
 */
namespace Halvane;

public enum GpuUploadDimension
{
    Unknown,
    Texture2D,
    Texture2DArray,
    Texture3D,
    Cube,
    CubeArray,
}
