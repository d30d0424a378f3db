/*
 * Holds the format, shape and counts of a texture as a plain value. Each factory fixes the numbers
 * that its dimension implies: depth is 1 except in 3D, and layers are 1 except in arrays and
 * cubes. Sizes and counts are stored unchecked, apart from the cube count of ForCubeArray, and the
 * public constructor takes any layer count.
 */
namespace Halvane;

public readonly record struct GpuUploadResourceDescription(GpuUploadFormat Format, GpuUploadDimension Dimension, GpuUploadResourceKind ResourceKind,
    int Width, int Height, int Depth, int Layers, int MipCount, int SampleCount)
{
    /// <summary>
    /// The largest cube count whose six faces still fit in an int: 357,913,941 cubes give
    /// 2,147,483,646 layers, while one more would overflow. ForCubeArray turns a count outside 1 to
    /// this into 0 layers instead of throwing.
    /// </summary>
    const int MaxCubes = int.MaxValue / 6;

    public static GpuUploadResourceDescription ForTexture2D(GpuUploadFormat format, int width, int height, int mipCount = 1, int sampleCount = 1,
        GpuUploadResourceKind resourceKind = GpuUploadResourceKind.Texture) =>
        new(format, GpuUploadDimension.Texture2D, resourceKind, width, height, 1, 1, mipCount, sampleCount);

    public static GpuUploadResourceDescription ForTexture2DArray(GpuUploadFormat format, int width, int height, int layers, int mipCount = 1,
        int sampleCount = 1, GpuUploadResourceKind resourceKind = GpuUploadResourceKind.Texture) =>
        new(format, GpuUploadDimension.Texture2DArray, resourceKind, width, height, 1, layers, mipCount, sampleCount);

    public static GpuUploadResourceDescription ForTexture3D(GpuUploadFormat format, int width, int height, int depth, int mipCount = 1,
        int sampleCount = 1, GpuUploadResourceKind resourceKind = GpuUploadResourceKind.Texture) =>
        new(format, GpuUploadDimension.Texture3D, resourceKind, width, height, depth, 1, mipCount, sampleCount);

    /// <summary>
    /// Layers count faces, so one cube has 6, the same as ForCubeArray gives for a cubeCount of 1;
    /// only the dimension differs.
    /// </summary>
    public static GpuUploadResourceDescription ForCube(GpuUploadFormat format, int size, int mipCount = 1, int sampleCount = 1,
        GpuUploadResourceKind resourceKind = GpuUploadResourceKind.Texture) =>
        new(format, GpuUploadDimension.Cube, resourceKind, size, size, 1, 6, mipCount, sampleCount);

    /// <summary>Too many cubes, or none, give no layers, which no query accepts.</summary>
    public static GpuUploadResourceDescription ForCubeArray(GpuUploadFormat format, int size, int cubeCount, int mipCount = 1, int sampleCount = 1,
        GpuUploadResourceKind resourceKind = GpuUploadResourceKind.Texture) =>
        new(format, GpuUploadDimension.CubeArray, resourceKind, size, size, 1, cubeCount is >= 1 and <= MaxCubes ? 6 * cubeCount : 0, mipCount, sampleCount);
}
