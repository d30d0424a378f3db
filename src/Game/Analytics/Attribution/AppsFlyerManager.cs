/*
 * Starts the attribution SDK and makes one task out of two possible answers, a deep link and the
 * SDK's own conversion data. InitializeAsync hooks up the handlers and starts the SDK; Receive and
 * OnDeepLink then race to complete m_conversionData, and the first one wins. LogAdRevenue reports
 * income under the mediation network that OnAdInitedSignal stored, which is Unknown until that
 * signal has come.
 */
using System.Globalization;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Services;
using Data = System.Collections.Generic.IReadOnlyDictionary<string, object?>;

namespace Zarnock.Game.Analytics;

/// <summary>Starts the attribution, and tells it what advertisements bring in.</summary>
sealed class AppsFlyerManager(IAppsFlyerSdk sdk, AppsFlyerConfig config, SignalBus signalBus) : IAdRevenueLogger
{
    static readonly string[] s_linkKeys = [ConversionData.MediaSourceKey, ConversionData.CampaignKey, ConversionData.DeepLinkValueKey];

    readonly CategoryLogger m_logger = MetaLogger.Get(LogCategories.Appsflyer);
    /// <summary>
    /// Completed through TrySetResult alone, so the later of the two answers is dropped without an
    /// exception.
    /// </summary>
    readonly TaskCompletionSource<Data> m_conversionData = new();
    MediationNetwork m_mediationNetwork;

    /// <summary>What brought the player: a link, or what the service knows, whichever comes first.</summary>
    public Task<Data> InitializeAsync()
    {
        // Both handlers are attached before Start, so a link that is found while the SDK starts
        // isn't missed.
        signalBus.Subscribe<AdsInitedSignal>(OnAdInitedSignal);
        sdk.DeepLinkFound += OnDeepLink;
        // Not awaited, because the SDK may never answer; the caller has to limit its own wait.
        Receive(sdk.Start(config.Key.GetKey(), config.AppId.GetKey(), config.IsDebugging)).Forget();
        m_logger.Log("AppsFlyer.startSDK");
        return m_conversionData.Task;
    }

    public void LogAdRevenue(string monetizationNetworkName, double revenue, string currency, Dictionary<string, object?>? additionalParams)
    {
        // The SDK takes only texts. The invariant culture keeps 0.5 from becoming "0,5" on some
        // devices, and null becomes an empty text.
        var texts = (additionalParams ?? []).ToDictionary(entry => entry.Key, entry => Convert.ToString(entry.Value, CultureInfo.InvariantCulture) ?? "");
        m_logger.Log($"LogAdRevenue, params: [monetization: {monetizationNetworkName}, mediation: {m_mediationNetwork}, currency: {currency}, "
            + $"revenue: {revenue}, customParams: {string.Concat(texts.Select(entry => $"{entry.Key}: {entry.Value}, "))}]");
        sdk.LogAdRevenue(new(monetizationNetworkName, m_mediationNetwork, currency, revenue), texts);
    }

    async Task Receive(Task<Data> answer)
    {
        try
        {
            m_conversionData.TrySetResult(await answer);
        }
        catch (Exception e)
        {
            m_logger.LogWarning($"Appsflyer onConversionDataFail, error: {e.Message}");
            // A failure ends as empty data, so the waiting caller goes on at once instead of
            // running into its timeout.
            m_conversionData.TrySetResult(new Dictionary<string, object?>());
        }
    }

    void OnDeepLink(Data parameters)
    {
        foreach (var (name, value) in parameters) m_logger.Log($"DeepLink param name: {name}, value: {value}");
        // Only the three link keys are passed on; one that the link lacks is still present, with
        // null as its value.
        m_conversionData.TrySetResult(s_linkKeys.ToDictionary(key => key, key => parameters.GetValueOrDefault(key)));
    }

    void OnAdInitedSignal(AdsInitedSignal signal) => m_mediationNetwork = signal.AdName switch
    {
        "Applovin" => MediationNetwork.Applovin,
        "LevelPlay" => MediationNetwork.LevelPlay,
        _ => throw new ArgumentException($"Could not resolve mediation network name from value '{signal.AdName}'", nameof(signal)),
    };
}
