namespace Halvane;

public enum GpuAtlasMips : byte
{
    None,
    /// <summary>As many levels as keep every tile on whole texels.</summary>
    TileAlignedWindow,
}
