using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events.Albums;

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

    public void MarkAsSeen(AlbumUnseenPack pack)
    {
        Data.UnseenPacks.Remove(pack);
        Save();
    }

    /// <summary>Nothing is carried from one album into the next.</summary>
    public void SetActiveEventId(string eventId)
    {
        (Data.ActiveEventId, Data.AlbumId, Data.IsEndAnnounced) = (eventId, "", false);
        ClearCollectedCards();
    }

    public void ClearCollectedCards()
    {
        (Data.CollectedCards, Data.CategoriesWithCollectedRewards, Data.PacksNotCollectedRewards, Data.WildCardScore) = ([], [], [], 0);
        Data.UnseenPacks = [];
        Save();
    }
}
