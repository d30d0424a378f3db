using Newtonsoft.Json;

namespace Zarnock.Game.Rewards;

public sealed class PreLevelBoosterRemoteData
{
    [JsonProperty("is_enabled")] public bool IsEnabled { get; set; }
    /// <summary>Levels of the campaign that must be won.</summary>
    [JsonProperty("level_to_available")] public int LevelToAvailable { get; set; } = 10;
    /// <summary>Who has lost a level so often gets the offer without waiting.</summary>
    [JsonProperty("restart_same_level_in_row")] public int RestartSameLevelInRow { get; set; } = 3;
    [JsonProperty("cooldown_by_usage")] public List<PreLevelBoosterUsageCooldown> UseCooldownList { get; set; } = [];
    /// <summary>How many offers a player refuses in a row until one is free; that one counts among them.</summary>
    [JsonProperty("number_of_rejects_in_row")] public int NumberOfRejectsInRow { get; set; } = 5;
    /// <summary>Nothing is offered before a new level to who has won so many in a row; 0 leaves nobody out.</summary>
    [JsonProperty("wins_without_offer")] public int WinsWithoutOffer { get; set; }
    /// <summary>The pause after any offer, however it was answered.</summary>
    [JsonProperty("rest_minutes")] public int RestMinutes { get; set; }
    [JsonProperty("booster_lists")] public List<PreLevelBoosterListData> BoosterLists { get; set; } = [];
}

public sealed class PreLevelBoosterListData
{
    [JsonProperty("action")] public EPreLevelBoosterGetAction Action { get; set; }
    [JsonProperty("id_list")] public List<string>? IdsList { get; set; }
}
