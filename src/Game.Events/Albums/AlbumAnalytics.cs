using Zarnock.Game.Analytics;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.Albums;

public sealed class AlbumAnalytics(IAnalytics analytics, AlbumDataModel dataModel, AlbumRemoteDataProvider remote, AnalyticsProvider provider)
{
    const string PackRewardType = "pack", PackRewardId = "card_pack";

    /// <summary>How the album stands after a card.</summary>
    public void SendCollectionEvent(string categoryId, bool isDuplicate)
    {
        if (remote.GetCurrentAlbumSettings() is not { } album || album.CategoriesSettings.Find(known => known.Id == categoryId) is not { } category) return;
        analytics.CustomEvent("card_collection", new()
        {
            ["events_type"] = dataModel.ActiveEventId,
            ["event_name"] = categoryId,
            ["type"] = isDuplicate ? "wild_card_progress" : "collection_card",
            ["qty"] = isDuplicate ? dataModel.WildCardScore : dataModel.GetCollectedCardsCount(categoryId),
            ["target"] = isDuplicate ? album.WildCardStarsCost : category.Cards.Count,
            ["score"] = album.CategoriesSettings.Count(dataModel.IsCategoryCollected),
            ["result"] = album.CategoriesSettings.Count,
        });
    }

    public void SendGetPackEvent(string placement) => provider.SendGetItemEvent(PackRewardType, PackRewardId, "free", 1, placement, "");

    public void SendSpendPackEvent() => provider.SendGameSpendItemEvent(PackRewardType, PackRewardId, 1, "open", includeInGameParameters: false);

    public void SendGetCardEvent(string cardId, bool isWildCard) =>
        provider.SendGetItemEvent("card", cardId, "free", 1, isWildCard ? "wild_card" : "card_pack", "");
}
