using System.Numerics;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>Keeps a global texture of the shaders on what an atlas shows, and with it the size of a texel if that has a name.</summary>
public sealed class AtlasGlobalBinding(int textureId, int texelSizeId = -1)
{
    IGpuAtlasTextureSource? subscribed;

    public Texture? Current { get; private set; }

    /// <summary>Follows another atlas, or none.</summary>
    public void EnsureSubscription(IGpuAtlasTextureSource? source)
    {
        if (source == subscribed) return;
        if (subscribed is not null) subscribed.AtlasTextureChanged -= SetTexture;
        subscribed = source;
        if (subscribed is not null) subscribed.AtlasTextureChanged += SetTexture;
        SetTexture(subscribed?.AtlasTexture);
    }

    public void SetTexture(Texture? texture)
    {
        Current = texture;
        Shader.Globals.SetTexture(textureId, texture);
        if (texelSizeId != -1)
            Shader.Globals.SetVector(texelSizeId, texture is null ? default : new Vector4(1f / texture.Width, 1f / texture.Height, texture.Width, texture.Height));
    }
}
