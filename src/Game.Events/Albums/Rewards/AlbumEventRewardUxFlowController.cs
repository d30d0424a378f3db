using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Albums;

/// <summary>Hands out what is due for full categories, and for a full album, which ends with it.</summary>
public sealed class AlbumEventRewardUxFlowController(
    AlbumRemoteDataProvider remote, AlbumDataModel dataModel, UIManager uiManager, IEventModule eventModule, GetItemAnalyticsService analytics)
{
    Task m_collecting = Task.CompletedTask;

    public bool IsCollecting => !m_collecting.IsCompleted;

    public Task CollectRewardsAsync() => m_collecting.IsCompleted ? m_collecting = Collect() : m_collecting;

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
                category.Id, category.Rewards, remote.GetLocalizedCategoryName(category), category.Cards.Count, "album_category_reward");
        }

        if (!album.CategoriesSettings.TrueForAll(dataModel.IsCategoryCollected)) return;
        await Present<AlbumEventRewardPanel>(eventId, album.Rewards, remote.GetCurrentAlbumLocalizedName(), album.GetAllCardsCount(), "album_reward");
        if (IsSettled(eventId, album.Rewards)) eventModule.FinishEvent(eventId, sendCompletedEvent: true);
    }

    bool IsSettled(string id, List<RewardData> rewards) => rewards.Count == 0 || dataModel.IsCategoryRewardCollected(id);

    /// <summary>It is marked in the moment in which it is given, so that it is neither lost nor given twice.</summary>
    Task Present<TPanel>(string id, List<RewardData> rewards, string title, int cardsCount, string placement) where TPanel : AlbumRewardPanel =>
        IsSettled(id, rewards) ? Task.CompletedTask : uiManager.ShowUntilGone<TPanel>(new AlbumEventRewardPanelData(rewards, title, cardsCount, () =>
        {
            dataModel.SetCategoryRewardCollected(id);
            analytics.SendGetItemAnalyticsEvent(rewards, "free", placement, "");
        }));
}
