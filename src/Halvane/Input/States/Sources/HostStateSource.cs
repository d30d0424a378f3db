/*
 * Writes four states straight from the signals of the current run and remembers nothing.
 */
namespace Halvane;

[TypeDescription("Selected, Focused, Focus Visible and Disabled, read from the surface's own host.")]
public sealed partial class HostStateSource : InteractionStateSource
{
    protected override void Contribute(ref InteractionStateSet set, in InteractionSignals signals)
    {
        set.Set(InteractionStates.Selected, signals.Chosen);
        set.Set(InteractionStates.Focused, signals.Focused);
        // FocusFromKey counts only together with Focused, so that Focus Visible isn't raised
        // alone.
        set.Set(InteractionStates.FocusVisible, signals.Focused && signals.FocusFromKey);
        set.Set(InteractionStates.Disabled, !signals.Interactable);
    }
}
