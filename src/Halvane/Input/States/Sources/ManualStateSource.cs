/*
 * Holds a switch for one named state, whose name is resolved ahead so that a run needs no lookup.
 */
namespace Halvane;

[TypeDescription("One named state raised and cleared from code.")]
public sealed partial class ManualStateSource : InteractionStateSource
{
    /// <summary>A name that is new is registered.</summary>
    [StateProperty(nameof(ResolveState))] string? state = "Custom";
    [StateProperty(nameof(Invalidate))] bool on;

    [NonSerialized] InteractionState resolved;

    protected override void Contribute(ref InteractionStateSet set, in InteractionSignals signals) => set.Set(resolved, on);

    protected override void OnBound() => ResolveState();

    void ResolveState()
    {
        // A blank name gives an invalid state; a new name throws when the registry is full.
        resolved = InteractionStates.Register(state);
        Invalidate();
    }
}
