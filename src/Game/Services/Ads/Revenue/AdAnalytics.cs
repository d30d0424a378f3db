/*
 * Turns ad data into analytics events. Load requests, loads and banner load failures pass through
 * SendToggleable, which asks the filter about the finished event name and adds the online flag.
 * The other events skip the filter, going through SendPlain or straight to the analytics. Nothing
 * is kept between calls, so each event is built wholly from its arguments and the current
 * configuration.
 */
using System.Globalization;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Zarnock.Game.Services;

/// <summary>Reports what the mediation service tells of single advertisements.</summary>
sealed class AdAnalytics(IAnalytics analytics, AbstractAdConfig config, AnalyticsEventFilterConfig filter, IConnectionStatus connectionStatus)
{
    public void SendLoadRequest(AdFormat format, string adUnitId) => SendToggleable(format, "load_request", new() { ["ad_unit_id"] = adUnitId });

    public void SendLoaded(AdInfo ad) => SendToggleable(ad.Format, "loaded", new()
    {
        ["ad_unit_id"] = ad.AdUnitIdentifier, ["placement"] = ad.Placement, ["revenue"] = ad.RoundRevenue(5), ["network_name"] = ad.NetworkName,
        ["network_placement"] = ad.NetworkPlacement, ["revenue_precision"] = ad.RevenuePrecision, ["waterfall_info"] = ad.WaterfallInfo, ["latency"] = ad.LatencyMillis,
    });

    /// <summary>
    /// Banner failures are filtered and carry the error messages; rewarded and interstitial
    /// failures are sent unfiltered, under other keys and with the codes as text. Any other format
    /// reports nothing.
    /// </summary>
    public void SendLoadFailed(AdInfo ad, AdErrorInfo error)
    {
        var parameters = new Parameters { ["latency"] = error.LatencyMillis };
        if (ad.Format == AdFormat.Banner)
        {
            // Without a placement the key is left out rather than sent empty.
            if (ad.Placement != "") parameters["placement"] = ad.Placement;
            SendToggleable(ad.Format, "load_fail", new(parameters)
            {
                ["ad_unit_id"] = ad.AdUnitIdentifier, ["error_code"] = error.Code, ["error_message"] = error.Message,
                ["error_mediatedNetworkErrorCode"] = error.MediatedNetworkErrorCode, ["error_mediatedNetworkErrorMessage"] = error.MediatedNetworkErrorMessage,
            });
        }
        else if (ad.Format is AdFormat.Rewarded or AdFormat.Interstitial)
        {
            (parameters["errorCode"], parameters["networkErrorCode"]) = (error.Code.ToString(), error.MediatedNetworkErrorCode.ToString(CultureInfo.InvariantCulture));
            if (ad.Format == AdFormat.Rewarded) parameters["is_dynamic_selection"] = config.EnableShowInterInsteadReward;
            analytics.CustomEvent(NameOf(ad.Format, "load_fail"), parameters);
        }
    }

    public void SendAppOpen(string step, AdInfo ad) => SendPlain($"ad_appopen_{step}", new() { ["placement"] = "app_open", ["network_name"] = ad.NetworkName });

    public void SendClick(AdInfo ad) => SendPlain("ad_impression_click_max", new(Describe(ad)) { ["waterfall_info"] = ad.WaterfallInfo });

    public void SendReview(AdInfo ad, string reviewId) => SendPlain("ad_review_max",
        new(Describe(ad)) { ["waterfall_info"] = ad.WaterfallInfo, ["creative_adreview_id"] = reviewId, ["ad_unit_adreview_id"] = ad.AdUnitIdentifier });

    /// <param name="countsAs">An interstitial may have stood in for a video.</param>
    public void SendImpression(AdInfo ad, AdFormat countsAs)
    {
        // Shared by both Firebase events. The first one copies it before adding its own keys, so
        // "max_ad_impression" still carries just value and currency.
        var value = new Parameters { ["value"] = ad.RoundRevenue(8), ["currency"] = "USD" };
        SendPlain("ad_impression",
            new(value) { ["ad_platform"] = "AppLovin", ["ad_source"] = ad.NetworkName, ["ad_unit_name"] = ad.AdUnitIdentifier, ["ad_format"] = ad.AdFormat },
            AnalyticsType.Firebase);

        var shown = Describe(ad);
        // An interstitial that stood in for a video gets dynamic_format 1 and goes out as
        // "ad_impression_rv_show_max", while its ad_format still tells what was really shown.
        if (countsAs == AdFormat.Rewarded)
            (shown["is_dynamic_selection"], shown["dynamic_format"]) = (config.EnableShowInterInsteadReward, ad.Format == AdFormat.Interstitial ? 1 : 0);
        var type = countsAs == AdFormat.Rewarded ? "rv" : ad.AdFormat.ToLowerInvariant();
        analytics.CustomEvent($"ad_impression_{type}_show_max", shown);
        SendPlain("max_ad_impression", value, AnalyticsType.Firebase);
    }

    /// <summary>
    /// Builds a new dictionary on each call, so callers may add keys to the result.
    /// </summary>
    static Parameters Describe(AdInfo ad) => new()
    {
        ["placement"] = ad.Placement, ["revenue"] = ad.RoundRevenue(8), ["creative_id"] = ad.CreativeIdentifier, ["network_name"] = ad.NetworkName,
        ["network_placement"] = ad.NetworkPlacement, ["ad_unit_id"] = ad.AdUnitIdentifier, ["ad_format"] = ad.AdFormat, ["revenue_precision"] = ad.RevenuePrecision,
    };

    /// <summary>
    /// Rewarded and "loaded" give "ad_rewarded_loaded". The filter's overrides are matched against
    /// this name, so a change here also changes which overrides apply.
    /// </summary>
    static string NameOf(AdFormat format, string step) => $"ad_{format.ToString().ToLowerInvariant()}_{step}";

    void SendToggleable(AdFormat format, string step, Parameters parameters)
    {
        var name = NameOf(format, step);
        // The parameters are copied and the connection is read only for events that pass the
        // filter.
        if (filter.IsWanted(name)) SendPlain(name, new(parameters) { ["is_online_session"] = connectionStatus.IsConnectionEnabled }, AnalyticsType.RudderStack);
    }

    void SendPlain(string name, Parameters parameters, AnalyticsType senders = AnalyticsType.Default) =>
        analytics.CustomEvent(name, parameters, senders, trackDefaultParams: false);
}
