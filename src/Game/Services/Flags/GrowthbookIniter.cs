/*
 * Brings the feature definitions and the player's attributes into the client, then has the mapper
 * fill the loaded settings from it. GrowthbookWaiter calls Init, which gets the definitions,
 * prepares the client and only then evaluates the flags, since the mapper's answers depend on what
 * the client holds. Groups that the client reports go out through OnGroupAssigned as a signal and
 * an analytics event. Update repeats the attributes and the mapping for one config, and relies on
 * the definitions that Init left in the client.
 */
using System.Globalization;
using System.Text;
using System.Text.Json.Nodes;
using Zarnock.Engine.Composition;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>The player came into a group of an experiment.</summary>
public sealed record GrowthbookGroupAssignedSignal(string SegmentName, string TestName, int SegmentId);

/// <summary>Gives the client its definitions and the player's attributes, and lets its values into all settings.</summary>
class GrowthbookIniter
{
    /// <summary>The runtime variable that tells whether this run has the newest definitions.</summary>
    public const string HasActualFeaturesKey = "GrowthbookHasActualFeatures";

    /// <summary>Characters after which the log begins a new page.</summary>
    const int PageLength = 900;

    [Inject] readonly RuntimeVars m_runtimeVars = null!;
    [Inject] readonly IAnalytics m_analytics = null!;
    [Inject] readonly FeatureClient m_client = null!;
    [Inject] readonly IGrowthbookAttributesProvider m_attributesProvider = null!;
    [Inject] readonly IRemoteConfigsMapper m_mapper = null!;
    [Inject] readonly SignalBus m_signalBus = null!;
    [Inject] readonly GrowthbookFeaturesProvider m_featuresProvider = null!;

    protected CategoryLogger Logger { get; } = MetaLogger.Get(LogCategories.Growthbook);

    /// <summary>
    /// Returns false when no definitions came or when preparing or filling threw, which is logged
    /// here. Settings filled before such an exception keep their new values. Cancellation and
    /// exceptions from GetFeatures go on to the caller.
    /// </summary>
    public async Task<bool> Init(string url, CancellationToken token)
    {
        var (result, isActual) = await GetFeatures(url, token);
        // GetFeatures may come back normally although the token was cancelled, so this check keeps
        // a cancelled start from touching the runtime variable or the client.
        token.ThrowIfCancellationRequested();
        // Set even when there is no result, so the variable has a value after a failed load too.
        m_runtimeVars.Set(HasActualFeaturesKey, isActual);
        if (result is null) return false;
        try
        {
            PrepareGrowthbook(result);
            ParseRemoteConfigs();
            return true;
        }
        catch (Exception e)
        {
            Logger.LogException(e);
            return false;
        }
    }

    /// <summary>Asks the flags again for settings that depend on what the player has done since the start.</summary>
    public void Update(RemoteConfig config)
    {
        // The attributes must be renewed before the mapper runs, or the flags would be judged by
        // the player's earlier state.
        m_client.Attributes = ToJson(m_attributesProvider.GetAttributes(), text => text);
        m_mapper.SetRemoteConfigsValue(config);
    }

    /// <summary>
    /// Init itself can't be overridden; this is the step by which a derived class can take its
    /// definitions from elsewhere.
    /// </summary>
    protected virtual Task<(FeaturesResult? Result, bool IsActual)> GetFeatures(string url, CancellationToken token) => m_featuresProvider.GetFeatures(url, token);

    void PrepareGrowthbook(FeaturesResult result)
    {
        var attributes = m_attributesProvider.GetAttributes();
        LogAttributes(attributes);
        // A result without definitions still leaves the client with this one feature instead of
        // null.
        m_client.Features = result.Features ?? new() { ["default_resources_set"] = new(1, []) };
        m_client.Attributes = ToJson(attributes, text => text);
        // Set before ParseRemoteConfigs, because groups are assigned while flags are evaluated and
        // would otherwise pass unnoticed.
        m_client.TrackingCallback = OnGroupAssigned;
        m_analytics.CustomEvent("growthbook_sdk_attributes_status", new() { ["attributes"] = ToJson(attributes, Normalize).ToJsonString() },
            AnalyticsType.RudderStack, trackDefaultParams: false);

        // Gives numeric texts one spelling for analytics: "007" becomes "7" and "+5" becomes "5",
        // while "1,5" is no number under these rules and stays. The client gets the texts
        // unchanged.
        static string Normalize(string text) =>
            decimal.TryParse(text, NumberStyles.AllowLeadingSign | NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out var number)
                ? number.ToString(CultureInfo.InvariantCulture)
                : text;
    }

    void ParseRemoteConfigs()
    {
        // The loop runs over a copy, so a config that joins or leaves Loaded during the mapping
        // doesn't disturb it.
        foreach (var config in RemoteConfig.Loaded.ToArray()) m_mapper.SetRemoteConfigsValue(config);
    }

    void OnGroupAssigned(Experiment experiment, ExperimentResult result)
    {
        // With the names "control" and "blue", variation 1 gives "blue"; variation 2, or an empty
        // name, ends here with neither signal nor event.
        if (experiment.Names.ElementAtOrDefault(result.VariationId) is not { Length: > 0 } name) return;
        m_signalBus.Fire(new GrowthbookGroupAssignedSignal(name, experiment.Key, result.VariationId));
        m_analytics.CustomEvent("ab_segment", new() { ["segment_name"] = name, ["test_name"] = experiment.Key, ["segment_id"] = result.VariationId },
            trackDefaultParams: false);
    }

    void LogAttributes(Dictionary<string, object?> attributes)
    {
        if (!Logger.IsEnabled(LogLevel.Info)) return;
        var (page, number) = (new StringBuilder(), 0);
        foreach (var (index, (name, value)) in attributes.Index())
        {
            if (page.Length == 0) page.Append($"Growthbook attributes ({++number}):");
            page.Append($"\n{name}: {value}");
            // The length is checked after a whole attribute, so a page may run over the limit: at
            // 890 characters a line of 40 makes 930, and the page is logged. The last attribute
            // sends off whatever is left.
            if (page.Length < PageLength && index < attributes.Count - 1) continue;
            Logger.Log(page.ToString());
            page.Clear();
        }
    }

    /// <summary>
    /// Numbers and flags keep their JSON type and null stays null; other values become text, passed
    /// through write. The cast in the last arm gives the switch its common type.
    /// </summary>
    static JsonObject ToJson(Dictionary<string, object?> attributes, Func<string, string> write) =>
        new(attributes.Select(attribute => KeyValuePair.Create(attribute.Key, attribute.Value switch
        {
            null => null,
            bool flag => flag,
            int number => number,
            long number => number,
            float number => number,
            double number => number,
            var other => (JsonNode?)write($"{other}"),
        })));
}
