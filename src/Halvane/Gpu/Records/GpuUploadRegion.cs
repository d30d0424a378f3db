/*
 * Describes one copy from a slot into a texture, with factories that fill in the fields a shape
 * doesn't need. ForTexture3D builds on ForTexture2D, which builds on ForLayers, so a value set
 * there reaches all three. Nothing is checked here: the fields stay public and mutable, and values
 * go through as given.
 */
namespace Halvane;

/// <summary>Texels of a target and where their data lies in the slot. Pitches are bytes; 0 means that each row, slice or layer follows the last.</summary>
public record struct GpuUploadRegion
{
    public int MipLevel;
    public GpuUploadAspect Aspect;
    public int DestinationX, DestinationY, DestinationZ;
    public int Width, Height, Depth;
    public int BaseLayer, LayerCount;
    public long SlotOffset;
    public int SourceRowPitch, SourceImagePitch, SourceLayerPitch;

    public static GpuUploadRegion ForTexture2D(int mipLevel, int x, int y, int width, int height, long slotOffset, int sourceRowPitch = 0,
        GpuUploadAspect aspect = GpuUploadAspect.Color) => ForLayers(mipLevel, 0, 1, x, y, width, height, slotOffset, sourceRowPitch, 0, aspect);

    /// <summary>
    /// Depth has to be set to 1, since a new region has 0 in each field that it isn't given;
    /// DestinationZ and SourceImagePitch stay 0.
    /// </summary>
    public static GpuUploadRegion ForLayers(int mipLevel, int baseLayer, int layerCount, int x, int y, int width, int height, long slotOffset,
        int sourceRowPitch = 0, int sourceLayerPitch = 0, GpuUploadAspect aspect = GpuUploadAspect.Color) => new()
        {
            MipLevel = mipLevel,
            Aspect = aspect,
            DestinationX = x,
            DestinationY = y,
            Width = width,
            Height = height,
            Depth = 1,
            BaseLayer = baseLayer,
            LayerCount = layerCount,
            SlotOffset = slotOffset,
            SourceRowPitch = sourceRowPitch,
            SourceLayerPitch = sourceLayerPitch,
        };

    /// <summary>
    /// Keeps the single layer 0 of ForTexture2D and adds the depth axis: z 4 with depth 2 means
    /// slices 4 and 5.
    /// </summary>
    public static GpuUploadRegion ForTexture3D(int mipLevel, int x, int y, int z, int width, int height, int depth, long slotOffset,
        int sourceRowPitch = 0, int sourceImagePitch = 0, GpuUploadAspect aspect = GpuUploadAspect.Color) =>
        ForTexture2D(mipLevel, x, y, width, height, slotOffset, sourceRowPitch, aspect) with
        {
            DestinationZ = z,
            Depth = depth,
            SourceImagePitch = sourceImagePitch,
        };
}
