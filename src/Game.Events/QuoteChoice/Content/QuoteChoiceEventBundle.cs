using Newtonsoft.Json;
using Zarnock.Game.Levels;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>A theme and its sayings. It should have one for every pair of its moods and lengths.</summary>
public sealed class QuoteChoiceEventBundle
{
    [JsonProperty("id")] public string BundleId { get; set; } = "";
    [JsonProperty("theme_name")] public string ThemeName { get; set; } = "";
    [JsonProperty("theme_description")] public string ThemeDescription { get; set; } = "";

    /// <summary>The name of its picture in the event's atlas.</summary>
    [JsonProperty("icon")] public string ThemeIcon { get; set; } = "";
    [JsonProperty("levels_list")] public List<QuoteChoiceLevelData> Levels { get; set; } = [];

    public List<EQuoteChoiceMood> GetAllMoods() => [.. Levels.Select(level => level.Mood).Distinct()];
    public List<EQuoteChoiceLength> GetAllLengths() => [.. Levels.Select(level => level.Length).Distinct()];
}

public sealed class QuoteChoiceLevelData : BaseLevelData
{
    [JsonProperty("level_variant")] public LevelVariant LevelVariant { get; set; } = new();
    [JsonProperty("mood")] public EQuoteChoiceMood Mood { get; set; }
    [JsonProperty("length")] public EQuoteChoiceLength Length { get; set; }

    public override string GetLevelId() => LevelVariant.Id;
    public override string GetAnalyticsLevelId() => LevelVariant.AnalyticsId is { Length: > 0 } id ? id : GetLevelId();
    public override LevelVariant GetCurrentLevelVariant() => LevelVariant;
}

/// <summary>The themes of the running event; none until they are loaded.</summary>
public sealed class QuoteChoiceEventBundleProvider
{
    List<QuoteChoiceEventBundle> m_currentEventBundles = [];

    public void SetCurrentBundles(List<QuoteChoiceEventBundle> bundles) => m_currentEventBundles = bundles;
    public IReadOnlyList<QuoteChoiceEventBundle> GetAllBundles() => m_currentEventBundles;
    public int GetAllLevelsCount() => m_currentEventBundles.Sum(bundle => bundle.Levels.Count);
    public QuoteChoiceEventBundle? GetBundle(string bundleId) => m_currentEventBundles.Find(bundle => bundle.BundleId == bundleId);
    public bool HasBundle(string bundleId) => GetBundle(bundleId) is not null;

    /// <summary>Without themes, all that there are.</summary>
    public List<EQuoteChoiceMood> GetAvailableMoods() => m_currentEventBundles is []
        ? [.. Enum.GetValues<EQuoteChoiceMood>().Where(mood => mood != EQuoteChoiceMood.None)]
        : [.. m_currentEventBundles.SelectMany(bundle => bundle.GetAllMoods()).Distinct()];

    public List<EQuoteChoiceLength> GetAvailableLength() => m_currentEventBundles is []
        ? [.. Enum.GetValues<EQuoteChoiceLength>().Where(length => length != EQuoteChoiceLength.None)]
        : [.. m_currentEventBundles.SelectMany(bundle => bundle.GetAllLengths()).Distinct()];
}
