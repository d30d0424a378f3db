using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Drawing;

/// <summary>Keeps everything below its node together: it is drawn as one thing, in the place given here.</summary>
public sealed class SortingGroup : Component
{
    public int SortingLayer { get; set; }
    public int SortingOrder { get; set; }

    /// <summary>The outermost enabled group at or above a node, or null.</summary>
    public static SortingGroup? Above(Node node)
    {
        SortingGroup? found = null;
        for (var above = node; above is not null; above = above.Parent)
            if (above.GetComponent<SortingGroup>() is { IsActiveAndEnabled: true } group) found = group;
        return found;
    }
}
