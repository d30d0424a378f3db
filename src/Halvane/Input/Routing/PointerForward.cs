using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>
/// For components that take a pointer's event and don't want to keep it from those above. Under a <see cref="HalvaneInputModule"/>, who would
/// get the event anyway gets it once.
/// </summary>
public static class PointerForward
{
    public static void ToParent(Component source, PointerEventData eventData, EventKind kind) =>
        To(EventSystem.FindHandler(source.Node.Parent, kind), eventData, kind);

    /// <summary>To a handler that was looked for when the gesture began, if there is one.</summary>
    public static void To(Node? receiver, PointerEventData eventData, EventKind kind)
    {
        if (eventData.CurrentModule is HalvaneInputModule module) module.ExecuteHierarchy(receiver, eventData, kind);
        else EventSystem.Execute(receiver, eventData, kind);
    }
}
