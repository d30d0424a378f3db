using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Input;

/// <summary>What a handler is told about an event.</summary>
public class EventData(EventSystem? eventSystem)
{
    public EventSystem? EventSystem { get; } = eventSystem;

    public InputModule? CurrentModule => EventSystem?.CurrentModule;

    public Node? SelectedNode => EventSystem?.SelectedNode;

    /// <summary>A handler took the event for itself: whoever sent it does nothing more with it.</summary>
    public bool IsUsed { get; private set; }

    public void Use() => IsUsed = true;

    public void Reset() => IsUsed = false;
}
