using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>One canvas above all others for handles and menus, with one instance of each template on it that all texts share.</summary>
public static class TouchOverlayRegistry
{
    public const int TopSortingOrder = short.MaxValue;

    static readonly Dictionary<ITemplate, Component> instances = [];
    static Canvas? canvas;

    public static UiRect Root => EnsureCanvas().Rect;

    public static T? GetExisting<T>(ITemplate? template) where T : Component =>
        template is not null && instances.GetValueOrDefault(template) is { IsDestroyed: false } instance ? (T)instance : null;

    /// <param name="template">What to make, unless it has been made before.</param>
    /// <param name="referenceCanvas">The canvas of the text that asks. The overlay moves to its display.</param>
    public static T? GetOrCreate<T>(ITemplate<T>? template, Canvas? referenceCanvas) where T : Component
    {
        if (template is null) return null;
        var overlay = EnsureCanvas();
        var reference = referenceCanvas?.RootCanvas;
        overlay.TargetDisplay = reference?.TargetDisplay ?? 0;
        overlay.GetComponent<TouchOverlayCanvasScaler>()!.SetReferenceCanvas(reference?.Mode is CanvasMode.World ? null : reference);
        if (GetExisting<T>(template) is { } existing) return existing;

        var instance = template.Create();
        instances[template] = instance;
        instance.Node.SetParent(overlay.Node, keepWorldPlacement: false);
        return instance;
    }

    internal static void ResetStatics()
    {
        canvas = null;
        instances.Clear();
    }

    static Canvas EnsureCanvas()
    {
        if (EngineObject.Exists(canvas)) return canvas;
        canvas = new() { SortingOrder = TopSortingOrder };
        new Node("GlyphoraTouchOverlayCanvas") { canvas, new TouchOverlayCanvasScaler(), new CanvasRaycaster() }.OutliveScene();
        return canvas;
    }
}
