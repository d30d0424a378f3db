using Newtonsoft.Json;
using Zarnock.Game.App;
using Zarnock.Game.Save;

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

public sealed class RudderStackCache
{
    /// <summary>By their ids, the oldest first.</summary>
    public OrderedDictionary<string, UnsentAnalyticsEvent> UnsentEvents { get; set; } = [];
}

[StoredAs("Quillmere.Analytics.RudderStack.RudderStackCacheDataModel")]
public sealed class RudderStackCacheDataModel : DataModel<RudderStackCache>, IAutoBindDataModel, IAutoLoadDataModel;
