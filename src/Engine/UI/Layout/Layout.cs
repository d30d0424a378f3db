using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.UI;

/// <summary>
/// Runs layouts: marked ones once in each frame, and any rectangle at once on demand. A run measures children before parents and then
/// arranges parents before children, first all widths, then all heights, and so settles in one pass.
/// </summary>
public static class Layout
{
    /// <summary>Two layouts that answer each other for ever must not hang the game: they go on in the next frame.</summary>
    const int MostRuns = 1000;

    static readonly PriorityQueue<UiRect, int> s_marked = new();
    static Node? s_running;

    /// <summary>Has the layout that this rectangle takes part in done again in this frame.</summary>
    public static void Mark(UiRect rect)
    {
        var root = RootOf(rect);
        if (root.IsLayoutMarked || !root.Node.ActiveInHierarchy || !Has<ILayoutGroup>(root.Node) && !Has<ILayoutFitter>(root.Node)) return;
        root.IsLayoutMarked = true;
        s_marked.Enqueue(root, Depth(root.Node));
    }

    /// <summary>Lays out this rectangle and everything below it now.</summary>
    public static void Rebuild(UiRect rect)
    {
        var outer = s_running;
        s_running = rect.Node;
        try
        {
            for (var axis = 0; axis < 2; axis++)
            {
                Measure(rect.Node, axis);
                Arrange(rect.Node, axis);
            }
        }
        finally
        {
            s_running = outer;
        }
    }

    public static float MinLength(UiRect rect, int axis) => Math.Max(Ask(rect.Node, axis, static length => length.Min), 0);

    public static float PreferredLength(UiRect rect, int axis) =>
        Math.Max(MinLength(rect, axis), Ask(rect.Node, axis, static length => length.Preferred));

    public static float FlexibleLength(UiRect rect, int axis) => Math.Max(Ask(rect.Node, axis, static length => length.Flexible), 0);

    /// <summary>Does a layout that is only marked now, for somebody who needs the size.</summary>
    internal static void Settle(UiRect rect)
    {
        var root = RootOf(rect);
        if (root.IsLayoutMarked) Rebuild(root);
    }

    /// <summary>Marks what has another size of its own, unless the layout that is running now comes to it anyway.</summary>
    public static void MarkResized(UiRect rect)
    {
        var node = rect.Node;
        while (node != s_running)
        {
            if (node.Parent is not { } parent || !Has<ILayoutGroup>(parent))
            {
                Mark(rect);
                return;
            }
            node = parent;
        }
    }

    /// <summary>Does the marked layouts, outer ones first: what they resize further down is done in the same run.</summary>
    internal static void RebuildMarked()
    {
        for (var run = 0; run < MostRuns && s_marked.TryDequeue(out var rect, out _); run++)
        {
            rect.IsLayoutMarked = false;
            if (rect.Node.ActiveInHierarchy) Rebuild(rect);
        }
    }

    /// <summary>The outermost of the groups that contain each other without a gap.</summary>
    static UiRect RootOf(UiRect rect)
    {
        while (rect.Node.Parent is { Rect: { } parent } node && Has<ILayoutGroup>(node)) rect = parent;
        return rect;
    }

    static void Measure(Node node, int axis)
    {
        if (Has<ILayoutGroup>(node))
        {
            var children = node.Children;
            for (var i = 0; i < children.Count; i++)
                if (children[i].ActiveSelf) Measure(children[i], axis);
        }
        var components = node.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is ILayoutElement element && IsAlive(components[i])) element.MeasureLayout(axis);
        for (var i = 0; i < components.Count; i++)
            if (components[i] is ILayoutFitter fitter && IsAlive(components[i])) fitter.FitLayout(axis);
    }

    static void Arrange(Node node, int axis)
    {
        var components = node.Components;
        var arranges = false;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not ILayoutGroup group || !IsAlive(components[i])) continue;
            group.ArrangeLayout(axis);
            arranges = true;
        }
        if (!arranges) return;
        var children = node.Children;
        for (var i = 0; i < children.Count; i++)
            if (children[i].ActiveSelf) Arrange(children[i], axis);
    }

    static float Ask(Node node, int axis, Func<LayoutLength, float> side)
    {
        var (best, priority) = (-1f, int.MinValue);
        var components = node.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not ILayoutElement element || !IsAlive(components[i]) || element.LayoutPriority < priority) continue;
            var length = side(element.GetLayoutLength(axis));
            if (length < 0) continue;
            best = element.LayoutPriority > priority ? length : Math.Max(best, length);
            priority = element.LayoutPriority;
        }
        return best;
    }

    static bool Has<T>(Node node)
    {
        var components = node.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is T && IsAlive(components[i])) return true;
        return false;
    }

    static bool IsAlive(Component component) => component is { Enabled: true, IsDestroyed: false };

    static int Depth(Node node)
    {
        var depth = 0;
        for (var above = node.Parent; above is not null; above = above.Parent) depth++;
        return depth;
    }
}
