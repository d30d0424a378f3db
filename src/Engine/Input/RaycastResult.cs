using System.Numerics;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Input;

/// <summary>One thing that a raycaster found under a pointer, with what decides its place among the others.</summary>
public record struct RaycastResult
{
    public Node? Node { get; set; }
    public IRaycaster? Raycaster { get; set; }

    public int SortingLayer { get; set; }
    public int SortingOrder { get; set; }
    /// <summary>Within one canvas: what is drawn later lies deeper in the tree and has a higher number.</summary>
    public int Depth { get; set; }
    public float Distance { get; set; }
    public float Index { get; set; }

    public Vector2 ScreenPosition { get; set; }
    public Vector3 WorldPosition { get; set; }
    public Vector3 WorldNormal { get; set; }
    public int DisplayIndex { get; set; }

    public readonly bool IsValid => EngineObject.Exists(Node) && EngineObject.Exists(Raycaster);

    /// <summary>Topmost first.</summary>
    public static int Compare(RaycastResult a, RaycastResult b)
    {
        var order = 0;
        if (a.Raycaster != b.Raycaster)
        {
            order = (b.Raycaster?.SortPriority ?? 0).CompareTo(a.Raycaster?.SortPriority ?? 0);
            if (order == 0) order = (b.Raycaster?.RenderPriority ?? 0).CompareTo(a.Raycaster?.RenderPriority ?? 0);
        }
        if (order == 0) order = b.SortingLayer.CompareTo(a.SortingLayer);
        if (order == 0) order = b.SortingOrder.CompareTo(a.SortingOrder);
        if (order == 0) order = b.Depth.CompareTo(a.Depth);
        if (order == 0) order = a.Distance.CompareTo(b.Distance);
        return order == 0 ? a.Index.CompareTo(b.Index) : order;
    }
}
