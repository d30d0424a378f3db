using Newtonsoft.Json;
using Zarnock.Game.App;

namespace Zarnock.Game.Play.Counters;

public sealed class FieldCounterRemoteConfig : RemoteConfig
{
    [RemoteJSONField("counter_purchase_data", typeof(FieldCounterRemoteData[]))] internal FieldCounterRemoteData[] m_fieldCounterRemoteData = [new()];
    [RemoteIntField("moves_per_ads")] internal int m_movesPerAds = 5;
    internal int m_countMistakes = 3;

    /// <summary>How many mistakes a level ends with, unless it says so itself.</summary>
    public int CountMistakes => m_countMistakes;
    public int MovesPerAds => m_movesPerAds;

    /// <summary>How much a revive gives back to a counter.</summary>
    public int GetReviveAddCount(EFieldCounterType type) => Array.Find(m_fieldCounterRemoteData, data => data.CounterType == type)?.ReviveAddCount ?? 1;
}

public sealed class FieldCounterRemoteData
{
    [JsonProperty("counter_type")] public EFieldCounterType CounterType { get; set; } = EFieldCounterType.Mistakes;
    [JsonProperty("revive_count_add")] public int ReviveAddCount { get; set; } = 1;
    [JsonProperty("purchase_steps")] public string[] PurchaseSteps { get; set; } = [];
}
