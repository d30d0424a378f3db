using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>For a source that gets no event of the focus: it has come by a key if no pointer was at the surface when it was first seen.</summary>
struct FocusWatch
{
    Node? observed;
    bool focusFromKey;

    /// <param name="focused">The selected node, if that counts for the surface.</param>
    /// <param name="set">Gets both states of the focus.</param>
    /// <param name="signals">Those of the surface.</param>
    public void Contribute(Node? focused, ref InteractionStateSet set, in InteractionSignals signals)
    {
        if (focused != observed) (observed, focusFromKey) = (focused, focused is not null && !signals.PointerInside && !signals.PointerDown);
        set.Set(InteractionStates.Focused, focused is not null);
        set.Set(InteractionStates.FocusVisible, focusFromKey);
    }
}
