using Zarnock.Engine;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Albums;

/// <summary>A pack of cards. They are in the album from the moment that it is given; opening it only shows them.</summary>
public sealed class AlbumPackRewardApplyBehaviour(
    IAlbumEventLifeTimeProvider lifetime, AlbumDataModel dataModel, AlbumRemoteDataProvider remote, AlbumPackDropProvider drops,
    AlbumAnalytics analytics, AlbumEventRewardUxFlowController rewardFlow, UIManager uiManager) : BaseRewardApplyBehaviour, IPackOpener
{
    /// <summary>Given, and not shown yet.</summary>
    readonly List<GivenPack> m_unopened = [];

    Task m_opening = Task.CompletedTask, m_openingWhileCollecting = Task.CompletedTask;

    public override bool IsAvailable(RewardData reward) => lifetime.IsEventActiveReactiveProperty.CurrentValue;

    /// <summary>
    /// Shows a pack that was given, after those that came before it; one that was not has nothing to show. Whatever goes wrong, it ends: the
    /// caller's screen waits for it.
    /// </summary>
    public Task Open(RewardData reward)
    {
        if (m_unopened.Find(given => given.Reward == reward && !given.IsOpening) is not { } pack) return Task.CompletedTask;
        pack.IsOpening = true;
        // The reward of a full page waits until it was seen. An earlier pack, which has filled the page, waits for that reward.
        return rewardFlow.IsCollecting ? m_openingWhileCollecting = ShowAfter(m_openingWhileCollecting, pack) : m_opening = OpenAfter(m_opening, pack);
    }

    /// <summary>Shows the packs that were given before the game was closed, and so never opened.</summary>
    public async Task OpenLeft()
    {
        while (remote.GetCurrentAlbumSettings() is { } album && dataModel.Data.UnseenPacks.Find(pack => !m_unopened.Exists(given => given.Stored == pack)) is { } left)
        {
            var (fresh, duplicates) = (drops.GetPackDropCards(left.NewCards), drops.GetPackDropCards(left.Duplicates));
            if (fresh.Count + duplicates.Count > 0)
                await Show(new(album, left.Rarity, [.. fresh.Select(static card => card with { IsDuplicate = false }), .. duplicates],
                    dataModel.GetCollectedCardsCount() - fresh.Count, Math.Max(dataModel.WildCardScore - duplicates.Sum(static card => card.CardInfo.StarsCount), 0)));
            dataModel.MarkAsSeen(left);
        }
    }

    protected override bool Store(RewardData reward)
    {
        if (remote.GetCurrentAlbumSettings() is not { } album || GetRewardCards(reward) is not { Count: > 0 } cards)
        {
            ProjectDebug.SendCrashlytics("Can't apply reward data. Reward cards are empty");
            return false;
        }
        var stored = new AlbumUnseenPack { Rarity = reward.Value, NewCards = GetIds(isDuplicate: false), Duplicates = GetIds(isDuplicate: true) };
        m_unopened.Add(new(reward, new(album, reward.Value, cards, dataModel.GetCollectedCardsCount(), dataModel.WildCardScore), stored));
        dataModel.Data.UnseenPacks.Add(stored);
        foreach (var (categoryId, card, isDuplicate) in cards)
        {
            if (isDuplicate) dataModel.IncreaseWildCardScore(card.StarsCount);
            else dataModel.AddCardToAlbumStorage(categoryId, card.Id);
            analytics.SendCollectionEvent(categoryId, isDuplicate);
            if (!isDuplicate) analytics.SendGetCardEvent(card.Id, isWildCard: false);
        }
        dataModel.Save();
        analytics.SendSpendPackEvent();
        return true;

        List<string> GetIds(bool isDuplicate) => [.. cards.Where(card => card.IsDuplicate == isDuplicate).Select(static card => card.CardInfo.Id)];
    }

    protected override Task Show(IReadOnlyList<BaseRewardItemWidget> items)
    {
        CollectItems(items);
        return Task.WhenAll(items.Select(item => Open(item.RewardData)).ToArray());
    }

    /// <summary>Its id may name its cards.</summary>
    List<AlbumRewardCardData> GetRewardCards(RewardData reward) =>
        !string.IsNullOrWhiteSpace(reward.RewardId) && drops.GetPackDropCards(reward.ReadPayload<List<string>>() ?? []) is { Count: > 0 } named
            ? named
            : drops.GetPackDropCards(reward.Value);

    async Task OpenAfter(Task earlier, GivenPack pack)
    {
        await ShowAfter(earlier, pack);
        await Try(rewardFlow.CollectRewardsAsync);
    }

    async Task ShowAfter(Task earlier, GivenPack pack)
    {
        await earlier;
        await Show(pack.Content);
        m_unopened.Remove(pack);
        dataModel.MarkAsSeen(pack.Stored);
    }

    Task Show(AlbumPackApplyRewardPanelData pack) => Try(() => uiManager.ShowUntilGone<AlbumPackApplyRewardPanel>(pack));

    static async Task Try(Func<Task> step)
    {
        try
        {
            await step();
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Exception(e);
        }
    }

    sealed record GivenPack(RewardData Reward, AlbumPackApplyRewardPanelData Content, AlbumUnseenPack Stored)
    {
        public bool IsOpening { get; set; }
    }
}
