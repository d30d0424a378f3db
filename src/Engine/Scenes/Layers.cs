namespace Zarnock.Engine.Scenes;

/// <summary>Numbers from 0 to 31, by which cameras choose what they draw. A node holds the number, a camera a mask of bits.</summary>
public static class Layers
{
    /// <summary>Moves a node with all below it to a layer.</summary>
    public static void SetLayerOnAll(Node node, int layer)
    {
        node.Layer = layer;
        foreach (var child in node.Children) SetLayerOnAll(child, layer);
    }
}
