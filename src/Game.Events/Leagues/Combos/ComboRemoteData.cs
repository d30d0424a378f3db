/*
 * Holds the rules of combos, read from JSON and stored by MemoryPack. As a record it compares by
 * value, but MultiplierSettings is a class and compares by reference, so equal numbers in two
 * objects still differ.
 */
using MemoryPack;
using Newtonsoft.Json;

namespace Zarnock.Game.Events.Leagues;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial record ComboRemoteData
{
    [MemoryPackOrder(0), JsonProperty("is_enabled")] public bool IsEnabled { get; set; }

    /// <summary>A combo wanes while no letter comes.</summary>
    [MemoryPackOrder(1), JsonProperty("use_timeout")] public bool UseTimeOut { get; set; }

    /// <summary>Seconds for each step down.</summary>
    [MemoryPackOrder(2), JsonProperty("time_out")] public int TimeOut { get; set; }

    /// <summary>
    /// This and the next two keep their initial values where the JSON leaves them out.
    /// </summary>
    [MemoryPackOrder(3), JsonProperty("increase_combo")] public int IncreaseCombo { get; set; } = 1;
    [MemoryPackOrder(4), JsonProperty("decrease_combo")] public int DecreaseCombo { get; set; } = 1;
    [MemoryPackOrder(5), JsonProperty("reset_on_mistake")] public bool ResetOnMistake { get; set; } = true;

    /// <summary>Without them no combo begins.</summary>
    [MemoryPackOrder(6), JsonProperty("multiplier_settings")] public ComboMultiplierSettings? MultiplierSettings { get; set; }
}
