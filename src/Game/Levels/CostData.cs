using Newtonsoft.Json;

namespace Zarnock.Game.Levels;

/// <summary>How something is paid for. Content holds the numbers.</summary>
public enum ECostType
{
    Free = 0,
    Soft = 1,
    Ad = 2,
    EndlessSoft = 3,
    InAppPurchase = 4,
    SkipIt = 5,
}

public sealed class CostData
{
    [JsonProperty("costType")] public ECostType CostType { get; set; }
    [JsonProperty("value")] public int Value { get; set; }

    [JsonIgnore] public bool HasNoValue => CostType == ECostType.Free;
}
