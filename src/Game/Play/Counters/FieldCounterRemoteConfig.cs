using Newtonsoft.Json;
using Zarnock.Game.App;

namespace Zarnock.Game.Play.Counters;

public sealed class FieldCounterRemoteConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("counter_purchase_data", typeof(FieldCounterRemoteData[]))] internal FieldCounterRemoteData[] m_fieldCounterRemoteData = [new()];
    [RemoteIntFieldGrowthbook("moves_per_ads")] internal int m_movesPerAds = 5;
    internal int m_countMistakes = 3;
    [RemoteJSONFieldGrowthbook("master_mind_remote_data", typeof(MasterMindRemoteData))] internal MasterMindRemoteData m_masterMindRemoteData = new();

    /// <summary>How many mistakes a level ends with, unless it says so itself.</summary>
    public int CountMistakes => m_countMistakes;
    public int MovesPerAds => m_movesPerAds;
    public MasterMindRemoteData MasterMindRemoteData => m_masterMindRemoteData;

    /// <summary>How much a revive gives back to a counter.</summary>
    public int GetReviveAddCount(EFieldCounterType type) => Array.Find(m_fieldCounterRemoteData, data => data.CounterType == type)?.ReviveAddCount ?? 1;
}

/// <summary>Levels that allow a number of mistakes of their own.</summary>
public sealed class MasterMindRemoteData
{
    [JsonProperty("is_enable")] public bool IsEnable { get; set; }

    /// <summary>Presents them each time, and not only the first one.</summary>
    [JsonProperty("always_show_announcer")] public bool AlwaysShowAnnouncer { get; set; }
}

public sealed class FieldCounterRemoteData
{
    [JsonProperty("counter_type")] public EFieldCounterType CounterType { get; set; } = EFieldCounterType.Mistakes;
    [JsonProperty("revive_count_add")] public int ReviveAddCount { get; set; } = 1;
    [JsonProperty("purchase_steps")] public string[] PurchaseSteps { get; set; } = [];
}
