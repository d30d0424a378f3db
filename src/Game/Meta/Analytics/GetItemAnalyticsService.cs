/*
 * Turns rewards and ways of paying into the names used in reports and passes them to the analytics
 * provider. A reward is first mapped to an item type and id, a cost type to a currency name; the
 * overloads then meet in the one that takes only plain values. The service keeps no state, so
 * calls may come in any order.
 */
using Zarnock.Game.Levels;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Meta;

/// <summary>Reports what the player got, and how it was paid.</summary>
public sealed class GetItemAnalyticsService(AnalyticsProvider analyticsProvider)
{
    /// <summary>One event for each reward.</summary>
    public void SendGetItemAnalyticsEvent(IEnumerable<RewardData> rewards, string currencyType, string placement, string productId)
    {
        // Rewards are not merged: two of 10 coins make two events of 10.
        foreach (var reward in rewards) SendGetItemAnalyticsEvent(reward, currencyType, placement, productId);
    }

    /// <summary>Nothing for kinds that are no items.</summary>
    public void SendGetItemAnalyticsEvent(RewardData reward, string currencyType, string placement, string productId = "")
    {
        (string Type, string Id)? item = reward.RewardType switch
        {
            RewardType.Picture => ("picture", reward.RewardId),
            RewardType.Life => ("life", "life"),
            RewardType.Money => ("coins", "coins"),
            RewardType.Hint => ("hint", "hint_letter"),
            RewardType.EventCurrency or RewardType.TournamentCurrency => ("event_currency", reward.RewardId),
            RewardType.SolitaireHint => ("hint", reward.RewardId switch { "PickFromHand" => "hint_hand_letter", "DeckUndo" => "undo", _ => "" }),
            RewardType.SkipIt => ("skipit", "skipit"),
            RewardType.AlbumPack => ("pack", "card_pack"),
            RewardType.ThematicCurrency => ("event_currency", "candies"),
            RewardType.WordsExcavationCurrency => ("event_currency", "pickaxe"),
            _ => null,
        };
        // Unlisted kinds end here without an event. A solitaire hint with an unknown id is still
        // reported, as "hint" with an empty id.
        if (item is not var (type, id)) return;
        // A card pack counts as one whatever its value, while 50 coins are reported with quantity
        // 50.
        SendGetItemAnalyticsEvent(type, id, currencyType, reward.RewardType is RewardType.AlbumPack ? 1 : reward.Value, placement, productId);
    }

    public void SendGetItemAnalyticsEvent(RewardData reward, ECostType costType, string placement, string productId = "") =>
        SendGetItemAnalyticsEvent(reward, ConvertCostType(costType), placement, productId);

    /// <summary>
    /// The other overloads end here. Called directly, it reports items that are no rewards, with no
    /// filter by kind.
    /// </summary>
    public void SendGetItemAnalyticsEvent(string itemType, string itemId, string currencyType, int qty, string placement, string productId) =>
        analyticsProvider.SendGetItemEvent(itemType, itemId, currencyType, qty, placement, productId);

    public void SendGetItemAnalyticsEvent(string itemType, string itemId, ECostType costType, int qty, string placement, string productId) =>
        SendGetItemAnalyticsEvent(itemType, itemId, ConvertCostType(costType), qty, placement, productId);

    /// <summary>
    /// The two soft currencies keep separate names. An unlisted cost type gives an empty name, and
    /// that doesn't hold the event back.
    /// </summary>
    static string ConvertCostType(ECostType costType) => costType switch
    {
        ECostType.Free => "free",
        ECostType.Soft => "coins",
        ECostType.Ad => "reward",
        ECostType.EndlessSoft => "new_coins",
        ECostType.InAppPurchase => "iap",
        _ => "",
    };
}
