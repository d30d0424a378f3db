namespace Halvane;

/// <summary>What happens to the ranges of one modifier or one channel.</summary>
public sealed class RangeInteractionEvents
{
    /// <summary>Everything, before the event of its kind.</summary>
    public event Action<RangeInteraction>? Interaction;

    public event Action<RangeInteraction>? Activated, ContextRequested, Entered, Exited, StateChanged, LongPressProgress, FocusChanged;

    /// <summary>A press, its end, and the steps of a gesture between them.</summary>
    public event Action<RangeInteraction>? Gesture;

    public void Raise(RangeInteraction interaction)
    {
        Interaction?.Invoke(interaction);
        if (interaction.Handled) return;
        (interaction.Kind switch
        {
            RangeInteractionKind.Activated => Activated,
            RangeInteractionKind.ContextRequested => ContextRequested,
            RangeInteractionKind.Entered => Entered,
            RangeInteractionKind.Exited => Exited,
            RangeInteractionKind.StateChanged => StateChanged,
            RangeInteractionKind.LongPressProgress => LongPressProgress,
            RangeInteractionKind.Pressed or RangeInteractionKind.Released or RangeInteractionKind.Canceled or RangeInteractionKind.Gesture => Gesture,
            RangeInteractionKind.Focused or RangeInteractionKind.Blurred => FocusChanged,
            _ => throw new ArgumentOutOfRangeException(nameof(interaction)),
        })?.Invoke(interaction);
    }
}
