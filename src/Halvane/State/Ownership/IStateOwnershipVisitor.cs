namespace Halvane;

public interface IStateOwnershipVisitor
{
    /// <summary>Gets each owned object; null for an empty member.</summary>
    void Visit(object? node);
}
