using System.Numerics;
using System.Runtime.InteropServices;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>
/// Tells shaders which glyphs are drawn as one shape. Each text's mesh has a block of texels, which goes to another one only when no mesh on the
/// screen reads it any more. Meshes are made on many threads at once.
/// </summary>
static class GlyphUnionTable
{
    const int Width = 1024;
    const int SmallestBlockLog = 5;

    static readonly Lock sync = new();
    static readonly GpuRowTexture storage = new(
        "Glyphora Glyph Union Table", Width, TextureFormat.Rgba32F, true, TextureFilter.Point, Shader.Id("_HalvaneGlyphUnion"));

    /// <summary>The starts of free blocks, by size.</summary>
    static readonly Stack<int>[] freeBlocks = [.. Enumerable.Range(0, 31).Select(_ => new Stack<int>())];
    static readonly List<Block> deferredFrees = [];
    static Vector4[] texels = new Vector4[Width];
    static int highWater;
    static int epoch = 1;

    /// <param name="start">The first texel.</param>
    /// <param name="sizeLog">The block has 2 to the power of this many; 0 for no block.</param>
    /// <param name="epoch">Blocks of a table that was dropped mean nothing any more.</param>
    public readonly record struct Block(int start, int sizeLog, int epoch)
    {
        public bool IsValid => sizeLog > 0;
    }

    static int SizeLogFor(int count) => Math.Max(SmallestBlockLog, BitOperations.Log2((uint)Math.Max(1, count - 1)) + 1);

    public static Block Allocate(ReadOnlySpan<Vector4> records)
    {
        var sizeLog = SizeLogFor(records.Length);
        lock (sync)
        {
            if (!freeBlocks[sizeLog].TryPop(out var start))
            {
                start = highWater;
                highWater += 1 << sizeLog;
                if (texels.Length < highWater) Array.Resize(ref texels, (int)BitOperations.RoundUpToPowerOf2((uint)highWater));
            }
            records.CopyTo(texels.AsSpan(start));
            for (var row = start / Width; row <= (start + records.Length - 1) / Width; row++) storage.Touch(row);
            return new(start, sizeLog, epoch);
        }
    }

    /// <summary>Whether a block has just these records, so that a mesh made anew can keep it.</summary>
    public static bool Holds(Block block, ReadOnlySpan<Vector4> records)
    {
        if (!block.IsValid || block.sizeLog != SizeLogFor(records.Length)) return false;
        lock (sync)
            return block.epoch == epoch && MemoryMarshal.AsBytes(texels.AsSpan(block.start, records.Length)).SequenceEqual(MemoryMarshal.AsBytes(records));
    }

    /// <summary>Frees a block that a shown mesh reads, once the next meshes are shown.</summary>
    public static void Free(Block block)
    {
        lock (sync)
            if (IsCurrent(block)) deferredFrees.Add(block);
    }

    /// <summary>Frees a block that no mesh was ever shown with.</summary>
    public static void FreeUnpublished(Block block)
    {
        lock (sync)
            if (IsCurrent(block)) freeBlocks[block.sizeLog].Push(block.start);
    }

    static bool IsCurrent(Block block) => block.IsValid && block.epoch == epoch;

    public static void CommitDeferredFrees()
    {
        lock (sync)
        {
            foreach (var block in deferredFrees) freeBlocks[block.sizeLog].Push(block.start);
            deferredFrees.Clear();
        }
    }

    /// <summary>Brings changes to the graphics card. False when that has to be tried again later.</summary>
    public static bool Flush()
    {
        lock (sync) return storage.TryFlush(texels.Length / Width, (highWater + Width - 1) / Width, WriteRow);
    }

    static void WriteRow(int row, Span<byte> destination) => MemoryMarshal.AsBytes(texels.AsSpan(row * Width, Width)).CopyTo(destination);

    public static void DisposeTable()
    {
        lock (sync)
        {
            storage.Release();
            texels = new Vector4[Width];
            foreach (var blocks in freeBlocks) blocks.Clear();
            deferredFrees.Clear();
            highWater = 0;
            epoch++;
        }
    }
}
