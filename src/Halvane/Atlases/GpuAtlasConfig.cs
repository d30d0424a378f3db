using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>How an atlas is made. It keeps this object: don't change it afterwards.</summary>
public sealed class GpuAtlasConfig
{
    /// <summary>Width and height of a page in texels, a power of two.</summary>
    public int PageSize = 2048;
    public TextureFormat Format = TextureFormat.Rgba8;
    /// <summary>False when the texels are gamma-encoded colours.</summary>
    public bool Linear = true;
    public TextureFilter Filter = TextureFilter.Bilinear;
    public float MipMapBias;
    public GpuAtlasMips Mips;
    /// <summary>Tiles are given as pixels; else the atlas's own class uploads them.</summary>
    public bool PixelTiles = true;
    /// <summary>Edge lengths in texels, the smallest first, and each a multiple of that one.</summary>
    public int[]? TileSizes;
    /// <summary>Empty texels on each side of a tile.</summary>
    public int TileGutter;
    public string? Label;
    public CatZone? LogZone;
    /// <summary>A global shader value that gets the number of the smallest mip level.</summary>
    public string? MaxLodShaderProperty;
}
