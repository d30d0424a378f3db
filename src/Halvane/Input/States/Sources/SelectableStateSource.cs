/*
 * Finds one control, keeps it until the source is unbound or its control is invalidated, and reads
 * the states from it on each run.
 */
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.UI;

namespace Halvane;

[TypeDescription("Disabled, Focused and Selected, read from the control or toggle on the surface or above it.")]
public sealed partial class SelectableStateSource : InteractionStateSource
{
    /// <summary>Without one, the nearest from the host upward. That is looked for once.</summary>
    [StateProperty(nameof(InvalidateSelectable))] Selectable? selectable;

    [NonSerialized] Selectable? resolved;
    [NonSerialized] bool searched;
    [NonSerialized] FocusWatch focus;

    protected override void Contribute(ref InteractionStateSet set, in InteractionSignals signals)
    {
        // The search counts as done even when it finds nothing, so a control that is added above
        // later goes unseen until the next binding or invalidation.
        if (!searched) (resolved, searched) = (EngineObject.Exists(selectable) ? selectable : Host?.HostObject?.FindAbove<Selectable>(), true);
        // Without a living control the states are left as they came in, not cleared.
        if (!EngineObject.Exists(resolved)) return;
        set.Set(InteractionStates.Disabled, !resolved.CanInteract);
        if (resolved is Toggle toggle) set.Set(InteractionStates.Selected, toggle.IsOn);
        // Only the control's own node counts, not a selected child.
        focus.Contribute(EventSystem.Current?.SelectedNode == resolved.Node ? resolved.Node : null, ref set, in signals);
    }

    protected override void OnBound() => searched = false;

    protected override void OnUnbound() => (resolved, searched, focus) = (null, false, default);

    void InvalidateSelectable()
    {
        OnUnbound();
        Invalidate();
    }
}
