using Zarnock.Engine;

namespace Zarnock.Game.Events.Albums;

/// <summary>A card as it comes out of a pack.</summary>
/// <param name="IsDuplicate">The player has it, or it has come out of the same pack before.</param>
public sealed record AlbumRewardCardData(string CategoryId, AlbumCardInfo CardInfo, bool IsDuplicate);

/// <summary>Decides what is in a pack. It gives nothing to the player.</summary>
public sealed class AlbumPackDropProvider(AlbumDataModel dataModel, AlbumRemoteDataProvider remote)
{
    static RandomSource Random => RandomSource.Shared;

    /// <summary>First the cards that are promised, then those that are drawn by lot.</summary>
    public List<AlbumRewardCardData> GetPackDropCards(int packRarity)
    {
        List<AlbumRewardCardData> pack = [];
        if (remote.GetCurrentAlbumSettings() is not { } album || album.FindPack(packRarity) is not { } settings)
        {
            AlbumLogger.SendCrashlytics("Can't drop pack reward. Album pack settings not found");
            return pack;
        }
        foreach (var starsCount in settings.GaranteedCards.Concat(RollStars(settings.DropData)))
        {
            if (RollCategory(starsCount, album) is { } category) Add(pack, category, Any(category.Cards.FindAll(card => card.StarsCount == starsCount)));
            else AddDuplicate(pack, album, starsCount);
        }
        return pack;
    }

    /// <summary>Those that the album doesn't have are left out.</summary>
    public List<AlbumRewardCardData> GetPackDropCards(IEnumerable<string> cardIds)
    {
        List<AlbumRewardCardData> pack = [];
        var categories = remote.GetCurrentAlbumSettings()?.CategoriesSettings ?? [];
        foreach (var id in cardIds)
            if (categories.Find(category => category.Cards.Exists(card => card.Id == id)) is { } category)
                Add(pack, category, category.Cards.Find(card => card.Id == id)!);
        return pack;
    }

    static T Any<T>(List<T> items) => items[Random.Range(0, items.Count)];

    static IEnumerable<int> RollStars(AlbumPackDropData drop)
    {
        var total = drop.DropWeights.Sum(entry => entry.Weight);
        if (total < 1)
        {
            AlbumLogger.SendCrashlytics("Invalid drop weights: totalWeight <= 0");
            yield break;
        }
        for (var i = 0; i < drop.DropCount; i++)
        {
            var lot = Random.Range(0, total);
            var starsCount = drop.DropWeights.Find(entry => (lot -= entry.Weight) < 0)?.StarsCount ?? 0;
            if (starsCount == 0) AlbumLogger.SendCrashlytics("Error while calculating drop weight. Stars count is 0.");
            yield return starsCount == 0 ? drop.DropWeights[0].StarsCount : starsCount;
        }
    }

    /// <summary>Null when none may give a card with so many stars.</summary>
    AlbumCategorySettings? RollCategory(int starsCount, AlbumSettings album)
    {
        var candidates = album.CategoriesSettings.FindAll(category => category.Cards.Exists(card => card.StarsCount == starsCount));
        if (candidates.Count == 0) AlbumLogger.SendCrashlytics($"Can't roll category. No categories found with cards stars count {starsCount}");
        var weighed = candidates.Select(category => (Category: category, Weight: CalculateCategoryWeight(category, album))).Where(entry => entry.Weight > 0).ToList();
        var lot = weighed.Sum(entry => entry.Weight) * Random.Value();
        return weighed.Find(entry => (lot -= entry.Weight) < 0).Category ?? weighed.FirstOrDefault().Category;
    }

    /// <summary>The emptier a category, the likelier. Its last card is held back until its time has come.</summary>
    float CalculateCategoryWeight(AlbumCategorySettings category, AlbumSettings album)
    {
        var missing = category.Cards.Count - dataModel.GetCollectedCardsCount(category.Id);
        return missing <= 0 ? 0
            : remote.IsCategoryReadyToCollect(category) ? album.OpenedCategoryWeightCoff
            : missing > 1 ? (float)missing / category.Cards.Count
            : 0;
    }

    /// <summary>One that the player has: with so many stars if there is one, and if possible from a category that is not full. Who has nothing gets nothing.</summary>
    void AddDuplicate(List<AlbumRewardCardData> pack, AlbumSettings album, int starsCount)
    {
        var owned = (from category in album.CategoriesSettings from card in category.Cards where dataModel.IsCardCollected(category.Id, card.Id) select (category, card)).ToList();
        if (owned.FindAll(one => one.card.StarsCount == starsCount) is { Count: > 0 } promised) owned = promised;
        if (owned.FindAll(one => !dataModel.IsCategoryCollected(one.category)) is { Count: > 0 } open) owned = open;
        if (owned.Count > 0 && Any(owned) is var (of, chosen)) Add(pack, of, chosen);
    }

    void Add(List<AlbumRewardCardData> pack, AlbumCategorySettings category, AlbumCardInfo card) => pack.Add(
        new(category.Id, card, IsDuplicate: dataModel.IsCardCollected(category.Id, card.Id) || pack.Exists(earlier => earlier.CardInfo == card)));
}
