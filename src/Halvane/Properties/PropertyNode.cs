namespace Halvane;

/// <summary>An object of a property graph, with the identity that paths into the graph name it by.</summary>
public readonly struct PropertyNode(StateNodeId id, object owner, string label, int depth)
{
    public readonly StateNodeId Id = id;
    public readonly object Owner = owner;
    public readonly string Label = label;
    public readonly int Depth = id.IsValid ? depth : 0;
}
