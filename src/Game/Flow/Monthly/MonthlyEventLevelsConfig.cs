using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Flow;

/// <summary>The months whose levels were loaded.</summary>
[Unfinished("where months come from, and how many are shown")]
public sealed class MonthlyEventLevelsConfig : RemoteConfig
{
    public List<MonthlyEventBundle> Bundles { get; } = [];
}

[Unfinished("the levels of the month")]
public sealed class MonthlyEventBundle
{
    public string BundleId { get; set; } = "";

    /// <summary>The set of pictures that stand for the letters.</summary>
    [JsonProperty("cipher_id")] public string ChipherId { get; set; } = "";

    /// <summary>−1 for a level that is not of this month.</summary>
    public int IndexOf(string levelId) => -1;
}

[Unfinished("there are no monthly levels yet")]
public sealed class MonthlyLevelBundleProvider
{
    public string GetCurrentBundleId() => "";
}
