/*
 * Compares one of the built-in progress signals with a threshold. Matches finds the signal by its
 * enum value, reads it and applies the chosen comparison. Equal allows for rounding and the others
 * don't, so a value just below the threshold can satisfy both Less and Equal.
 */
namespace Halvane;

public enum ScalarSignalComparison : byte { Less, LessOrEqual, Equal, GreaterOrEqual, Greater }

[TypeDescription("Scalar signal: compare progress with a threshold")]
public sealed partial class ScalarRangeStateSelector : RangeStateSelector
{
    [StateProperty(nameof(NotifyConfigurationChanged))] BuiltInScalarSignal signal;
    /// <summary>
    /// With this and the default threshold of 0, the rule takes effect once progress has left 0.
    /// </summary>
    [StateProperty(nameof(NotifyConfigurationChanged))] ScalarSignalComparison comparison = ScalarSignalComparison.Greater;
    /// <summary>
    /// Values set through the signals lie within 0 to 1, so Greater than 1 or Less than 0 won't
    /// match them.
    /// </summary>
    [StateProperty(nameof(NotifyConfigurationChanged))] float threshold;

    public override bool Matches(in RangeSignalReader signals)
    {
        var value = signals.Get(RangeSignals.Of(signal));
        return comparison switch
        {
            ScalarSignalComparison.Less => value < threshold,
            ScalarSignalComparison.LessOrEqual => value <= threshold,
            ScalarSignalComparison.Equal => value.IsApproximately(threshold),
            ScalarSignalComparison.GreaterOrEqual => value >= threshold,
            ScalarSignalComparison.Greater => value > threshold,
            _ => throw new ArgumentOutOfRangeException(),
        };
    }
}
