using Newtonsoft.Json;
using Zarnock.Game.Levels;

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

    /// <summary>Null where it lacks such a saying: no other stands in for it.</summary>
    public QuoteChoiceLevelData? FindLevel(EQuoteChoiceMood mood, EQuoteChoiceLength length) => Levels.Find(level => (level.Mood, level.Length) == (mood, length));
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
