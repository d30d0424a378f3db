/*
 * Carries the network's keys from the settings to those who need them. The providers build the set
 * that ApplovinAdManager fetches at its start and keeps in its Keys property.
 * ApplovinProjectKeysProvider reads that property later, so it lists the units really in use,
 * remote replacements included.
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
        // Fetched first, as these keys are both the whole answer when remote units are off and the
        // fallback for each single unit.
        var keys = await defaultKeysProvider.GetKeysAsync();
        if (!adsConfig.AdUnitIdEnabled || adsConfig.AdUnitIdData is not { } remote) return keys;
        // Makes a copy, so the object held by the config stays as it was. The SDK key is not
        // replaced and comes from the inner provider.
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
        var id = key?.GetKey() ?? "";
        // A refusal is logged and sent to Crashlytics, and its null makes the caller keep the old
        // unit. A unit that the remote data leaves out is reported in the same way.
        if (id != "" && (allowed.Count == 0 || allowed.Contains(id))) return key;
        var message = $" Ad Unit Key Invalid! Key type: [{kind}], key value: [{id}]";
        Log.Error(message);
        ProjectDebug.SendCrashlytics(message);
        return null;
    }
}

/// <summary>What it tells is logged, so of the key only whether there is one.</summary>
sealed class ApplovinProjectKeysProvider(ApplovinAdManager adManager) : IProjectKeysProvider
{
    public void PopulateDictionary(IDictionary<string, string> keysDict)
    {
        // Until the manager has its keys, the dictionary is left untouched.
        if (adManager.Keys is not { } keys)
        {
            Log.Warning("Skipping Applovin Project Keys: not initialized yet");
            return;
        }
        keysDict["Applovin SDK Key"] = keys.MaxSdkKey == "" ? "" : "(set)";
        keysDict["Applovin Banner Ad Unit ID"] = keys.BannerAdUnitId.GetKey();
        keysDict["Applovin Inter Ad Unit ID"] = keys.InterstitialAdUnitId.GetKey();
        keysDict["Applovin Rewarded Ad Unit ID"] = keys.RewardedlAdUnitId.GetKey();
    }
}
