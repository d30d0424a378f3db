/*
 * Settles which units the network will be asked for. ApplovinAdManager awaits GetKeysAsync at its
 * start; the default provider answers with the config's keys, and the decorator lays the remote
 * units over them one at a time. A unit that Check refuses leaves the one beneath it in place.
 */
using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

public interface IApplovinKeysProvider
{
    Task<ApplovinAdUnitKeys> GetKeysAsync();
}

sealed class DefaultApplovinKeysProvider(ApplovinAdConfig config) : IApplovinKeysProvider
{
    public Task<ApplovinAdUnitKeys> GetKeysAsync() => Task.FromResult(config.Keys);
}

/// <summary>Lets remote settings name other units, each of them only if it is one that the shipped settings allow.</summary>
sealed class ApplovinKeysProviderDecorator(IApplovinKeysProvider defaultKeysProvider, AdsConfig adsConfig) : IApplovinKeysProvider
{
    public async Task<ApplovinAdUnitKeys> GetKeysAsync()
    {
        var keys = await defaultKeysProvider.GetKeysAsync();
        // Without both the switch and the data, the inner provider's keys go back unchanged and
        // nothing is logged.
        if (!adsConfig.AdUnitIdEnabled || adsConfig.AdUnitIdData is not { } remote) return keys;
        return keys with
        {
            BannerAdUnitId = Check(remote.BannerAdUnitId, adsConfig.AdUnitBannerKeys, "banner") ?? keys.BannerAdUnitId,
            InterstitialAdUnitId = Check(remote.InterstitialAdUnitId, adsConfig.AdUnitInterstitialKeys, "inter") ?? keys.InterstitialAdUnitId,
            RewardedlAdUnitId = Check(remote.RewardedlAdUnitId, adsConfig.AdUnitRewardedKeys, "rw") ?? keys.RewardedlAdUnitId,
            AppOpenAdsId = Check(remote.AppOpenAdsId, adsConfig.AdUnitOpenAppKeys, "open app") ?? keys.AppOpenAdsId,
        };
    }

    /// <param name="allowed">Empty for any.</param>
    static CrossPlatformKey? Check(CrossPlatformKey? key, List<string> allowed, string kind)
    {
        // If a and b are allowed, c is refused; if the list is empty, c passes. An empty id is
        // refused in both cases.
        var id = key?.GetKey() ?? "";
        if (id != "" && (allowed.Count == 0 || allowed.Contains(id))) return key;
        var message = $" Ad Unit Key Invalid! Key type: [{kind}], key value: [{id}]";
        Log.Error(message);
        ProjectDebug.SendCrashlytics(message);
        return null;
    }
}
