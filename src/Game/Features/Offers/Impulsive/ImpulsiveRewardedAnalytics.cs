/*
 * Reports the bonuses that a level offers for a video: the request, then the claim. It also sets
 * the bonus on the shared ImpulsiveRewardedAnalyticsProvider, which adds the trigger and the
 * reward type to other events. Both classes name the reward through GetRewardType, so the names
 * agree.
 */
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Hints;

namespace Zarnock.Game.Features.Offers;

public sealed class ImpulsiveRewardedAnalytics(AnalyticsProvider analyticsProvider, ImpulsiveRewardedAnalyticsProvider videoParameters)
{
    public const string Placement = "rv_impulsive_ingame";

    public static string GetRewardType(EImpulsiveRewardedBonusType type) => type switch
    {
        EImpulsiveRewardedBonusType.Hints => "hints",
        EImpulsiveRewardedBonusType.ExtraError => "extra_error",
        EImpulsiveRewardedBonusType.HighlightCells => "highlight_rezezad",
        _ => "",
    };

    /// <summary>
    /// Has to be set before the events that should carry it. It stays until another bonus or null
    /// replaces it.
    /// </summary>
    public void SetDataForRewardedAnalytics(ImpulsiveRewardedBonus? bonus) => videoParameters.Bonus = bonus;

    public void SendRewardedRequestEvent(ImpulsiveRewardedBonus bonus) => analyticsProvider.SendRewardedRequestEvent(
        new Dictionary<string, object?> { ["placement"] = Placement, ["trigger"] = bonus.TriggerName, ["reward_type"] = GetRewardType(bonus.BonusType) });

    /// <summary>Hints are kept; the others are spent as they come.</summary>
    public void SendClaimEvents(ImpulsiveRewardedBonus bonus)
    {
        // A hint bonus with a RewardCount of 2 is reported as 2 hints received and nothing spent.
        // An extra error is reported as 1 received and then 1 spent, so it leaves no balance.
        var (type, isKept) = (GetRewardType(bonus.BonusType), bonus.BonusType == EImpulsiveRewardedBonusType.Hints);
        analyticsProvider.CustomEvent("game_get_item", new()
        {
            ["item_type"] = type, ["item_id"] = isKept ? HintsConstants.ClassicHintName : type, ["qty"] = isKept ? bonus.BonusData.RewardCount : 1,
            ["currency_type"] = "reward", ["placement"] = Placement, ["product_id"] = "", ["trigger"] = bonus.TriggerName,
        });
        if (!isKept) analyticsProvider.SendGameSpendItemEvent(type, type, 1, Placement, bonus.TriggerName);
    }
}

/// <summary>Adds the last offer to what is reported of videos.</summary>
public sealed class ImpulsiveRewardedAnalyticsProvider : ICustomAnalyticsEventParameters
{
    public ImpulsiveRewardedBonus? Bonus { get; set; }

    /// <summary>
    /// The event name is not looked at: while a bonus is set, each event that asks gets the same
    /// two values, and otherwise null.
    /// </summary>
    public Dictionary<string, object>? GetParameters(string analyticsName) =>
        Bonus is null ? null : new() { ["trigger"] = Bonus.TriggerName, ["reward_type"] = ImpulsiveRewardedAnalytics.GetRewardType(Bonus.BonusType) };
}
