/*
 * Holds one bundle as Newtonsoft.Json reads it; a key that the text leaves out keeps the default
 * given here. The two questions about languages look only at the variants of the first level, so
 * the order of Levels decides their answer.
 */
using Newtonsoft.Json;
using Zarnock.Engine.Platform;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Levels;

/// <summary>A part of the main catalogue of levels.</summary>
public sealed class RemoteLevelsBundle
{
    /// <summary>
    /// Becomes the key in RemoteLevelsBundleProvider, whose Init throws on a second bundle with the
    /// same id. Two entries without an id both take the default and collide there.
    /// </summary>
    [JsonProperty("id")] public string BundleId { get; set; } = LevelsData.DefaultLevelsBundle;
    [JsonProperty("names")] public List<TranslateVariant> BundleNames { get; set; } = [];
    [JsonProperty("icon")] public string BundleIcon { get; set; } = "";
    [JsonProperty("is_tutor")] public bool IsTutorialBundle { get; set; }
    [JsonProperty("part")] public int BundlePart { get; set; } = -1;
    [JsonProperty("event")] public bool IsEvent { get; set; }
    [JsonProperty("unlock_level")] public int LevelToUnlock { get; set; }
    [JsonProperty("cost")] public CostData CostData { get; set; } = new();
    [JsonProperty("cipher_id")] public string ChipherId { get; set; } = "default_cipher";
    [JsonProperty("old_bundle_id")] public string OldBundleId { get; set; } = "";
    [JsonProperty("support_language")] public List<SystemLanguage> SupportLanguage { get; set; } = [];
    [JsonProperty("levels_list")] public List<LevelData> Levels { get; set; } = [];

    // The first level stands for all.

    public bool IsBundleOnlyEnglish() => Levels is not [var first, ..] || first.LevelVariant.TrueForAll(variant => variant.KeyboardLanguage == SystemLanguage.English);
    /// <summary>
    /// An empty bundle gives false here for every language, English included, though
    /// IsBundleOnlyEnglish gives true for it.
    /// </summary>
    public bool IsBundleContainsLanguage(SystemLanguage language) => Levels is [var first, ..] && first.LevelVariant.Exists(variant => variant.KeyboardLanguage == language);
}
