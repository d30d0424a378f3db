using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Drawing;

/// <summary>Keeps everything below its node together: it is drawn as one thing, in the place given here.</summary>
public sealed class SortingGroup : Component
{
    public int SortingLayer { get; set; }
    public int SortingOrder { get; set; }

    /// <summary>The nearest enabled group at or above a node, or null.</summary>
    public static SortingGroup? Above(Node? node)
    {
        for (; node is not null; node = node.Parent)
            if (node.GetComponent<SortingGroup>() is { IsActiveAndEnabled: true } group) return group;
        return null;
    }

    /// <summary>The one that decides where all within it is drawn.</summary>
    internal static SortingGroup? Outermost(Node node)
    {
        var outermost = Above(node);
        while (Above(outermost?.Node.Parent) is { } outer) outermost = outer;
        return outermost;
    }
}
