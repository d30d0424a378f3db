namespace Halvane;

/// <summary>Where a tile lies, and nothing else.</summary>
public record struct GpuTilePlacement : IGpuAtlasEntry
{
    public int EncodedTile { get; set; }
    public int PageIndex { get; set; }
    public int RefCount { get; set; }
}
