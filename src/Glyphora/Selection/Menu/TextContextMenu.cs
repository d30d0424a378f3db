using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>The menu of a selection, drawn on the canvas.</summary>
public abstract class TextContextMenu : UiComponent
{
    /// <summary>The selectable that showed it last: many share one menu.</summary>
    public object? PresentationOwner { get; set; }

    public abstract bool IsVisible { get; }

    /// <param name="placement">Where it goes.</param>
    /// <param name="entries">What it offers. The list is used again: don't keep it.</param>
    /// <param name="invoke">To be called with the index of the entry that is chosen.</param>
    public abstract void Show(in TextMenuPlacement placement, IReadOnlyList<TextMenuEntry> entries, Action<int> invoke);

    public abstract void Hide();

    /// <summary>Gets all keys but Escape while it is open, unless a finger opened it.</summary>
    public virtual void HandleKey(NativeKeyCode key, NativeModifiers modifiers) { }
}
