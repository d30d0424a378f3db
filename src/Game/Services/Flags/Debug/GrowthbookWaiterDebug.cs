using System.Text.Json.Nodes;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

/// <summary>Asks the tester once which definitions the game is to use.</summary>
sealed class GrowthbookWaiterDebug(UIManager uiManager) : GrowthbookWaiter
{
    public const string SavedUrlKey = "GrowthbookSavedURL";

    protected override async Task<string> ChooseUrl(CancellationToken token)
    {
        if (Preferences.Has(SavedUrlKey)) return Preferences.GetString(SavedUrlKey);
        var data = new GrowthbookDebugPanelData { UrlProd = Config.ConnectionUrlProd, UrlsDev = Config.ConnectionsUrlDev };
        await uiManager.AskAtStart<GrowthbookDebugPopup>(data, token);
        Preferences.SetString(SavedUrlKey, data.SelectedUrl);
        return data.SelectedUrl;
    }

    protected override void ReportFailure() => MetaLogger.Get(LogCategories.Growthbook).LogError("Growthbook initialization error!");
}

/// <summary>A tester must see what the server says now: neither kept versions nor the game's own definitions step in.</summary>
sealed class GrowthbookIniterDebug : GrowthbookIniter
{
    [Inject] readonly GrowthbookLoader m_loader = null!;
    [Inject] readonly GrowthbookDeserializer m_deserializer = null!;

    protected override async Task<(FeaturesResult? Result, bool IsActual)> GetFeatures(string url, CancellationToken token)
    {
        Logger.Log($"Load Growthbook from url {url}");
        return await m_loader.LoadFeatures(url, token) is { Length: > 0 } text ? (m_deserializer.DeserializeFeatures(text), true) : (null, false);
    }
}

/// <summary>Lays the definitions of a development environment over those of the players. Without a network the last ones of both serve.</summary>
sealed class GrowthbookLoaderDebug(GrowthbookConfig config, GameTime time) : GrowthbookLoader(config, time)
{
    const string ProdCacheKey = "GrowthbookProdUrlCache", DevCacheKey = "GrowthbookDevUrlCache";

    public override async Task<string?> LoadFeatures(string url, CancellationToken token)
    {
        var productionUrl = Config.ConnectionUrlProd.Url;
        if (url == "" || productionUrl == "") return await base.LoadFeatures("", token);
        var production = await GetUrlValue(productionUrl, ProdCacheKey, token);
        return url == productionUrl ? production : GrowthbookMerger.Merge(production, await GetUrlValue(url, DevCacheKey, token));
    }

    async Task<string> GetUrlValue(string url, string savedKey, CancellationToken token)
    {
        if (!NetworkExtension.CheckInternetConnection()) return Preferences.GetString(savedKey);
        Logger.Log($"Load Growthbook in debug mode from url: {url}");
        if (await base.LoadFeatures(url, token) is { Length: > 0 } text)
        {
            Preferences.SetString(savedKey, text);
            return text;
        }
        Logger.Log($"Load Growthbook in debug mode from url fail, url: {url}");
        Logger.Log("Growthbook using debug cache from previous run");
        return Preferences.GetString(savedKey);
    }
}

static class GrowthbookMerger
{
    /// <summary>The development's definitions, and those of production for the keys that it lacks. Nothing without production.</summary>
    public static string Merge(string production, string dev)
    {
        if (production == "" || dev == "" || dev == production) return production;
        var merged = JsonNode.Parse(dev)!;
        var features = (merged["features"] ??= new JsonObject()).AsObject();
        foreach (var (key, feature) in JsonNode.Parse(production)!["features"]?.AsObject() ?? []) features.TryAdd(key, feature?.DeepClone());
        return merged.ToJsonString();
    }
}
