using Halvane;

namespace Outside;

/// <summary>A selector: a rule is in effect while a range has more than so many new messages.</summary>
public sealed partial class UnreadSelector : RangeStateSelector
{
    /// <summary>A signal of this program's own.</summary>
    public static readonly RangeSignal<int> Unread = new("outside.unread");

    [StateProperty(nameof(NotifyConfigurationChanged))] int limit;

    public override bool Matches(in RangeSignalReader signals) => signals.Get(Unread) > limit && !signals.Get(RangeSignals.Visited);
}
