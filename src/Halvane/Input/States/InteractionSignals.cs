namespace Halvane;

/// <summary>What is being done to a surface.</summary>
/// <param name="PointerInside">A pointer is over it.</param>
/// <param name="PointerDown">A pointer that pressed it is still held.</param>
/// <param name="Chosen">Its host counts as selected or checked.</param>
/// <param name="Focused">It is the event system's selection.</param>
/// <param name="FocusFromKey">That didn't come by a pointer.</param>
/// <param name="Interactable">Its host can be used.</param>
/// <param name="Touch">There are pointers over it, and all are fingers.</param>
public readonly record struct InteractionSignals(
    bool PointerInside, bool PointerDown, bool Chosen, bool Focused, bool FocusFromKey, bool Interactable, bool Touch)
{
    /// <summary>One and the same pointer is held and over it.</summary>
    public bool PointerPressedInside { get; init; } = PointerInside && PointerDown;
}
