/*
 * Holds one level in several languages and looks up the variant for the current localization
 * language anew at each call, so a change of language needs no reload.
 */
using Newtonsoft.Json;
using Zarnock.Engine.Platform;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Levels;

/// <summary>A level with a variant for each language.</summary>
public sealed class LevelData : BaseLevelData
{
    [JsonProperty("id")] public string Id { get; set; } = "";
    [JsonProperty("analytics_id")] public string AnalyticsId { get; set; } = "";
    [JsonProperty("level_variant")] public List<LevelVariant> LevelVariant { get; set; } = [];

    public override string GetLevelId() => Id;
    public override string GetAnalyticsLevelId() => string.IsNullOrEmpty(AnalyticsId) ? Id : AnalyticsId;

    /// <summary>
    /// Null when the list has neither the current language nor English: LevelsJson refuses an empty
    /// list, but not one that lacks both.
    /// </summary>
    public override LevelVariant? GetCurrentLevelVariant() =>
        Find(LanguageUtils.GetCurrentSystemLanguageFromLocalizationLanguage()) ?? Find(SystemLanguage.English);

    LevelVariant? Find(SystemLanguage language) => LevelVariant.Find(variant => variant.KeyboardLanguage == language);
}
