using Newtonsoft.Json;

namespace Zarnock.Game.Meta;

public sealed class AdValueActualRemoteData
{
    [JsonProperty("is_enabled")] public bool IsEnabled { get; set; }

    /// <summary>With which offer of a video the reports begin, and after how many more the next one follows. With a step of 0 none follows.</summary>
    [JsonProperty("threshold")] public int Threshold { get; set; }
    [JsonProperty("step")] public int Step { get; set; }

    /// <summary>For so many days after the first start.</summary>
    [JsonProperty("days")] public int Days { get; set; }
}
