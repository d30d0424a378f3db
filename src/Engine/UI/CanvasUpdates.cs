using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.UI;

/// <summary>Rebuilds in each frame what was marked since the last one: layouts, clipping, then meshes. With nothing marked it does nothing.</summary>
public static class CanvasUpdates
{
    static List<UiComponent> s_marked = [], s_running = [];
    static readonly List<IClipper> s_clippers = [];

    public static void Mark(UiComponent component)
    {
        if (component.IsMarkedForRebuild) return;
        component.IsMarkedForRebuild = true;
        s_marked.Add(component);
    }

    /// <summary>Rebuilds a rectangle and everything below it at once, through all steps.</summary>
    public static void RebuildNow(UiRect rect)
    {
        Rebuild(rect.Node, CanvasStep.PreLayout);
        Layout.Rebuild(rect);
        Rebuild(rect.Node, CanvasStep.PostLayout);
        Rebuild(rect.Node, CanvasStep.PreRender);
    }

    /// <summary>From now on the clipper is called once in each frame, after the layout.</summary>
    public static void AddClipper(IClipper clipper)
    {
        if (!s_clippers.Contains(clipper)) s_clippers.Add(clipper);
    }

    public static void RemoveClipper(IClipper clipper) => s_clippers.Remove(clipper);

    internal static void Run()
    {
        // What is marked by a step takes part in the steps that follow.
        Rebuild(CanvasStep.PreLayout);
        Layout.RebuildMarked();
        Rebuild(CanvasStep.PostLayout);
        Layout.RebuildMarked();
        for (var i = 0; i < s_clippers.Count; i++) s_clippers[i].UpdateClipping();
        (s_marked, s_running) = (s_running, s_marked);
        foreach (var component in s_running)
        {
            // First: a component that marks itself again while it is rebuilt comes back in the next frame.
            component.IsMarkedForRebuild = false;
            Rebuild(component, CanvasStep.PreRender);
        }
        s_running.Clear();
    }

    static void Rebuild(CanvasStep step)
    {
        for (var i = 0; i < s_marked.Count; i++) Rebuild(s_marked[i], step);
    }

    static void Rebuild(UiComponent component, CanvasStep step)
    {
        if (!component.IsActiveAndEnabled) return;
        try
        {
            component.Rebuild(step);
        }
        catch (Exception e)
        {
            Log.Exception(e, component);
        }
    }

    static void Rebuild(Node node, CanvasStep step)
    {
        for (var i = 0; i < node.Components.Count; i++)
            if (node.Components[i] is UiComponent component) Rebuild(component, step);
        for (var i = 0; i < node.Children.Count; i++) Rebuild(node.Children[i], step);
    }
}
