namespace Halvane;

/// <summary>Names one modifier of a graph, in the authored graph and in every copy of it.</summary>
public readonly record struct ModifierKey<TModifier> where TModifier : BaseModifier
{
    public ModifierKey(TModifier modifier)
    {
        ArgumentNullException.ThrowIfNull(modifier);
        NodeId = modifier.NodeId;
    }

    public StateNodeId NodeId { get; }
}
