/*
 * Climbs from the selected node through its parents until it meets the host's node or runs out.
 */
using Zarnock.Engine;
using Zarnock.Engine.Input;

namespace Halvane;

[TypeDescription("Focused and Focus Visible while the selection is this surface or anything under it.")]
public sealed partial class FocusWithinStateSource : InteractionStateSource
{
    [NonSerialized] FocusWatch focus;

    protected override void Contribute(ref InteractionStateSet set, in InteractionSignals signals)
    {
        var selected = EventSystem.Current?.SelectedNode;
        var above = selected;
        while (EngineObject.Exists(above) && above != Host?.HostObject) above = above.Parent;
        // The selected node is passed, not the host, so that a move between two children counts as
        // new focus.
        focus.Contribute(EngineObject.Exists(above) ? selected : null, ref set, in signals);
    }

    protected override void OnUnbound() => focus = default;
}
