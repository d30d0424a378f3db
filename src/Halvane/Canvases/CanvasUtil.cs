using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

public static class CanvasUtil
{
    /// <summary>Chooses between the usual pixel density of a phone's screen and that of a monitor.</summary>
    public static bool IsMobilePlatform => false;

    /// <summary>
    /// A rectangle over everything else of the canvas that a component stands on, the same one for the same name. Without a canvas, the
    /// component's own rectangle.
    /// </summary>
    public static UiRect? GetOverlayContainer(Component host, string name)
    {
        if (Canvas.Above(host.Node) is not { } canvas) return host.Node.Rect;
        var root = canvas.RootCanvas.Node;
        var container = root.Children.FirstOrDefault(child => child.Name == name && child.Rect is not null);
        if (container is null)
        {
            container = new Node(name, rect: UiRect.Fill()) { HideFlags = HideFlags.NotSaved };
            root.Add(container);
        }
        container.SiblingIndex = root.Children.Count - 1;
        return container.Rect;
    }
}
