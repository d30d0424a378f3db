using Newtonsoft.Json;

namespace Zarnock.Game.Events;

/// <summary>A step of a chapter: the score at which it is reached, and its place along the chapter's bar, 0 to 1.</summary>
public sealed class PositionMarkData
{
    [JsonProperty("position")] public float Position { get; set; }
    [JsonProperty("value")] public int Value { get; set; }
}
