namespace Halvane;

/// <summary>Asks any signal a question that is given in code.</summary>
public sealed partial class RangeSignalSelector<T>(RangeSignal<T> signal, Func<T, bool> predicate) : RangeStateSelector
{
    readonly RangeSignal<T> signal = signal ?? throw new ArgumentNullException(nameof(signal));
    readonly Func<T, bool> predicate = predicate ?? throw new ArgumentNullException(nameof(predicate));

    public override bool Matches(in RangeSignalReader signals) => predicate(signals.Get(signal));
}
