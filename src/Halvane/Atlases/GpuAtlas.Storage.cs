using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

// The texture array behind the pages. It is made, and made larger, when tiles are about to be uploaded.
public abstract partial class GpuAtlas<TEntry>
{
    RenderTarget? atlasTexture;
    GpuUploadTarget? gpuUploadTarget;
    int storageEpoch;
    bool ceilingOverflowLogged;

    /// <summary>The graphics card forgot the texture. One that it made anew since then is empty.</summary>
    bool StorageLost => atlasTexture is not null && (!atlasTexture.IsCreated || storageEpoch != Gpu.Current.Epoch);

    TextureFormat StorageFormat => Format == TextureFormat.Rgba8 && !config.Linear ? TextureFormat.Rgba8Srgb : Format;

    /// <summary>Makes room for every page. False when that can't be, now or on this device.</summary>
    bool MaterializeAtlasCapacity()
    {
        if (PageCount <= (atlasTexture?.Layers ?? 0)) return true;
        Compact();
        if (PageCount > (atlasTexture?.Layers ?? 0))
        {
            var limit = GpuAtlasShared.TextureArraySliceLimit;
            if (PageCount > limit)
            {
                if (!ceilingOverflowLogged)
                    logZone.MeowErrorFormat("[{0}] Demand of {1} pages exceeds the device slice ceiling ({2}); pending tiles stay queued until live demand "
                        + "drops. Reduce unique tile pressure at the source.", Label, PageCount, limit);
                ceilingOverflowLogged = true;
                return false;
            }
            ReallocateStorage(PageCount);
            if (config.MaxLodShaderProperty is { } property) Shader.Globals.SetFloat(Shader.Id(property), TileMipCount - 1);
        }
        ceilingOverflowLogged = false;
        return true;
    }

    /// <summary>Takes the tiles along into a texture with as many layers.</summary>
    void ReallocateStorage(int newDepth)
    {
        var replacement = CreateAtlasTexture(newDepth);
        if (atlasTexture is not null)
        {
            try
            {
                BlitSlices(atlasTexture, replacement, Math.Min(PageCount, Math.Min(atlasTexture.Layers, newDepth)));
            }
            catch
            {
                replacement.DestroyNow();
                throw;
            }
        }
        ReplaceStorage(replacement);
    }

    RenderTarget CreateAtlasTexture(int depth)
    {
        var texture = new RenderTarget(PageResolution, PageResolution, format: StorageFormat, layers: depth, mips: TileMipCount, name: $"HvAtlas_{Label}_{Format}")
        {
            Filter = config.Filter,
            Wrap = TextureWrap.Clamp,
            MipBias = config.MipMapBias,
            HideFlags = HideFlags.HiddenAndNotSaved,
        };
        if (texture.Create()) return texture;
        texture.DestroyNow();
        throw new InvalidOperationException($"[{Label}] Atlas storage realization failed: requested {StorageFormat}, {depth} layers, {TileMipCount} mips; realized none.");
    }

    /// <summary>The old texture lives on while it is drawn with.</summary>
    void ReplaceStorage(RenderTarget? replacement)
    {
        var (old, oldTarget) = (atlasTexture, gpuUploadTarget);
        (atlasTexture, gpuUploadTarget, storageEpoch) = (replacement, null, Gpu.Current.Epoch);
        if (old is not null && old == publishedAtlasTexture) DeferTextureRetirement(old, oldTarget);
        else RetireTexture(old, oldTarget);
    }

    static void BlitSlices(RenderTarget source, RenderTarget destination, int slices)
    {
        using var blit = new AtlasBlit(source);
        for (var slice = 0; slice < slices; slice++)
            for (var mip = 0; mip < Math.Min(source.Mips, destination.Mips); mip++)
            {
                blit.Add(Vector2.Zero, Vector2.Zero, 1);
                blit.Copy(slice, destination, slice, mip);
            }
        blit.Run();
    }
}
