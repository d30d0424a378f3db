/*
 * Matches when a predicate accepts the current value of a signal. State copies share the signal
 * and the delegate with their source.
 */
namespace Halvane;

/// <summary>Asks any signal a question that is given in code.</summary>
public sealed partial class RangeSignalSelector<T>(RangeSignal<T> signal, Func<T, bool> predicate) : RangeStateSelector, IStateCopyable
{
    /// <summary>
    /// In these initializers the names mean the constructor's parameters, in the methods the
    /// fields.
    /// </summary>
    RangeSignal<T> signal = signal ?? throw new ArgumentNullException(nameof(signal));
    Func<T, bool> predicate = predicate ?? throw new ArgumentNullException(nameof(predicate));

    public override bool Matches(in RangeSignalReader signals) => predicate(signals.Get(signal));

    object IStateCopyable.CreateStateCopy(StateCopyContext context)
    {
        var copy = new RangeSignalSelector<T>(signal, predicate);
        context.Register(this, copy);
        return copy;
    }

    void IStateCopyable.CopyStateFrom(object source, StateCopyContext context)
    {
        var other = (RangeSignalSelector<T>)source;
        // Signals are compared by reference here, since RangeSignal overrides Equals but has no ==
        // of its own; delegates are equal when target and method are. Equal state causes no
        // notification.
        if ((signal, predicate) == (other.signal, other.predicate)) return;
        (signal, predicate) = (other.signal, other.predicate);
        NotifyConfigurationChanged();
    }
}
