using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Albums;

/// <summary>Hands out what is due for full categories, and for a full album, which ends with it.</summary>
public sealed class AlbumEventRewardUxFlowController(
    AlbumRemoteDataProvider remote, AlbumDataModel dataModel, UIManager uiManager, IEventModule eventModule, GetItemAnalyticsService analytics, RewardGiver giver,
    RewardModuleController gifts)
{
    const string CategoryPlacement = "album_category_reward", AlbumPlacement = "album_reward";

    Task m_collecting = Task.CompletedTask;

    public bool IsCollecting => !m_collecting.IsCompleted;

    public Task CollectRewardsAsync() => m_collecting.IsCompleted ? m_collecting = Collect() : m_collecting;

    /// <summary>The album closes. A chest that was never opened, since the game had ended before it came, is the player's all the same.</summary>
    /// <param name="asGift">To be opened in the menu, which isn't there yet.</param>
    public void GiveOutstanding(bool asGift = false)
    {
        if (remote.GetCurrentAlbumSettings() is not { } album) return;
        while (album.CategoriesSettings.Find(category => dataModel.IsCategoryCollected(category) && !IsSettled(category.Id, category.Rewards)) is { } category)
            Give(category.Id, category.Rewards, CategoryPlacement);
        if (album.CategoriesSettings.TrueForAll(dataModel.IsCategoryCollected) && !IsSettled(dataModel.ActiveEventId, album.Rewards))
            Give(dataModel.ActiveEventId, album.Rewards, AlbumPlacement);

        void Give(string id, List<RewardData> rewards, string placement)
        {
            if (asGift) gifts.Keep(rewards);
            else giver.Give(rewards);
            Settle(id, rewards, placement);
        }
    }

    async Task Collect()
    {
        if (remote.GetCurrentAlbumSettings() is not { } album) return;
        var eventId = dataModel.ActiveEventId;
        // Looked for anew each time: a reward may be a pack, which fills the next page.
        var presented = new HashSet<string>();
        while (album.CategoriesSettings.Find(category => dataModel.IsCategoryCollected(category) && !presented.Contains(category.Id)) is { } category)
        {
            presented.Add(category.Id);
            await Present<AlbumEventCategoryRewardPanel>(
                category.Id, category.Rewards, remote.GetLocalizedCategoryName(category), category.Cards.Count, CategoryPlacement);
        }

        if (!album.CategoriesSettings.TrueForAll(dataModel.IsCategoryCollected)) return;
        await Present<AlbumEventRewardPanel>(eventId, album.Rewards, remote.GetCurrentAlbumLocalizedName(), album.GetAllCardsCount(), AlbumPlacement);
        if (IsSettled(eventId, album.Rewards)) eventModule.FinishEvent(eventId, sendCompletedEvent: true);
    }

    bool IsSettled(string id, List<RewardData> rewards) => rewards.Count == 0 || dataModel.IsCategoryRewardCollected(id);

    Task Present<TPanel>(string id, List<RewardData> rewards, string title, int cardsCount, string placement) where TPanel : AlbumRewardPanel =>
        IsSettled(id, rewards) ? Task.CompletedTask : uiManager.ShowUntilGone<TPanel>(
            new AlbumEventRewardPanelData(rewards, title, cardsCount, () => Settle(id, rewards, placement)));

    /// <summary>Called in the moment in which it is given, so that it is neither lost nor given twice.</summary>
    void Settle(string id, List<RewardData> rewards, string placement)
    {
        dataModel.SetCategoryRewardCollected(id);
        analytics.SendGetItemAnalyticsEvent(rewards, "free", placement, "");
    }
}
