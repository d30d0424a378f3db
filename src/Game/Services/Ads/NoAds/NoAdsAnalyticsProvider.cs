/*
 * Turns the state of the no-ads offer into what analytics receive: screen names, triggers, reasons
 * and purchase parameters. The naming methods only read NoAdsStorage and the completed level
 * count, and the two event methods pass finished values to IAnalytics. Trigger and reason describe
 * the offers made before, so they have to be asked for before the new one is written to storage.
 */
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using static Zarnock.Game.Services.EInterstitialShowPlacement;

namespace Zarnock.Game.Services;

public sealed class NoAdsAnalyticsProvider(IAnalytics analytics, NoAdsStorageModel storageModel, NoAdsProvider noAdsProvider, ICompletedLevelsCountProvider completedLevels)
{
    NoAdsStorage Storage => storageModel.Data;

    public static string GetScreenNameByInterstitialPlacement(EInterstitialShowPlacement placement) => placement switch
    {
        None or NextLevel or SettingsExitLevel or FailExitLevel or StreakTournamentFailExit => "hud",
        SettingsRestartLevel or StreakTournamentRestartSettings => "settings",
        _ => "hud_level",
    };

    /// <summary>
    /// With 12 levels completed and the last popup at 9, a repeat gives "2_auto_3". A first offer
    /// after 4 completed levels and 5 interstitials gives "1_auto_5_5", as it names the level that
    /// comes next.
    /// </summary>
    public string GetTriggerName() => Storage.WasAnyShow
        ? $"2_auto_{completedLevels.GetCompletedLevelsCount() - Storage.LastLevelPopupShowed}"
        : $"1_auto_{completedLevels.GetCompletedLevelsCount() + 1}_{Storage.InterstitialShowCount}";

    public string GetReasonName() => !Storage.WasAnyShow ? "first" : Storage.WasBought ? "rep_expired" : "rep_no_pay";

    /// <summary>
    /// Null when the offer has no popup, so the purchase then carries no extra parameters.
    /// </summary>
    public Dictionary<string, object?>? GetInAppPurchaseParameters() => noAdsProvider.IsEnabledPopups
        ? new() { ["type"] = "no_ads_popup", ["offers"] = noAdsProvider.IsInfinityNoAds ? "timeless" : $"{noAdsProvider.DisableAdsDays}_days" }
        : null;

    /// <param name="reason">Only a popup that comes by itself has one.</param>
    public void SenOfferShowPopupEvent(string screenName, string trigger, string? reason = null)
    {
        var parameters = new Dictionary<string, object?>
        {
            ["popup_name"] = "no_ads_popup", ["type"] = "no ads", ["screen_name"] = screenName, ["trigger"] = trigger, ["offers"] = noAdsProvider.GetProductId(),
        };
        if (reason is not null) parameters["reason"] = reason;
        analytics.CustomEvent("offer_show_popup", parameters);
    }

    public void SendOfferPushEvent(string screenName) => analytics.CustomEvent("no_ads_push", new() { ["screen_name"] = screenName });
}
