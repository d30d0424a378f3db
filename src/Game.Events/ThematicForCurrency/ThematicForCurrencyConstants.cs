/*
 * Holds the fixed names that the currency code shares: the wallet's counter id, the event and
 * placement names, and the words under which tokens appear in analytics.
 */
namespace Zarnock.Game.Events.ThematicForCurrency;

public static class ThematicForCurrencyConstants
{
    public static class Ids
    {
        public const string CounterId = "thematic_currency_counter", EventName = "ThematicForCurrency", OfferPurchasePlacement = "ThematicOffer";
    }

    public static class Analytics
    {
        public const string ClaimCurrencyForAdPlacement = "event_gift_cooldown_boost";
        public const string CurrencyRewardType = "event_currency", CurrencyRewardTypeOffer = "event_currency_offer", CurrencyItemId = "candies";
    }
}
