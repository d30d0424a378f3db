using Newtonsoft.Json;

namespace Zarnock.Game.Services;

public enum EVipSubscriptionOfferTriggerType
{
    LevelProgressPass = 0,
    MadeMistake = 1,
    LevelTimeSpent = 2,
    InterstitialShowed = 3,
}

public sealed class VipSubscriptionOfferTriggerData
{
    /// <summary>As it is written, so that one of a newer version spoils no other.</summary>
    [JsonProperty("type")] public string TypeName = "";
    [JsonProperty("count")] public int Count = -1;
    [JsonProperty("count_from")] public int CountFrom = -1;
    [JsonProperty("count_to")] public int CountTo = -1;

    [JsonIgnore] public EVipSubscriptionOfferTriggerType? TriggerType => Enum.TryParse<EVipSubscriptionOfferTriggerType>(TypeName, ignoreCase: true, out var type) ? type : null;

    /// <summary>An exact count wins over the range, whose negative ends are open.</summary>
    public bool CheckCondition(int count) => Count != -1 ? count == Count : count >= CountFrom && (CountTo < 0 || count <= CountTo);
}
