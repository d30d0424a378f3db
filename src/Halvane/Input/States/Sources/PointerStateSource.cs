/*
 * Derives both states from the pointer signals of the current run alone.
 */
namespace Halvane;

[TypeDescription("Hovered while a pointer rests over the surface, Pressed while one is held down.")]
public sealed partial class PointerStateSource : InteractionStateSource
{
    /// <summary>A finger raises Hovered too while it is down.</summary>
    [StateProperty(nameof(Invalidate))] bool hoverOnTouch;

    protected override void Contribute(ref InteractionStateSet set, in InteractionSignals signals)
    {
        // A mouse only has to be inside; a finger must also be down, with hoverOnTouch on, or
        // Hovered stays cleared.
        set.Set(InteractionStates.Hovered, signals.PointerInside && (!signals.Touch || hoverOnTouch && signals.PointerDown));
        set.Set(InteractionStates.Pressed, signals.PointerPressedInside);
    }
}
