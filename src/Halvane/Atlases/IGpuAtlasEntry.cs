namespace Halvane;

/// <summary>What an atlas keeps with each entry; everything else of it belongs to the atlas's owner.</summary>
public interface IGpuAtlasEntry
{
    /// <summary>Size class and place within the page, or −1 for an entry without a tile.</summary>
    int EncodedTile { get; set; }
    int PageIndex { get; set; }
    /// <summary>At 0 the tile may go to another entry; until then it keeps its texels.</summary>
    int RefCount { get; set; }
}
