/*
 * Fills a dictionary with the units that ApplovinAdManager has in use, or only logs a warning
 * while the manager's Keys is still null.
 */
using Zarnock.Engine;

namespace Zarnock.Game.Services;

/// <summary>What it tells is logged, so of the key only whether there is one.</summary>
sealed class ApplovinProjectKeysProvider(ApplovinAdManager adManager) : IProjectKeysProvider
{
    public void PopulateDictionary(IDictionary<string, string> keysDict)
    {
        if (adManager.Keys is not { } keys)
        {
            Log.Warning("Skipping Applovin Project Keys: not initialized yet");
            return;
        }
        // Setting by index replaces an entry of the same name, so a repeated call does not throw.
        keysDict["Applovin SDK Key"] = keys.MaxSdkKey == "" ? "" : "(set)";
        keysDict["Applovin Banner Ad Unit ID"] = keys.BannerAdUnitId.GetKey();
        keysDict["Applovin Inter Ad Unit ID"] = keys.InterstitialAdUnitId.GetKey();
        keysDict["Applovin Rewarded Ad Unit ID"] = keys.RewardedlAdUnitId.GetKey();
    }
}
