namespace Zarnock.Engine.Drawing;

/// <summary>How a texel is stored. All of these can be sampled and drawn into on every device the game runs on.</summary>
public enum TextureFormat
{
    /// <summary>One byte, read as red.</summary>
    R8,
    Rg8,
    Rgba8,
    /// <summary>The bytes hold gamma-encoded colours. Everything is drawn in gamma space, so they are read as they are.</summary>
    Rgba8Srgb,
    R16F,
    Rgba16F,
    Rgba32F,
}

public static class TextureFormats
{
    public static int BytesPerTexel(this TextureFormat format) => format switch
    {
        TextureFormat.R8 => 1,
        TextureFormat.Rg8 or TextureFormat.R16F => 2,
        TextureFormat.Rgba8 or TextureFormat.Rgba8Srgb => 4,
        TextureFormat.Rgba16F => 8,
        TextureFormat.Rgba32F => 16,
        _ => throw new ArgumentOutOfRangeException(nameof(format), format, null),
    };
}
