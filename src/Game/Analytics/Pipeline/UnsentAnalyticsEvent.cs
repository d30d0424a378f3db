using Newtonsoft.Json;

namespace Zarnock.Game.Analytics;

/// <summary>An event on its way. However often it is sent, it keeps its id and the time at which it happened.</summary>
public sealed class UnsentAnalyticsEvent
{
    public const string GuidEventParamKey = "guid";

    public string Name { get; set; } = "";
    public DateTime Timestamp { get; set; }
    public Dictionary<string, string> Parameters { get; set; } = [];

    [JsonIgnore] public string Guid => Parameters.GetValueOrDefault(GuidEventParamKey, "");

    public override string ToString() => $"[Name='{Name}'; GUID='{Guid}']";
}
