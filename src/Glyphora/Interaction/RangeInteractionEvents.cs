namespace Halvane;

/// <summary>What happens to the ranges of one modifier or one channel.</summary>
public sealed class RangeInteractionEvents
{
    /// <summary>Everything, before the event of its kind.</summary>
    public event Action<RangeInteraction>? Interaction;

    /// <summary>A right click or a long press. Without a listener here it's for the text, which may have a menu.</summary>
    public event Action<RangeInteraction>? ContextRequested;

    public event Action<RangeInteraction>? Activated, Entered, Exited, StateChanged, LongPressProgress, FocusChanged;

    /// <summary>A press, its end, and the steps of a gesture between them.</summary>
    public event Action<RangeInteraction>? Gesture;

    internal bool AwaitsContext => ContextRequested is not null;

    public void Raise(RangeInteraction interaction)
    {
        interaction.IsHeard |= Interaction is not null;
        Interaction?.Invoke(interaction);
        if (interaction.Handled) return;
        var listeners = interaction.Kind switch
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
        };
        interaction.IsHeard |= listeners is not null;
        listeners?.Invoke(interaction);
    }
}
