using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Loop;

namespace Halvane;

/// <summary>What all atlases share, whatever they hold.</summary>
static class GpuAtlasShared
{
    const int GuaranteedTextureArraySlices = 256;

    public static readonly int BlitSourceId = Shader.Id("_HvAtlasBlitSource");
    public static readonly int BlitSliceId = Shader.Id("_HvAtlasBlitSlice");
    public static readonly int BlitLodId = Shader.Id("_HvAtlasBlitLod");

    static Material? atlasBlitMaterial;

    /// <summary>The machine runs short of memory: atlases give back what they can.</summary>
    public static event Action? LowMemory;

    /// <summary>Copies texels from one texture array to another.</summary>
    public static Material AtlasBlitMaterial => atlasBlitMaterial ??= new Material(Shader.Find("HalvaneAtlasBlit")
        ?? throw new InvalidOperationException("HalvaneAtlasBlit.shader is missing from the Halvane.Core Resources folder."))
    {
        HideFlags = HideFlags.HiddenAndNotSaved,
    };

    public static int TextureArraySliceLimit => Gpu.Current.Limits.MaxArrayLayers is >= 1 and var limit ? limit : GuaranteedTextureArraySlices;

    internal static void ListenForLowMemory() => GameHost.Current.LowMemory.Add(static () => LowMemory?.Invoke());
}
