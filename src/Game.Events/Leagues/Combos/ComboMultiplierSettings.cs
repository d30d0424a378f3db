/*
 * Turns the length of a combo into its multiplier, along a straight line.
 */
using MemoryPack;
using Newtonsoft.Json;

namespace Zarnock.Game.Events.Leagues;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ComboMultiplierSettings
{
    /// <summary>The letter after so many begins a combo.</summary>
    [MemoryPackOrder(0), JsonProperty("start_combo_activation")] public int StartComboValue { get; set; }

    [MemoryPackOrder(1), JsonProperty("start_multiplier_value")] public float StartMultiplierValue { get; set; }
    [MemoryPackOrder(2), JsonProperty("increment_per_combo")] public float IncrementPerCombo { get; set; }

    /// <summary>
    /// With a start of 1.2 and an increment of 0.1, combo 0 gives 1.2 and combo 3 gives 1.5.
    /// Rounding drops the noise of float sums.
    /// </summary>
    public double GetMultiplier(int comboValue) => Math.Round(StartMultiplierValue + IncrementPerCombo * comboValue, 2);
}
