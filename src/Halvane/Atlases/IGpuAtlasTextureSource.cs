using Zarnock.Engine.Drawing;

namespace Halvane;

public interface IGpuAtlasTextureSource
{
    /// <summary>The texture to draw with, whose tiles have all arrived.</summary>
    Texture? AtlasTexture { get; }

    event Action<Texture?>? AtlasTextureChanged;
}
