/*
 * Downloads the production definitions and, if another url was chosen, those too, and has
 * GrowthbookMerger make one text of both. Each download goes through GetUrlValue, which keeps the
 * last text that arrived in the preferences and falls back on it.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Lays the definitions of a development environment over those of the players. Without a network the last ones of both serve.</summary>
sealed class GrowthbookLoaderDebug(GrowthbookConfig config, GameTime time) : GrowthbookLoader(config, time)
{
    const string ProdCacheKey = "GrowthbookProdUrlCache", DevCacheKey = "GrowthbookDevUrlCache";

    public override async Task<string?> LoadFeatures(string url, CancellationToken token)
    {
        var productionUrl = Config.ConnectionUrlProd.Url;
        if (url == "" || productionUrl == "") return await base.LoadFeatures("", token);
        var production = await GetUrlValue(productionUrl, ProdCacheKey, token);
        // If production has keys a and b and the chosen url has b and c, the result has a from
        // production, and b and c from the chosen url.
        return url == productionUrl ? production : GrowthbookMerger.Merge(production, await GetUrlValue(url, DevCacheKey, token));
    }

    async Task<string> GetUrlValue(string url, string savedKey, CancellationToken token)
    {
        if (!NetworkExtension.CheckInternetConnection()) return Preferences.GetString(savedKey);
        Logger.Log($"Load Growthbook in debug mode from url: {url}");
        if (await base.LoadFeatures(url, token) is { Length: > 0 } text)
        {
            // Only a text that isn't empty is kept, so a failed download leaves the earlier one in
            // place.
            Preferences.SetString(savedKey, text);
            return text;
        }
        Logger.Log($"Load Growthbook in debug mode from url fail, url: {url}");
        Logger.Log("Growthbook using debug cache from previous run");
        return Preferences.GetString(savedKey);
    }
}
