/*
 * Holds two input bounds, 0 and 1 unless set, and names NotifyConfigurationChanged as what follows
 * a change.
 */
using Zarnock.Engine;

namespace Halvane;

/// <summary>As far as a signal says.</summary>
[Unfinished("plays nothing yet")]
public sealed partial class SignalProgressPlayback : RangeStatePlayback
{
    [StateProperty(nameof(NotifyConfigurationChanged))] float inputMin;
    [StateProperty(nameof(NotifyConfigurationChanged))] float inputMax = 1;
}
