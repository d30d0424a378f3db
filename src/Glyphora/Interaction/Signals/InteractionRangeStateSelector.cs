/*
 * Matches a range by its hover, press, focus and disabled signals. The four are packed into one
 * mask, which must hold all required bits and no excluded one, so with both masks None it matches
 * whatever the signals are.
 */
namespace Halvane;

[Flags]
public enum InteractionSignalMask : byte { None = 0, Hovered = 1, Pressed = 2, Focused = 4, Disabled = 8 }

[TypeDescription("Interaction signals: required/excluded Hovered, Pressed, Focused, Disabled")]
public sealed partial class InteractionRangeStateSelector : RangeStateSelector
{
    [StateProperty(nameof(NotifyConfigurationChanged))] InteractionSignalMask required;
    [StateProperty(nameof(NotifyConfigurationChanged))] InteractionSignalMask excluded;

    public override bool Matches(in RangeSignalReader signals)
    {
        var current = (signals.Get(RangeSignals.Hovered) ? InteractionSignalMask.Hovered : 0)
            | (signals.Get(RangeSignals.Pressed) ? InteractionSignalMask.Pressed : 0)
            | (signals.Get(RangeSignals.Focused) ? InteractionSignalMask.Focused : 0)
            | (signals.Get(RangeSignals.Disabled) ? InteractionSignalMask.Disabled : 0);
        // With required Hovered (1) and excluded Disabled (8), a current mask of 3 matches and 9
        // doesn't. A bit that is in both masks rules out a match.
        return (required & ~current) == 0 && (excluded & current) == 0;
    }
}
