using Newtonsoft.Json;

namespace Zarnock.Game.Levels;

/// <summary>A level that exists in one language only: bundles of the endless campaign are made for each language.</summary>
public sealed class EndlessLevelData : BaseLevelData
{
    [JsonProperty("level_variant")] public LevelVariant LevelVariant { get; set; } = new();

    public override string GetLevelId() => LevelVariant.Id;
    public override string GetAnalyticsLevelId() => string.IsNullOrEmpty(LevelVariant.AnalyticsId) ? LevelVariant.Id : LevelVariant.AnalyticsId;
    public override LevelVariant GetCurrentLevelVariant() => LevelVariant;
}
