using Newtonsoft.Json;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>In which units of dollars the revenue of a player's first days is reported.</summary>
public sealed class AdValueActualEventConfig : RemoteConfig
{
    [field: RemoteJSONFieldGrowthbook("ad_value_actual_event_config", typeof(Rules))] public Rules Data { get; set; } = new();

    public sealed class Rules
    {
        [JsonProperty("is_enabled")] public bool IsEnabled { get; set; } = true;

        /// <summary>The unit before the first report.</summary>
        public float Threshold { get; set; } = 1;

        /// <summary>The unit after it.</summary>
        public float Step { get; set; } = 2;
        public int Days { get; set; } = 1;
    }
}
