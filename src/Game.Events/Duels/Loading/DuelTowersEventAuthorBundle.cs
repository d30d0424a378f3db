using Newtonsoft.Json;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Events.Duels;

/// <summary>A tower: one opponent, and a level on each floor.</summary>
public sealed class DuelTowersEventAuthorBundle
{
    [JsonProperty("id")] public string BundleId { get; set; } = "";
    [JsonProperty("author_name")] public string AuthorNameKey { get; set; } = "";
    [JsonProperty("icon")] public string BundleIcon { get; set; } = "";
    [JsonProperty("difficulty")] public string DifficultyKey { get; set; } = "";

    /// <summary>Floor by floor; the last holds for all above.</summary>
    [JsonProperty("bot_difficulty")] public List<int> BotDifficulty { get; set; } = [];

    [JsonProperty("levels_list")] public List<LevelData> Levels { get; set; } = [];

    public int GetBotDifficulty(int levelIndex) => BotDifficulty.ElementAtOrDefault(Math.Min(levelIndex, BotDifficulty.Count - 1));
}
