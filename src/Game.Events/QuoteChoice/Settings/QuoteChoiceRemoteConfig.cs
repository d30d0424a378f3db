/*
 * Declares the event's remote settings, each field tied by its attribute to a key and to the type
 * its JSON is read as. The rules, the loader's addresses and the forced finish start as objects
 * with their own defaults, so there is something to read before any value arrives.
 */
using Newtonsoft.Json;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.QuoteChoice;

public sealed class QuoteChoiceRemoteConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("quote_choice_remote_data", typeof(QuoteChoiceRemoteData))]
    public QuoteChoiceRemoteData QuoteChoiceRemoteData = new();

    [RemoteJSONFieldGrowthbook("quote_choice_loader_data", typeof(QuoteChoiceLoaderData))]
    public QuoteChoiceLoaderData LoaderData = new();

    [RemoteJSONFieldGrowthbook("quote_choice_force_finish_data", typeof(QuoteChoiceForceFinishEventData))]
    public QuoteChoiceForceFinishEventData ForceFinishEventData = new();

    /// <summary>
    /// Unlike its neighbours this starts as null, so a reader has to cope with its absence.
    /// </summary>
    [RemoteJSONFieldGrowthbook("quote_choice_interstitial_cooldown_data", typeof(CustomModeInterstitialCooldownData))]
    public CustomModeInterstitialCooldownData? InterstitialCooldownData;
}

public sealed class QuoteChoiceLoaderData
{
    [JsonProperty("levels_url")] public string LevelsUrl { get; set; } = "";
    [JsonProperty("catalog_id")] public string CatalogId { get; set; } = "";
    [JsonProperty("catalog_label")] public string CatalogLabel { get; set; } = "";
}

/// <summary>Ends the event for those who are in it: with its last panel, or without a word.</summary>
public sealed class QuoteChoiceForceFinishEventData
{
    /// <summary>
    /// Both flags are false where the JSON leaves them out.
    /// </summary>
    [JsonProperty("force_finish")] public bool ForceFinish { get; set; }
    [JsonProperty("quiet_finish")] public bool QuietFinish { get; set; }
}
