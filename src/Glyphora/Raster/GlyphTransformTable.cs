using System.Numerics;
using System.Runtime.InteropServices;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>
/// Tells shaders where each distance field lies: a glyph's mesh names a row here, so that a glyph can move to another tile without new meshes.
/// </summary>
static class GlyphTransformTable
{
    const int Width = 1024;
    const int InitialRows = 4;

    static readonly GpuRowTexture storage = new(
        "Glyphora Glyph Transform Table", Width, TextureFormat.Rgba32F, true, TextureFilter.Point, Shader.Id("_HalvaneGlyphTable"));
    static readonly Stack<int> freeHandles = [];
    /// <summary>Meshes on the screen may still name these.</summary>
    static readonly List<int> deferredFrees = [];
    static Vector4[] texels = new Vector4[InitialRows * Width];
    static int highWater;

    public static int Allocate()
    {
        if (freeHandles.TryPop(out var handle)) return handle;
        if (highWater == texels.Length) Array.Resize(ref texels, texels.Length * 2);
        return highWater++;
    }

    public static void Free(int handle)
    {
        if (handle >= 0) deferredFrees.Add(handle);
    }

    public static void CommitDeferredFrees()
    {
        foreach (var handle in deferredFrees) freeHandles.Push(handle);
        deferredFrees.Clear();
    }

    /// <summary>A point of the glyph, in its heights, lies at scale · point + offset.</summary>
    public static void Set(int handle, float scale, float offsetX, float offsetY, int pageLayer)
    {
        texels[handle] = new(scale, offsetX, offsetY, pageLayer);
        storage.Touch(handle / Width);
    }

    public static bool Flush() => storage.TryFlush(texels.Length / Width, (highWater + Width - 1) / Width, WriteRow);

    static void WriteRow(int row, Span<byte> destination) => MemoryMarshal.AsBytes(texels.AsSpan(row * Width, Width)).CopyTo(destination);

    public static void DisposeTable()
    {
        storage.Release();
        texels = new Vector4[InitialRows * Width];
        freeHandles.Clear();
        deferredFrees.Clear();
        highWater = 0;
    }
}
