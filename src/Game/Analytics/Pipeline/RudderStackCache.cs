/*
 * Keeps unsent events across restarts: RudderStackAnalyticsSender adds one when the client can't
 * take it and removes it once its arrival is confirmed.
 */
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Analytics;

public sealed class RudderStackCache
{
    /// <summary>By their ids, the oldest first.</summary>
    public OrderedDictionary<string, UnsentAnalyticsEvent> UnsentEvents { get; set; } = [];
}

[StoredAs("Quillmere.Analytics.RudderStack.RudderStackCacheDataModel")]
public sealed class RudderStackCacheDataModel : DataModel<RudderStackCache>, IAutoBindDataModel, IAutoLoadDataModel;
