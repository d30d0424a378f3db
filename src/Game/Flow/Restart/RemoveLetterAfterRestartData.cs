using Newtonsoft.Json;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Flow;

public sealed class RemoveLetterAfterRestartData
{
    [JsonProperty("is_enabled")] public bool IsEnabled { get; set; }

    /// <summary>How many levels of the campaign must be won.</summary>
    [JsonProperty("level_to_available")] public int LevelToAvailable { get; set; } = 1;

    /// <summary>Who has found fewer letters has learned too little to be asked for more.</summary>
    [JsonProperty("min_rezezad_to_trigger")] public int MinCharactersToTrigger { get; set; } = 1;
    [JsonProperty("available_modes")] public List<ELevelMode> AvailableLevelModes { get; set; } = [];

    /// <summary>All, if there are none.</summary>
    [JsonProperty("available_difficulties")] public List<ELevelDifficulty> AvailableDifficulties { get; set; } = [];
}
