using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Albums;

/// <summary>One album, and the packs that the rest of the game gives for it. A rarity below 1 is no pack.</summary>
public sealed class AlbumSettings
{
    /// <summary>That of its run. An album that comes again is named in the custom data of its runs instead.</summary>
    public string Id { get; set; } = "";

    public string? CatalogId { get; set; }
    public string CategoriesAtlasId { get; set; } = "";
    public string CardsAtlasId { get; set; } = "";

    /// <summary>So many stars of duplicates buy a missing card.</summary>
    public int WildCardStarsCost { get; set; }

    /// <summary>How likely a card comes from a category that may be completed by now.</summary>
    public float OpenedCategoryWeightCoff { get; set; }

    public List<LocalizedText> AlbumNameLocalization { get; set; } = [];
    public List<AlbumCategorySettings> CategoriesSettings { get; set; } = [];
    public List<AlbumPackSettings> PacksSettings { get; set; } = [];
    public List<RewardData> Rewards { get; set; } = [];

    public List<AlbumShopRewardData> ShopRewardPacks { get; set; } = [];
    public AlbumEndlessLevelsRewardData EndlessLevelsRewardData { get; set; } = new();
    public List<AlbumMonthlyRewardData> MonthlyLevelsRewardData { get; set; } = [];
    public int ChestRewardedPackRarity { get; set; }

    /// <summary>By places, from the first.</summary>
    public List<int> RegattaRewardedPackRarity { get; set; } = [];

    // By chapters, from the first.
    public List<int> ThameticsEventRewardedPackRarities { get; set; } = [];
    public List<int> ThameticForCurrencyEventRewardedPackRarities { get; set; } = [];

    public int GetAllCardsCount() => CategoriesSettings.Sum(category => category.Cards.Count);

    public AlbumPackSettings? FindPack(int packRarity) => PacksSettings.Find(pack => pack.PackRarity == packRarity);
}

public sealed class AlbumPackSettings
{
    public int PackRarity { get; set; }

    /// <summary>The stars of the cards that are always in it.</summary>
    public List<int> GaranteedCards { get; set; } = [];

    public AlbumPackDropData DropData { get; set; } = new();
}

/// <summary>The cards of a pack whose stars are drawn by lot.</summary>
public sealed class AlbumPackDropData
{
    [UpTo(20)] public int DropCount { get; set; }
    public List<AlbumPackDropWeight> DropWeights { get; set; } = [];
}

public sealed class AlbumPackDropWeight
{
    public int StarsCount { get; set; }
    public int Weight { get; set; }
}

public sealed class AlbumShopRewardData
{
    public string ProductId { get; set; } = "";
    public int PackRarity { get; set; }
}

public sealed class AlbumMonthlyRewardData
{
    /// <summary>"dd/MM/yyyy HH:mm:ss". The year 1 stands for that in which the run began.</summary>
    public string LevelDate { get; set; } = "";

    public int PackRarity { get; set; }
}

public sealed class AlbumEndlessLevelsRewardData
{
    public int LevelsInterval { get; set; }
    public int RewardedPackRarity { get; set; }
}
