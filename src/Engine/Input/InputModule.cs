using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Input;

/// <summary>Turns input into events. It sits beside an <see cref="EventSystem"/>, which lets one module work at a time.</summary>
public abstract class InputModule : Component
{
    public EventSystem? EventSystem => IsAttached ? Node.GetComponent<EventSystem>() : null;

    /// <summary>Where this module reads keys and pointers.</summary>
    public InputState Input { get; set; } = InputState.Current;

    /// <summary>Whether the parents of what the pointer is over are told, too.</summary>
    public bool SendsHoverToParents { get; set; } = true;

    /// <summary>Called once a frame while this is the current module.</summary>
    public abstract void Process();

    /// <summary>Called when this becomes the current module.</summary>
    public virtual void Activate() { }

    /// <summary>Called when it stops being the current one: every press and hover ends here.</summary>
    public virtual void Deactivate() { }

    public abstract bool IsPointerOverNode(int pointerId);

    protected override void OnEnabled() => EventSystem?.RefreshModules();

    protected override void OnDisabled() => EventSystem?.RefreshModules();
}
