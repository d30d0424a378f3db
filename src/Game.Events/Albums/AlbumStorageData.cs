using MemoryPack;

namespace Zarnock.Game.Events.Albums;

/// <summary>What the player has of the album that is collected now.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class AlbumStorageData
{
    /// <summary>Empty between albums.</summary>
    [MemoryPackOrder(0)] public string ActiveEventId { get; set; } = "";

    /// <summary>The ids of the cards, by those of their categories.</summary>
    [MemoryPackOrder(1)] public Dictionary<string, List<string>> CollectedCards { get => field ??= []; set; }

    [MemoryPackOrder(2)] public bool IsInfoPopupShown { get; set; }

    /// <summary>The stars of duplicates that are not spent yet.</summary>
    [MemoryPackOrder(3)] public int WildCardScore { get; set; }

    [MemoryPackOrder(4)] public List<string> CategoriesWithCollectedRewards { get => field ??= []; set; }

    /// <summary>The rarities of packs that are being opened.</summary>
    [MemoryPackOrder(5)] public List<int> PacksNotCollectedRewards { get => field ??= []; set; }

    /// <summary>The player knows that the album closes soon.</summary>
    [MemoryPackOrder(6)] public bool IsEndAnnounced { get; set; }

    /// <summary>Which of the albums it is. The calendar forgets a run some months after its end.</summary>
    [MemoryPackOrder(7)] public string AlbumId { get; set; } = "";

    /// <summary>Those whose cards are in the album, and that the player has not seen open.</summary>
    [MemoryPackOrder(8)] public List<AlbumUnseenPack> UnseenPacks { get => field ??= []; set; }
}

/// <summary>The ids of the cards that a pack has brought.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class AlbumUnseenPack
{
    [MemoryPackOrder(0)] public int Rarity { get; set; }
    [MemoryPackOrder(1)] public List<string> NewCards { get; set; } = [];
    [MemoryPackOrder(2)] public List<string> Duplicates { get; set; } = [];
}
