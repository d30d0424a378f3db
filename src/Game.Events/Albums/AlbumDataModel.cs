using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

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
}

[StoredAs("Project.SourceCode.EventsModule.AlbumEvent.AlbumDataModel")]
public sealed class AlbumDataModel : BinaryDataModel<AlbumStorageData>, IAutoBindDataModel, IAutoLoadDataModel
{
    public string ActiveEventId => Data.ActiveEventId ?? "";
    public int WildCardScore => Data.WildCardScore;
    public bool IsInfoPopupShown => Data.IsInfoPopupShown;

    public IReadOnlyList<string> GetCardsForCategory(string categoryId) => Data.CollectedCards.GetValueOrDefault(categoryId) ?? [];

    public int GetCollectedCardsCount() => Data.CollectedCards.Values.Sum(cards => cards.Count);

    public int GetCollectedCardsCount(string categoryId) => GetCardsForCategory(categoryId).Count;

    public bool IsCardCollected(string categoryId, string cardId) => GetCardsForCategory(categoryId).Contains(cardId);

    public bool IsCategoryCollected(AlbumCategorySettings category) => GetCollectedCardsCount(category.Id) >= category.Cards.Count;

    public bool IsCategoryRewardCollected(string categoryId) => Data.CategoriesWithCollectedRewards.Contains(categoryId);

    /// <summary>Not saved yet: cards come several at a time.</summary>
    public void AddCardToAlbumStorage(string categoryId, string cardId)
    {
        Data.CollectedCards.TryAdd(categoryId, []);
        if (!IsCardCollected(categoryId, cardId)) Data.CollectedCards[categoryId].Add(cardId);
    }

    /// <summary>Less than nothing spends stars. Not saved yet.</summary>
    public void IncreaseWildCardScore(int starsCount) => Data.WildCardScore = Math.Max(Data.WildCardScore + starsCount, 0);

    public void SetWildCardScore(int starsCount)
    {
        Data.WildCardScore = starsCount;
        Save();
    }

    /// <param name="categoryId">The id of the run stands for the whole album.</param>
    public void SetCategoryRewardCollected(string categoryId)
    {
        if (IsCategoryRewardCollected(categoryId)) return;
        Data.CategoriesWithCollectedRewards.Add(categoryId);
        Save();
    }

    public void MarkInfoPopupAsShown()
    {
        Data.IsInfoPopupShown = true;
        Save();
    }

    public void AddNotCollectedPack(int packRarity)
    {
        Data.PacksNotCollectedRewards.Add(packRarity);
        Save();
    }

    public void RemoveNotCollectedPack(int packRarity)
    {
        if (Data.PacksNotCollectedRewards.Remove(packRarity)) Save();
    }

    /// <summary>Nothing is carried from one album into the next.</summary>
    public void SetActiveEventId(string eventId)
    {
        (Data.ActiveEventId, Data.IsEndAnnounced) = (eventId, false);
        ClearCollectedCards();
    }

    public void ClearCollectedCards()
    {
        (Data.CollectedCards, Data.CategoriesWithCollectedRewards, Data.PacksNotCollectedRewards, Data.WildCardScore) = ([], [], [], 0);
        Save();
    }
}
