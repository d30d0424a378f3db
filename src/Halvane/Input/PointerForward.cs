using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>For components that take a pointer's event and don't want to keep it from those above.</summary>
public static class PointerForward
{
    public static void ToParent(Component source, PointerEventData eventData, EventKind kind) =>
        EventSystem.ExecuteUpward(source.Node.Parent, eventData, kind);

    /// <summary>To a handler that was looked for when the gesture began, if there is one.</summary>
    public static void To(Node? receiver, PointerEventData eventData, EventKind kind) => EventSystem.Execute(receiver, eventData, kind);
}
