/*
 * Reports the course of a chain to analytics. Flow makes the common part of an event, Step adds
 * the reward and the price, WithVideos adds the count of videos, and Send sends the result as
 * "offer_flow". Popup actions go out by a call of their own, and a reward received is also
 * reported as an item. The offer id is read from the model at the moment of sending, so an event
 * must go out while the model still holds its chain.
 */
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;

namespace Zarnock.Game.Features.Offers;

public sealed class ChainOffersAnalytics(AnalyticsProvider analytics, GetItemAnalyticsService getItemAnalyticsService, ChainOffersDataModel model, InAppProductsProvider products)
{
    public const string Placement = "chain_offer";

    string OfferId => model.Data.OfferId ?? "";

    public void SendPopupActionEvent(string action) => analytics.SendPopupActionEvent(OfferId, action);

    public void SendOfferStartedEvent() => Send(Flow("create_offer"));

    public void SendOfferFinishedEvent(string reason) => Send(new(Flow("finished_offer")) { ["reason"] = reason });

    /// <summary>
    /// Starts from its own dictionary and not from Flow, since the offer id goes under
    /// "popup_link_id" here. Steps count from 1: index 0 is sent as step_number 1.
    /// </summary>
    public void SendAdProgressEvent(ChainOfferController offer, int index) =>
        Send(new(WithVideos(new() { ["popup_link_id"] = OfferId, ["action"] = "get_progress" }, offer, index)) { ["step_number"] = index + 1 });

    public void SendUnlockRewardEvent(ChainOfferController offer, int index, RewardData reward) => Send(Step("unlock_reward", offer, index, reward));

    public void SendGetRewardEvent(ChainOfferController offer, int index, RewardData reward)
    {
        var (step, parameters) = (offer.Steps[index], Step("get_reward", offer, index, reward));
        // Only a bought step has a product; for the others, or when the product is not found, the
        // id is sent as "".
        var product = step.PriceType == ECostType.InAppPurchase ? products.GetProductInfoById(step.InAppId) : null;
        getItemAnalyticsService.SendGetItemAnalyticsEvent(reward, step.PriceType, Placement, product?.ProductId ?? "");
        Send(step.PriceType == ECostType.Ad ? WithVideos(parameters, offer, index) : parameters);
    }

    void Send(Dictionary<string, object?> parameters) => analytics.CustomEvent("offer_flow", parameters);

    Dictionary<string, object?> Flow(string action) => new() { ["offer_id"] = OfferId, ["action"] = action };

    /// <summary>
    /// Pictures and event currencies carry their own id, while lives, coins and hints repeat the
    /// type. For example, 50 coins on the video step at index 2 give qty 50, currency_type
    /// "reward", step_number 3, item_type and item_id "coins".
    /// </summary>
    Dictionary<string, object?> Step(string action, ChainOfferController offer, int index, RewardData reward)
    {
        var (type, id) = reward.RewardType switch
        {
            RewardType.Picture => ("picture", reward.RewardId),
            RewardType.Life => ("life", "life"),
            RewardType.Money => ("coins", "coins"),
            RewardType.Hint => ("hint", "hint"),
            RewardType.EventCurrency or RewardType.TournamentCurrency => ("event_currency", reward.RewardId),
            _ => ("", ""),
        };
        var currency = offer.Steps[index].PriceType switch { ECostType.Free => "free", ECostType.Ad => "reward", ECostType.InAppPurchase => "iap", _ => "" };
        return new(Flow(action)) { ["qty"] = reward.Value, ["currency_type"] = currency, ["step_number"] = index + 1, ["item_type"] = type, ["item_id"] = id };
    }

    /// <summary>
    /// Copies the parameters, so the dictionary passed in stays as it was. The progress is read
    /// from the saved status, so the video must be counted before this is called.
    /// </summary>
    static Dictionary<string, object?> WithVideos(Dictionary<string, object?> parameters, ChainOfferController offer, int index) =>
        new(parameters) { ["step_max_progress"] = offer.Steps[index].AdCount, ["step_progress"] = offer.GetStatus(index).AdWatchedCount };
}
