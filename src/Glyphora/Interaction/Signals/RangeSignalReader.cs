/*
 * Reads signals from a range's state, and answers with the signal's default value when there is no
 * state, as in a default instance.
 */
namespace Halvane;

/// <summary>Reads the signals of one range.</summary>
public readonly struct RangeSignalReader
{
    readonly RangeSignalState? state;

    internal RangeSignalReader(RangeSignalState? state) => this.state = state;

    public T Get<T>(RangeSignal<T> signal)
    {
        ArgumentNullException.ThrowIfNull(signal);
        return state is null ? signal.DefaultValue : state.Get(signal);
    }
}
