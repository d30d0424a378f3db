using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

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

    /// <summary>
    /// Where Tab leads while nothing is selected that could lead on, as after Enter in a field of one line or a click beside all controls: on from what was
    /// selected last, else to the first control, or backwards to the last one.
    /// </summary>
    protected static Selectable? FindBeginning(EventSystem events, MoveDirection tab)
    {
        if (!events.BeginsWithTab || Exists(events.SelectedNode) && EventSystem.FindHandler(events.SelectedNode, EventKind.Move) == events.SelectedNode
            && events.SelectedNode.ActiveInHierarchy) return null;
        return Selectable.FindNext(Exists(events.LastSelected) ? events.LastSelected.GetComponent<Selectable>() : null, isBack: tab is MoveDirection.Previous);
    }

    protected override void OnEnabled() => EventSystem?.RefreshModules();

    protected override void OnDisabled() => EventSystem?.RefreshModules();
}
