namespace Halvane;

/// <summary>An object that may own state objects: parts that belong to it alone.</summary>
public interface IStateOwnershipContainer
{
    void VisitOwnedState(IStateOwnershipVisitor visitor);
}
