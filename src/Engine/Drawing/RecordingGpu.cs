/*
 * Stands in for a graphics device by keeping texels in byte arrays, which hang on each texture's
 * Backing. Read, Write and Clear reach them through Level, which creates the storage on first use.
 * SetTarget and SetScissor leave state behind that Clear and Draw pick up, and BeginList resets
 * it. Draws pile up until ShowScreen. A storage counts only while its owner and epoch match, so
 * LoseContext makes them all stale without visiting a single texture.
 */
using System.Numerics;

namespace Zarnock.Engine.Drawing;

/// <summary>
/// Draws nothing, but keeps what it was given: every texel stays readable, a cleared target reads as its colour,
/// and the draws of the last lists are there to look at.
/// </summary>
public sealed class RecordingGpu : Gpu
{
    /// <summary>
    /// By native handle. The references are weak, so this map keeps no texture alive.
    /// </summary>
    readonly Dictionary<nint, WeakReference<Texture>> m_textures = [];
    readonly List<DrawCall> m_draws = [];
    /// <summary>
    /// Raised before use, so the first handle is 1 and 0 stays free to mean "not created". It isn't
    /// reset with the context, so a stale handle can't lead to a newer texture.
    /// </summary>
    nint m_lastHandle;
    RenderTarget? m_target;
    int m_layer, m_mip;
    Rect? m_scissor;

    /// <summary>What was drawn since the last picture was shown.</summary>
    public IReadOnlyList<DrawCall> Draws => m_draws;

    /// <summary>When off, draws are only counted: for measuring what lies above.</summary>
    public bool KeepsDraws { get; set; } = true;

    public override string DeviceName => "Recording";
    public override GpuLimits Limits { get; } = new(16384, 2048, 16, 16);
    public override Vector2Int ScreenSize { get; } = new(1080, 2332);

    /// <summary>Forgets everything, as a device does that was reset.</summary>
    public void LoseContext()
    {
        // Must come before RaiseRestored: whoever uses a texture in answer to that has to find it
        // no longer held, so that it is created again.
        Epoch++;
        m_textures.Clear();
        RaiseRestored();
    }

    public override bool Supports(TextureFormat format, FormatUses uses) => true;

    public override void Read(Texture texture, TextureRegion region, Span<byte> texels)
    {
        // Comes first because a region too wide for its row would otherwise run on into the next
        // one unnoticed.
        texture.Check(region);
        var texel = texture.Format.BytesPerTexel();
        var source = Level(texture, region.Layer, region.Mip);
        // The caller's rows are packed, the stored ones are as wide as the mip level. For 2 texels
        // of 4 bytes at X 1, Y 1 in a level 4 wide, rowSize is 8, stride 16, and the copy starts
        // at byte 1 * 16 + 4 = 20.
        var (rowSize, stride) = (region.Width * texel, texture.MipWidth(region.Mip) * texel);
        for (var y = 0; y < region.Height; y++)
            source.Slice((region.Y + y) * stride + region.X * texel, rowSize).CopyTo(texels[(y * rowSize)..]);
    }

    public override Readback RequestRead(Texture texture, TextureRegion region)
    {
        // Copied at once, so later writes to the texture don't show in the readback.
        var bytes = new byte[region.Width * region.Height * texture.Format.BytesPerTexel()];
        Read(texture, region, bytes);
        return new FinishedReadback(bytes);
    }

    public override void ReadScreen(Span<byte> texels) => texels.Clear();

    public override GpuFence CreateFence() => new PassedFence();

    public override void Flush() { }

    /// <summary>
    /// Smaller levels keep the bytes they have; writing or clearing them directly is what changes
    /// them.
    /// </summary>
    public override void GenerateMips(Texture texture) { }

    public override Texture? FindTexture(nint nativeHandle) =>
        m_textures.TryGetValue(nativeHandle, out var reference) && reference.TryGetTarget(out var texture) ? texture : null;

    public override void Dispose() => m_textures.Clear();

    protected internal override bool Holds(Texture texture) => texture.Backing is Storage storage && storage.Owner == this && storage.Epoch == Epoch;

    protected internal override nint HandleOf(Texture texture) => Holds(texture) ? ((Storage)texture.Backing!).Handle : 0;

    protected internal override bool TryCreate(Texture texture)
    {
        // Refusal is a plain false here; Level turns it into an exception.
        if (texture.IsDestroyed || texture.Width > Limits.MaxTextureSize || texture.Height > Limits.MaxTextureSize || texture.Layers > Limits.MaxArrayLayers)
            return false;
        // Keeps the content: going on would replace it with fresh arrays.
        if (Holds(texture)) return true;
        // One array per layer and mip, with the mips of a layer side by side: with 3 mips, index 4
        // is layer 1, mip 1. Level uses the same order.
        var storage = new Storage(this, Epoch, ++m_lastHandle, new byte[texture.Layers * texture.Mips][]);
        for (var i = 0; i < storage.Levels.Length; i++)
        {
            var (layer, mip) = (i / texture.Mips, i % texture.Mips);
            // ToArray separates the stored texels from the texture's copy in memory, so a Clear
            // changes only the former. An unreadable texture starts as zeros.
            storage.Levels[i] = texture.IsReadable
                ? texture.GetPixels(layer, mip).ToArray()
                : new byte[texture.MipWidth(mip) * texture.MipHeight(mip) * texture.Format.BytesPerTexel()];
        }
        // Has to be set before Fill runs. Fill writes to the texture, which comes back here
        // through Level; without the backing, Holds would be false and the calls would never end.
        texture.Backing = storage;
        m_textures[storage.Handle] = new WeakReference<Texture>(texture);
        texture.Fill?.Invoke(texture);
        return true;
    }

    /// <summary>
    /// Relies on Texture.Write having checked the region and rowBytes. Rows may lie further apart
    /// than they are long; the bytes between them are skipped.
    /// </summary>
    protected internal override void Write(Texture texture, TextureRegion region, ReadOnlySpan<byte> texels, int rowBytes)
    {
        var texel = texture.Format.BytesPerTexel();
        var target = Level(texture, region.Layer, region.Mip);
        var (rowSize, stride) = (region.Width * texel, texture.MipWidth(region.Mip) * texel);
        for (var y = 0; y < region.Height; y++)
            texels.Slice(y * rowBytes, rowSize).CopyTo(target[((region.Y + y) * stride + region.X * texel)..]);
    }

    /// <summary>
    /// Empties the list in place, so a caller that held on to Draws sees it empty too.
    /// </summary>
    private protected override void ShowScreen() => m_draws.Clear();
    /// <summary>
    /// Without this, a scissor from the list before would cut the clears of this one.
    /// </summary>
    private protected override void BeginList() => (m_target, m_scissor) = (null, null);
    private protected override void EndList() => m_target = null;
    /// <summary>
    /// Discard changes nothing here: the old texels stay until they are overwritten.
    /// </summary>
    private protected override void SetTarget(RenderTarget? target, int layer, int mip, bool discard) => (m_target, m_layer, m_mip) = (target, layer, mip);
    private protected override void SetViewport(Rect pixels) { }
    private protected override void SetScissor(Rect? pixels) => m_scissor = pixels;
    private protected override void SetViewProjection(in Matrix4x4 view, in Matrix4x4 projection) { }

    private protected override void Clear(Vector4 color, ClearFlags flags, float depth, int stencil)
    {
        // Depth and stencil aren't stored, so a clear without colour has nothing to do.
        if (m_target is null || !flags.HasFlag(ClearFlags.Color)) return;
        // Room for the largest texel, four floats. The next line cuts it to the format's size, and
        // the loop steps by that length.
        Span<byte> texel = stackalloc byte[16];
        texel = texel[..TexelEncoder.Encode(m_target.Format, color, texel)];
        var level = Level(m_target, m_layer, m_mip);
        var (width, height) = (m_target.MipWidth(m_mip), m_target.MipHeight(m_mip));
        // Limited to the level below, as a scissor may reach beyond it. Fractions take in each row
        // they touch: YMin 1.5 and YMax 3.2 clear rows 1, 2 and 3.
        var area = m_scissor ?? new Rect(0, 0, width, height);
        for (var y = Math.Max(0, (int)area.YMin); y < Math.Min(height, area.YMax); y++)
            for (var x = Math.Max(0, (int)area.XMin); x < Math.Min(width, area.XMax); x++)
                texel.CopyTo(level[((y * width + x) * texel.Length)..]);
    }

    private protected override void Draw(Mesh mesh, in Matrix4x4 objectToWorld, Material material, SubMesh subMesh, int pass, PropertyBlock? properties)
    {
        if (!KeepsDraws) return;
        // The caller may change its block for the next draw, so the record gets its own. Without
        // properties it is empty, not null.
        var copy = new PropertyBlock();
        if (properties is not null) copy.CopyFrom(properties);
        m_draws.Add(new DrawCall(m_target, mesh, subMesh, objectToWorld, material, pass, copy));
    }

    Span<byte> Level(Texture texture, int layer, int mip) => TryCreate(texture)
        ? ((Storage)texture.Backing!).Levels[layer * texture.Mips + mip]
        : throw new InvalidOperationException($"\"{texture.Name}\" can't be created.");

    /// <summary>
    /// Disposed by Texture.Release. Handles aren't used twice, so disposing one from before a lost
    /// context removes no other texture's entry.
    /// </summary>
    sealed record Storage(RecordingGpu Owner, int Epoch, nint Handle, byte[][] Levels) : IDisposable
    {
        public void Dispose() => Owner.m_textures.Remove(Handle);
    }

    sealed class FinishedReadback : Readback
    {
        public FinishedReadback(byte[] bytes) => Bytes = bytes;

        public override bool IsDone => true;
        public override void Wait() { }
    }

    sealed class PassedFence : GpuFence
    {
        public override bool IsPassed => true;
        public override void Wait() { }
    }
}
